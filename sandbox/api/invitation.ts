import { DAY } from '../../src/core/time'
import { credit } from '../Ledger'
import { prices } from '../prices'
import type { Person, Records } from '../Records'
import { type Call, fromReplica, Refusal, type Routes, sealed } from './Call'

/** Diamonds for the inviter and for the invited user. */
const REWARD = prices.gifts.invitation
const MOST = 10
const PAGE = 20

/** Returns the user's invitation code: eight capitals or digits. */
export const inviteCode = ({ id }: Person) => id.toString(36).toUpperCase().padStart(8, 'A')

const invitedBy = (records: Records, { id }: Person) =>
  records.people
    .filter(({ inviter }) => inviter?.id === id)
    .sort((one, other) => other.inviter!.at - one.inviter!.at)

/** Returns the user who has this invitation code. */
export function inviterOf(records: Records, code: string): Person {
  const inviter = records.people.find(known => !known.isGuest && inviteCode(known) === code)
  if (!inviter) throw new Refusal(2011, { en: 'This invite code does not exist.', zh: '邀请码不存在' })
  return inviter
}

/** Links a user to their inviter and rewards both. An inviter is rewarded for the first `MOST` friends only. */
export function invite(records: Records, person: Person, inviter: Person): Person {
  if (inviter === person)
    throw new Refusal(2013, {
      en: 'This is your own code. Send it to a friend.',
      zh: '这是你自己的邀请码，快发给朋友吧',
    })
  if (person.inviter) throw new Refusal(2012, { en: 'You have an inviter already.', zh: '你已绑定邀请人' })
  if (invitedBy(records, inviter).length < MOST)
    credit(inviter, REWARD, { en: 'A friend has come', zh: '邀请好友奖励' })
  credit(person, REWARD, { en: 'Invited by a friend', zh: '好友邀请奖励' })
  person.inviter = { id: inviter.id, at: Date.now() }
  return inviter
}

const named = (person: Person) => ({
  name: person.name,
  displayId: person.id,
  inviteCode: inviteCode(person),
})

function centre(call: Call) {
  const { user, view, sandbox } = call
  const { records } = sandbox
  const friends = invitedBy(records, user)
  const from = Number(call.optional('beforeId')) || 0
  const inviter = records.person(user.inviter?.id)
  return {
    inviteCode: inviteCode(user),
    shareUrl: `${view.origin}/invite?code=${inviteCode(user)}&lang=${view.language}`,
    available: true,
    progress: friends.length,
    earned: REWARD * (Math.min(friends.length, MOST) + (inviter ? 1 : 0)),
    campaign: {
      available: true,
      name: view.read({
        en: 'Bring somebody a light',
        zh: '为朋友点一盏灯',
        es: 'Lleva una luz a alguien',
        ja: 'だれかに灯りを届けよう',
        ko: '누군가에게 불빛을 전해요',
      }),
      inviterReward: REWARD,
      inviteeReward: REWARD,
      personalLimit: MOST,
      totalLimit: 0,
      usedCount: 0,
      startsAt: Date.now() - 20 * DAY,
      endsAt: Date.now() + 40 * DAY,
      rules: view.read({
        en: 'Both of you get the reward once your friend has signed up with your code.',
        zh: '好友使用你的邀请码注册后，双方都能获得奖励。',
        es: 'Los dos recibís la recompensa cuando tu amigo se registra con tu código.',
        ja: '友だちがあなたのコードで登録すると、ふたりとも報酬を受け取れます。',
        ko: '친구가 내 코드로 가입하면 둘 다 보상을 받아요.',
      }),
    },
    people: friends.slice(from, from + PAGE).map(friend => ({
      name: friend.name,
      displayId: friend.id,
      registeredAt: friend.inviter!.at,
      reward: REWARD,
    })),
    nextCursor: friends.length > from + PAGE ? from + PAGE : undefined,
    inviter: inviter && named(inviter),
  }
}

/** Requests about invitations. */
export const invitation: Routes = {
  '/api/invitation/center': fromReplica(sealed(centre)),
  '/api/invitation/bindInviter': sealed(call => ({
    ...named(
      invite(call.sandbox.records, call.user, inviterOf(call.sandbox.records, call.text('inviteCode'))),
    ),
    reward: REWARD,
  })),
}
