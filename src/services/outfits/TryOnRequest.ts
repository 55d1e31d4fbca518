import type { OperationPrices } from '../CharacterOperateConfig'
import type { ServerRecord } from '../lists/ServerRecord'

/** In pixels. */
export interface PictureSize {
  originalW: number
  originalH: number
}

/** A picture to preview in a scene before it is used for an outfit. */
export interface TryOnRequest {
  characterNo: string
  clothNo?: string
  clothingName?: string
  /** Shown while the preview is being generated. */
  imageUrl: string
  /** Path of a picture that isn't uploaded yet; uploaded when the user accepts the preview. */
  localImagePath?: string
  croppedImageSize?: PictureSize
  /** Object key or address of a picture that is already uploaded. */
  sourceImageUrl?: string
  previewImageSize?: PictureSize
  /** The paid operation, as named in `prices`. */
  generateKey?: string
  /** Price in diamonds, used while `prices` has none. */
  diamondValue?: number
  /** Current prices; they may change while the screen is open. */
  prices?: ServerRecord<OperationPrices>
  /** Resolves with whether the portrait has been ordered anew since the price was shown, perhaps on another phone. */
  wasBoughtMeanwhile(): Promise<boolean>
  /** Called when the user has accepted the picture. */
  onUploaded?(picture: { imageUrl: string; sourceImageUrl: string }): void
  /** Called when the user has ordered an improved picture instead, and after an order without a response. */
  onOptimized?(): void
  /** Called after the screen has closed, if the user wants to crop the picture again. */
  onRecrop?(): void
}
