/** Neighbours differ in lightness too, so that they can be told apart in the sun. */
export const palette = [
  '#1479bd',
  '#2fb383',
  '#f0a12e',
  '#e0574f',
  '#7b68d1',
  '#35bdd4',
  '#96b53c',
  '#d86fae',
  '#0a3c63',
  '#a9764a',
  '#8fb8e6',
  '#8495a3',
]

/** For the dark plot. */
export const brightPalette = ['#29afed', '#34ed9a', '#d5ed6d', '#f2b817', '#ff9a76', '#d3b5ff']

export const colorAt = (index: number) => palette[index % palette.length]!
