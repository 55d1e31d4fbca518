import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Keyboard } from 'react-native'
import { LeaveGuard, showSaveError } from '../../../components/dialogs/LeaveGuard'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import type { Screens } from '../../../navigation/Screens'
import { Checkout } from '../../../services/diamonds/Checkout'
import { reloadOnReturn } from '../../../services/keepLoaded'
import { LoadingManager } from '../../../services/LoadingManager'
import type { CharacterCloth } from '../../../services/outfits/CharacterCloth'
import { isDrawn, queryOutfits, withoutUnfinished } from '../../../services/outfits/drawings'
import { Poller } from '../../../services/Poller'
import { mayBeStale, untilReplicated } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { verifyOnFailure } from '../../../services/requests/verifyOnFailure'
import { ClothingTag, OperatorSource } from '../../../services/roles/RoleCreateEnums'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { SyncedForm } from '../../../services/saved/SyncedForm'
import { toast, toastError, toastLoadError } from '../../../services/Toast'
import { reuseSignedUrls } from '../../../services/values/signedUrls'
import { type Description, DrawingOrders } from './DrawingOrders'

const LIMITS = { costumeNameMaxLength: 30, costumeScenesMaxLength: 100 }
type Limits = typeof LIMITS

/**
 * Milliseconds to wait for a field's blur event: some input methods deliver the last word with it, others never send
 * it.
 */
const BLUR_TIMEOUT = 500

type OutfitTexts = Required<Pick<CharacterCloth, 'clothingName' | 'applicableScene'>>

/** One outfit of a role: its name, the occasions for it, and its two drawings. */
export class CostumeCreateVM {
  readonly alert = new ScreenAlert('CostumeCreatePage')
  readonly texts = new SyncedForm<OutfitTexts>({ clothingName: '', applicableScene: '' })
  /** Stores unsaved text. Ordered drawings continue on the server after the screen has closed. */
  readonly leaveGuard = new LeaveGuard(this.alert, [
    this.texts.draftSource({ name: () => `CostumeCreatePage ${this.characterNo} ${this.clothNo}` }),
    {
      name: () => `drawing ${this.characterNo} ${this.clothNo}`,
      isReady: () => this.cloth !== undefined,
      read: () => {
        const { written, reference } = this.drawings
        return written && { ...written, reference }
      },
      write: (written: Description) => this.drawings.resume(written),
    },
  ])
  readonly drawings = new DrawingOrders(this)
  readonly characterNo: string
  readonly #operatorSource: number
  readonly #close: () => void
  readonly #loading = new LoadingManager()
  readonly checkout = new Checkout(this.#loading)
  /** Polls unfinished drawings, also while another screen covers this one. */
  readonly #poller = new Poller({ every: 3 * SECOND })
  readonly #scope = new Scope()
  #blurred?: () => void
  #isTyping = false
  limits: Limits = LIMITS
  clothNo = ''
  /** The outfit as last loaded; undefined for a new one. */
  cloth?: CharacterCloth

  constructor(
    { characterNo, operatorSource, clothNo = '', clothData }: Screens['CostumeCreatePage'],
    close: () => void,
  ) {
    this.characterNo = characterNo
    this.#operatorSource = Number(operatorSource ?? OperatorSource.Unknown)
    this.#close = close
    this.clothNo = clothNo
    if (clothData) this.#take(clothData)
    makeAutoObservable(
      this,
      { isOver: false, cloth: observableRef, limits: observableRef },
      { autoBind: true },
    )
  }

  get costumeName() {
    return this.texts.answers.clothingName
  }

  get costumeScenes() {
    return this.texts.answers.applicableScene
  }

  get isEditMode() {
    return this.clothNo !== ''
  }

  get isOver() {
    return this.#scope.isEnded
  }

  start() {
    this.#scope.own(this.drawings.prices.start())
    background(this.#fetchLimits(), 'ask how long the texts may be')
    this.#scope.own(this.leaveGuard.start())
    this.#scope.own(reloadOnReturn(this.#renew, { isForm: true }))
    return () => {
      this.#scope.end()
      this.#poller.end()
      this.checkout.end()
    }
  }

  async #fetchLimits() {
    const configs = await RemoteConfigCache.requestConfigs(Object.keys(LIMITS), {
      allowEmpty: true,
      waitForNetwork: true,
    })
    const limitOf = (key: keyof Limits) => {
      const limit = Number(configs[key])
      return Number.isSafeInteger(limit) && limit > 0 ? limit : LIMITS[key]
    }
    runInAction(() => {
      this.limits = {
        costumeNameMaxLength: limitOf('costumeNameMaxLength'),
        costumeScenesMaxLength: limitOf('costumeScenesMaxLength'),
      }
    })
  }

  get #isWaiting() {
    return this.cloth !== undefined && !isDrawn(this.cloth)
  }

