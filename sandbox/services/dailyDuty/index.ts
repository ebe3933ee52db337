/*
 * Joins the check-ins, plans and reports into one area and gives the desk its view of them. The
 * desk works on the same `checks` as the app, so photos rejected there show as rejected in the
 * next history call.
 */
import type { Area } from '../../area'
import { timeText } from '../../clock'
import { known } from '../declarations/forms'
import { checkInServices } from './checkIns'
import { planServices } from './plans'
import { checks } from './record'
import { reportServices } from './reports'
import './seeds'

export const dailyDuty = {
  handlers: [checkInServices, planServices, reportServices],
  // Checks are appended as they are made, so the last five, reversed, put the latest entry first.
  deskState: () => ({
    latestChecks: checks.value
      .slice(-5)
      .reverse()
      .map(({ id, user, declaration, time, needUpdate }) => {
        return { id, who: user.name, where: declaration.name, when: timeText(time), needUpdate }
      }),
  }),
  deskActions: {
    /** Somebody at the office finds a check-in's photos wanting. */
    rejectCheckPhotos({ id }) {
      const check = checks.value.find((one) => one.id === Number(id))
      known(check, '打卡记录').needUpdate = 1
    },
  },
} satisfies Area
