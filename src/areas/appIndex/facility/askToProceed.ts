import { confirm, type QuestionOptions } from '@/shell/dialogs'

/** The warning before a step that undoes something. */
export const askToProceed = (title: string, message: string, options?: Partial<QuestionOptions>) =>
  confirm({ title, message, icon: 'warning', confirmText: '确定操作', cancelText: '关闭', ...options })

export const askToUnpickAll = (count: number) => askToProceed('提示', `取消已选择的 ${count} 条管线, 是否继续?`)
