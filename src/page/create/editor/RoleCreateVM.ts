import { reaction, runInAction } from 'mobx'
import { type ComponentRef, createRef } from 'react'
import type { ScrollView } from 'react-native'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { background } from '../../../core/background'
import { isDamaged } from '../../../core/parseJson'
import { SECOND } from '../../../core/time'
import { KeyedI18n } from '../../../i18n/KeyedI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import {
  DIALOGUE_LANGUAGE_CONFIG_KEY,
  isDialogueLanguageConfigEnabled,
} from '../../../services/dialogue/DialogueLanguage'
import { reloadOnReturn } from '../../../services/keepLoaded'
import { onReconnect } from '../../../services/onReconnect'
import { Poller } from '../../../services/Poller'
import { ApiClient } from '../../../services/requests/ApiClient'
import { firstAnswers } from '../../../services/roles/form/answers'
import { EXPERT_STEPS } from '../../../services/roles/form/RoleForm'
import { takeForm } from '../../../services/roles/form/takeForm'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { errorText, toastError, toastLoadError } from '../../../services/Toast'
import { CreationSteps } from './CreationSteps'
import { DetailImages } from './DetailImages'
import { FormAnswers } from './FormAnswers'
import { FormChecks } from './FormChecks'
import { FullBodyPicture } from './FullBodyPicture'
import { Overlays } from './Overlays'
import { PersonaWriter } from './PersonaWriter'
import { Publishing } from './Publishing'
import { QuickPortrait } from './QuickPortrait'
import { RoleCreateModel } from './RoleCreateModel'
import { RoleDrafts } from './RoleDrafts'
import { RoleOutfits } from './RoleOutfits'
import { RolePrices } from './RolePrices'
import { RoleVoices } from './RoleVoices'
import { UnsavedDraft } from './UnsavedDraft'

/**
 * The role editor: a model, and a part for each task.
 *
 * - Typed words are in `model.forms` until a save takes them to the server's draft, one for each form. A form without a
 *   picture can't be saved: whoever leaves it is asked.
 * - Before each save another phone's answers are merged; the user is asked if some would be replaced.
 * - If the session or the app ends first, the phone keeps the words until the draft is opened again (`UnsavedDraft`).
 * - Publishing closes both drafts. An edit of the published role is a new draft, which begins with what was published.
 * - While a submission has no response, a notice takes the place of the form: the draft may still be closed.
 */
export class RoleCreateVM {
  readonly model: RoleCreateModel
  readonly alert = new ScreenAlert('RoleCreatePage')
  readonly overlays = new Overlays()
  /** Polls the server's tasks, such as drawings. */
  readonly poller = new Poller({ every: 3 * SECOND })
  readonly voices: RoleVoices
  readonly checks: FormChecks
  readonly answers: FormAnswers
  readonly portrait: QuickPortrait
  readonly outfits: RoleOutfits
  readonly fullBody: FullBodyPicture
  readonly prices = new RolePrices(this)
  readonly drafts = new RoleDrafts(this)
  readonly persona = new PersonaWriter(this)
  readonly detailImages = new DetailImages(this)
  readonly publishing = new Publishing(this)
  readonly unsavedDraft = new UnsavedDraft(this)
  readonly steps = new CreationSteps(this)
  readonly close: () => void
  readonly scroll = createRef<ComponentRef<typeof ScrollView>>()

  constructor(props: ConstructorParameters<typeof RoleCreateModel>[0], close: () => void) {
    this.close = close
    const { overlays, poller } = this
    const model = new RoleCreateModel(props)
    this.model = model
    this.voices = new RoleVoices(model, overlays)
    this.checks = new FormChecks(model, () => this.answers)
    this.answers = new FormAnswers(model, overlays, this.checks, this.voices)
    this.portrait = new QuickPortrait(model, overlays)
    this.outfits = new RoleOutfits(model, poller)
    this.fullBody = new FullBodyPicture(model, overlays, this.outfits)
  }

