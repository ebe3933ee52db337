/** The colours of a base map. What lies over it has to stand out, so all of them are calm. */
export interface Palette {
  /** Beyond the city. */
  outside: string
  /** Quarters differ a little, where they can. */
  grounds: string[]
  roofs: string[]
  wall: string
  shadow?: string
  lawn: string
  park: string
  trees: string
  street: string
  mainStreet: string
  kerb: string
  water: string
  shore: string
  border: string
  name: string
  waterName: string
  parkName: string
  halo: string
}

export const terrain: Palette = {
  outside: '#e9e6df',
  grounds: ['#f6f4ef'],
  roofs: ['#ebe6dc'],
  wall: '#d8d1c3',
  lawn: '#e4efd9',
  park: '#d5e8c9',
  trees: '#c3dbb4',
  street: '#ffffff',
  mainStreet: '#fdf0c8',
  kerb: '#ddd7cb',
  water: '#b9daed',
  shore: '#94c1da',
  border: '#b09fbe',
  name: '#665f52',
  waterName: '#35779c',
  parkName: '#47743a',
  halo: '#ffffff',
}

export const aerial: Palette = {
  outside: '#52624a',
  grounds: ['#7f8677', '#7b8270', '#868a7d', '#747f68'],
  roofs: ['#b9b6ac', '#a9a69d', '#ab9686', '#9ba4a6'],
  wall: '#8f8e86',
  shadow: '#5b6255',
  lawn: '#6a7d58',
  park: '#54694a',
  trees: '#475c3f',
  street: '#a0a19a',
  mainStreet: '#abaca5',
  kerb: '#8c9084',
  water: '#48656b',
  shore: '#5f7670',
  border: '#e4dfc9',
  name: '#ffffff',
  waterName: '#d8eef6',
  parkName: '#e4f2da',
  halo: '#2e372c',
}

/** Of the emergency command, whose marks glow on it. */
export const night: Palette = {
  outside: '#04222e',
  grounds: ['#053446'],
  roofs: ['#082b3d'],
  wall: '#0b3d50',
  lawn: '#05303f',
  park: '#05293f',
  trees: '#073a45',
  street: '#0d4c53',
  mainStreet: '#14696b',
  kerb: '#063040',
  water: '#123e59',
  shore: '#1a5070',
  border: '#4f9c9c',
  name: '#92c7f6',
  waterName: '#6fb3dd',
  parkName: '#7ccab4',
  halo: '#04202c',
}
