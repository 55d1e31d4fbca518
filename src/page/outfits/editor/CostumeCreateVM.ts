import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Keyboard } from 'react-native'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { WayOut } from '../../../components/dialogs/WayOut'
import { Till } from '../../../components/diamonds/Till'
import { LoadingManager } from '../../../components/LoadingManager'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import type { Screens } from '../../../navigation/Screens'
import type { CharacterCloth } from '../../../services/outfits/CharacterCloth'
import { isDrawn, queryOutfits } from '../../../services/outfits/drawings'
import { ApiClient } from '../../../services/requests/ApiClient'
import { ClothingTag, OperatorSource } from '../../../services/roles/RoleCreateEnums'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toast, toastError } from '../../../services/Toast'
import { Watch } from '../../../services/Watch'
import { DrawingOrders } from './DrawingOrders'

const LIMITS = { costumeNameMaxLength: 30, costumeScenesMaxLength: 100 }
type Limits = typeof LIMITS

/** An input method gives its last word when the field loses the focus; some never say that it did. */
const LAST_WORD = 500

/** One outfit of a role: its name, when it is worn, and its two drawings. */
export class CostumeCreateVM {
  readonly alert = new ScreenAlert('CostumeCreatePage')
  /** Drawings go on without the screen, words don't. */
  readonly wayOut = new WayOut(this.alert, [
    {
      name: () => `CostumeCreatePage ${this.characterNo} ${this.clothNo}`,
      read: () =>
        this.isWritten ? { costumeName: this.costumeName, costumeScenes: this.costumeScenes } : undefined,
      write: words => Object.assign(this, words),
    },
  ])
  readonly drawings = new DrawingOrders(this)
  readonly characterNo: string
  readonly #operatorSource: number
  readonly #close: () => void
  readonly #loading = new LoadingManager()
  readonly till = new Till(this.#loading)
  /** The drawings that are being made, also while another screen lies over this one. */
  readonly #watch = new Watch({ every: 3 * SECOND })
  readonly #scope = new Scope()
  #blurred?: () => void
  #isTyping = false
  costumeName = ''
  costumeScenes = ''
  limits: Limits = LIMITS
  clothNo = ''
  /** As the servers know it. */
  cloth?: CharacterCloth

  constructor(
    { characterNo, operatorSource, clothNo = '', clothData }: Screens['CostumeCreatePage'],
    close: () => void,
  ) {
    this.characterNo = characterNo
    this.#operatorSource = Number(operatorSource ?? OperatorSource.Unknown)
    this.#close = close
    this.clothNo = clothNo
    if (clothData) this.#take(clothData, true)
    makeAutoObservable(
      this,
      { drawings: false, till: false, cloth: observableRef, limits: observableRef },
      { autoBind: true },
    )
  }

  get isEditMode() {
    return this.clothNo !== ''
  }

  get isOver() {
    return this.#scope.isEnded
  }

  start() {
    background(this.drawings.fetchPrices(), 'ask what drawings cost')
    background(this.#fetchLimits(), 'ask how long the texts may be')
    this.#scope.own(this.wayOut.start())
    return () => {
      this.#scope.end()
      this.#watch.end()
      this.till.end()
    }
  }

  async #fetchLimits() {
    const configs = await RemoteConfigCache.requestConfigs(Object.keys(LIMITS), { allowEmpty: true })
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

  /** The screen is in view, for the first time or again: a drawing may have been ordered or finished meanwhile. */
  appear() {
    if (this.clothNo) this.follow()
  }

  follow() {
    background(this.#watch.follow('drawings', this.#ask), 'load the outfit')
  }

  /** Resolves with whether nothing is being drawn. */
  #ask = async (): Promise<boolean> => {
    const outfits = await queryOutfits(this.characterNo)
    const cloth = outfits.find(({ clothNo }) => clothNo === this.clothNo)
    if (!cloth) return true
    runInAction(() => this.#take(cloth, this.cloth === undefined))
    return isDrawn(cloth)
  }

  /** What is written on the screen stays, unless the outfit has only just been opened. */
  #take(cloth: CharacterCloth, isFirst: boolean) {
    this.cloth = cloth
    if (!isFirst) return
    this.clothNo = cloth.clothNo
    this.costumeName ||= cloth.clothingName ?? ''
    this.costumeScenes ||= cloth.applicableScene ?? ''
  }

  onNameChange(text: string) {
    this.costumeName = text
  }

  onScenesChange(text: string) {
    this.costumeScenes = text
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
    await Promise.race([isBlurred, this.#scope.pause(LAST_WORD)])
  }

  /** Says what is missing or too long. */
  areTextsFine(): boolean {
    this.costumeName = this.costumeName.trim()
    this.costumeScenes = this.costumeScenes.trim()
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
    const { characterNo, clothNo, costumeName: clothingName, costumeScenes: applicableScene } = this
    const { data } = await ApiClient.doPostRequest<{ clothNo?: string }>(
      '/api/character/saveCharacterClothing',
      { characterNo, clothingName, applicableScene, ...(clothNo && { clothNo }) },
    )
    runInAction(() => {
      this.clothNo ||= data?.clothNo ?? ''
      const known = clothNo ? this.cloth : { modifyTag: ClothingTag.New }
      this.cloth = { ...known, clothNo: this.clothNo, clothingName, applicableScene }
    })
  }

  /** A drawing needs an outfit that the servers know. Resolves with whether there is one. */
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
      await this.covering(() => this.#save())
      toast(t('identitySelect.toast.save_success'))
      this.#close()
    } catch (error) {
      toastError(error)
    }
  }

  onMorePress() {
    this.drawings.showSheet({
      kind: 'list',
      options: [
        { title: t('costumeCreate.title.delete_clothing'), isDanger: true, onPress: this.onDeleteCloth },
        { title: t('common.title.cancel') },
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
      await this.covering(() =>
        ApiClient.doPostRequest('/api/character/deleteClothing', { characterNo, clothNo }),
      )
      toast(t('roleMoment.toast.delete_success'))
      this.#close()
    } catch (error) {
      toastError(error)
    }
  }

  get isWritten() {
    const { cloth, costumeName, costumeScenes } = this
    return costumeName !== (cloth?.clothingName ?? '') || costumeScenes !== (cloth?.applicableScene ?? '')
  }

  /** Nothing else can be touched until it is done. */
  covering = this.#loading.covering
}
