/*
 * Follows a learner through articles, videos, exams, contests, site cameras and help topics.
 * Actions are made on the page, while the sandbox's records of viewings and attempts show what was
 * really counted. The helpers carry the shared steps: signing in and opening a section, tapping
 * through a paper, and reading and closing the grade. Time spent on a page comes from moving the
 * browser's clock, not from waiting.
 */
import type { Page } from '@playwright/test'
import { attempts } from '../../sandbox/services/onlineStudy/attempts'
import { endContest } from '../../sandbox/services/onlineStudy/contests'
import { viewings } from '../../sandbox/services/onlineStudy/study'
import { studyItems } from '../../sandbox/services/onlineStudy/studyItems'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { press } from '../support/locators'
import { signIn } from '../support/signIn'

const figure = (page: Page, name: string) => page.getByRole('group', { name, exact: true })
/**
 * Narrows records to the learner whose account these walks use, so entries of other people do not
 * disturb the counts. The type parameter keeps the other fields of a record available to the
 * caller.
 */
const own = <T extends { learner: { name: string } }>(records: T[]) =>
  records.filter(({ learner }) => learner.name === '方晴')

async function open(page: Page, entry: string) {
  await signIn(page, 'xueyuan')
  await press(page, '安全生产')
  await press(page, entry)
}

/** The player has pictures of the video, and can jump about in it. */
const expectPlayable = (page: Page) =>
  expect
    .poll(() =>
      page.locator('video').evaluate((video: HTMLVideoElement) => video.readyState > 1 && video.seekable.end(0)),
    )
    .toBe(8)

/** Taps the options with these letters, question by question, and hands the paper in. */
async function answer(page: Page, letters: string[]) {
  // Each string stands for one question and each of its letters for one tap: 'ABD' ticks three
  // options, and an empty string leaves the question unanswered.
  for (const [at, chosen] of letters.entries()) {
    // The counter, such as 2/5, must show the expected question first. Without this wait a tap
    // could still land on the options of the previous one.
    await expect(page.getByText(`${at + 1}/${letters.length}`, { exact: true })).toBeVisible()
    for (const letter of chosen) await page.getByLabel('选项').getByText(`${letter}: `).click()
    // Only the last question ends with handing in; the ones before lead on to the next.
    await press(page, at < letters.length - 1 ? '下一题' : '交卷')
  }
}

/**
 * Confirming closes the message, so the steps after it can reach the page below.
 */
async function expectGrade(page: Page, grade: number) {
  await expect(page.getByText(`本次成绩${grade}分`)).toBeVisible()
  await press(page, '确定')
}

