/** Defence points, patrol roads, large areas, cars, flood gates, the weather service's gauges and the company's. */
export const layerKeys = ['dp', 'pr', 'da', 'ec', 'fg', 'wrf', 'swrf'] as const
export type LayerKey = (typeof layerKeys)[number]

/** A layer is loaded when its flag rises. */
export type LoadFlags = Partial<Record<LayerKey, boolean>>
export type LayerSwitches = Partial<Record<LayerKey | `${LayerKey}Label`, boolean>>
