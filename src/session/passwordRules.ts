/** Strong enough to keep: eight characters or more, with a letter and a digit. */
export const testPassword = (password: string) =>
  password.length >= 8 && /[A-Za-z]/.test(password) && /\d/.test(password)

/** Mixes at least three of the four kinds: upper case, lower case, digits, and the marks @$!%*?& */
export const validatePassword = (password: string) =>
  [/[A-Z]/, /[a-z]/, /\d/, /[@$!%*?&]/].filter((kind) => kind.test(password)).length >= 3

/** A message that says what a new password lacks; empty when it is strong enough. */
export function passwordFault(password: string): string {
  if (!testPassword(password)) return '您输入的密码过于简单，请输入8位或以上的密码'
  if (!validatePassword(password)) return '密码至少需要大、小写字母、特殊字符、数字任意三类组合'
  return ''
}
