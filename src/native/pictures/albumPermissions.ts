const named = (...names: string[]) => names.map(name => `android.permission.${name}`)

/** What the photo library asks for on an Android, and whether a part of it is enough. */
export function albumPermissions(apiLevel: number): { names: string[]; isAnyEnough: boolean } {
  // People may show the app a few photos of their choice.
  if (apiLevel >= 34)
    return { names: named('READ_MEDIA_IMAGES', 'READ_MEDIA_VISUAL_USER_SELECTED'), isAnyEnough: true }
  if (apiLevel === 33) return { names: named('READ_MEDIA_IMAGES'), isAnyEnough: false }
  if (apiLevel >= 30) return { names: named('READ_EXTERNAL_STORAGE'), isAnyEnough: false }
  return { names: named('READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'), isAnyEnough: false }
}
