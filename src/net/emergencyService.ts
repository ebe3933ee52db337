import { getResult, type Query } from './requestLayer'

/** What the emergency command offers. */
export const emergencyService = {
  /** Makes the server push again what the user has not received yet. */
  loginGetByPush: (parameter: Query = {}) => getResult({ id: 'loginGetByPush', parameter }),
}
