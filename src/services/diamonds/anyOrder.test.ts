import { afterEach, expect, test, vi } from 'vitest'
import { utc } from '../../../sandbox/api/days'
import { dice, MORNING, stories } from '../../../sandbox/testing/dice'
import { Scope } from '../../core/Scope'
import { HOUR, SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import { NoAnswer } from '../requests/ApiResponse'
import * as Toast from '../Toast'
import { Checkout } from './Checkout'

/** A house can be bought only once; a film is made again with each order. */
const PRICES = { lamp: 10, chair: 10, bed: 20, house: 20, film: 20 }
type Name = keyof typeof PRICES
const NAMES = Object.keys(PRICES) as Name[]

/** A user who orders things over an unreliable connection, and leaves the screen or ends the app now and then. */
class Story {
  readonly roll: ReturnType<typeof dice>
  /** Everything that the server has charged for, newest first. */
  readonly paid: { name: Name; wish: string; at: number }[] = []
  /** What the app has reported as bought. */
  readonly owned = { lamp: 0, chair: 0, bed: 0, house: 0, film: 0 }
  readonly happened: string[] = []
  readonly #life = new Scope()
  #checkout = new Checkout()
  /** Replaced when the app ends. */
  #run = {}
  pressing: Promise<void>[] = []
  #told = ''
  #areRecordsSilent = false

  constructor(number: number) {
    this.roll = dice(number)
    vi.useFakeTimers({ now: MORNING })
    vi.spyOn(Toast, 'toastLong').mockImplementation(text => {
      this.#told = text!
    })
    vi.spyOn(ApiClient, 'query').mockImplementation(this.#answer)
  }

  /** What an ended app has asked for never reaches it. */
  async #inApp<Answer>(work: Promise<Answer>): Promise<Answer> {
    const run = this.#run
    try {
      return await work
    } finally {
      if (run !== this.#run) await new Promise(() => {})
    }
  }

  #answer = (path: string, params?: Record<string, unknown>) => this.#inApp(this.#respond(path, params))

  #respond = async (path: string, { pageNum = 1, pageSize = 1 }: Record<string, unknown> = {}) => {
    await this.#life.pause(this.roll([0, 100, 3 * SECOND]))
    if (this.#areRecordsSilent && path.includes('detail')) throw new NoAnswer()
    const from = (Number(pageNum) - 1) * Number(pageSize)
    const resultList = this.paid
      .slice(from, from + Number(pageSize))
      .map(({ name, at }) => ({ type: 2, diamondCnt: PRICES[name], acceptTime: utc(at) }))
    return { code: 0, data: { diamondCnt: 1000, resultList } as never }
  }

  #send = async (name: Name, wish: string) => {
    const pay = () => void this.paid.unshift({ name, wish, at: Date.now() })
    const fate = this.roll(['answered', 'answered', 'unanswered', 'lost', 'late'] as const)
    this.happened.push(fate)
    await this.#life.pause(this.roll([100, 3 * SECOND]))
    if (fate === 'answered' || fate === 'unanswered') pay()
    if (fate === 'answered') return
    if (fate === 'late') this.#life.after(35 * SECOND, pay)
    await this.#life.pause(30 * SECOND)
    throw new NoAnswer()
  }

  press = async (name: Name) => {
    const checkout = this.#checkout
    const isOneTime = name === 'house'
    if (checkout.isBusy || (isOneTime && this.owned.house)) return
    const count = () => this.paid.filter(paid => paid.name === name).length
    // Each film order gets another wish, as `PAID_ITEMS.momentAnew` does.
    const wish = name === 'film' ? String(count()) : this.roll(['red', 'blue'])
    this.happened.push(`press for ${wish} ${name}`)
    this.#told = ''
    const thing = { name, wish, isOneTime }
    const hasIt = await checkout.purchase(thing, {
      price: () => PRICES[name],
      send: () => this.#inApp(this.#send(name, wish)),
    })
    if (checkout !== this.#checkout) return
    if (hasIt || this.#told === t('common.text.order_arrived')) this.owned[name]++
    // This notice asks the user to check the diamond records.
    else if (this.#told === t('common.text.order_uncertain')) this.owned[name] = count()
    else return void this.happened.push(this.#told ? 'told to wait' : 'failed')
    this.happened.push(hasIt ? 'has it' : 'heard of it')
    if (hasIt && !isOneTime)
      expect(this.paid.find(paid => paid.name === name)?.wish, this.happened.join(', ')).toBe(wish)
    expect([name, count()], this.happened.join(', ')).toEqual([name, this.owned[name]])
  }

  leave = () => {
    this.happened.push('leave')
    this.#checkout.end()
    this.#checkout = new Checkout()
  }

  restart = () => {
    this.happened.push('restart')
    this.#run = {}
    this.#checkout = new Checkout()
    this.pressing = []
  }

  silence = () => {
    this.#areRecordsSilent = !this.#areRecordsSilent
    this.happened.push(this.#areRecordsSilent ? 'records fall silent' : 'records speak')
  }

  pass = async (time: number) => {
    this.happened.push(`${time / SECOND} s`)
    await vi.advanceTimersByTimeAsync(time)
  }

  end = () => this.#life.end()
}

afterEach(() => UserCenter.logout())

test.each(stories(100))('nobody pays for what they don’t get, nor twice: story %i', async number => {
  const story = new Story(number)
  UserCenter.didLogin({ userId: 'Ann' }, 'token of Ann')
  const { roll, press, leave, restart, silence, pass } = story
  for (let event = 0; event < 60; event++) {
    const what = roll(['press', 'press', 'press', 'press', 'press', 'leave', 'restart', 'silence'] as const)
    if (what === 'press') story.pressing.push(press(roll(NAMES)))
    else if (what === 'leave') leave()
    else if (what === 'restart') restart()
    else silence()
    await pass(roll([0, 1, 10, 30, 40, 59, 60, 90, 119, 120, 121, 150, 180, 660, 3600]) * SECOND)
  }
  await pass(HOUR)
  story.end()
  await Promise.all(story.pressing)
})
