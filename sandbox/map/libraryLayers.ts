import Feature from 'ol/Feature'
import Point from 'ol/geom/Point'
import VectorLayer from 'ol/layer/Vector'
import VectorImageLayer from 'ol/layer/VectorImage'
import VectorSource from 'ol/source/Vector'
import Icon from 'ol/style/Icon'
import Style from 'ol/style/Style'
import type { GraphicsLayer, MapView, PictureSymbol } from '@/map/contract'
import type { CityMap } from '@/map/view/cityMap'

/** Who paints the graphics: our own layer, or one of the drawing library's. */
export type Painter = 'own' | 'vector' | 'image'

/**
 * Puts the pictures of a graphics layer onto the drawing library's own layers too, to measure the difference. The
 * answer shows one of the three.
 */
export async function addLibraryLayers(own: GraphicsLayer, { map }: MapView) {
  const { url, width, height } = own.graphics.items[0]!.symbol as PictureSymbol
  const picture = Object.assign(new Image(), { src: url })
  await picture.decode()
  // Painted once, as we do: the library would draw the file anew for each feature.
  const img = document.createElement('canvas')
  Object.assign(img, { width: Number(width) * devicePixelRatio, height: Number(height) * devicePixelRatio })
  img.getContext('2d')!.drawImage(picture, 0, 0, img.width, img.height)
  const style = new Style({ image: new Icon({ img, scale: 1 / devicePixelRatio }) })

  const places = own.graphics.items.map(({ geometry: { extent } }) => [extent.xmin, extent.ymin])
  const source = new VectorSource({ features: places.map((place) => new Feature(new Point(place))) })
  const layers = { vector: new VectorLayer({ source, style }), image: new VectorImageLayer({ source, style }) }
  ;(map as CityMap).sheets.getLayers().extend(Object.values(layers))
  return (painter: Painter) => {
    own.visible = painter === 'own'
    layers.vector.setVisible(painter === 'vector')
    layers.image.setVisible(painter === 'image')
  }
}
