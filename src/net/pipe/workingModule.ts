/** The module that the user works in decides which charts are searched and edited. `moduleRegistry` keeps it current. */
export const workingModule = { id: '' }
