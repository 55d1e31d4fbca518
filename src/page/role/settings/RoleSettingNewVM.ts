import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { LeaveGuard } from '../../../components/dialogs/LeaveGuard'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { openAfter } from '../../../components/openAfter'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import type { Screens } from '../../../navigation/Screens'
import { UserCenter } from '../../../services/account/UserCenter'
import { queryHotWords } from '../../../services/chat/HotWords'
import { DIALOGUE_LANGUAGE_CONFIG_KEY } from '../../../services/dialogue/DialogueLanguage'
import { keepLoaded } from '../../../services/keepLoaded'
import { LoadingManager } from '../../../services/LoadingManager'
import { MAX_REPLICATION_LAG, mayBeStale } from '../../../services/RecentWrite'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toast, toastError, toastUnlessLoaded } from '../../../services/Toast'
import type { HomeBadges } from '../../badge/placing/HomeBadges'
import { CARD_CONFIGS, queryIdentityCard } from '../identity/IdentityCardForm'
import { badgesFor } from './badgesFor'
import { DialogueLanguages } from './DialogueLanguages'
import { IdentitySettings } from './IdentitySettings'
import { OpenedRole } from './OpenedRole'
import { queryReplySettings, ReplySettings } from './ReplySettings'
import { type KnownSettings, type LikingDegree, RoleSettingCache } from './RoleSettingCache'
import { askToReset } from './resetRole'
import { VoiceCorrection } from './VoiceCorrection'

const CONFIGS = ['roleSetting', 'voiceCorrectionMaxLength', ...CARD_CONFIGS, DIALOGUE_LANGUAGE_CONFIG_KEY]

/**
 * Newer servers send all settings in one reply and set `roleSettingAggregated`; older ones need a request for each
 * part.
 */
interface SettingsReply extends KnownSettings {
  roleSettingAggregated?: boolean
  roleSettingConfigs?: Record<string, unknown>
}

/** Loads the settings of one role and the remote configuration. Each card has a class of its own. */
export class RoleSettingNewVM {
  readonly role: OpenedRole
  readonly alert = new ScreenAlert('RoleSettingNewPage')
  readonly leaveGuard: LeaveGuard
  readonly loading = new LoadingManager()
  readonly identity: IdentitySettings
  readonly words: VoiceCorrection
  readonly reply: ReplySettings
  readonly languages: DialogueLanguages
  readonly badges: HomeBadges
  readonly #userId = UserCenter.userId()
  readonly #life = new Scope()
  #resets = 0
  /** The last reply said that the role's voice has changed, which is told once. */
  #isVoiceReplaced = false
  /** Undefined until the home screen or the server has told it. */
  likingDegree?: LikingDegree
  isSettingsLoading = true

  constructor(props: Screens['RoleSettingNewPage']) {
    this.role = new OpenedRole(props)
    const keep = (settings: KnownSettings) =>
      RoleSettingCache.patchSettings(this.#userId, this.roleId, settings)
    this.identity = new IdentitySettings(
      this.role,
      identityCard => keep({ identityCard }),
      () => this.leaveGuard.isLeaving(),
    )
    this.words = new VoiceCorrection(this.role, hotWords => keep({ hotWords }))
    const [card, words] = [this.identity.draft, this.words.draft]
    // What is known from earlier can be changed while it loads again.
    const isReady = (draft: { isLoaded: boolean }) => () => draft.isLoaded || !this.isSettingsLoading
    this.leaveGuard = new LeaveGuard(
      this.alert,
      [
        card.form.draftSource({ name: () => `identity card ${this.roleId}`, isReady: isReady(card) }),
        this.words.writing(isReady(words)),
      ],
      { save: how => Promise.all([card.save(how), words.save(how)]) },
    )
    this.reply = new ReplySettings(this.role, {
      saved: ({ replyType, bracketTts }) => keep({ replySetting: replyType, bracketTts }),
      givesReasons: true,
    })
    this.languages = new DialogueLanguages(this.role, keep)
    this.badges = badgesFor(this.role)
    this.likingDegree = this.role.detail.likingDegree
    makeAutoObservable(this, { likingDegree: observableRef }, { autoBind: true })
  }

  start(): () => void {
    this.#life.own(this.badges.end)
    this.#life.own(this.leaveGuard.start())
    const isMissing = () => this.languages.isUnclear || this.reply.isUnclear
    this.#life.own(keepLoaded(() => this.load(), { isForm: true, isMissing }))
    this.#life.own(keepLoaded(this.badges.fetchDeviceList, { isOnce: true }))
    return this.#life.end
  }

  get roleId() {
    return this.role.roleId
  }

  chooseDevice() {
    const { badges } = this
    const ask = async () => {
      if (await badges.fetchDeviceList()) return true
      toast(t('roleSettingNew.toast.device_list_failed'))
      // The sheet can show the devices known so far. Without any it would claim that there are none.
      return badges.isLoaded || undefined
    }
    return openAfter(ask, badges.openDeviceSelector)
  }

  /** State of a card; its answers may be known from earlier. */
  stateOf(isKnown: boolean): 'loading' | 'failed' | 'loaded' {
    if (isKnown) return 'loaded'
    if (this.isSettingsLoading) return 'loading'
    return this.roleId ? 'failed' : 'loaded'
  }

  onResetPress() {
    askToReset(this, this.role.name)
  }

  didReset() {
    this.#resets++
  }

  // Loading

  retry() {
    return this.load(() => toastError)
  }

  /** Can be repeated after a failure: what the user has changed meanwhile stays. */
  async load(createErrorHandler = toastUnlessLoaded): Promise<void> {
    const askedAt = Date.now()
    // A card that is being filled in stays usable.
    if (!this.identity.draft.isChanged) this.isSettingsLoading = true
    const loaded = this.role.load(createErrorHandler)
    if (this.role.isNamedByRecord) await loaded
    this.#showKnown()
    if (this.roleId) {
      await this.#loadSettings(createErrorHandler)
      // The user may have left this page and come back while a choice was still being saved.
      if (mayBeStale(askedAt))
        this.#life.after(MAX_REPLICATION_LAG, () =>
          background(this.#loadSettings(), 'load the settings again'),
        )
    } else {
      this.#stopLoading()
      await this.#loadConfigs()
    }
    await loaded
  }

  #stopLoading() {
    runInAction(() => (this.isSettingsLoading = false))
  }

