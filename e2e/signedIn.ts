import { day } from '../sandbox/api/days'
import type { Person } from '../sandbox/Records'
import type { Sandbox } from '../sandbox/Sandbox'

/** Signs up a user who has already dismissed everything that the app shows only once. `stored` is for their phone. */
export function signedIn({ welcome, records }: Sandbox, details: Partial<Person> = {}) {
  const person = welcome({ isGuest: false, gender: 'female', ...details })
  const user = { token: records.startSession(person), user: { userId: person.id } }
  const stored = {
    user_info_cache_key3: JSON.stringify(user),
    chat_first_home_guide_completed: '1',
    'permission:notifications': 'granted',
    [`checkin_auto_popup_${person.id}_${day()}`]: '1',
  }
  return { person, stored }
}
