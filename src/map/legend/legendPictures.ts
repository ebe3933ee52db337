/*
 * Turns short path data into one SVG text per stem. Small helpers build drawings from ink and
 * paper parts, or the drawings are borrowed from `symbols`; a colour joins them only at the end,
 * when `draw` hands both to `drawParts`. Drawings in `forEachWater` are repeated in three colours
 * under composed stems, while those in `others` have a full stem and one colour.
 */
import { drawParts, symbols, unitColours, waterColours, type SymbolPart } from './planSymbols.ts'

/** The legend's pictures are few drawings in several colours. The build makes a file of each, named by its stem. */

type Drawing = readonly SymbolPart[]
type Coloured = [drawing: Drawing, colour: string]

const ink = (d: string, width?: number): SymbolPart => ['ink', d, width]
/**
 * Becomes white in `drawParts` and so cuts a shape out of the ink below it. Parts are painted in
 * order, so the ground has to come first.
 */
const paper = (d: string, width?: number): SymbolPart => ['paper', d, width]
/**
 * A stroke without length, 20 wide and with round ends: a disc that just fills the view.
 */
const disc = (...sign: SymbolPart[]): Drawing => [ink('h0', 20), ...sign]
/**
 * The stroke of 4 adds 2 units on each side, so the square of 16 grows to 20 and gets round
 * corners from the SVG's `stroke-linejoin`. The second part fills the inside.
 */
const plate = (...sign: SymbolPart[]): Drawing => [ink('m-8 -8h16v16h-16z', 4), ink('m-8 -8h16v16h-16z'), ...sign]
/** A tank, seen from above. */
const basin = (...inside: SymbolPart[]): Drawing => [ink('m-10 -7h20v14h-20z'), paper('m-8 -5h16v10h-16z'), ...inside]
const arrowhead = ink('m-4 -5.5l10 5.5l-10 5.5z')

const { 污水: sewage, 雨水: rain, 雨污合流: mixed } = waterColours
/** As the stems call them. */
const waters = { wushui: sewage, yushui: rain, heliu: mixed }
/** What belongs to no single water. */
const neutral = '#0a3c63'

const forEachWater: Record<string, Drawing> = {
  guandao: [ink('m-8 0h16', 3.5), arrowhead],
  gouqu: [ink('m-10 -4h20v8h-20z'), paper('m-10 -2h20v4h-20z'), arrowhead],
  liguan: [ink('m0 -8v16', 4), ink('m-5 -5h10m-10 10h10', 2)],
  jiebojing: symbols.接驳井,
  jianchajing: symbols.检查井,
  chenshajing: symbols.沉沙井,
  zhacaomen: symbols.闸槽井,
  paimenjing: symbols.拍门井,
  bengjing: symbols.泵井,
  paimen: symbols.拍门,
  zhamen: symbols.闸门,
}

/**
 * y grows downwards: the line runs from 6 up to -5, then the pen returns to 6 and draws the head
 * there, so the arrow points down. In `pumped` the head sits at the upper end.
 */
const scattered = disc(paper('m0 6v-11m0 11l-6 -7m6 7l6 -7', 2))
const pumped = disc(paper('m0 6v-11m-5 5l5 -5l5 5', 2))

