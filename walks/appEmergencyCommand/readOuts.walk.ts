/*
 * Reads what the duty office sees and changes nothing through the page. Reports and photos are put
 * into the sandbox first, then looked up by different ways, such as the list of teams, the
 * statistics and the page of a point. Filters, tabs and the way back are checked alongside, since
 * each view has to show its own data and not remains of the last one.
 */
import type { Page } from '@playwright/test'
import { addReport } from '../../sandbox/services/appEmergencyCommand/crews'
import { seedPhotos } from '../../sandbox/services/common/seedPhotos'
import { orderTrouble } from '../../sandbox/trouble'
import { back } from '../safeProduction/safeProduction'
import { choose, picker } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { dialog, region, title, toast } from '../support/locators'
import { button, inWarning, isOut, openCommand } from './duty'

async function openMore(page: Page, name: string) {
  const handle = button(page, '更多功能')
  // The button opens and closes the menu, so it is pressed only while the menu is shut. A second
  // press would hide the entry that is wanted next.
  if ((await handle.getAttribute('aria-expanded')) === 'false') await handle.click()
  await button(page, name).click()
}

test('a site report is found with its team, in the statistics and at its point', async ({ page }) => {
  inWarning()
  const { id } = addReport(isOut(2101, '东涌立交桥底'), { state: '有积水', waterHeight: 35, reason: '雨水口堵塞' })
  // The report's id links the photos to it, and the two seeded here are the 共2张 in the team's
  // details.
  seedPhotos({ server: 'emg', bizId: id, bizType: 'problemreport', count: 2 })
  await openCommand(page, 'yingjizhiban')

  await button(page, '应急队伍列表').click()
  await page.getByRole('tab', { name: '标准组' }).click()
  await button(page, '赵明的详情').click()
  await expect(region(page, '上报信息')).toContainText('水深：35cm')
  await expect(region(page, '上报信息')).toContainText('共2张')
  await expect(region(page, '调度信息').getByRole('listitem').first()).toContainText('赵明上报：有积水')
  await back(page)
  await button(region(page, '应急队伍列表'), '关闭').click()

  await button(page, /暴雨黄色预警/).click()
  await button(page, /^启动暴雨黄色预警/).click()
  await expect(region(page, '启动暴雨黄色预警')).toContainText('苏晴')
  await back(page)
  await expect(title(page, '调度记录列表')).toBeVisible()
  await back(page)

  await openMore(page, '统计分析')
  await expect(page.getByRole('group', { name: '正在处理' })).toContainText('3处')
  await expect(page.getByRole('img', { name: '出勤队伍' })).toContainText('巡防组')
  await button(page, '东涌立交桥底').click()
  await expect(region(page, '上报信息')).toContainText('积水原因：雨水口堵塞')
  await back(page)

  await picker(page, '预警事件').click()
  await button(dialog(page, '请选择预警事件'), /红色/).click()
  // This list belongs to the warning that is running, so it goes when an earlier one is chosen.
  await expect(region(page, '本次预警风险点')).toBeHidden()

  await page.getByRole('tab', { name: '风险点' }).click()
  await expect(picker(page, '预警事件')).toHaveText('请选择预警事件')
  await expect(button(page, /^东涌立交桥底 1次/)).toBeVisible()
  await button(page, '切换为选择起止时间').click()
  // Sets a lower limit: 东涌立交桥底 with 1次 drops out, while 体育中心南门 with 5次 stays. The district then
  // takes 北岸涵洞 out as well. The five entries at the end are those 5次.
  await page.getByPlaceholder('累计次数').fill('2')
  await expect(button(page, /^东涌立交桥底/)).toBeHidden()
  await choose(page, '行政区', '天河区')
  await expect(button(page, /^北岸涵洞/)).toBeHidden()
  await button(page, /^体育中心南门 5次/).click()
  await expect(title(page, '风险点')).toBeVisible()
  await button(page, /红色/).click()
  await expect(button(page, '查看照片1')).toBeVisible()
  await back(page)
  await expect(button(page, /分钟$/)).toHaveCount(5)
})

test('patrol safety, the warnings so far and the weather', async ({ page }) => {
  await openCommand(page, 'yingjizhiban')
  await openMore(page, '巡防安全信息')
  await expect(button(region(page, '南洲地铁口'), '查看照片1')).toBeVisible()
  await page.getByRole('tab', { name: '报送记录' }).click()
  await expect(button(page, /中区分公司/)).toHaveCount(4)
  await choose(page, '报送类型', '南区分公司')
  await expect(button(page, /中区分公司/)).toHaveCount(0)
  await button(page, /南区分公司.*红色/).click()
  await expect(page.getByText('红色预警期间共巡查1处')).toBeVisible()
  await back(page)
  // Changing tabs loads the list again. When that fails, the rows shown before have to go rather
  // than pass for a fresh result.
  orderTrouble({ path: '/emg/submittedInfo/getSubmitInfoList', calls: 1, msg: '系统繁忙' })
  await page.getByRole('tab', { name: '安全信息' }).click()
  await page.getByRole('tab', { name: '报送记录' }).click()
  await toast(page, '系统繁忙')
  await expect(button(page, /南区分公司/)).toHaveCount(0)
  await back(page)

  await openMore(page, '预警记录')
  await button(page, /橙色/).click()
  await expect(region(page, '出勤力量')).toContainText('应急队伍5支')
  await expect(picker(page, '预警事件')).toBeHidden()
  await back(page)
  await expect(title(page, '预警记录')).toBeVisible()
  await back(page)

  await button(page, '气象信息').click()
  await expect(region(page, '天气预报').getByRole('listitem')).toHaveCount(4)
  const radar = region(page, '雷达回波')
  await button(radar, '暂停').click()
  await expect(button(radar, '播放')).toBeVisible()
  // The picture is compared after pausing, as it would change while playing. The pattern ends at
  // an ampersand or the end of the text, so that an id such as 10 does not match.
  await expect(radar.locator('img').first()).toHaveAttribute('src', /[?&]id=1(&|$)/)
  await button(region(page, 'K指数'), '放大').click()
  // 相对湿度 offers 缩小 even after K指数 was enlarged, so one chart does not close another. One was
  // enlarged and one reduced before the six are counted.
  await button(region(page, '相对湿度'), '缩小').click()
  await expect(button(page, '放大')).toHaveCount(6)
})
