import { sandboxKeys } from '../../src/config/sandboxKeys'
import { MINUTE } from '../../src/core/time'
import { PACKAGE_CHANGED, PayTool } from '../../src/services/recharge/diamondOrders'
import { MD5 } from '../../src/services/values/HashUtil'
import type { Person } from '../Records'
import { appShops } from '../shop/AppShops'
import { amountOf, COUNTRIES, type Money, type Package, packagesOf, productOf } from '../shop/packages'
import { paymentWords } from '../shop/paymentWords'
import { PayStatus, type Quote, type Recharge } from '../shop/Recharges'
import { badRequest, type Call, fromReplica, Refusal, type Routes, sealed } from './Call'
import { utc } from './days'

const QUOTE_LASTS = 10 * MINUTE

const packageChanged = () =>
  new Refusal(PACKAGE_CHANGED, {
    en: 'The price has changed. Please look again before paying.',
    zh: '价格已更新，请确认后再支付',
  })

const minorOf = ({ currency, minor, exponent }: Money) => ({
  currency,
  amountMinor: String(minor),
  currencyExponent: exponent,
})

/** Returns the account id that Google Play gets from the app. */
const playAccount = (person: Person) => MD5(sandboxKeys.playAccountPrefix + person.id)

const country = (call: Call) => {
  const code = call.text('selectedCountryCode')
  const found = COUNTRIES.find(({ countryCode }) => countryCode === code)
  if (!found) throw badRequest('selectedCountryCode names no country that is sold to')
  return found
}

const currencyOf = (call: Call) => (call.isGlobal ? 'USD' : 'CNY')

function packages(call: Call) {
  const { recharges } = call.sandbox
  const payTool = call.optional('payTool')
  const place = payTool === PayTool.STRIPE ? country(call) : undefined
  const describe = (thing: Package) => ({
    id: thing.id,
    diamondCount: thing.diamonds,
    tagContent: thing.tag && call.view.read(thing.tag),
    ...(place
      ? minorOf(recharges.priceOf(thing, place.currency))
      : { price: amountOf(recharges.priceOf(thing, currencyOf(call))) }),
    ...(payTool === PayTool.APPLE && { applePurchaseId: productOf(thing) }),
    ...(payTool === PayTool.GOOGLE && {
      googlePurchaseId: productOf(thing),
      productVersion: recharges.edition,
    }),
  })
  return {
    availableDiamond: call.user.diamonds,
    totalRecharge: 0,
    ...(place && { selectedCountryCode: place.countryCode, currency: place.currency }),
    packageInfoList: packagesOf(call.isGlobal).map(describe),
  }
}

function chosenPackage(call: Call): Package {
  const id = call.id('packageId')
  const found = packagesOf(call.isGlobal).find(known => String(known.id) === id)
  if (!found) throw badRequest('packageId names nothing that is sold')
  return found
}

/** Returns the user; throws if the request names another one, because the phone was signed in anew meanwhile. */
function payer(call: Call): Person {
  if (call.id('userId') !== String(call.user.id)) throw badRequest('userId is somebody else')
  return call.user
}

function quote(call: Call) {
  const user = payer(call)
  const thing = chosenPackage(call)
  const { countryCode, currency } = country(call)
  const requestId = call.text('clientRequestId')
  const { quotes } = call.sandbox.recharges
  const price = call.sandbox.recharges.priceOf(thing, currency)
  const known = [...quotes.values()].find(one => one.person === user.id && one.requestId === requestId)
  const made: Quote = known ?? {
    quoteId: `Q${call.sandbox.records.nextId()}`,
    person: user.id,
    packageId: thing.id,
    diamonds: thing.diamonds,
    country: countryCode,
    price,
    requestId,
    expiresAt: Date.now() + QUOTE_LASTS,
  }
  quotes.set(made.quoteId, made)
  return {
    quoteId: made.quoteId,
    packageId: made.packageId,
    selectedCountryCode: made.country,
    diamondCount: made.diamonds,
    expiresAt: utc(made.expiresAt),
    ...minorOf(made.price),
  }
}

const stripeWords = ({ secret }: Recharge) => JSON.stringify({ client_secret: `pi_${secret}` })

function buyAbroad(call: Call, clientRequestId: string) {
  const user = payer(call)
  const { recharges } = call.sandbox
  const given = recharges.quotes.get(call.text('quoteId'))
  const isFitting =
    given?.person === user.id &&
    given.packageId === chosenPackage(call).id &&
    given.country === country(call).countryCode
  if (!given || !isFitting) throw badRequest('quoteId names no quote for this')
  if (given.expiresAt <= Date.now()) throw packageChanged()
  const { packageId, diamonds, price } = given
  const order = recharges.order(user, {
    payTool: PayTool.STRIPE,
    packageId,
    diamonds,
    price,
    requestId: clientRequestId,
  })
  return {
    orderNo: order.orderNo,
    payInfo: stripeWords(order),
    paymentState: order.paidBy ? 'SUCCESS' : 'PROCESSING',
  }
}

/** Returns the text that the app passes to the payment provider. */
function wordsFor(order: Recharge): string {
  const { payTool, secret, orderNo, price } = order
  if (payTool === PayTool.STRIPE) return stripeWords(order)
  return paymentWords({ payTool, secret, orderNo, amount: amountOf(price).toFixed(2) })
}

