import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Keyboard } from 'react-native'
import { openIfStillThere } from '../../../components/openAfter'
import { background } from '../../../core/background'
import { changeDetector } from '../../../core/changeDetector'
import { t } from '../../../i18n/KeyedI18n'
import { cropPicture } from '../../../modals/cropPicture'
import { fileAddress } from '../../../native/files/fileAddress'
import type { PictureFile } from '../../../native/pictures/jpegCopy'
import type { BaseModalHandle } from '../../../navigation/BaseModal'
import { Router } from '../../../navigation/Router'
import { operationPrices, priceIn } from '../../../services/CharacterOperateConfig'
import { PAID_ITEMS } from '../../../services/diamonds/paidItems'
import type { ClothImageTask } from '../../../services/outfits/CharacterCloth'
import {
  type DrawingKind,
  type DrawingOrder,
  drawingUrl,
  hasFailed,
  isBeingDrawn,
  isGenerated,
  operationOf,
  orderDrawing,
  taskOf,
} from '../../../services/outfits/drawings'
import { type PictureSource, pickPicture, uploadPicture } from '../../../services/pickers/pickPicture'
import { submitPictureOrThrow } from '../../../services/roles/submitPicture'
import { toast, toastError, toastLong } from '../../../services/Toast'
import { withoutSignature } from '../../../services/values/signedUrls'
import type { CostumeCreateVM } from './CostumeCreateVM'

export interface SheetOption {
  title: string
  isDanger?: boolean
  isApart?: boolean
  onPress?(): void
}

export type EditorSheet =
  | { kind: 'list'; options: SheetOption[] }
  /** The ways to make a drawing. */
  | { kind: 'choice'; drawing: DrawingKind }
  /** The description of a drawing. */
  | { kind: 'describe'; drawing: DrawingKind }

/** An uploaded picture that a drawing is made from. */
interface Reference {
  url: string
  key: string
}

export interface Description {
  drawing: DrawingKind
  words: string
  /** Only in a draft. */
  reference?: Reference
}

const JPEG = { compressImageQuality: 0.7, forceJpg: true }

/** Address of the uploaded picture that a drawing was made from; empty without one. */
const sourceOf = (task?: ClothImageTask) => withoutSignature(task?.originImageUrl)

/** Orders the outfit's drawings, either from a description with a reference picture, or from the user's own picture. */
export class DrawingOrders {
  readonly #editor: CostumeCreateVM
  /** A failed load shows no toast: an order loads missing prices again. */
  readonly prices = operationPrices({ isReasonShown: true })
  sheet?: EditorSheet
  /** Set while the user chooses between camera and album, possibly over another sheet. Called with the choice. */
  askForSource?: (source: PictureSource) => void
  reference?: Reference
  /** The typed description, until it is ordered or the sheet is closed. */
  written?: Description = undefined
  /** The user's own picture that the portrait is made from, if any. */
  uploaded?: Reference
  /** Source of the failed portrait before `uploaded`, whose failure doesn't concern the new picture. */
  #replaced?: string
  /** Handle of the description sheet while it is open. */
  describing: BaseModalHandle | null = null
  /** Whether the drawing was ordered anew since its price was shown. */
  #isNew = () => false

  constructor(editor: CostumeCreateVM) {
    this.#editor = editor
    makeAutoObservable(
      this,
      { sheet: observableRef, askForSource: observableRef, written: observableRef, describing: false },
      { autoBind: true },
    )
  }

  task = (kind: DrawingKind) => taskOf(this.#editor.cloth, kind)

  url = (kind: DrawingKind) => (kind === 'dialogue' && this.#upload?.url) || drawingUrl(this.task(kind))

  /** The user's own picture, unless the drawing made from it has failed. */
  get #upload(): Reference | undefined {
    const task = this.task('dialogue')
    return hasFailed(task) && sourceOf(task) !== this.#replaced ? undefined : this.uploaded
  }

  price = (kind: DrawingKind) => priceIn(this.prices.value, operationOf(kind, this.task(kind)))

  /** Tells one drawing from the next: its address, or true while it is being drawn. */
  #state(kind: DrawingKind) {
    const task = this.task(kind)
    return isBeingDrawn(task) || withoutSignature(drawingUrl(task))
  }

