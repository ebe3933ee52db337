import type { ScreenName } from '@/shell/screen'

/** The kinds of work that the home screen offers. */
export type ModuleId =
  | 'gwdt'
  | 'gwyxt'
  | 'psjb'
  | 'gjjl'
  | 'zxjc'
  | 'sblb'
  | 'workOrderList'
  | 'workOrderListOld'
  | 'gwjs'
  | 'ztxx'
  | 'yytj'
  | 'wsxtjc'
  | 'aqsc'
  | 'workVideo'
  | 'yjdd'
  | 'yxtj'
  | 'unitJudge'
  | 'clearDredge'
  | 'cleanPipe'
  | 'reportCenter'
  | 'wellLidMaintain'
  | 'farmPollutionInspection'
  | 'structuralDefects'
  | 'in-patrolSubject'
  | 'in-cleanSubject'
  | 'in-pipe-modify'
  | 'punchCardLog'
  | 'themeWork'
  | 'earthRisk'
  | 'problemPointCheck'
  | 'siteSupervision'
  | 'design-consultation'
  | 'outletProblemManage'
  | 'sjsc'

/** A node of the server's menu tree. Leaves carry the codes of rights. */
export interface MenuNode {
  funUrl?: string
  title?: string
  /** "disabled" draws an entry of safe production greyed. */
  ext1?: string
  children?: MenuNode[]
}

/** One tile of the home screen, and the app's "current module" once it was opened. */
export interface HomeMenuEntry {
  text: string
  id: ModuleId
  /** Name of the screen it opens; entries without one are not open yet. */
  link?: ScreenName
  /** Picture of the tile, by its stem in `img/appHome`. */
  img?: string
  /** Name of a glyph drawn over the picture. */
  icon?: string
  /** The signed-in user holds the entry. */
  power?: boolean
  childMenus?: MenuNode[]
  query?: Record<string, unknown>
}

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** Opens the entry with this id as if its tile had been tapped, if the user holds it. */
    setAppModule: string
    /** Opens an entry at once, granted or not. */
    appHomeGetClickMenu: HomeMenuEntry
    /** Whether the map page offers the check-in at monitoring points. */
    showCheckPoint: boolean
  }
}
