import { FitStr } from '../../../i18n/SourceTextI18n'
import { type Moment, MomentLevel } from './Moment'

/** Price of a redo, paid with a pack or with diamonds. */
export interface RedoPrice {
  currentLevel: number
  diamondPrice: number
  coveredByPack: boolean
  videoSeconds?: number
  packBalance?: number
  diamondBalance?: number
}

const isAmount = (value: unknown): value is number => Number.isFinite(value) && (value as number) >= 0

export const isPriceOf = (moment: Moment, price: Partial<RedoPrice> | undefined): price is RedoPrice =>
  Number(price?.currentLevel) === Number(moment.currentLevel) &&
  isAmount(price?.diamondPrice) &&
  typeof price.coveredByPack === 'boolean' &&
  (Number(moment.currentLevel) !== MomentLevel.VIDEO ||
    (isAmount(price.videoSeconds) && price.videoSeconds > 0))

/** Returns the price and the remaining balance as texts. */
export function priceLines(price: RedoPrice): string[] {
  const { diamondPrice, coveredByPack, packBalance, diamondBalance, videoSeconds: seconds } = price
  const isFilm = Number(price.currentLevel) === MomentLevel.VIDEO
  const left = (text: string, balance: number | undefined) =>
    isAmount(balance) ? [FitStr(text, { values: { balance } })] : []
  if (coveredByPack)
    return isFilm
      ? [
          FitStr('本次消耗 ${seconds} 秒视频包', { values: { seconds } }),
          ...left('当前余额：${balance} 秒', packBalance),
        ]
      : [FitStr('本次消耗 1 次图片包'), ...left('当前余额：${balance} 次', packBalance)]
  if (!diamondPrice)
    return [
      FitStr('本次重做免费'),
      ...(isFilm ? [FitStr('视频时长：${seconds} 秒', { values: { seconds } })] : []),
    ]
  const values = { seconds, price: diamondPrice }
  return [
    FitStr(isFilm ? '视频时长：${seconds} 秒，消耗 ${price} 钻石' : '本次消耗 ${price} 钻石', { values }),
    ...left('当前钻石余额：${balance}', diamondBalance),
  ]
}
