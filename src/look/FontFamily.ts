/** Font families by their names on the phones. A missing one is replaced by the system's font. */
export const FontFamily = {
  SFUITextHeavy: 'SFUIText-Heavy',
  SFUITextMedium: 'SFUIText-Medium',
  SFUITextRegular: 'SFUIText-Regular',
  SFUITextSemibold: 'SFUIText-Semibold',
  PingFangSCThin: 'PingFangSC-Thin',
  PingFangSCLight: 'PingFangSC-Light',
  PingFangSCRegular: 'PingFangSC-Regular',
  PingFangSCMedium: 'PingFangSC-Medium',
  /** PingFang has no weight above semibold. */
  PingFangSCBold: 'PingFangSC-Semibold',
  AlimamaFangYuanTiVF: 'Alimama FangYuanTi VF',
  MiSansBold: 'MiSans-Bold',
  SansSerifThin: 'sans-serif-thin',
  SansSerifLight: 'sans-serif-light',
  SansSerif: 'sans-serif',
  SansSerifMedium: 'sans-serif-medium',
} as const
