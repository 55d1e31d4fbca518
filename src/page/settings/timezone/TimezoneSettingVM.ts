import { makeAutoObservable } from 'mobx'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { getZoneOffsetLabel, TIMEZONES } from './timezones'

/** The time zone in which the app tells times; at first the phone's own. */
export class TimezoneSettingVM {
  query = ''
  selectedZone = UserCenter.getTimezone()

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get timezoneList() {
    const query = this.query.trim().toLowerCase()
    return TIMEZONES.map(({ zone, city, offset }) => ({
      zone,
      source: city,
      city: FitStr(city),
      offsetLabel: getZoneOffsetLabel(zone, offset),
    })).filter(({ zone, source, city, offsetLabel }) =>
      [zone, source, city, offsetLabel].some(text => text.toLowerCase().includes(query)),
    )
  }

  setQuery(query: string) {
    this.query = query
  }

  /** Resolves when the screen can go. */
  async selectTimezone(zone: string): Promise<void> {
    if (zone === this.selectedZone) return
    this.selectedZone = zone
    await UserCenter.setTimezone(zone)
  }
}
