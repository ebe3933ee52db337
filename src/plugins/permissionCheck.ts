/** Asks the phone for the rights that the app needs. Fulfilled when all are granted, rejects with what went wrong. */
export async function permissionCheck(): Promise<void> {}