test('reading and watching count once each, and show in records, report and ranking', async ({ page }) => {
  // Setting a mark on the window is how the article's content would betray that it was run. It is
  // planted in three ways: as a script, as the error handler of a broken picture, and as a link
  // that is tapped below.
  const trap = 'window.ran = true'
  studyItems.value[0]!.studyContent += `<script>${trap}</script><img src="x" onerror="${trap}"><a href="javascript:${trap}">点我</a>`
  await open(page, '在线学习')

  await press(page, '公司开展有限空间作业专项检查')
  await expect(page.locator('.richText b')).toHaveText('重点查看气体检测和通风记录')
  await page.getByText('点我').click()
  await page.getByRole('link', { name: '有限空间作业指导手册' }).click()
  // An outside link has to be handed to the phone's browser. The sandboxed phone notes such calls
  // in local storage, and the check repeats until the note is there.
  await expect.poll(() => page.evaluate(() => localStorage.browserPhoneCalls)).toContain('https://safety.example/')
  expect(await page.evaluate(() => 'ran' in window)).toBe(false)
  await press(page, '返回')

  await page.getByRole('tab', { name: '学习资料' }).click()
  await page.getByRole('radio', { name: '规章制度' }).click()
  await press(page, '有限空间作业安全管理规定')
  await expect(page.getByRole('button', { name: '正文.pdf' })).toBeVisible()
  // Forty seconds pass on the browser's clock while the document is open. Going back ends the
  // viewing; the video below gets seventy seconds in the same way.
  await page.clock.runFor(40_000)
  await page.goBack()

  await page.getByRole('tab', { name: '视频' }).click()
  await press(page, '高温作业防护（制作中）')
  await expect(page.getByText('无视频信息！')).toBeVisible()
  await press(page, '下井作业七步法')
  await expectPlayable(page)
  await page.clock.runFor(70_000)
  await page.goBack()
  await expect(page.locator('video')).toHaveCount(0)

  // One viewing each for the article, the document and the video. The entry without a video was
  // opened too and must not count. The check repeats because the last viewing may be stored
  // shortly after the page is left.
  await expect.poll(() => own(viewings.value).map(({ studyId }) => studyId)).toEqual([1, 9, 4])
  const [, read, watched] = own(viewings.value).map(({ seconds }) => seconds)
  // These are lower limits, since a page may stay open a little longer than the clock was moved.
  expect(read).toBeGreaterThanOrEqual(40)
  expect(watched).toBeGreaterThanOrEqual(70)

  await page
    .getByRole('article')
    .filter({ hasText: '下井作业七步法' })
    .getByRole('button', { name: '学习记录' })
    .click()
  // The blanks around the name must not spoil the search. The row then shows the watched time in
  // minutes and seconds: 70 seconds read 1分10秒.
  await page.getByPlaceholder('请输入搜索内容').fill(' 方晴 ')
  await expect(page.getByRole('row', { name: /方晴/ })).toContainText(
    `${Math.floor(watched! / 60)}分${watched! % 60}秒`,
  )
  await page.goBack()

  await page.getByRole('tab', { name: '学习报表' }).click()
  // Turns seconds into hours with two decimals: dividing by 36 gives hundredths of an hour, which
  // are rounded and then divided by 100. For 126 seconds that is 3.5, rounded to 4, so 0.04.
  const hours = Math.round(own(viewings.value).reduce((sum, { seconds }) => sum + seconds, 0) / 36) / 100
  await expect(figure(page, '学习时长')).toContainText(`${hours}h`)
  await expect(page.getByRole('listitem').filter({ hasText: '方晴' })).toContainText(`${hours}小时`)
  await page.getByRole('radio', { name: '排水公司' }).click()
  await expect(page.getByRole('heading', { name: '排水公司学习标兵' })).toBeVisible()
  await expect(page.getByRole('radio', { name: '东区' })).toBeVisible()
})

