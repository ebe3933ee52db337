import type { Component } from 'vue'
import AccountsPanel from './AccountsPanel.vue'
import ApplicationsPanel from './ApplicationsPanel.vue'
import CameraPanel from './CameraPanel.vue'
import CodesPanel from './CodesPanel.vue'
import ContentUpdatePanel from './ContentUpdatePanel.vue'
import DevicePanel from './DevicePanel.vue'
import FilesPanel from './FilesPanel.vue'
import LogPanel from './LogPanel.vue'
import MessagesPanel from './MessagesPanel.vue'
import NoticesPanel from './NoticesPanel.vue'
import OtherAppsPanel from './OtherAppsPanel.vue'
import PermissionsPanel from './PermissionsPanel.vue'
import PositionPanel from './PositionPanel.vue'
import ScannerPanel from './ScannerPanel.vue'
import TaskLinksPanel from './TaskLinksPanel.vue'
import TroublePanel from './TroublePanel.vue'
import VpnPanel from './VpnPanel.vue'
import WidgetsPanel from './WidgetsPanel.vue'

/** An area's panels are found in its folder. */
const areaPanels = import.meta.glob<Component>('../services/*/*Panel.vue', { eager: true, import: 'default' })

/** What lies beside the phone. */
export const topics: { id: string; title: string; panels: Component[] }[] = [
  { id: 'people', title: '登录', panels: [AccountsPanel, ApplicationsPanel, CodesPanel] },
  {
    id: 'phone',
    title: '手机',
    panels: [
      DevicePanel,
      PermissionsPanel,
      VpnPanel,
      ContentUpdatePanel,
      PositionPanel,
      CameraPanel,
      ScannerPanel,
      FilesPanel,
      NoticesPanel,
      OtherAppsPanel,
      WidgetsPanel,
    ],
  },
  {
    id: 'servers',
    title: '服务器',
    panels: [TroublePanel, MessagesPanel, TaskLinksPanel, LogPanel],
  },
  { id: 'work', title: '业务', panels: Object.values(areaPanels) },
]