  /** Returns the fields that all orders of this drawing share. */
  order = (kind: DrawingKind): DrawingOrder => {
    const { characterNo, clothNo, costumeName } = this.#editor
    return {
      characterNo,
      clothNo,
      clothingName: costumeName.trim(),
      key: operationOf(kind, this.task(kind)),
      diamondValue: this.price(kind),
    }
  }

  showSheet(sheet: EditorSheet) {
    Keyboard.dismiss()
    this.sheet = sheet
    if (sheet.kind !== 'list') this.#isNew = changeDetector(() => this.#state(sheet.drawing))
  }

  closeSheet() {
    if (this.sheet?.kind === 'describe') this.written = undefined
    this.sheet = undefined
  }

  write(written?: Description) {
    this.written = written
  }

  /** Restores a description and opens its sheet, so that the user sees what is unsaved. */
  resume(written: Description) {
    this.write(written)
    this.onDescribe(written.drawing)
    // The address of a picture that the outfit has already is signed anew.
    if (written.reference?.key !== this.reference?.key) this.reference = written.reference
  }

  /** Returns the text that the sheet starts with. */
  description = (drawing: DrawingKind): string | undefined =>
    this.written?.drawing === drawing ? this.written.words : this.task(drawing)?.clothingDesc

  closeSource() {
    this.askForSource = undefined
  }

  async onDrawing(drawing: DrawingKind) {
    const editor = this.#editor
    await editor.finishTyping()
    // An existing portrait can be previewed even if the form is incomplete.
    if (!(drawing === 'dialogue' && this.url(drawing)) && !(await editor.saveFirst())) return
    if (editor.isOver) return
    // Loads missing prices, which the sheet shows.
    void this.prices.ensureLoaded()
    this.showSheet({ kind: 'choice', drawing })
  }

  onDescribe(drawing: DrawingKind) {
    const { cloth } = this.#editor
    const [key, url] =
      drawing === 'dialogue'
        ? [cloth?.dialogueUserDefinePicPath, cloth?.dialogueUgcDefinePicUrl]
        : [cloth?.userDefinePicPath, cloth?.ugcDefinePicUrl]
    this.reference = key && url ? { key, url } : undefined
    this.showSheet({ kind: 'describe', drawing })
  }

