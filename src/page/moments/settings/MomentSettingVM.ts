import { makeAutoObservable, reaction } from 'mobx'
import { LeaveGuard } from '../../../components/dialogs/LeaveGuard'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { openAfter } from '../../../components/openAfter'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { LatestTask } from '../../../core/LatestTask'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { UserCenter } from '../../../services/account/UserCenter'
import { keepLoaded } from '../../../services/keepLoaded'
import { MomentPushSettings } from '../../../services/MomentPushSettings'
import { onReconnect } from '../../../services/onReconnect'
import { PropTypes } from '../../../services/props/PropTypes'
import type { PropItem } from '../../../services/props/propUtil'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { isPilot } from '../../../services/schedule/ScheduleConfig'
import { VisibilityPoller } from '../VisibilityPoller'
import { Frequency } from './Frequency'
import { MomentProps } from './MomentProps'
import { Presentation } from './Presentation'

const POLL_INTERVAL = 20 * SECOND

/** Settings of one role's moments. */
export class MomentSettingVM {
  readonly roleId: string
  readonly #isSameUser = UserCenter.sameUserCheck()
  readonly #asking = new LatestTask()
  readonly #watch = new VisibilityPoller(POLL_INTERVAL, () => this.#askForState())
  readonly alert = new ScreenAlert('MomentSettingPage')
  /** There are no drafts to keep: a choice that can't be saved is rolled back. */
  readonly leaveGuard = new LeaveGuard(this.alert, [], {
    isUnsaved: () => this.isSaving,
    save: () => this.#mustFlush(),
  })
  readonly presentation: Presentation
  readonly frequency: Frequency
  readonly props: MomentProps
  readonly push: MomentPushSettings
  /** The role has a status page. */
  hasState: boolean

  constructor(roleId: string | number | undefined) {
    this.roleId = roleId ? String(roleId) : ''
    this.hasState = isPilot.last(this.roleId) ?? false
    const owner = `${UserCenter.userId()}_${this.roleId}`
    this.presentation = new Presentation(this.roleId, owner, this.#isSameUser)
    this.frequency = new Frequency(this.roleId, this.#isSameUser)
    this.props = new MomentProps(this)
    this.push = new MomentPushSettings(this.roleId)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get isSaving() {
    return this.presentation.isSaving || this.frequency.isSaving
  }

  get dynamicPropId() {
    return this.frequency.config.dynamicPropId
  }

  start() {
    const scope = new Scope()
    if (!this.roleId) return scope.end
    const { presentation, frequency, props, push } = this
    scope.own(presentation.end)
    scope.own(() => void frequency.flush())
    scope.own(props.end)
    scope.own(
      reaction(
        () => props.dynamicLife === null,
        isWithoutProp => isWithoutProp && frequency.propEnded(),
      ),
    )
    scope.own(push.start())
    scope.own(this.#watch.end)
    // While the screen still slides in: later the row for the status page would push the others away under a finger.
    this.#watch.setVisible(true)
    scope.own(this.#asking.cancel)
    background(frequency.loadTexts(), 'load the texts')
    const isMissing = () => presentation.isUnclear || frequency.isUnclear
    scope.own(keepLoaded(this.#load, { isMissing }))
    scope.own(onReconnect(this.#retry))
    return scope.end
  }

  #load = () => {
    const isOwned = this.props.load().then(() => this.props.dynamicLife !== null)
    return Promise.all([this.presentation.renew(), this.frequency.load(isOwned)])
  }

  /** Repeats what has got lost since the settings have loaded. */
  #retry = () => {
    this.presentation.retry()
    background(this.frequency.retry(), 'switch on what was bought')
  }

  reappeared() {
    if (!this.roleId) return
    this.#watch.setVisible(true)
    this.push.refreshSoon()
  }

  disappeared() {
    this.#watch.setVisible(false)
    background(this.#flush(), 'save what was chosen')
  }

  /** Reloads the owned props. The prop for daily posting is switched on at once. */
  async bought({ propType }: PropItem): Promise<void> {
    await this.props.load()
    this.presentation.refresh()
    if (propType !== PropTypes.DYNAMIC_LIFE) return
    await this.frequency.bought()
    appEvents.emit('DYNAMIC_LIFE_PROP_BUY_SUCCESS')
  }

  /** Switches daily posting on if the user has its prop. Loads the props first if that isn't known. */
  async liveDaily(): Promise<void> {
    if (this.props.dynamicLife === undefined) await this.props.load()
    if (this.props.dynamicLife !== null) await this.frequency.choose(true)
  }

  openState() {
    return openAfter(
      async () => (await this.#askForState()) || undefined,
      () => Router.gotoPage('RoleStatePage', { roleId: this.roleId }),
    )
  }

  async #flush(): Promise<boolean> {
    const { presentation, frequency } = this
    const saved = await Promise.all([presentation.flush(), frequency.flush()])
    if (saved.includes(false)) return false
    return this.isSaving ? this.#flush() : true
  }

  async #mustFlush() {
    // After a change of accounts there is nothing to save.
    if (!(await this.#flush()) && this.#isSameUser()) throw new Error(t('momentSetting.toast.save_failed'))
  }

  /** Resolves with whether the role has a status page. Servers that don't say so count as "no". */
  async #askForState(): Promise<boolean> {
    await this.#asking.run(
      () =>
        isPilot(this.roleId).catch(error => {
          if (error instanceof NoAnswer && error.isNetworkError) throw error
          return false
        }),
      hasState => {
        this.hasState = hasState
      },
    )
    return this.hasState
  }
}