  #showKnown() {
    const known = RoleSettingCache.getSettings(this.#userId, this.roleId)
    // What is shown, first the home screen's value, is newer than the cached one.
    const { likingDegree = known?.likingDegree } = this
    if (known) this.#takerOfSettings()({ ...known, likingDegree })
    const configs = RemoteConfigCache.getCachedConfigs(CONFIGS)
    if (configs) this.#applyConfigs(configs)
  }

  async #loadSettings(createErrorHandler = toastUnlessLoaded): Promise<void> {
    const take = this.#takerOfSettings()
    const resets = this.#resets
    const wasKnown = RoleSettingCache.getSettings(this.#userId, this.roleId) !== undefined
    let settings: SettingsReply = {}
    try {
      const wishes = { includeRoleSettingDetails: true, configKeys: CONFIGS }
      settings = (await queryReplySettings<SettingsReply>(this.roleId, wishes)).data ?? {}
      // An aggregated reply leaves out an empty card and an empty list of words.
      if (settings.roleSettingAggregated) settings = { identityCard: {}, hotWords: [], ...settings }
      take(settings, true)
      const { voicePreferenceInvalid: isVoiceReplaced = false } = settings
      if (isVoiceReplaced && !this.#isVoiceReplaced) toast(t('roleSettingNew.toast.voice_changed'))
      this.#isVoiceReplaced = isVoiceReplaced
    } catch (error) {
      createErrorHandler(wasKnown)(error)
    }
    const { roleSettingAggregated, roleSettingConfigs } = settings
    if (roleSettingConfigs && Object.keys(roleSettingConfigs).length) {
      RemoteConfigCache.primeCache(roleSettingConfigs)
      this.#applyConfigs(roleSettingConfigs)
    } else background(this.#loadConfigs(), 'load the configuration')
    if (!roleSettingAggregated) {
      const card = async () => take({ identityCard: await queryIdentityCard(this.roleId) })
      const words = async () => take({ hotWords: await queryHotWords(this.roleId) })
      await Promise.all([
        card().catch(toastUnlessLoaded(this.identity.draft.isLoaded)),
        words().catch(toastUnlessLoaded(this.words.draft.isLoaded)),
      ])
    }
    // Answers from before a reset were dropped.
    if (resets !== this.#resets) return this.#loadSettings()
    this.#stopLoading()
  }

  async #loadConfigs() {
    this.#applyConfigs(
      await RemoteConfigCache.requestConfigs(CONFIGS, { allowEmpty: true, waitForNetwork: true }),
    )
  }

  /**
   * Call before a request. The returned function applies its response, except for settings that the user has changed
   * meanwhile.
   */
  #takerOfSettings() {
    const isReplyCurrent = this.reply.since()
    const takeLanguages = this.languages.since()
    const isCardCurrent = this.identity.draft.since()
    const areWordsCurrent = this.words.draft.since()
    const resets = this.#resets
    return (settings: KnownSettings, isAnswer = false) =>
      runInAction(() => {
        if (resets !== this.#resets) return
        const { identityCard, hotWords, likingDegree } = settings
        const isReplyTold = (settings.replySetting ?? settings.bracketTts) !== undefined
        if (isReplyTold && isReplyCurrent()) this.reply.load(settings)
        if (isAnswer || 'supportedLanguages' in settings) takeLanguages(settings)
        if (identityCard && isCardCurrent()) this.identity.applyServerCard(identityCard)
        if (hotWords && areWordsCurrent()) this.words.applyServerWords(hotWords)
        if (likingDegree || isAnswer) this.likingDegree = likingDegree ?? this.likingDegree ?? {}
        if (isAnswer) this.#remember(settings)
      })
  }

  #remember(settings: KnownSettings) {
    const { supportedLanguages, voicePreferenceInvalid, likingDegree } = settings
    RoleSettingCache.patchSettings(this.#userId, this.roleId, {
      replySetting: this.reply.replyType,
      bracketTts: this.reply.bracketTts,
      dialogueTextLanguage: this.languages.text.value,
      dialogueVoiceLanguage: this.languages.voice.value,
      supportedLanguages,
      voicePreferenceInvalid,
      ...(likingDegree && { likingDegree }),
    })
  }

  #applyConfigs(configs: Record<string, unknown>) {
    runInAction(() => {
      if (configs.roleSetting) this.reply.setConfigs(configs.roleSetting)
      this.words.limit.configure(configs.voiceCorrectionMaxLength)
      this.identity.form.setConfigs(configs)
      this.languages.setOffer(configs[DIALOGUE_LANGUAGE_CONFIG_KEY])
    })
  }
}