  onPickReference() {
    this.#pick('reference', async ({ path }) => {
      this.onDeleteReference()
      const reference = await this.#submitPicture(
        path,
        'reference_image',
        'costumeCreate.text.failed_to_upload_clothing_reference',
      )
      runInAction(() => (this.reference = reference))
    })
  }

  onDeleteReference() {
    this.reference = undefined
  }

  async onGenerate(drawing: DrawingKind, words: string) {
    const clothingDesc = words.trim()
    const { reference } = this
    if (!clothingDesc && !reference) return toast(t('costumeCreate.toast.please_fill_in_the_clothing'))
    const userDefinePicPath = reference?.key ?? ''
    const source = { createType: 0, clothingDesc, userDefinePicPath } as const
    const isOrdered = await this.#place(drawing, source, `${clothingDesc} ${userDefinePicPath}`)
    if (!isOrdered) return
    // Before the sheet closes, which waits until the app is visible: if that is ended, the words would come back.
    this.write(undefined)
    if (drawing === 'dialogue') this.forgetUpload()
    toast(
      t(
        drawing === 'dialogue'
          ? 'costumeCreate.toast.dialogue_drawing_is_being_generated'
          : 'costumeCreate.toast.full_body_portrait_is_being',
      ),
    )
    if (this.describing) this.describing.hide(this.closeSheet)
    else this.closeSheet()
  }

  #wasBoughtMeanwhile = async () => {
    await this.#editor.refreshOutfit()
    return this.#isNew()
  }

  /** Resolves with true if the drawing was ordered. */
  async #place(
    drawing: DrawingKind,
    source: Parameters<typeof orderDrawing>[2],
    wish: string,
    order = this.order(drawing),
  ): Promise<boolean> {
    const editor = this.#editor
    const isOrdered = await editor.checkout.purchase(PAID_ITEMS.drawing(drawing, order.clothNo, wish), {
      price: () => order.diamondValue,
      prices: this.prices,
      wasBoughtMeanwhile: this.#wasBoughtMeanwhile,
      send: () => orderDrawing(order, drawing, source),
      onUnanswered: drawing === 'dialogue' ? this.forgetUpload : undefined,
      onInsufficientDiamonds: source.createType === 0 ? editor.alert.promptDiamonds : undefined,
    })
    // Also after a lost response: the order may have been accepted. The toast about it mustn't be replaced by another.
    editor.pollDrawings(isOrdered)
    return isOrdered
  }

  async onUpload(drawing: DrawingKind) {
    const editor = this.#editor
    // The price counts that was there at the press, not one that arrives while a picture is chosen.
    const order = this.order(drawing)
    if (order.diamondValue === undefined) {
      // Nobody chooses a picture in vain: the sheet shows the price.
      const isKnown = (await editor.showWhile(this.prices.ensureLoaded)) !== undefined
      if (editor.isOver) return
      toastLong(isKnown ? t('common.text.price_arrived') : this.prices.reason)
      return this.showSheet({ kind: 'choice', drawing })
    }
    if (drawing === 'dialogue') this.#pick('dialogue', picture => this.crop(picture), false)
    else this.#pick('full body', picture => this.#uploadFullBody(picture, order))
  }

  #pick(part: string, use: (picture: PictureFile) => Promise<void>, isJpeg = true) {
    const purpose = `outfit ${part} ${this.#editor.clothNo}`
    const take = (source: PictureSource) =>
      openIfStillThere(
        () => pickPicture(source, purpose, isJpeg ? JPEG : undefined),
        picture => use(picture).catch(toastError),
      )
    this.askForSource = source => background(take(source), 'take a picture')
  }

  #submitPicture = (path: string, scene: string, failure: Parameters<typeof submitPictureOrThrow>[2]) =>
    this.#editor.showWhile(async (): Promise<Reference> => {
      const key = await uploadPicture(path)
      const { characterNo } = this.#editor
      const { imageUrl = '' } = await submitPictureOrThrow(key, { scene, characterNo }, failure)
      return { key, url: imageUrl }
    })

  #uploadFullBody = async ({ path }: PictureFile, order: DrawingOrder) => {
    const { key } = await this.#submitPicture(
      path,
      'user_upload',
      'costumeCreate.text.image_upload_failed_status',
    )
    await this.#place('outfit', { createType: 1, picPath: key }, path, order)
  }

  /** Crops a portrait and previews it in a scene before it is ordered. */
  async crop(picture: PictureFile): Promise<void> {
    const cut = await cropPicture({
      picture,
      shape: 'free',
      tip: t('costumeCreate.text.when_the_face_proportions_are'),
      confirmText: t('costumeCreate.text.preview'),
    })
    if (!cut || this.#editor.isOver) return
    const { path, width, height } = cut
    const croppedImageSize = { originalW: Math.round(width), originalH: Math.round(height) }
    // biome-ignore lint/plugin: nobody can go elsewhere while they cut the picture.
    Router.gotoPage('CostumePreviewPage', {
      ...this.#previewed(),
      imageUrl: fileAddress(path),
      localImagePath: path,
      croppedImageSize,
      onUploaded: ({ imageUrl: url, sourceImageUrl: key }) => this.takeUpload({ url, key }),
      onRecrop: () => background(this.crop(picture).catch(toastError), 'crop again'),
    })
  }

  onPreview() {
    const { cloth } = this.#editor
    const { originalW, originalH } = cloth?.location?.size ?? {}
    const imageUrl = this.url('dialogue')
    Router.gotoPage('CostumePreviewPage', {
      ...this.#previewed(),
      imageUrl,
      sourceImageUrl: this.#upload?.key || cloth?.dialoguePortrait?.originImageUrl || imageUrl,
      previewImageSize: originalW && originalH ? { originalW, originalH } : undefined,
    })
  }

  #previewed() {
    const { key: generateKey, ...order } = this.order('dialogue')
    const { prices, forgetUpload: onOptimized } = this
    return { ...order, generateKey, prices, wasBoughtMeanwhile: this.#wasBoughtMeanwhile, onOptimized }
  }

  takeUpload(uploaded: Reference) {
    if (this.#editor.isOver) return
    const task = this.task('dialogue')
    this.#replaced = hasFailed(task) ? sourceOf(task) : undefined
    this.uploaded = uploaded
  }

  /** Called when another portrait was ordered instead. */
  forgetUpload() {
    this.uploaded = undefined
  }

  isRedrawn = (kind: DrawingKind) => isGenerated(this.task(kind))
}
