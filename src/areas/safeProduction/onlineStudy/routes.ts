import { at, screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    onlineStudy: Undeclared
    materialDetail: Undeclared
    videoPage: Undeclared
    news: Undeclared
    onlineExam: Undeclared
    weeklyExam: Undeclared
    specialExam: Undeclared
    onlineExamDoExam: Undeclared
    competitionAnswer: Undeclared
    competitionAnswerDoExam: Undeclared
    reviewExam: Undeclared
    helpDoc: Undeclared
    workVideo: Undeclared
  }
}

export const studyRoutes = [
  screen('onlineStudy', '在线学习'),
  screen('materialDetail', '学习资料'),
  screen('videoPage', '在线学习'),
  screen('news', '在线学习'),
  screen('onlineExam', '在线考试'),
  at('/onlineExam/weeklyExam', screen('weeklyExam', '每周答题')),
  at('/onlineExam/specialExam', screen('specialExam', '专项答题')),
  at('/onlineExam/doExam', screen('onlineExamDoExam', '在线答题')),
  screen('competitionAnswer', '竞赛抢答'),
  at('/competitionAnswer/doExam', screen('competitionAnswerDoExam', '竞赛答题')),
  at('/competitionAnswer/reviewExam', screen('reviewExam', '考情回顾')),
  screen('helpDoc', '帮助文档'),
  screen('workVideo', '工地视频'),
]
