/*
 * Checks how `bears` compares an application with an opinion that was sent. Each case takes what
 * `savedOf` makes of one application with the photos 7 and 9, and overwrites a few fields.
 */
import { expect, test } from 'vitest'
import { applyStates, type Opinion } from './designConsultService'
import { bears, savedOf } from './rows'

const well = { layerUsid: 'S8', layerCuuid: '8', layerName: 'PS_WELL_ZY' }
const opinion: Opinion = {
  ...{ opinionId: 3, opinionType: '', pipeCurStatus: '完好', psWhereabouts: '污水管', remark: '就近' },
  connectwellrlt: [well],
}
const apply = { id: 1, applyState: applyStates.toAnswer, opinion: { ...opinion, photos: [{ id: '7' }, { id: '9' }] } }

test.each([
  ['with one photo taken off', { opinionId: 0, fileIds: ['9'] }, true],
  ['whose ids came as numbers', { connectwellrlt: [{ ...well, layerCuuid: 8 }], fileIds: [7, 9] }, true],
  ['with a photo that is not there', { fileIds: ['7', '8'] }, false],
  ['with another remark', { remark: '较远' }, false],
])('an application bears the opinion that was sent: %s', (_, sent, isBorne) => {
  // `savedOf` builds a new object each time, so the overwriting reaches neither `apply` nor the
  // next case.
  expect(bears(apply, Object.assign(savedOf(apply), sent))).toBe(isBorne)
})
