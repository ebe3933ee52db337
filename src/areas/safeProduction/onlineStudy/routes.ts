/*
 * Lists the screens of online study, with the query that each one takes and the component that it
 * loads. `Screens` and `studyRoutes` are matched by name, so a screen is added to or renamed in
 * both. Pages that belong below the exam or the contest screen get a nested path through `at`,
 * while their names stay flat.
 */
import type { StudyItem } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { at, screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    onlineStudy: { query?: { from?: string } }
    materialDetail: { query: { item: StudyItem } }
    videoPage: { query: { item: StudyItem } }
    news: { query: { item: StudyItem } }
    onlineExam: TakesNothing
    weeklyExam: TakesNothing
    specialExam: TakesNothing
    /**
     * A union, so that `groupId` is demanded for a special exam and does not exist for the weekly
     * one; checking `type` narrows it.
     */
    onlineExamDoExam: { query: { type: 'weeklyExam' } | { type: 'specialExam'; groupId: Id } }
    competitionAnswer: { query?: { from?: string } }
    competitionAnswerDoExam: { query: { type: 'specialExam'; groupId: Id } }
    reviewExam: { query: { groupId: Id } }
    helpDoc: TakesNothing
    workVideo: TakesNothing
  }
}

/**
 * One loader serves both `materialDetail` and `news`, which therefore take the same query.
 */
const article = () => import('./study/StudyArticle.vue')
/**
 * Shared by the exam and the contest route. A contest also passes 'specialExam', so the component
 * meets no third type.
 */
const takeExam = () => import('./exams/TakeExam.vue')

export const studyRoutes = [
  screen('onlineStudy', '在线学习', () => import('./study/OnlineStudy.vue')),
  screen('materialDetail', '学习资料', article),
  screen('videoPage', '在线学习', () => import('./study/VideoPage.vue')),
  screen('news', '在线学习', article),
  screen('onlineExam', '在线考试', () => import('./exams/ExamHome.vue')),
  at(
    '/onlineExam/weeklyExam',
    screen('weeklyExam', '每周答题', () => import('./exams/WeeklyExam.vue')),
  ),
  at(
    '/onlineExam/specialExam',
    screen('specialExam', '专项答题', () => import('./exams/SpecialExams.vue')),
  ),
  at('/onlineExam/doExam', screen('onlineExamDoExam', '在线答题', takeExam)),
  screen('competitionAnswer', '竞赛抢答', () => import('./exams/ContestList.vue')),
  at('/competitionAnswer/doExam', screen('competitionAnswerDoExam', '竞赛答题', takeExam)),
  at(
    '/competitionAnswer/reviewExam',
    screen('reviewExam', '考情回顾', () => import('./exams/ContestReview.vue')),
  ),
  screen('helpDoc', '帮助文档', () => import('./videos/HelpDoc.vue')),
  screen('workVideo', '工地实时视频', () => import('./videos/WorkVideo.vue')),
]
