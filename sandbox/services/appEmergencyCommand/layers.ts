/*
 * Supplies what the map shows besides crews and cars: the organisation tree, the guarded points,
 * roads and areas, the flood gates and the rain gauges. Gates and gauges are built anew for each
 * request from short tables in grid coordinates, which are converted to BD09 on the way out. The
 * rest is reshaped from stored places and accounts.
 */
import type { FloodGate, OrgNode, RainGauge } from '../../../src/net/emergencyService'
import { accounts } from '../../accounts'
import { beginning, hour, timeText } from '../../clock'
import { takes, type Handlers } from '../../handler'
import { companies, organisationTree, type OrganisationNode } from '../../organisation'
import { gzToBd09 } from '../common/coordinates'
import { crossing, placesOf } from './places'
import { runningWarning } from './records'

/**
 * Goes down the tree by calling itself, with child units before the people of a unit. Units are
 * marked as parents even when nothing is below them.
 */
function orgNode({ id, name, children = [] }: OrganisationNode, withUsers: boolean): OrgNode {
  // Without `withUsers` the filter lets nobody through. The `u` put before a user's id below keeps
  // it from meeting the id of a unit.
  const users = accounts.value.filter(({ department }) => withUsers && department === id)
  const below = [
    ...children.map((child) => orgNode(child, withUsers)),
    ...users.map((user) => ({ id: `u${user.id}`, name: user.name, isParent: false })),
  ]
  return { id, name, isParent: true, children: below }
}

/**
 * Odd and even positions alternate between manual and remote control. The time of handling goes
 * back an hour for each gate, from one hour before the beginning to four.
 */
const gates = () =>
  (
    [
      ['猎德涌1号闸', crossing(1.2, -3.4), 0, 0],
      ['猎德涌2号闸', crossing(1.2, -10), 1, 0],
      ['东涌截污闸', crossing(5, 5.5), 0, 1],
      ['北岸泄洪闸', crossing(-4.5, -9.5), 1, 1],
    ] as const
  ).map(([name, at, switchState, faultState], index): FloodGate => ({
    ...{ id: index + 1, cuuid: `G${index + 1}`, name, ...gzToBd09(at), switchState, faultState },
    ...{ sort: '泄洪闸', subType: index % 2 ? '远程控制' : '手动控制', riverName: '猎德涌' },
    canalBox: index % 2 ? '东涌渠箱' : undefined,
    handleTime: timeText(beginning() - (index + 1) * hour),
  }))

/** Millimetres a day while a warning runs; a tenth of it otherwise. */
const gauges = () =>
  (
    [
      ['天河气象站', crossing(3.5, 10.5), 112],
      ['越秀气象站', crossing(-5.5, 0.5), 42],
      ['海珠气象站', crossing(3, -11.5), 18],
      ['白云气象站', crossing(-2, 30), 0],
    ] as const
  ).map(([name, at, heavy], index): RainGauge => {
    // Multiplying by 10 before rounding keeps one decimal. For 112 and a part of 0.1 a running
    // warning gives 112 / 10 = 11.2; otherwise 11.2 is rounded to 11 and gives 1.1.
    const share = (part: number) => Math.round(heavy * part * (runningWarning() ? 10 : 1)) / 10
    const rain = { rainfall: share(0.1), rainfall3: share(0.5), rainfall6: share(0.7), rainfall24: share(1) }
    return { id: index + 1, name, ...gzToBd09(at), ...rain, threshold: 30 }
  })

/**
 * The phone gets the stored company's name as an id for points, undefined if no company fits, but
 * as plain text for areas. Gates are split by `switchState`, where 0 means closed.
 */
export const layerServices: Handlers = {
  '/tolmar/org/getTreeData': takes.get(({ params }) =>
    organisationTree.map((node) => orgNode(node, Number(params.hasUser) === 1)),
  ),
  '/emg/defencePosition/queryDefencePoints': takes.get(() =>
    placesOf('重点保障点').map(({ wkt, district, unit, name }) => ({
      wkt,
      district,
      unit: companies.find((company) => company.name === unit)?.id,
      scope: name,
    })),
  ),
  '/emg/defenceLine/queryDefenceLines': takes.get(() =>
    placesOf('重点保障道路').map(({ wkt, name }) => ({ wkt, road: name })),
  ),
  '/emg/defenceArea2Point/queryDefenceAreas': takes.get(() =>
    placesOf('大型保障点').map(({ wkt, unit, name }) => ({ wkt, team: unit, waitingarea: name })),
  ),
  '/emg/floodGateInfo/getAllGateSwitch': takes.form(() => ({
    closeGate: gates().filter(({ switchState }) => !switchState),
    openGate: gates().filter(({ switchState }) => switchState),
  })),
  '/emg/receiveWeatherAndRainGauge/getRainGaugeInfoAll': takes.form(gauges),
}
