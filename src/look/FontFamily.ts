/** Font families by the names that the phones know them by; a missing one falls back to the system's own. */
export const FontFamily = {
  SFUITextHeavy: 'SFUIText-Heavy',
  SFUITextMedium: 'SFUIText-Medium',
  SFUITextRegular: 'SFUIText-Regular',
  SFUITextSemibold: 'SFUIText-Semibold',
  PingFangSCThin: 'PingFangSC-Thin',
  PingFangSCLight: 'PingFangSC-Light',
  PingFangSCRegular: 'PingFangSC-Regular',
  PingFangSCMedium: 'PingFangSC-Medium',
  /** PingFang has no bolder face than its semibold one. */
  PingFangSCBold: 'PingFangSC-Semibold',
  AlimamaFangYuanTiVF: 'Alimama FangYuanTi VF',
  MiSansBold: 'MiSans-Bold',
  SansSerifThin: 'sans-serif-thin',
  SansSerifLight: 'sans-serif-light',
  SansSerif: 'sans-serif',
  SansSerifMedium: 'sans-serif-medium',
} as const
