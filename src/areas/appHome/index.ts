export type { SafeProdPushMessage } from './messages/pushFrame'
export { screenOf } from './messages/pushTypes'
export { readMessage, type StoredMessage } from './messages/storedMessage'
