import type { Person } from '../Records'
import type { Viewpoint } from '../Viewpoint'

/** Returns the number with a space after the country code. */
const spaced = (mobile: string) => mobile.replace(/^\+(86|1)/, '+$1 ')

/** Returns the account as its owner's phone shows it. */
export const profile = (person: Person, { origin }: Viewpoint) => ({
  userId: person.id,
  displayId: String(person.id),
  name: person.name,
  avatar: person.avatar ? `${origin}/storage/${person.avatar}` : '',
  mobile: person.mobile ? spaced(person.mobile) : '',
  email: person.email ?? '',
  audienceGender: person.gender,
  newCustomer: person.isNew,
  isCertified: person.certified !== undefined,
  realName: person.certified?.name ?? '',
  idNumber: person.certified?.idNumber ?? '',
  ageGroup: 2,
})
