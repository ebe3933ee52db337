/** A purification plant under all the names that the services and screens have for it. */
export interface Plant {
  /** Short name of the sewage system that drains into it. */
  system: string
  /** Short name in the operation table. */
  row: string
  /** Full name, under which its stations and daily records are found. */
  name: string
  /** Its number in the records of plants. Nothing where the system is not known. */
  id?: number
  /** What it can treat, in 10,000 tonnes a day. */
  capacity: number
}

const plant = (id: number, system: string, capacity: number, own: Partial<Plant> = {}): Plant => ({
  id,
  system,
  capacity,
  row: system,
  name: `${system}净水厂`,
  ...own,
})

/** All plants of the central city, in the order of the operation table. */
export const plants = [
  plant(1, '猎德', 120),
  plant(3, '沥滘', 75),
  plant(2, '大坦沙', 55),
  plant(4, '西朗', 50),
  plant(5, '大沙地', 45),
  plant(6, '石井污', 30, { row: '均禾', name: '均禾净水厂' }),
  plant(11, '石井净', 30, { name: '石井净水厂' }),
  plant(8, '龙归', 29),
  plant(17, '大观', 20),
  plant(16, '江高', 16),
  plant(10, '京溪', 10),
  plant(15, '健康城', 10),
  plant(9, '竹料', 6),
]

export const allPlantIds = plants
  .map(({ id }) => id!)
  .sort((a, b) => a - b)
  .join()

/** The plant behind a short name: the map calls it by its system, the operation table by its row. */
export const plantOf = (shortName: string): Plant =>
  plants.find(({ system, row }) => shortName === system || shortName === row) ?? {
    system: shortName,
    row: shortName,
    name: `${shortName}净水厂`,
    capacity: 0,
  }

/**
 * The pump stations of a system, out of lists by name. Those names are no rule's: the system's name is somewhere
 * in them, and where several hold it, the longest of a family counts.
 */
export function pumpGroupOf<T>(system: string, groups: Map<string, T>): T | undefined {
  let wanted = system
  let found: T | undefined
  for (const [name, group] of groups) if (name.includes(wanted)) [wanted, found] = [name, group]
  return found
}

/** A station's name as it stands on the page of its own system: the rest goes without saying. */
export function formatDisplayName(name: string, { system, row }: Plant): string {
  const own = [system, row].find((known) => name.includes(known)) ?? ''
  return name.replace(own, '') || name
}
export const formatPumpName = (name: string, plant: Plant) => formatDisplayName(name, plant).replace('泵站', '') || name
