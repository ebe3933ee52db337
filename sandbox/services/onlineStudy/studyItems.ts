/*
 * Makes the study items from a table of lines, along with the files that belong to them. For each
 * line the item's id is fixed first, then the line's function, if it has one, stores files under
 * that id and gives back extra fields. The items hold only descriptions of the files; the bytes
 * lie in storedFiles, where the video call finds them by id.
 */
import type { StudyFile, StudyItem } from '../../../src/net/safeProdService'
import { timeText } from '../../clock'
import { newId, remember } from '../../state'
import { makePdf } from '../../widgets/samplePdf'
import { storedFiles } from '../common/files'
import { seedPhotos } from '../common/seedPhotos'
import { film } from './film'
import { daysAgo } from './learners'

const server = 'safeProduction'

function seedFile(
  bizId: number,
  sourceFileName: string,
  fileExt: string,
  type: string,
  content: string | Uint8Array,
): StudyFile {
  // The extension alone decides the kind, and studyVideoPlay compares this kind with the one asked
  // for.
  const bizType = fileExt === 'mp4' ? 'onlineStudyVideo' : 'onlineStudyAttachment'
  const record = { id: newId(), bizId: String(bizId), bizType, sourceFileName, fileExt }
  const bytes = typeof content === 'string' ? Buffer.from(content) : content
  // The bytes go into the shared store only; the caller gets the description, whose id leads back
  // to them.
  storedFiles.value.push({ ...record, server, type, bytes, seeded: true })
  return record
}

const body = (...paragraphs: string[]) => paragraphs.map((text) => `<p>${text}</p>`).join('')

/**
 * The last part is a function because its files need the item's id, which is known only when the
 * list is made.
 */
type Line = [studyType: 0 | 1 | 2, title: string, content: string, more?: (id: number) => Partial<StudyItem>]

const video = (id: number) => ({ onlineStudyVideo: [seedFile(id, '培训视频', 'mp4', 'video/mp4', film)] })
/**
 * Takes the dataType first and gives back the function for the table. Its empty cover list
 * replaces the photos that an item gets by default.
 */
const material = (dataType: number) => (id: number) => ({
  dataType,
  onlineStudyCoverImg: [],
  onlineStudyAttachment: [
    seedFile(id, '正文', 'pdf', 'application/pdf', makePdf(['安全生产学习资料', '附表'])),
    ...seedPhotos({ server, bizId: id, bizType: 'onlineStudyAttachment', first: 2 }),
    seedFile(id, '学习签到表', 'csv', 'text/csv', '姓名,部门,日期\n'),
  ],
})

const lines: Line[] = [
  [
    0,
    '公司开展有限空间作业专项检查',
    `${body('本周，安全部对五个分公司的下井作业进行了突击检查，<b>重点查看气体检测和通风记录</b>。')}<h3>检查发现</h3><ul><li>两个班组的气体检测仪超过校验期</li><li>一处作业点监护人员离岗</li></ul>${body('详见<a href="https://safety.example/confined-space">有限空间作业指导手册</a>。')}`,
  ],
  [
    0,
    '汛前隐患排查工作全面启动',
    body('各分公司须在月底前完成低洼路段、下穿隧道和泵站的排查。', '发现井盖缺失、雨水口堵塞的，应当日处理。'),
  ],
  [0, '占道作业交通安全警示', body('夜间占道作业必须穿反光衣，并在来车方向设置警示灯和锥筒。')],
  [1, '下井作业七步法', body('先通风、再检测、后作业。'), video],
  [1, '正压式空气呼吸器的佩戴', body('佩戴前检查气瓶压力和面罩气密性。'), video],
  [1, '心肺复苏公开课', '', () => ({ studyVideoLink: 'video.example/cpr' })],
  [1, '高温作业防护（制作中）', '', () => ({ onlineStudyCoverImg: [] })],
  [2, '关于加强节假日值班的通知', body('节假日期间实行领导带班和二十四小时值班。'), material(0)],
  [
    2,
    '有限空间作业安全管理规定',
    body('未经审批不得下井。作业前应当检测氧气、硫化氢、一氧化碳和可燃气体。'),
    material(1),
  ],
  [2, '劳动防护用品管理办法', body('防护用品按岗位配发，损坏或过期的应当立即更换。'), material(1)],
  [2, '典型事故案例汇编', body('盲目施救是有限空间事故伤亡扩大的主要原因。'), material(2)],
]

export const studyItems = remember(() =>
  lines.map(([studyType, studyTitle, studyContent, more], at): StudyItem => {
    // Ids run from 1 without gaps, which the seeded viewings count on. The creation times go back
    // three days per line: the third item is 2 + 2 * 3 = 8 days old.
    const id = at + 1
    const onlineStudyCoverImg = seedPhotos({ server, bizId: id, bizType: 'onlineStudyCoverImg', first: at })
    // The extra fields are spread last, so that they win over the defaults.
    return {
      id,
      studyType,
      studyTitle,
      studyContent,
      createTime: timeText(daysAgo(2 + at * 3)),
      onlineStudyCoverImg,
      ...more?.(id),
    }
  }),
)

/**
 * Pairs each of five fields with each of five pages, 25 links in all; row and column keep the
 * addresses distinct.
 */
export const relatedLinks = ['应急管理', '水务', '住建', '气象', '消防救援'].flatMap((field, row) =>
  ['政策法规', '通知公告', '科普宣传', '事故通报', '办事指南'].map((page, column) => ({
    websiteTitle: `${field}${page}`,
    websiteAddress: `links.example/${row}/${column}`,
  })),
)