  get leaveGuard() {
    return this.steps.leaveGuard
  }

  start = () => {
    this.open()
    background(this.steps.checkAndShowRoleCreateGuideAlert(), 'look for the guide')
    const close = this.leaveGuard.start()
    const stopWaiting = onReconnect(() => {
      if (this.model.status === 'failed') this.open()
      else if (!this.prices.isKnown) void this.prices.load()
    })
    const stopRenewing = reloadOnReturn(() => this.#renew(), { isForm: true })
    const stop = reaction(
      () => this.model.status === 'ready' && this.model.creationMode,
      mode => {
        const picture = mode === 'quick' ? this.portrait : mode && this.fullBody
        if (picture) background(picture.takeWaiting(), 'take a picture that waits')
      },
    )
    return () => {
      // Behind the notice nobody is asked, and the draft may still be open.
      if (this.model.status === 'sent' && !this.leaveGuard.isOpen) this.unsavedDraft.leave()
      stop()
      stopRenewing()
      stopWaiting()
      close()
      this.poller.end()
      this.prices.end()
      this.overlays.end()
    }
  }

  scrollToTop = () => this.scroll.current?.scrollTo({ y: 0, animated: true })

  retry = () => this.open(toastError)

  /** Loads everything. */
  open = (onError = toastLoadError) => {
    background(this.load(onError), 'open the editor')
    this.voices.load()
    void this.prices.load(onError)
  }

  /**
   * Loads the form, then its defaults, then the saved drafts. The built-in form is a fallback for new roles only: it
   * would drop answers to questions that only the server's form contains. It is in Chinese, so users of other languages
   * get an error and a retry instead.
   */
  load = async (onError = toastLoadError) => {
    const { model, drafts, outfits, publishing } = this
    model.setStatus('loading')
    background(this.#askForLanguages(), 'ask whether languages can be chosen')
    const hasOwnForm = !model.characterNo && KeyedI18n.language.startsWith('zh')
    const form = await ApiClient.query('/api/character/appConfig')
      .then(({ data }) => {
        if (isDamaged(data)) throw new Error('')
        return takeForm(data)
      })
      .catch(() => (hasOwnForm ? takeForm(undefined) : undefined))
    if (!form) return model.setStatus('failed')
    runInAction(() => {
      model.form = form
      model.forms.expert.merge(firstAnswers(EXPERT_STEPS.flatMap(step => form[step])))
      model.forms.quick.merge(firstAnswers(form.quickMode))
    })
    await drafts
      .load()
      .then(publishing.pollSubmission)
      .catch(error => {
        onError(error)
        model.setStatus('failed', errorText(error))
      })
    if (model.status === 'loading') model.setStatus('ready')
    await outfits.reqClothList()
  }

  /** Takes over what another phone has changed. Unsaved answers stay. */
  async #renew() {
    const { model, drafts, outfits, detailImages } = this
    if (model.status !== 'ready' || !model.characterNo) return
    const isUnchanged = () => !model.forms[model.creationMode].changes
    if (isUnchanged() && (await drafts.switchIfEditedElsewhere(await drafts.latestMode(), isUnchanged)))
      return
    await Promise.all([outfits.load(), drafts.mergeServerDraft('quick'), drafts.mergeServerDraft('expert')])
    if (detailImages.roleDetailImage) detailImages.pollPictures(false)
  }

  async #askForLanguages() {
    const key = DIALOGUE_LANGUAGE_CONFIG_KEY
    const configs = await RemoteConfigCache.requestConfigs([key], { allowEmpty: true })
    runInAction(() => {
      this.model.dialogueLanguageConfigEnabled = isDialogueLanguageConfigEnabled(
        configs[key],
        UserCenter.userId(),
      )
    })
  }

  /** Called each time the editor appears: voices and outfits may have been created on other pages. */
  appeared = () => {
    if (this.overlays.open?.kind === 'voices') background(this.voices.loadClones(), 'load the cloned voices')
    background(this.outfits.reqClothList(), 'load the outfits')
  }
}
