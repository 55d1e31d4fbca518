import { makeAutoObservable, runInAction } from 'mobx'
import { isRecord } from '../../../core/isRecord'
import { LatestTask } from '../../../core/LatestTask'
import { tOr } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { fetchDynamicLife, isDynamicLifeOn } from '../dynamicLife'

const CONFIG = 'roleMomentDynamicLifeBannerConfig'

const TEXTS = {
  unpaidText: '开启「动态人生」发现TA的更多瞬间',
  unpaidButtonText: '去看看',
  enabledText: '已开启动态人生，每日自动更新5-10条朋友圈',
  disabledText: '已关闭动态人生，角色仅在对话后更新1条朋友圈',
}

interface Banner {
  isOwned: boolean
  text: string
  /** Label of the button; empty if the prop is owned. */
  button: string
}

/** Last banner by user and role, shown until the server has answered. */
const shown = new Map<string, Banner>()

/** The banner above a role's moments: whether the role posts daily. */
export class LivingMoments {
  readonly #roleId: string
  readonly #asking = new LatestTask()
  banner?: Banner
  /** The newest request has no answer yet; a refusal is one. */
  isMissing = false

  constructor(roleId: string) {
    this.#roleId = roleId
    this.banner = shown.get(this.#key)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get #key() {
    return `${UserCenter.userId()}_${this.#roleId}`
  }

  /** Rejects on failure. */
  async load(): Promise<void> {
    this.isMissing = true
    try {
      await this.#asking.run(
        async () => {
          const [config, prop, isOn] = await Promise.all([
            RemoteConfigCache.requestConfigs([CONFIG], { allowEmpty: true }).catch(() => undefined),
            fetchDynamicLife(this.#roleId),
            isDynamicLifeOn(this.#roleId),
          ])
          const own = config?.[CONFIG]
          return bannerOf(prop !== undefined, isOn, isRecord(own) ? { ...TEXTS, ...own } : TEXTS)
        },
        banner => {
          this.banner = banner
          this.isMissing = false
          shown.set(this.#key, banner)
        },
      )
    } catch (error) {
      runInAction(() => {
        this.banner ??= bannerOf(false, false, TEXTS)
        this.isMissing = error instanceof NoAnswer
      })
      throw error
    }
  }

  end() {
    this.#asking.cancel()
  }
}

function bannerOf(isOwned: boolean, isOn: boolean, texts: typeof TEXTS): Banner {
  const read = (key: string, name: keyof typeof TEXTS) =>
    tOr(`apollo.role_moment.dynamic_life.${key}`, FitStr(texts[name] || TEXTS[name]))
  if (!isOwned)
    return {
      isOwned,
      text: read('unpaid_text', 'unpaidText'),
      button: read('unpaid_btn', 'unpaidButtonText'),
    }
  const text = isOn ? read('enabled_text', 'enabledText') : read('disabled_text', 'disabledText')
  return { isOwned, text, button: '' }
}
