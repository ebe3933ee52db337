import { deviceIotService, type MonitoredFacility } from '@/net/deviceIotService'
import { createEdit, readNow } from '@/net/presentRecord'
import { showFailure } from '@/net/requestFailure'
import { changed, takeStep } from '@/net/steps'
import { prompt } from '@/shell/dialogs'
import { behindMask } from '@/shell/loadingMask'
import { shownScreen } from '@/shell/navigation'
import { useSend } from '@/net/useSend'
import { facilityModel } from '../facilityModel'

type Alias = Pick<MonitoredFacility, 'aliasName'>
type Named = Pick<MonitoredFacility, 'imei' | 'name' | 'aliasName'>

/** The name that users gave it. Some rows tell it only in their register item. Left out, it is unknown, not empty. */
async function askAlias(imei: string): Promise<Alias | undefined> {
  const [station] = (await deviceIotService.getFacilityRealTimeDataByImei({ imeis: imei })) ?? []
  const aliasName = station?.aliasName ?? (station && facilityModel.getFacility(station).information?.aliasName)
  return station && (aliasName === undefined ? {} : { aliasName })
}

const send = useSend()

/** Asks what the station shall be called. Answers its new name, or nothing when it keeps the one it has. */
export async function renameStation({ imei, name = '', aliasName }: Named): Promise<string | undefined> {
  const read = () => askAlias(imei)
  const screen = shownScreen()
  const told = await behindMask(() => readNow(read, '设备')).catch((error: unknown) => showFailure(error))
  if (!told || shownScreen() !== screen) return undefined

  // What the answer leaves out is as the user sees it.
  const present = { aliasName, ...told }
  const edit = createEdit<Alias>()
  edit.begin(present)
  const entered = await prompt({ title: `${name}备注名修改`, message: '请输入新的备注名', value: present.aliasName })
  // Nobody knows whether there is a name, and he has not taken it away.
  if (entered === undefined || (entered === '' && present.aliasName === undefined)) return undefined
  async function save() {
    const { aliasName: infoValue = '' } = await edit.over({ aliasName: entered }, read, '设备')
    await takeStep<unknown>({
      run: () => deviceIotService.saveInformation({ imeis: [imei], infoName: 'aliasName', infoValue }),
      find: changed(told!, read, (station) => (station.aliasName ?? '') === infoValue),
    })
    return infoValue
  }
  const sent = await send(save, {
    done: '备注名称修改成功',
    failed: '备注名称没有保存，请稍后再试',
    unsure: false,
  })
  return sent?.result
}
