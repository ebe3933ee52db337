/** The button "登录". */
export async function login(): Promise<void> {}

/** Connects again and returns to the sign-in screen. */
export async function reLogin(): Promise<void> {}

/** Listens for the end of the session, for the life of the page. */
export function watchSession() {}
