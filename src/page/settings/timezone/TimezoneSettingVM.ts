import { makeAutoObservable } from 'mobx'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { getZoneOffsetLabel, TIMEZONES } from './timezones'

/** Choice of the time zone for all times in the app. Until the user chooses one, the phone's zone applies. */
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

  /** Resolves once the choice is stored. */
  async selectTimezone(zone: string): Promise<void> {
    if (zone === this.selectedZone) return
    this.selectedZone = zone
    await UserCenter.setTimezone(zone)
  }
}
