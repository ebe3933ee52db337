/** Starts the chain of steps before a sign-in, once in the life of the page. */
export function startChain() {}

/** Brings up the VPN, makes sure that the back end answers, and loads image code and trees. */
export async function connetVpn(): Promise<boolean> {
  return false
}

/** Loads another image code. */
export async function getValidateCode(): Promise<void> {}
