import { createHmac } from 'node:crypto'
import { isRecord } from '../../src/core/isRecord'
import { parseJson } from '../../src/core/parseJson'

/** What a phone bought in an app shop. */
export interface Proof {
  shop: 'appstore' | 'googleplay'
  productId: string
  transactionId: string
  /** Whose it is and for which order, as far as the app told the shop. */
  account?: string
  order?: string
}

const signatureOf = (text: string) =>
  createHmac('sha256', 'the shops’ own key').update(text).digest('base64url')

/** App Store and Google Play: they take the money and sign for it, and nobody else can. */
export const appShops = {
  sell(details: Omit<Proof, 'transactionId'>): { transactionId: string; proof: string } {
    const transactionId = String(crypto.getRandomValues(new Uint32Array(1))[0]! + 2 ** 40)
    const text = Buffer.from(JSON.stringify({ ...details, transactionId })).toString('base64url')
    return { transactionId, proof: `${text}.${signatureOf(text)}` }
  },
  /** Nothing for what the shop hasn't signed. */
  read(proof: unknown, shop: Proof['shop']): Proof | undefined {
    const [text = '', signature] = String(proof).split('.')
    if (signature !== signatureOf(text)) return
    const found = parseJson(Buffer.from(text, 'base64url').toString())
    return isRecord(found) && found.shop === shop ? (found as unknown as Proof) : undefined
  },
}
