import { expect, test } from 'vitest'
import { giveCard } from '../Props'
import { Sandbox } from '../Sandbox'
import { madeRole } from '../testing/madeRole'
import { Phone } from '../testing/Phone'
import { tinyWorld } from '../testing/tinyWorld'

/** Signs a user in. `read`, `pay` and `activate` concern the role with this character number. */
async function meet(characterNo: string) {
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  const person = sandbox.welcome({ isGuest: false, diamonds: 130 })
  const phone = new Phone(sandbox)
  phone.token = sandbox.records.startSession(person)
  await phone.start()
  const roleId = Number(characterNo.slice(1))
  const read = async () => (await phone.ask('/api/character/appCharacterDetail', { characterNo })).data
  const pay = async (how: object = { unlockMethod: 'DIAMOND', props: [] }) => {
    const price = { rolePrice: (await read()).pricing, toySn: phone.device.toySn }
    return (await phone.ask('/api/badge/role/unlock', { ...price, roleId, ...how })).code
  }
  const activate = () => {
    const { userToyId } = phone.device
    const body = { userToyId, activateRoleId: roleId }
    return phone.ask('/api/user/userToyDevice/activate', body, { sealed: true })
  }
  return { sandbox, person, phone, read, pay, activate }
}

test('a role that was locked or had left is paid for once, and can be activated at once', async () => {
  for (const characterNo of ['C103', 'C102']) {
    const { person, read, pay, activate } = await meet(characterNo)
    expect((await activate()).code).not.toBe(0)
    expect([await pay(), await pay()]).toEqual([0, 0])
    expect(person.diamonds).toBe(10)
    expect((await activate()).code).toBe(0)
    expect(await read()).toMatchObject({ alreadyHaveType: 4, currentRoleExpired: false })
  }
})

test('all phones of somebody learn whom they talk to, also after that role was deleted', async () => {
  const { sandbox, person, phone, activate } = await meet('C9000')
  const other = new Phone(sandbox)
  other.token = phone.token
  await other.start()
  const named = async () => (await other.next('iot')).commands[0].parameters.roleId
  person.works = [madeRole()]
  person.unlocked.push(9000)
  const chosen = named()
  await activate()
  expect(await chosen).toBe(9000)
  const left = named()
  await phone.ask('/api/character/batchDeleteCharacter', {
    characterDeleteDetails: [{ characterNo: 'U9000', status: 1 }],
  })
  expect(await left).toBe(101)
})

test('a trial card is good for one role and some time; then the role has to be unlocked again', async () => {
  const { sandbox, person, read, pay } = await meet('C103')
  const card = giveCard(sandbox.records, person, 'trial', 60_000)
  const how = { unlockMethod: 'PROP', props: [{ userPropId: card.id }] }
  expect(await pay(how)).toBe(0)
  expect(await read()).toMatchObject({ alreadyHaveType: 2, currentRoleExpired: false })
  person.ties![103]!.until = Date.now() - 1
  expect(await read()).toMatchObject({ currentRoleExpired: true })
  expect(await pay(how)).not.toBe(0)
  expect([await pay(), person.diamonds]).toEqual([0, 10])
})