const others: Record<string, Coloured> = {
  ssk_yushui: [symbols.雨水口, rain],
  gxad: [symbols.管线点, neutral],
  wsclc: [disc(paper('m-7 -2.5q3.5 -3.5 7 0t7 0m-14 5.5q3.5 -3.5 7 0t7 0', 2)), neutral],
  bengzhan: [disc(paper('m-4 -6.5l11 6.5l-11 6.5z')), neutral],
  famen: [[ink('m-10 -4l10 6l10 -6v12l-10 -6l-10 6z'), ink('m0 2v-9m-4 0h8', 2)], neutral],
  yiliukou: [[ink('m-10 -4h10v12h-10z'), ink('m0 -3q7 0 7 8m-3 -3l3 3.5l3 -3.5', 2)], mixed],
  santong: [symbols.三通, neutral],
  bianjing: [[ink('m-11 -7h8l6 4h8v6h-8l-6 4h-8z')], neutral],
  wantou: [[ink('m-9 -6h9q7 0 7 7v7', 4.5)], neutral],
  geshanjing: [basin(ink('m-4 -5v10m4 -10v10m4 -10v10', 1.5)), neutral],
  sanjichendianchi: [basin(ink('m-2.7 -5v10m5.4 -10v10', 1.5), ink('m-8 2h16v3h-16z')), neutral],
  huafenchi: [basin(ink('m-8 0h16v5h-16z')), neutral],
  geyouchi: [basin(ink('m2 -5v7', 1.5), ink('m-5 -1h0m4 -1h0', 2.5)), neutral],
  yht: [basin(ink('m-5 0h0m5 0h0m5 0h0', 3.5)), neutral],

  'paifangkou-wushui-changtong': [symbols.排放口, sewage],
  'paifangkou-wushui-duse': [symbols.堵塞的排放口, sewage],
  'paifangkou-yushui-changtong': [symbols.排放口, rain],
  'paifangkou-yushui-duse': [symbols.堵塞的排放口, rain],
  'paifangkou-heliu-changtong': [symbols.排放口, mixed],
  'paifangkou-heliu-duse': [symbols.堵塞的排放口, mixed],

  'psdy-zhuzhai': [plate(paper('m-7 1l7 -7l7 7m-11.5 0v6h9v-6', 1.8)), unitColours.住宅],
  'psdy-chengzhongcun': [plate(paper('m-7 7v-7l4 -4l4 4v7zm8 0v-13h6v13z', 1.8)), unitColours.城中村],
  'psdy-jgsydw': [plate(paper('m-7 7h14m-14 -9l7 -5l7 5zm2.5 0v9m4.5 -9v9m4.5 -9v9', 1.8)), unitColours.机关事业单位],
  'psdy-shangyeqiye': [plate(paper('m-6 -6h12l1.5 5h-15zm0 5v8h12v-8', 1.8)), unitColours.商业企业],
  'psdy-gongye': [plate(paper('m-7 7v-8l5 3v-3l5 3v-9h4v14z', 1.8)), unitColours.工业],
  'psdy-budui': [
    plate(paper('m0 -7q3 2.5 6.5 2.5q0 8 -6.5 11.5q-6.5 -3.5 -6.5 -11.5q3.5 0 6.5 -2.5', 1.8)),
    unitColours.部队,
  ],

  wwsppf: [disc(paper('m0 -6.5q4.5 5.5 4.5 8a4.5 4.5 0 0 1 -9 0q0 -2.5 4.5 -8m-7 -0l14 13', 1.8)), sewage],
  wushuisanpai: [scattered, sewage],
  wushuichoupai: [pumped, sewage],
  wushuiwaiyun: [disc(paper('m-7 3v-7h8v7zm8 -5h3.5l2.5 2.5v2.5h-6m-4.5 2h0m6.5 0h0', 1.8)), sewage],
  clhdbpf: [disc(paper('m-5.5 0l4 4.5l7 -8.5', 2.2)), sewage],
  yushuisanpai: [scattered, rain],
  yushuichoupai: [pumped, rain],
}

/**
 * Parts hold relative steps from a symbol's middle; `M12 12` puts that into the middle of a view
 * that reaches from 2 to 22.
 */
const draw = ([drawing, colour]: Coloured) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="2 2 20 20" stroke-linejoin="round">${drawParts(drawing, ['M12 12'], colour)}</svg>`

/**
 * `guandao` and `wushui` give `guandao-wushui`. As `others` follow these in the final object, an
 * equal stem there would win.
 */
const ofWaters = Object.entries(forEachWater).flatMap(([kind, drawing]) =>
  Object.entries(waters).map(([water, colour]) => [`${kind}-${water}`, [drawing, colour]] as const),
)

/** SVG texts by stem. */
export const legendPictures: Record<string, string> = Object.fromEntries(
  [...ofWaters, ...Object.entries(others)].map(([stem, picture]) => [stem, draw(picture as Coloured)]),
)