function buy(call: Call) {
  const { recharges } = call.sandbox
  const payTool = Object.values(PayTool).find(tool => tool === call.body.payTool)
  if (!payTool) throw badRequest('payTool names no way to pay')
  if (payTool === PayTool.STRIPE && call.isGlobal) return buyAbroad(call, call.text('clientRequestId'))
  const thing = chosenPackage(call)
  const currency = currencyOf(call)
  const details = {
    payTool,
    packageId: thing.id,
    diamonds: thing.diamonds,
    price: recharges.priceOf(thing, currency),
  }
  if (payTool === PayTool.GOOGLE) {
    const user = payer(call)
    if (call.id('productVersion') !== String(recharges.edition)) throw packageChanged()
    const order = recharges.order(user, { ...details, requestId: call.text('clientRequestId') })
    return {
      orderNo: order.orderNo,
      payChannelOrderNo: `GP-${order.orderNo}`,
      googlePurchaseId: productOf(thing),
      productVersion: recharges.edition,
      obfuscatedAccountId: playAccount(user),
      obfuscatedProfileId: order.secret,
      paymentState: order.paidBy ? 'SUCCESS' : 'PROCESSING',
    }
  }
  if (!recharges.isPrice(thing, currency, call.body.price)) throw packageChanged()
  if (!call.isGlobal && !call.user.certified) throw badRequest('only certified adults buy')
  const order = recharges.order(call.isGlobal ? payer(call) : call.user, details)
  if (payTool !== PayTool.APPLE) return { orderNo: order.orderNo, payInfo: wordsFor(order) }
  return {
    orderNo: order.orderNo,
    payChannelOrderNo: `AP-${order.orderNo}`,
    applePurchaseId: productOf(thing),
    appAccountToken: order.secret,
  }
}

const isFor = (productId: string, { packageId }: Recharge) =>
  productId === productOf({ id: packageId } as Package)

/** Older App Store requests: the app names the order that a receipt pays. */
function appleReceipt(call: Call) {
  const orderNo = call.text('orderNo')
  const order = call.user.recharges?.find(
    known => known.orderNo === orderNo && known.payTool === PayTool.APPLE,
  )
  if (!order || call.text('channelNo') !== `AP-${orderNo}`)
    throw badRequest('orderNo names no order of this user')
  const { recharges } = call.sandbox
  const payStatus = call.text('payStatus')
  if (payStatus !== 'SUCCESS') {
    recharges.fail(order, payStatus === 'CLOSED' ? PayStatus.cancelled : PayStatus.failed)
    return true
  }
  const proof = appShops.read(call.text('receiptData'), 'appstore')
  const isGenuine = proof?.transactionId === call.id('transactionIdentifier') && isFor(proof.productId, order)
  if (!isGenuine) return { result: 'REJECTED' }
  return { result: recharges.settle(call.user, order, proof.transactionId), orderNo }
}

/** Newer App Store requests: the signed transaction names its order, so any account may report it. */
function appleTransaction(call: Call) {
  call.user
  const proof = appShops.read(call.text('signedTransaction'), 'appstore')
  const found = proof?.order ? call.sandbox.recharges.find(({ secret }) => secret === proof.order) : undefined
  if (!proof || !found || !isFor(proof.productId, found.recharge)) return { result: 'REJECTED' }
  const { person, recharge } = found
  const named = call.optional('orderNo')
  if (named && named !== `AP-${recharge.orderNo}`) return { result: 'REJECTED' }
  return {
    result: call.sandbox.recharges.settle(person, recharge, proof.transactionId),
    orderNo: `AP-${recharge.orderNo}`,
  }
}

function playPurchase(call: Call) {
  const user = payer(call)
  const purchaseToken = call.text('purchaseToken')
  const proof = appShops.read(purchaseToken, 'googleplay')
  const order = user.recharges?.find(({ secret }) => secret === proof?.order)
  const isGenuine =
    proof?.account === playAccount(user) &&
    proof.productId === call.text('productId') &&
    proof.order === call.text('obfuscatedProfileId')
  if (!proof || !order || !isGenuine || !isFor(proof.productId, order))
    throw badRequest('the purchase is not for an order of this user')
  if (call.sandbox.recharges.settle(user, order, proof.transactionId) === 'REJECTED')
    throw badRequest('the order was paid another way')
  return { payStatus: 'SUCCESS', purchaseToken, orderNo: order.orderNo, consumed: false }
}

/** Requests for buying diamonds: prices, orders, and proofs of payment. */
export const recharge: Routes = {
  '/api/badge/diamond/country/list': () => ({
    countries: COUNTRIES,
    defaultSelectedCountryCode: 'US',
    defaultCurrency: 'USD',
  }),
  '/api/badge/diamond/diamondPackage/list': fromReplica(packages),
  '/api/badge/diamond/diamondPackage/quote': sealed(quote),
  '/api/badge/diamond/diamondPackage/buy': sealed(buy),
  '/api/badge/diamond/diamondRechargeOrder/query': fromReplica(
    sealed(call => {
      const orderNo = call.text('rechargeOrderNo')
      const order = call.user.recharges?.find(known => known.orderNo === orderNo)
      if (!order) throw badRequest('rechargeOrderNo names no order of this user')
      return { rechargeOrderNo: orderNo, payStatus: order.status, diamondCount: order.diamonds }
    }),
  ),
  '/api/payChannel/payCallBack/applePadNotify': sealed(appleReceipt),
  '/api/payChannel/apple/transaction': sealed(appleTransaction),
  '/api/badge/diamond/googlePlay/verify': sealed(playPurchase),
}
