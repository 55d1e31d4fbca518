import type { Role } from '../world/types'
import { type Call, fromReplica, type Routes } from './Call'
import { card } from './rolePages'

/** True if each word of the search occurs in the role's texts. */
function fits(call: Call, { name, shortDesc, persona, category }: Role, keyword: string) {
  const text = [name, shortDesc, persona, category].map(call.view.read).join(' ').toLowerCase()
  return keyword
    .toLowerCase()
    .split(/[\s/]+/)
    .every(word => text.includes(word))
}

function publicRoles(call: Call) {
  const { cast, records } = call.sandbox
  const keyword = call.optional('keyword').trim()
  const wanted = call.body.categoryList
  const friends = (role: Role) => records.people.filter(({ unlocked }) => unlocked.includes(role.id)).length
  const found = cast.roles.filter(
    role =>
      !role.isUnlisted &&
      (!Array.isArray(wanted) || wanted.includes(call.view.read(role.category))) &&
      (!keyword || fits(call, role, keyword)),
  )
  if (call.body.sortBy === 'unlock') found.sort((one, other) => friends(other) - friends(one))
  if (call.body.sortBy === 'newest') found.reverse()
  const size = call.number('pageSize')
  const from = (call.number('pageNum') - 1) * size
  return { total: found.length, resultList: found.slice(from, from + size).map(role => card(call, role)) }
}

/** Requests of the square, which lists all public roles. */
export const square: Routes = { '/api/character/getCharacterList': fromReplica(publicRoles) }
