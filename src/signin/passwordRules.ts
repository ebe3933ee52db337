/** Strong enough to keep: eight characters or more, with a letter and a digit. */
export const testPassword = (password: string) =>
  password.length >= 8 && /[A-Za-z]/.test(password) && /\d/.test(password)

/** Mixes at least three of the four kinds: upper case, lower case, digits, and the marks @$!%*?& */
export const validatePassword = (password: string) =>
  [/[A-Z]/, /[a-z]/, /\d/, /[@$!%*?&]/].filter((kind) => kind.test(password)).length >= 3
