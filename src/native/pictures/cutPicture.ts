import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'
import { fileAddress } from '../files/fileAddress'
import type { PictureFile } from './jpegCopy'
import { savedPicture } from './savedPicture'

export interface Rectangle {
  x: number
  y: number
  width: number
  height: number
}

export interface CutOptions {
  /** From 0 to 1; ignored for PNG. */
  quality: number
  /** JPEG loses transparency. */
  format: 'jpeg' | 'png' | 'webp'
  /** In pixels; by default the size of the cut-out part. */
  size?: { width: number; height: number }
}

const FORMATS = { jpeg: SaveFormat.JPEG, png: SaveFormat.PNG, webp: SaveFormat.WEBP }

/** In pixels. Phones can't hold a picture with longer sides in memory: it is scaled down while it is decoded. */
const LONGEST_DECODED = 8192

/** Crops a picture into a new file. The part is given in pixels of the picture. */
export async function cutPicture(
  picture: PictureFile,
  { x, y, width, height }: Rectangle,
  { quality, format, size }: CutOptions,
): Promise<PictureFile> {
  const scale = Math.min(1, LONGEST_DECODED / Math.max(picture.width, picture.height))
  const scaled = (length: number) => Math.floor(length * scale)
  const bounds = { maxWidth: LONGEST_DECODED, maxHeight: LONGEST_DECODED }
  const work = ImageManipulator.manipulate(fileAddress(picture.path), bounds)
  work.crop({ originX: scaled(x), originY: scaled(y), width: scaled(width), height: scaled(height) })
  if (size) work.resize(size)
  return savedPicture(work, { compress: quality, format: FORMATS[format] })
}
