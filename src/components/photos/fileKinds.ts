/** What people call the kinds of files, and the endings by which they are known. */
export const kinds = {
  picture: { label: '图片', colour: '#30ab68', endings: 'jpg jpeg png gif webp bmp heic' },
  sheet: { label: '表格', colour: '#1d7a46', endings: 'xls xlsx csv et' },
  document: { label: '文档', colour: '#2b6cb8', endings: 'doc docx wps rtf txt' },
  slides: { label: '幻灯', colour: '#c9532c', endings: 'ppt pptx dps' },
  pdf: { label: 'PDF', colour: '#cc251d', endings: 'pdf' },
  video: { label: '视频', colour: '#7a4bb5', endings: 'mp4 mov avi mkv wmv flv 3gp' },
  archive: { label: '压缩', colour: '#8a6414', endings: 'zip rar 7z tar gz' },
  log: { label: '日志', colour: '#4d6376', endings: 'log' },
  other: { label: '文件', colour: '#66788a', endings: '' },
}

/** By the ending of a file's name. */
export function kindOf(ending = ''): keyof typeof kinds {
  const found = Object.entries(kinds).find(([, { endings }]) => endings.split(' ').includes(ending.toLowerCase()))
  return ending && found ? (found[0] as keyof typeof kinds) : 'other'
}
