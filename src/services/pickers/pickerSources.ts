import { chinaAreas } from './chinaAreas'

/**
 * Options of a picker with linked columns: strings in the last column, in the others a label with the options of the
 * next column.
 */
export type CascadeItem = string | { [label: string]: CascadeItem[] }

const range = (first: number, last: number) =>
  Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => first + index)

/**
 * Returns years, months and days for a date picker, from this day `yearsBack` years ago until today.
 * @param yearOffset moves both ends: 1 ends a year from now
 */
export function getPickDateSource(yearsBack: number, withDays = true, yearOffset = 0): CascadeItem[] {
  const now = new Date()
  const today = { month: now.getMonth() + 1, day: now.getDate() }
  const lastYear = now.getFullYear() + yearOffset
  const firstYear = lastYear - yearsBack

  const days = (year: number, month: number) => {
    const first = year === firstYear && month === today.month ? today.day : 1
    const last = year === lastYear && month === today.month ? today.day : new Date(year, month, 0).getDate()
    return range(first, last).map(String)
  }
  return range(firstYear, lastYear).map(year => {
    const months = range(1, year === lastYear ? today.month : 12)
    return { [year]: months.map(month => (withDays ? { [month]: days(year, month) } : String(month))) }
  })
}

interface AreaTree {
  label: string
  children?: AreaTree[]
}

function chinaTree(): AreaTree {
  const provinces: AreaTree[] = []
  for (const line of chinaAreas.trim().split('\n')) {
    const [label = '', ...districts] = line.trim().split(' ')
    const area = { label, children: districts.map(district => ({ label: district })) }
    if (line.startsWith(' ')) provinces.at(-1)!.children!.push(area)
    else provinces.push(area)
  }
  return { label: '中国', children: provinces }
}

/**
 * Returns provinces, cities and districts. A city without districts gets one empty option, so that each column has a
 * value.
 */
export function getPickAreaSourceByCountryTree({ children = [] }: AreaTree = chinaTree()): CascadeItem[] {
  const districts = ({ children = [] }: AreaTree) =>
    children.length ? children.map(({ label }) => label) : ['']
  return children.map(({ label, children: cities = [] }) => ({
    [label]: cities.map(city => ({ [city.label]: districts(city) })),
  }))
}
