import { createHmac } from 'node:crypto'
import { isRecord } from '../../src/core/isRecord'
import { parseJson } from '../../src/core/parseJson'

/** A purchase in an app store. */
export interface Proof {
  shop: 'appstore' | 'googleplay'
  productId: string
  transactionId: string
  /** Account and order, if the app passed them to the store. */
  account?: string
  order?: string
}

const signatureOf = (text: string) =>
  createHmac('sha256', 'the shops’ own key').update(text).digest('base64url')

/** App Store and Google Play: sign purchases, so that the API can tell real ones. */
export const appShops = {
  sell(details: Omit<Proof, 'transactionId'>): { transactionId: string; proof: string } {
    const transactionId = String(crypto.getRandomValues(new Uint32Array(1))[0]! + 2 ** 40)
    const text = Buffer.from(JSON.stringify({ ...details, transactionId })).toString('base64url')
    return { transactionId, proof: `${text}.${signatureOf(text)}` }
  },
  /** Returns the purchase; undefined if the store hasn't signed it. */
  read(proof: unknown, shop: Proof['shop']): Proof | undefined {
    const [text = '', signature] = String(proof).split('.')
    if (signature !== signatureOf(text)) return
    const found = parseJson(Buffer.from(text, 'base64url').toString())
    return isRecord(found) && found.shop === shop ? (found as unknown as Proof) : undefined
  },
}
