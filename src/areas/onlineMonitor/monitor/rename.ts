import { deviceIotService } from '@/net/deviceIotService'
import { showFailure } from '@/net/requestFailure'
import { prompt, toast } from '@/shell/dialogs'
import { behindMask } from '@/shell/loadingMask'

type Named = { imei: string; name?: string; aliasName?: string }

/** Asks what the station shall be called. Answers its new name, or nothing when it keeps the one it has. */
export async function renameStation({ imei, name = '', aliasName }: Named): Promise<string | undefined> {
  const infoValue = await prompt({ title: `${name}备注名修改`, message: '请输入新的备注名', value: aliasName })
  if (infoValue === undefined) return undefined
  try {
    await behindMask(() => deviceIotService.saveInformation({ imeis: [imei], infoName: 'aliasName', infoValue }))
    void toast('备注名称修改成功', { icon: 'success' })
    return infoValue
  } catch (error) {
    showFailure(error, '备注名称没有保存，请稍后再试')
    return undefined
  }
}
