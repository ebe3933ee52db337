/*
 * Measures how soon a tapped option is marked as chosen in an exam of 100 questions, which are put
 * in place before the exam is opened.
 */
import { questionGroups } from '../../sandbox/services/onlineStudy/attempts'
import { questionBank } from '../../sandbox/services/onlineStudy/questions'
import { atMost, timeUntil, type Measurement } from '../bench'

export default (async (bench) => {
  const weekly = questionGroups.value.find(({ kind }) => kind === 'weekly')!
  // Goes round the bank as often as needed; the new ids, 1 to 100, keep repeated questions apart.
  weekly.questions = Array.from({ length: 100 }, (_, at) => ({
    ...questionBank[at % questionBank.length]!,
    id: at + 1,
  }))
  const page = await bench.signedIn('xueyuan')
  for (const name of ['安全生产', '在线考试', '每周答题', '开始答题']) {
    await page.getByRole('button', { name, exact: true }).click()
  }
  const option = page.getByRole('radio').first()
  await option.waitFor()
  atMost('Exam of 100 questions: a tap', await timeUntil(page, { shown: '.option.chosen' }, () => option.click()), 100)
}) satisfies Measurement
