/** Read at every load: another user may sign in without the app starting anew. */
export const ownUserId = () => localStorage.getItem('userId') ?? ''
