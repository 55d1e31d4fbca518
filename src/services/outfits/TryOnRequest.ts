import type { OperationPrices } from '../CharacterOperateConfig'
import type { ServerRecord } from '../lists/ServerRecord'

/** In pixels. */
export interface PictureSize {
  originalW: number
  originalH: number
}

/** A picture of a role that is to be seen in a scene before it is taken for an outfit. */
export interface TryOnRequest {
  characterNo: string
  clothNo?: string
  clothingName?: string
  /** Shown while the servers work. */
  imageUrl: string
  /** A picture that only the phone has: whoever likes what they see hands it in. */
  localImagePath?: string
  croppedImageSize?: PictureSize
  /** Object key or address of one that the servers have. */
  sourceImageUrl?: string
  previewImageSize?: PictureSize
  /** The operation that people pay for. */
  generateKey?: string
  /** What it costs, unless `prices` tells. */
  diamondValue?: number
  /** They may change while the screen is open. */
  prices?: ServerRecord<OperationPrices>
  /** The picture was taken. */
  onUploaded?(picture: { imageUrl: string; sourceImageUrl: string }): void
  /** Another one is drawn instead. */
  onOptimized?(): void
  /** The screen has closed, and the user wants another part of the picture. */
  onRecrop?(): void
}
