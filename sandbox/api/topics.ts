import type { Viewpoint } from '../Viewpoint'
import type { Role } from '../world/types'

/** Id of the topic that contains all roles. */
const EVERYBODY = 118

/** Returns the topics by which public roles can be filtered. */
export function topics(roles: Role[], view: Viewpoint) {
  const names = new Set(
    roles.filter(({ isUnlisted }) => !isUnlisted).map(({ category }) => view.read(category)),
  )
  return [view.read({ en: 'For you', zh: '推荐', es: 'Para ti', ja: 'おすすめ', ko: '추천' }), ...names].map(
    (name, index) => ({ id: EVERYBODY + index, configKey: name, configValue: String(100 - index) }),
  )
}
