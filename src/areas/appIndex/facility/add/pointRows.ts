/*
 * Gives the input rows for each kind of point form, sharing the height rows between kinds and
 * taking those for pumps, gates and contacts from `worksRows`.
 */
import type { FormRow } from '@/components/form/formRows'
import { sorts } from '../entries'
import { contactRows, gateRows, outletStates, pumpRows } from '../worksRows'
import type { PointForm, PointFormKind } from './newPoints'

type Row = FormRow<PointForm>

const number = (label: string, field: keyof PointForm): Row => ({ label, as: 'number', field })
/**
 * Used alone, after the flap gate's rows and within `elevations`.
 */
const ground = number('地面高程', 'sur_h')
const elevations = [number('井底高程', 'bottom_h'), ground]

/**
 * The `Record` ties this to the start values in `newPoints`: a kind added there does not compile
 * until it has rows here.
 */
export const pointRows: Record<PointFormKind, Row[]> = {
  elevations,
  inlet: [ground],
  flapGate: [number('顶部高程', 'top_h'), number('埋深', 'cen_deep'), number('拍门尺寸', 'size_'), ground],
  outlet: [
    { label: '类别', as: 'select', field: 'sort', options: sorts, required: true },
    { label: '出口是否封堵', as: 'select', field: 'runState', options: outletStates, required: true },
    ...elevations,
  ],
  pumpWell: [...pumpRows, ...contactRows, ...elevations],
  gate: [...gateRows, ...contactRows],
}
