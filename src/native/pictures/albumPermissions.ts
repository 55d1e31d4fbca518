const named = (...names: string[]) => names.map(name => `android.permission.${name}`)

/** Android's permissions for the photo library, by API level. With `isAnyEnough` one of them suffices. */
export function albumPermissions(apiLevel: number): { names: string[]; isAnyEnough: boolean } {
  // From Android 14 on the user may grant access to selected photos alone.
  if (apiLevel >= 34)
    return { names: named('READ_MEDIA_IMAGES', 'READ_MEDIA_VISUAL_USER_SELECTED'), isAnyEnough: true }
  if (apiLevel === 33) return { names: named('READ_MEDIA_IMAGES'), isAnyEnough: false }
  if (apiLevel >= 30) return { names: named('READ_EXTERNAL_STORAGE'), isAnyEnough: false }
  return { names: named('READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'), isAnyEnough: false }
}