  /** Called each time the screen appears: a drawing may have been ordered or finished meanwhile. */
  appeared() {
    if (this.clothNo) this.pollDrawings(this.#isWaiting)
  }

  /** An unfinished drawing is being polled anyway. */
  #renew = () => {
    if (this.clothNo && !this.#isWaiting) this.pollDrawings(false)
  }

  /**
   * Polls the outfit until nothing is being drawn.
   *
   * @param isWaiting shows the first of several failures in a row, because the user waits for an ordered drawing
   */
  pollDrawings(isWaiting = true) {
    let isTold = !isWaiting
    const ask = async (signal: AbortSignal) => {
      try {
        const isDone = await this.refreshOutfit(signal)
        isTold = false
        return isDone
      } catch (error) {
        if (!isTold && !signal.aborted) toastLoadError(error)
        isTold = true
        throw error
      }
    }
    background(this.#poller.poll('drawings', ask, true), 'load the outfit')
  }

  /** Resolves with true once nothing is being drawn. */
  refreshOutfit = async (signal?: AbortSignal): Promise<boolean> => {
    const cloth = await this.#find(signal)
    const known = this.cloth && withoutUnfinished(this.cloth)
    if (cloth) runInAction(() => this.#take(reuseSignedUrls(cloth, known)))
    return !cloth || isDrawn(cloth)
  }

  /**
   * Finds the outfit on the server. One that was created without a response is recognised by its texts and by having no
   * drawings.
   */
  async #find(signal?: AbortSignal): Promise<CharacterCloth | undefined> {
    const { characterNo, clothNo } = this
    const { sent } = this.texts
    const isNew = ({ clothingName, applicableScene, dialoguePortrait, costumeDesign }: CharacterCloth) =>
      sent.some(one => clothingName === one.clothingName && applicableScene === one.applicableScene) &&
      !(dialoguePortrait || costumeDesign)
    const outfits = await queryOutfits(characterNo, undefined, signal)
    return outfits.find(cloth => (clothNo ? cloth.clothNo === clothNo : isNew(cloth)))
  }

  #take(cloth: CharacterCloth) {
    const { clothNo, clothingName = '', applicableScene = '' } = cloth
    this.cloth = cloth
    this.clothNo = clothNo
    this.texts.merge({ clothingName, applicableScene })
  }

  onNameChange(text: string) {
    this.texts.change({ clothingName: text })
  }

  onScenesChange(text: string) {
    this.texts.change({ applicableScene: text })
  }

  onFocus() {
    this.#isTyping = true
  }

  onBlur() {
    this.#isTyping = false
    this.#blurred?.()
  }

  async finishTyping() {
    if (!this.#isTyping) return
    const isBlurred = new Promise<void>(resolve => {
      this.#blurred = resolve
    })
    Keyboard.dismiss()
    await Promise.race([isBlurred, this.#scope.pause(BLUR_TIMEOUT)])
  }

  /** Returns true if both texts are valid; otherwise shows a toast. */
  areTextsFine(): boolean {
    this.texts.change({ clothingName: this.costumeName.trim(), applicableScene: this.costumeScenes.trim() })
    const { costumeName, costumeScenes, limits } = this
    const { costumeNameMaxLength, costumeScenesMaxLength } = limits
    const fault = !costumeName
      ? t('costumeCreate.toast.clothing_name_cannot_be_empty')
      : !costumeScenes
        ? t('costumeCreate.toast.applicable_scenarios_cannot_be_empty')
        : costumeName.length > costumeNameMaxLength
          ? t('costumeCreate.toast.the_outfit_name_can_contain', {
              values: { maxLength: costumeNameMaxLength },
            })
          : costumeScenes.length > costumeScenesMaxLength &&
            t('costumeCreate.toast.applicable_scenarios_can_contain_up', {
              values: { maxLength: costumeScenesMaxLength },
            })
    if (fault) toast(fault)
    return !fault
  }

  async #save() {
    const askedAt = Date.now()
    // Loads first: the outfit may have changed on another phone, or exist after a save without a response.
    if (this.clothNo || this.texts.sent.length) await this.refreshOutfit()
    // A server that is behind doesn't list a new one yet.
    if (!this.clothNo && this.texts.sent.length && mayBeStale(askedAt))
      await untilReplicated(async () => {
        await this.refreshOutfit()
        return this.isEditMode
      })
    this.texts.throwOnConflict()
    const { characterNo, clothNo, texts } = this
    const { answers } = texts
    await texts.save(async () => {
      const { data } = await ApiClient.mutate<{ clothNo?: string }>('/api/character/saveCharacterClothing', {
        characterNo,
        ...answers,
        ...(clothNo && { clothNo }),
      })
      runInAction(() => {
        this.clothNo ||= data?.clothNo ?? ''
        const known = clothNo ? this.cloth : { modifyTag: ClothingTag.New }
        this.cloth = { ...known, clothNo: this.clothNo, ...answers }
      })
    })
  }

  /** Creates the outfit on the server, which drawings need. Resolves with true if it exists. */
  async saveFirst(): Promise<boolean> {
    if (!this.areTextsFine()) return false
    if (this.clothNo) return true
    await this.#loading.attempt(() => this.#save())
    return this.clothNo !== ''
  }

  async onSubmit() {
    await this.finishTyping()
    if (this.isOver || !this.areTextsFine()) return
    if (this.cloth?.dialoguePortrait?.status === undefined && !this.drawings.uploaded)
      return toast(t('costumeCreate.toast.please_upload_the_dialogue_drawing'))
    try {
      await this.showWhile(() => this.#save())
      toast(t('identitySelect.toast.save_success'))
      this.#close()
    } catch (error) {
      showSaveError(this.alert, error, this.onSubmit)
    }
  }

  onMorePress() {
    this.drawings.showSheet({
      kind: 'list',
      options: [
        { title: t('costumeCreate.title.delete_clothing'), isDanger: true, onPress: this.onDeleteCloth },
        { title: t('common.title.cancel'), isApart: true },
      ],
    })
  }

  onDeleteCloth() {
    if (this.#operatorSource === OperatorSource.Edit && this.cloth?.modifyTag !== ClothingTag.New)
      return toast(t('costumeCreate.toast.published_clothing_cannot_be_deleted'))
    const clothingName = this.costumeName || t('costumeCreate.text.the_clothing')
    this.alert.showAlert({
      title: t('costumeCreate.title.reminder'),
      message: t('costumeCreate.text.delete_clothingname_this_cannot_be', { values: { clothingName } }),
      onConfirm: () => background(this.#delete(), 'delete an outfit'),
    })
  }

  async #delete() {
    const { characterNo, clothNo } = this
    try {
      await this.showWhile(() =>
        verifyOnFailure(
          ApiClient.mutate('/api/character/deleteClothing', { characterNo, clothNo }),
          async () => !(await this.#find()),
        ),
      )
      toast(t('roleMoment.toast.delete_success'))
      this.#close()
    } catch (error) {
      toastError(error)
    }
  }

  /** Shows a blocking spinner until the work is done. */
  showWhile = this.#loading.showWhile
}
