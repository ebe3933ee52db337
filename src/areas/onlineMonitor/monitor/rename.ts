import { deviceIotService } from '@/net/deviceIotService'
import { createEdit, readNow } from '@/net/presentRecord'
import { showFailure } from '@/net/requestFailure'
import { changed, takeStep } from '@/net/steps'
import { prompt } from '@/shell/dialogs'
import { behindMask } from '@/shell/loadingMask'
import { shownScreen } from '@/shell/navigation'
import { useSend } from '@/net/useSend'

async function askAlias(imei: string) {
  const [station] = (await deviceIotService.getFacilityRealTimeDataByImei({ imeis: imei })) ?? []
  return station && { aliasName: station.aliasName ?? '' }
}

const send = useSend()

/** Asks what the station shall be called. Answers its new name, or nothing when it keeps the one it has. */
export async function renameStation({ imei, name = '' }: { imei: string; name?: string }): Promise<string | undefined> {
  const read = () => askAlias(imei)
  const screen = shownScreen()
  const present = await behindMask(() => readNow(read, '设备')).catch((error: unknown) => showFailure(error))
  if (!present || shownScreen() !== screen) return undefined

  const edit = createEdit<typeof present>()
  edit.begin(present)
  const entered = await prompt({ title: `${name}备注名修改`, message: '请输入新的备注名', value: present.aliasName })
  if (entered === undefined) return undefined
  async function save() {
    const { aliasName } = await edit.over({ aliasName: entered! }, read, '设备')
    await takeStep<unknown>({
      run: () => deviceIotService.saveInformation({ imeis: [imei], infoName: 'aliasName', infoValue: aliasName }),
      find: changed(present!, read, (station) => station.aliasName === aliasName),
    })
    return aliasName
  }
  const sent = await send(save, {
    done: '备注名称修改成功',
    failed: '备注名称没有保存，请稍后再试',
    unsure: false,
  })
  return sent?.result
}