test('the weekly exam is taken until no attempt is left; a lost answer counts once', async ({ page }) => {
  await open(page, '在线考试')
  await press(page, '每周答题')
  await press(page, '开始答题')

  await page.getByRole('radio', { name: /^A: / }).click()
  // Going back in the middle of a paper raises a question, and cancelling it keeps the paper open.
  // The first question is then answered anew, with B in place of A.
  await page.goBack()
  await page.getByRole('button', { name: '取消' }).click()

  orderTrouble({ path: '/safeProduction/onlineExamAnswerResult/saveExamAnswerResult', calls: 1, lost: true })
  await answer(page, ['B', 'ABD', 'B', 'C', 'AB'])
  await expect(page.getByText(/网络|交卷失败/)).toBeVisible()
  // After the lost answer the paper is still there, with both ticks of the last question, 'AB'.
  // Pressing again sends the same paper.
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(2)
  await press(page, '交卷')
  await expectGrade(page, 80)
  // The pattern wants a blank before the 1 and nothing after it, so 11 would not pass. One attempt
  // left means that the two submissions were counted as one.
  await expect(page.getByText('本周剩余答题次数')).toHaveText(/ 1\s*$/)

  await press(page, '开始答题')
  await answer(page, ['B', '', '', '', ''])
  // Four questions are unanswered, so the page asks before it takes the paper.
  await page.getByRole('alertdialog').getByRole('button', { name: '交卷' }).click()
  await expectGrade(page, 20)
  // The average of 80 and 20. A paper counted twice would shift it.
  await expect(figure(page, '平均成绩')).toContainText('50')
  await press(page, '开始答题')
  await expect(page.getByText('答题次数已用完，暂不可答题')).toBeVisible()
  expect(own(attempts.value).filter(({ group }) => group.kind === 'weekly')).toHaveLength(2)

  await press(page, '返回')
  await expect(figure(page, '积分')).toContainText('5')
  await press(page, '专项答题')
  const group = page.getByRole('region', { name: '有限空间作业专项' })
  await group.getByRole('button', { name: '开始答题' }).click()
  await answer(page, ['B', 'A', 'B', 'A'])
  await expectGrade(page, 75)
  await group.getByRole('button', { name: '得分榜单' }).click()
  await expect(page.getByRole('list', { name: '我的排名' })).toContainText('方晴75分')
  await page.getByRole('radio', { name: '排水公司' }).click()
  // Without the exact name this would also match the learner's own ranking, whose title contains
  // the same word. The locator is looked up anew at each check, so it serves both the company's
  // list and the full one.
  const lines = page.getByRole('list', { name: '排名', exact: true }).getByRole('listitem')
  await expect(lines).toHaveCount(50)
  await page.getByRole('radio', { name: '全部排名' }).click()
  await expect(lines).toHaveCount(67)
})

test('a contest is answered once, ranked, and reviewed when it has ended', async ({ page }) => {
  await open(page, '竞赛答题')
  const contest = page.getByRole('article').filter({ hasText: '安全生产月知识竞赛' })
  await contest.getByRole('button', { name: '开始答题' }).click()
  await answer(page, ['B', 'BC', 'B', 'C'])
  await expectGrade(page, 75)
  await expect(contest).toContainText('成绩：75分')

  await contest.getByRole('button', { name: '得分榜单' }).click()
  await expect(page.getByRole('list', { name: '我的排名' })).toContainText('方晴75分')
  await page.goBack()
  await press(page, '返回')

  // Ends the contest in the sandbox while its page is closed; the page is then opened afresh and
  // offers the review.
  endContest(11)
  await press(page, '竞赛答题')
  await contest.getByRole('button', { name: '考情回顾' }).click()
  // The second question was answered 'BC', while A, B and D are right. So B is marked right and C
  // wrong, and D, which was not chosen, has no mark and appears only in the text of the solution.
  await press(page, '下一题')
  const option = (letter: string) => page.getByRole('listitem').filter({ hasText: `${letter}: ` })
  await expect(option('B').getByRole('img', { name: '正确' })).toBeVisible()
  await expect(option('C').getByRole('img', { name: '错误' })).toBeVisible()
  await expect(option('D').getByRole('img')).toHaveCount(0)
  await expect(page.getByText('正确答案：A,B,D')).toBeVisible()
})

test('a site camera plays, another is off, and a help topic is found', async ({ page }) => {
  await signIn(page, 'xueyuan')
  await press(page, '工地视频')
  await press(page, '播放东区分公司-4')
  await expect(page.getByText('摄像头加载失败，请确认摄像头是否已开启')).toBeVisible()
  await page.getByPlaceholder('请输入摄像头名称').fill('南区分公司-2')
  await press(page, '播放南区分公司-2')
  await expectPlayable(page)
  await page.goBack()
  await press(page, '返回')

  await press(page, '帮助文档')
  // The word searched for is not in the title of the topic pressed below, so a search through
  // titles alone would not find it.
  await page.getByPlaceholder('请输入功能名/关键字').fill('管径')
  await expect(page.getByRole('article')).toHaveCount(1)
  await press(page, '播放管线的关联,属性修改和删除')
  await expectPlayable(page)
})
