/*
 * Holds the fixed texts of the help screen: the searchable groups of topics, and a shorter
 * selection for the first view.
 */
import type { ShelfGroup, ShelfVideo } from './shelf'

/**
 * Named once because `helpGroups` and `firstView` both use them. As a title also names a video, a
 * changed wording here changes which video is asked for in both places.
 */
const [wells, connections, pipes] = [
  '检查井的增加和属性修改和删除',
  '接驳井增加和挂接与取消挂接',
  '管线的关联,属性修改和删除',
]

/**
 * Shared by the three work order topics, which differ only in title, so a search that hits this
 * text finds all of them.
 */
const checkOrders =
  '发起人针对片区内的管网数据问题发起核查工单，分公司调度负责人将工单指派给巡查员，巡查员现场核查后把结果填入工单。三方都可以在各自的菜单中查看工单进度。'

/** A topic's title is also the name of its video on the server. */
export const helpGroups: ShelfGroup<ShelfVideo>[] = [
  {
    label: '设施修改',
    children: [
      {
        title: wells,
        descibe:
          '在地图上新增检查井、接驳井等各类窨井，选择雨水、污水或雨污合流；修改井的类型、管类、类别、高程和坐标；删除不存在的井。',
      },
      { title: connections, descibe: '新增接驳井，把它挂接到一个或多个排水单元；挂接有误时取消挂接。' },
      { title: pipes, descibe: '在两个管点之间关联新管线；修改管线的管道类型、设施类型和管径；单条或批量删除管线。' },
    ],
  },
  {
    label: '监测检测',
    children: [
      {
        title: '监测检测监测点信息查看',
        descibe: '按关键字或在地图上查找监测点，查看详情、实时数据、历史数据和安装信息，并收藏常用的监测点。',
      },
    ],
  },
  {
    label: '追溯分析',
    children: [
      {
        title: '追溯分析',
        descibe: '从一个井向上游或下游追溯，查看水从哪里来、到哪里去，管线是否断头，帮助巡查员在现场核查。',
      },
    ],
  },
  {
    label: '核查工单',
    children: ['如何发起工单', '如何指派工单', '如何处理工单'].map((title) => ({ title, descibe: checkOrders })),
  },
]

/** Shown until a group is chosen. */
export const firstView: ShelfVideo[] = [
  { title: wells, descibe: '新增、修改和删除检查井。' },
  { title: connections, descibe: '新增接驳井并挂接排水单元。' },
  { title: pipes, descibe: '关联、修改和删除管线。' },
]
