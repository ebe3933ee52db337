import { deviceIotService } from '@/net/deviceIotService'
import { changed, takeStep } from '@/net/steps'
import { prompt } from '@/shell/dialogs'
import { useSend } from '@/net/useSend'

type Named = { imei: string; name?: string; aliasName?: string }

const send = useSend()

/** Asks what the station shall be called. Answers its new name, or nothing when it keeps the one it has. */
export async function renameStation({ imei, name = '', aliasName }: Named): Promise<string | undefined> {
  const infoValue = await prompt({ title: `${name}备注名修改`, message: '请输入新的备注名', value: aliasName })
  if (infoValue === undefined) return undefined
  const save = () =>
    takeStep({
      run: () => deviceIotService.saveInformation({ imeis: [imei], infoName: 'aliasName', infoValue }),
      find: changed<Pick<Named, 'aliasName'>>(
        { aliasName },
        async () => (await deviceIotService.getFacilityRealTimeDataByImei({ imeis: imei }))?.[0],
        (station) => (station.aliasName ?? '') === infoValue,
      ),
    })
  const sent = await send(save, {
    done: '备注名称修改成功',
    failed: '备注名称没有保存，请稍后再试',
    unsure: false,
  })
  return sent && infoValue
}
