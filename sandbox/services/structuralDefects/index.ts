/*
 * Keeps the ledger of pipe defects: lists orders, saves them, and links them to features of the
 * network. Orders are seeded from some of the city's pipes and live in `fixOrders`. They hold only
 * pointers to their features, which are looked up when an order's links are read. The backlog
 * count registered here reads the same orders, so linking an order takes it off the count.
 */
import type { LinkedFeature, ProjectFixOrder } from '../../../src/areas/appIndex/structuralDefects/fixLedgerService'
import { Extent } from '../../../src/map/geometry'
import { addAccounts } from '../../accounts'
import type { Area } from '../../area'
import { isLine, type Feature } from '../../city/features'
import { featuresOf } from '../../city/network'
import { subZoneAt } from '../../city/places'
import { lengthOf, wktOf } from '../../city/shapes'
import { day, dayText, now, timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { among, pageOf } from '../../paging'
import { remember } from '../../state'
import { countInBacklog } from '../appHome/backlog'
import { storedFiles } from '../common/files'
import { seedPhotos } from '../common/seedPhotos'

const menus = ['structuralDefects', 'gwyxt']
/**
 * Adds to an account's own role the one that all three share.
 */
const roles = (role: string) => [role, 'drainge-facility-all']
addAccounts('结构性缺陷', [
  { id: '1911', loginName: 'quexiangc', name: '冯工', department: 102, roles: roles('gcwx-gcb'), menus },
  { id: '1912', loginName: 'quexiandd', name: '韩梅', roles: roles('gcwx-ddb'), menus },
  {
    id: '1913',
    loginName: 'quexianxc',
    name: '曹亮',
    department: 202,
    position: '分公司/巡查员',
    roles: roles('xc-user'),
    menus,
  },
])

/**
 * The choices offered by the project query; an order takes over the project's data when it is
 * linked.
 */
const projects = ['天河北片区管网修复工程', '越秀旧城排水管更新工程', '海珠污水主干管抢修工程'].map(
  (projectName, at) => ({
    projectName,
    projectId: `XM${101 + at}`,
    fixState: ['施工中', '已立项', '已完工'][at]!,
  }),
)

type Link = Pick<LinkedFeature, 'layer' | 'cuuid'>
type Order = ProjectFixOrder & { id: number; links: Link[] }

/**
 * The first point of the path stands for the whole feature; an empty path gives 0, 0.
 */
const placeOf = ({ path: [[x = 0, y = 0] = []] }: Feature) => ({ x, y })
/**
 * A place outside all sub-zones gives undefined names and does not throw.
 */
const areaAt = (place: { x: number; y: number }) => {
  const part = subZoneAt(place)
  return { districtName: part?.district, area: part?.fullName }
}

/** The sewer of the central street, and pipes of the quarters. */
const damaged = featuresOf().filter(({ fields }) => /^(s\d+|[a-z]{2}-[sr]103)$/.test(fields.usid ?? ''))

/**
 * Everything varies with the position, so that the filters find different cases. For at = 1 the
 * order is of type 1 with 日常巡查, and so gets patrol pictures; for at = 2 it is of type 2 with 无需修复.
 */
function seeded(pipe: Feature, at: number): Order {
  const { usid, cuuid = '', d_s, material, road, addr } = pipe.fields
  const { districtName, area } = areaAt(placeOf(pipe))
  const orderType = at % 3 === 2 ? 2 : 1
  const modes =
    orderType === 1
      ? ['需要维修', '日常巡查', '小修', '大中修', '缺陷点不存在']
      : ['需要修复', '日常巡查', '无需修复', '外因无法修复']
  const handleMode = modes[at % modes.length]
  // Every fourth order, from the first on, stays without a link and so waits in the backlog.
  const isLinked = at % 4 !== 0
  const id = at + 1
  const photo = (bizType: string) => seedPhotos({ server: 'vrek', bizId: id, bizType, first: at })[0]!.id
  // Called only for the photo it seeds under the order's id; the result is not needed.
  photo('ProjectFix_Pic_Risk')
  // Holds a photo's id or false. The photo is seeded only if both conditions hold, and false
  // leaves `patrolImgList` empty.
  const patrolled = orderType === 1 && handleMode === '日常巡查' && photo('ProjectFix_Pic_PatrolImg')
  // Mind the names: `region` takes the district's name, `district` the full name of the sub-zone,
  // and `company` its first two characters. Linking lies at + 1 days back and creation twice that,
  // so no order is linked before it exists.
  return {
    ...{ id, orderType, sn: `QX${2001 + at}`, region: districtName, district: area, company: area?.slice(0, 2) },
    ...{
      roadName: road,
      address: addr,
      pipeId: usid,
      pipeSize: d_s,
      material,
      pipeLength: lengthOf(pipe.path).toFixed(1),
    },
    riskName: ['破裂', '渗漏', '错口', '变形', '腐蚀', '脱节', '起伏'][at % 7],
    riskLevel: String((at % 4) + 1),
    riskDistance: `${3 + (at % 20)}m`,
    dataSource: orderType === 1 ? '管道检测' : '日常巡检发现',
    taskSource: orderType === 2 ? '日常巡检发现' : at % 2 ? '市水务局交办' : '区水务局交办',
    createTime: timeText(now() - (at + 1) * 2 * day),
    needChangeTime: dayText(now() + (60 - at) * day),
    facilityReceive: orderType === 1 ? '已接收' : '管网已接收',
    ...{ handleMode, hasChange: 0, links: isLinked ? [{ layer: pipe.table, cuuid }] : [] },
    ...(isLinked && { rltPersonName: '曹亮', rltPipeTime: timeText(now() - (at + 1) * day) }),
    patrolImgList: patrolled
      ? [
          { imgId: patrolled, imgFileId: patrolled, auditStatus: 0, canPatrol: true },
          { imgId: '', imgFileId: '', auditStatus: 1, canPatrol: true },
          { imgId: '', imgFileId: '', auditStatus: 1, canPatrol: false },
        ]
      : [],
  }
}

/** The newest first. */
export const fixOrders = remember(() => damaged.map(seeded))

function orderOf(id: unknown) {
  const order = fixOrders.value.find((other) => other.id === Number(id))
  if (!order) throw new Refusal('台账记录不存在')
  return order
}

/**
 * Both the table and the `cuuid` must match. The result is undefined if the network has no such
 * feature.
 */
const featureOf = ({ layer, cuuid }: Link) =>
  featuresOf().find(({ table, fields }) => table === layer && fields.cuuid === cuuid)

function linkedOf({ table, path, fields }: Feature): LinkedFeature {
  // A feature without a width of its own takes `d_s` for it.
  const { cuuid = '', sort, d_s, width = d_s, height, material, subtype } = fields
  // False for anything but a line, and then the result carries `subType` in place of the
  // measurements.
  const line = isLine({ table }) && { width, height, material, length: Number(lengthOf(path).toFixed(2)) }
  return { layer: table, cuuid, sort, wkt: wktOf(path), ...(line || { subType: subtype }) }
}

// Orders without links count as waiting, and those more than 45 days old are counted again as
// expired. Creation times are compared as text.
countInBacklog(() => {
  const waiting = fixOrders.value.filter(({ links }) => !links.length)
  const old = waiting.filter(({ createTime = '' }) => createTime < timeText(now() - 45 * day))
  return { prjfixPreRltNum: waiting.length, prjfixRltExpirekNum: old.length }
})

/**
 * Each name is both a request parameter and a field of the order. `hasRltPipe` is missing as it
 * has no field and is derived from the number of links.
 */
const filters = [
  'orderType',
  'region',
  'company',
  'district',
  'taskSource',
  'handleMode',
  'riskLevel',
  'documentNo',
  'hasChange',
  'riskName',
  'fixState',
] as const

const handlers: Handlers = {
  '/vrek/projectFixOrder/pageLeger': takes.get(({ params }) => {
    // The links are replaced by their number. `Math.sign` reduces it to 0 or 1 for the filter, so
    // three links count as 1.
    const found = fixOrders.value
      .map(({ links, ...order }) => ({ ...order, rltPipeNum: links.length }))
      .filter((order) => filters.every((field) => among(params[field], order[field])))
      .filter(
        (order) =>
          among(params.hasRltPipe, Math.sign(order.rltPipeNum)) &&
          `${order.roadName} ${order.sn}`.includes(params.keyword ?? ''),
      )
    return pageOf(found, params)
  }),
  '/vrek/projectFixOrder/getAllTaskSource': takes.get(({ params }) => [
    ...new Set(
      fixOrders.value.filter(({ orderType }) => among(params.orderType, orderType)).map(({ taskSource }) => taskSource),
    ),
  ]),
  '/vrek/projectFixOrder/save': takes.json(({ params: { patrolImgJson, uploadFileIds = [], ...sent } }) => {
    if (![1, 2].includes(sent.orderType)) throw new Refusal('缺少台账类型')
    // Serves as the next id because orders are only ever added here: with 20 orders the new one is
    // 21, numbered QX2021.
    const id = fixOrders.value.length + 1
    // A new order first enters the list as a bare record, then takes the same path as an edited
    // one.
    if (!sent.id) fixOrders.value.unshift({ id, sn: `QX${2000 + id}`, orderType: sent.orderType, links: [] })
    const order = orderOf(sent.id || id)
    // `id` and `sn` come after `sent`, so the request cannot change them. Without `patrolImgJson`
    // the last source adds nothing and the pictures stay.
    Object.assign(
      order,
      sent,
      { id: order.id, sn: order.sn },
      patrolImgJson && { patrolImgList: JSON.parse(patrolImgJson) },
    )
    // Uploads come before the order is saved; this ties them to its id, stored as text.
    for (const file of storedFiles.value) if (uploadFileIds.includes(file.id)) file.bizId = String(order.id)
    return { id: order.id, sn: order.sn }
  }),
  '/vrek/projectFixOAForm/query': takes.get(({ params }) =>
    pageOf(
      projects.filter(({ projectName }) => projectName.includes(params.projectName ?? '')),
      params,
    ),
  ),
  '/vrek/projectFixRlt/getRltDataByOrderId': takes.get(({ params }) => {
    // Links whose feature is not found are left out.
    const features = orderOf(params.orderId).links.flatMap((link) => featureOf(link) ?? [])
    const { x, y } = Extent.of(features.flatMap(({ path }) => path)).center
    const [lines, points] = [true, false].map((line) => features.filter((one) => isLine(one) === line).map(linkedOf))
    return { center: features.length ? { x, y } : '', lines, points }
  }),
  '/vrek/projectFixRlt/saveRlt': takes.form(
    ({ user, params: { orderId, rltData, projectId, projectName, fixState } }) => {
      const links: Link[] = JSON.parse(rltData)
      // Checked before anything is written, so a refused request leaves the order's links alone.
      // An empty list is refused too.
      if (!links.length || !links.every(featureOf)) throw new Refusal('关联的设施不存在')
      // Without a `projectId` this is falsy, and the order keeps the project it had. The links, in
      // contrast, are replaced as a whole.
      const project = projectId && { projectId, projectName, ...(fixState && { fixState }) }
      Object.assign(orderOf(orderId), { links, rltPersonName: user.name, rltPipeTime: timeText() }, project)
    },
  ),
  '/vrek/sunkenRisk/belongDistrict': takes.form(({ params }) => {
    // Reads the first two numbers of the text: `POINT(42960.5 30250)` gives 42960.5 and 30250.
    // Further points are ignored.
    const [x, y] = (String(params.wkts).match(/\d+(\.\d+)?/g) ?? []).map(Number)
    if (!x || !y) throw new Refusal('缺少设施位置')
    return areaAt({ x, y })
  }),
}

export const structuralDefects: Area = { handlers: [handlers] }
