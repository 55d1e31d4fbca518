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

/** Crops a picture into a new file. The part is given in pixels of the picture. */
export async function cutPicture(
  path: string,
  { x, y, width, height }: Rectangle,
  { quality, format, size }: CutOptions,
): Promise<PictureFile> {
  const work = ImageManipulator.manipulate(fileAddress(path))
  work.crop({ originX: x, originY: y, width, height })
  if (size) work.resize(size)
  return savedPicture(work, { compress: quality, format: FORMATS[format] })
}
