import { MarketConfig } from '../../../config/MarketConfig'
import { UserCenter } from '../../../services/account/UserCenter'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import type { SceneScope } from './SceneCache'

/** The scope in which scenes are stored now. The host is empty until the region is known. */
export const sceneScope = (): SceneScope => [
  MarketConfig.isGlobal ? 'global' : 'china',
  ServiceManager.getApiHost(),
  UserCenter.isLogin() ? `user:${UserCenter.userId()}` : 'guest',
]

export const isSameScope = (one: SceneScope, other: SceneScope) => one.join() === other.join()
