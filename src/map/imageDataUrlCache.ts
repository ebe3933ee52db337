const imgStore = new Map<string, Promise<string>>()

async function toDataUrl(url: string) {
  const image = Object.assign(new Image(), { src: url })
  await image.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: image.width, height: image.height })
  canvas.getContext('2d')!.drawImage(image, 0, 0)
  return canvas.toDataURL('image/png', 1)
}

/** Pictures that many markers share, each loaded once. One that failed is tried again the next time. */
export const imageDataUrlCache = {
  get(url: string): Promise<string> {
    if (!url) return Promise.resolve('图片地址不能为空')
    const known = imgStore.get(url)
    if (known) return known
    const loading = toDataUrl(url)
    imgStore.set(url, loading)
    loading.catch(() => imgStore.delete(url))
    return loading
  },
}
