import { expect, onTestFinished, test, vi } from 'vitest'
import { type CardName, giveCard } from '../../../sandbox/Props'
import { Sandbox } from '../../../sandbox/Sandbox'
import { dice, stories } from '../../../sandbox/testing/dice'
import { Phone } from '../../../sandbox/testing/Phone'
import { tinyWorld } from '../../../sandbox/testing/tinyWorld'
import { MINUTE } from '../../core/time'
import { Router } from '../../navigation/Router'
import { UserCenter } from '../../services/account/UserCenter'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { ApiClient } from '../../services/requests/ApiClient'
import { failureOf, NoAnswer } from '../../services/requests/ApiResponse'
import { offerOf } from './detail/offerOf'
import { RoleDetailNewVM } from './detail/RoleDetailNewVM'
import { IdsVM } from './identity/IdsVM'

const ROLE = { characterNo: 'C103', roleId: 103 }

/** Opens the page of a locked role on a network that loses requests and responses. */
async function arrive(story: number, isByLink: boolean, card?: CardName) {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] }).setTimerTickMode('nextTimerAsync')
  const roll = dice(story)
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  const person = sandbox.welcome({ isGuest: false, diamonds: 130 })
  if (card) giveCard(sandbox.records, person, card)
  const phone = new Phone(sandbox)
  phone.token = sandbox.records.startSession(person)
  await phone.start()

  const ask = async (path: string, { params_encrypt, ...params }: Record<string, unknown> = {}) => {
    const weather = roll(['fair', 'fair', 'fair', 'question lost', 'answer lost', 'refused'])
    if (weather === 'question lost') throw new NoAnswer()
    if (weather === 'refused') throw new NoAnswer({ code: 500, message: 'busy' })
    const reply = await phone.ask(path, params, { sealed: params_encrypt === true })
    if (weather === 'answer lost') throw new NoAnswer()
    if (reply.code !== 0) throw failureOf(reply)
    // Servers may leave `roleId` out of a role's record, or send another one.
    const named = path.endsWith('appCharacterDetail') && {
      roleId: isByLink ? 103 : roll([undefined, 0, 102]),
    }
    return { ...reply, data: { ...reply.data, ...named } }
  }
  vi.spyOn(ApiClient, 'query').mockImplementation(ask)
  vi.spyOn(UserCenter, 'isLogin').mockReturnValue(true)
  DeviceListService.setVirtualDevice(phone.device)
  const opened = vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const home = vi.spyOn(Router, 'runPopToRootAction').mockReturnValue(undefined)
  onTestFinished(() => DeviceListService.setVirtualDevice())
  return {
    person,
    roll,
    isHome: () => home.mock.calls.length > 0,
    isUnlocked: () => opened.mock.calls.length > 0,
  }
}

test.each(stories(60))(
  'whatever is lost on the way, a role is paid for once and comes home: %i',
  async story => {
    const card = ([undefined, 'exchange', 'trial'] as const)[story % 3]
    const isByLink = story % 2 === 0
    const { person, roll, isHome, isUnlocked } = await arrive(story, isByLink, card)
    // A link may combine this role's `characterNo` with another role's id.
    const roleId = isByLink ? roll([103, 102]) : 103
    const page = new RoleDetailNewVM({ ...ROLE, roleId, isByLink }, () => {})
    const end = page.start()
    let form: IdsVM | undefined
    for (let step = 0; step < 200 && !isHome(); step++) {
      const { unlocking, detailData } = page
      if (unlocking.isChoosing) await unlocking.onUnlockMethodConfirm(unlocking.options[0]!)
      else if (isUnlocked() && roll([true, false])) {
        form ??= new IdsVM({ ...ROLE, unlock: true }, () => {})
        form.form.onIdNameChange('Robin')
        await form.onSave()
      } else if (offerOf(detailData) === 'unlock')
        await Promise.all([unlocking.onRoleAdd(), unlocking.onRoleAdd()])
      else if (offerOf(detailData) === 'chat') await page.chat.onStartChat()
      else await page.reqDetail()
      // An order without a response can be repeated after a while.
      vi.setSystemTime(Date.now() + MINUTE)
      await new Promise(setImmediate)
    }
    end()
    expect(isHome()).toBe(true)
    expect({ role: person.role, diamonds: person.diamonds, cards: person.props?.length ?? 0 }).toEqual({
      role: 103,
      diamonds: card ? 130 : 10,
      cards: 0,
    })
  },
)
