import { makeAutoObservable } from 'mobx'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { getZoneOffsetLabel, TIMEZONES } from './timezones'

/** For the search: without capitals and accents, so that "mexico" finds "México". */
const plain = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()

/** Choice of the time zone for all times in the app. Until the user chooses one, the phone's zone applies. */
export class TimezoneSettingVM {
  query = ''
  selectedZone = UserCenter.getTimezone()

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get timezoneList() {
    const query = plain(this.query.trim())
    return TIMEZONES.map(({ zone, city, offset }) => ({
      zone,
      source: city,
      city: FitStr(city),
      offsetLabel: getZoneOffsetLabel(zone, offset),
    })).filter(({ zone, source, city, offsetLabel }) =>
      [zone, source, city, offsetLabel].some(text => plain(text).includes(query)),
    )
  }

  setQuery(query: string) {
    this.query = query
  }

  /** Resolves once the choice is stored. */
  async selectTimezone(zone: string): Promise<void> {
    if (zone === this.selectedZone) return
    this.selectedZone = zone
    await UserCenter.setTimezone(zone)
  }
}
