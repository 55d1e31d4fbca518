/** Font families by the names that the phones know them by; a missing one falls back to the system's own. */
export const FontFamily = {
  PingFangSCRegular: 'PingFangSC-Regular',
  PingFangSCMedium: 'PingFangSC-Medium',
} as const
