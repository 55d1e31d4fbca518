import { LanguageKey } from '../../src/i18n/texts/languages'
import { payAuthor } from '../income/fans'
import { debit } from '../Ledger'
import { CARDS, noteUse, takeProp } from '../Props'
import { prices } from '../prices'
import type { Person } from '../Records'
import { isExpired, isOwned, type Tie, tieOf, type Wishes } from '../Ties'
import { Viewpoint } from '../Viewpoint'
import { OCCUPATIONS } from '../world/occupations'
import { lengthOf } from '../world/sample'
import { isAction, type Role, voiceFile } from '../world/types'
import { badRequest, type Call, fromReplica, gone, priceChanged, Refusal, type Routes, sealed } from './Call'
import { settingOf } from './configuration'

/** For demonstrations: texts that contain this fail moderation. */
const FORBIDDEN = '#unsafe'

/** Returns 1 for locked, 2 unlocked, 3 on the phone, 4 active. */
function ownership(person: Person | undefined, role: Role): number {
  if (!person || !isOwned(person, role)) return 1
  if (person.role === role.id) return 4
  return role.locked && !person.ties?.[role.id]?.isBound ? 2 : 3
}

const isOwnWork = (person: Person | undefined, role: Role) =>
  role.author !== undefined && role.author === person?.id

const priceOf = (role: Role) => role.price ?? prices.role

/** Returns the spoken sample of a role: the line in which it introduces itself, else its greeting. */
function voiceSample({ sandbox, view }: Call, role: Role) {
  const line = ['who', 'hello'].flatMap(topic => role.lines.filter(({ to }) => to.includes(topic)))[0]
  if (!line) return { ttsUrl: '', ttsDetail: [] }
  const file = voiceFile(role, line, view.language)
  const voice = sandbox.cast.files.read(file)
  return {
    ttsUrl: voice ? `${sandbox.cast.address(file, view)}.ogg` : '',
    ttsTime: voice && lengthOf(voice),
    ttsDetail: view.sentences(line).map(sentence => ({
      type: isAction(sentence) ? 'ttsDesc' : 'tts',
      // The app appends the next sentence: `join` adds the space that some scripts need.
      value: isAction(sentence) ? sentence.slice(1, -1) : view.join([sentence, '']),
    })),
  }
}

const likesOf = ({ sandbox }: Call, role: Role) =>
  // Invented likes for the world's own roles; those of users start at 0.
  (role.author === undefined ? role.id % 400 : 0) +
  sandbox.records.people.filter(({ ties }) => ties?.[role.id]?.isLiked).length

function detail(call: Call) {
  const { sandbox } = call
  const { cast } = sandbox
  const role = cast.find(call.text('characterNo'))
  if (!role) throw gone('role')
  const { view, person } = call
  const { read } = view
  const name = read(role.name)
  return {
    name,
    characterName: name,
    gender: role.gender === 'male' ? 1 : 2,
    exactAge: role.age,
    occupation: read(OCCUPATIONS[role.category.en] ?? role.category),
    description: read(role.shortDesc),
    aiCharacterDesc: read(role.persona),
    avatarImageUrl: cast.address(role.pictures.avatar, view),
    appImageUrl: cast.address(role.pictures.portrait, view),
    imageStyle: JSON.stringify({ hex: role.color }),
    imageList: cast.outfits(role, view),
    ttsConfig: voiceSample(call, role),
    likeNum: likesOf(call, role),
    hasLike: person?.ties?.[role.id]?.isLiked === true,
    selfCreate: isOwnWork(person, role),
    creator: sandbox.records.person(role.author)?.name ?? read({ en: 'lamplighters', zh: '点灯人' }),
    pricing: priceOf(role),
    alreadyHaveType: ownership(person, role),
    currentRoleExpired: person !== undefined && isExpired(person, role),
    characterVersion: 1,
    privateStatus: role.isUnlisted ? 3 : 1,
    inLoveWithUser: false,
    shareUrl: `${view.origin}/share?role=${role.characterNo}`,
    shareLogoUrl: cast.address(role.pictures.avatar, view),
    shareTitle: name,
    shareDesc: read(role.shortDesc),
    pushAskTitle: read({
      en: `${name} would like to write to you`,
      zh: `${name}想给你发消息`,
      es: `${name} quiere escribirte`,
      ja: `${name}と話しませんか？`,
      ko: `${name} 님이 할 말이 있대요`,
    }),
    pushAskContent: read({
      en: 'Allow notifications, and you won’t miss it.',
      zh: '开启通知，不错过TA的消息',
      es: 'Permite las notificaciones y no te lo perderás.',
      ja: '通知を許可すると、見逃しません。',
      ko: '알림을 허용하면 놓치지 않아요.',
    }),
  }
}

function unlockOptions(call: Call) {
  const { user, view } = call
  const price = call.number('rolePrice')
  const cards = Object.values(CARDS).flatMap(({ type, name, desc }) => {
    const held = user.props?.filter(prop => prop.type === type) ?? []
    return held.length
      ? [
          {
            optionKey: `prop-${type}`,
            optionType: 1,
            propType: type,
            userPropId: held[0]!.id,
            propName: view.read(name),
            propDesc: view.read(desc),
            availableCount: held.length,
          },
        ]
      : []
  })
  return {
    // Without a card, diamonds are the only option.
    showPopup: cards.length > 0,
    defaultOptionKey: cards[0]?.optionKey ?? 'diamonds',
    options: [
      ...cards,
      {
        optionKey: 'diamonds',
        optionType: 2,
        propName: view.read({ en: 'Diamonds', zh: '钻石', es: 'Diamantes', ja: 'ダイヤ', ko: '다이아' }),
        propDesc: view.read({
          en: `${price} diamonds`,
          zh: `${price}钻石`,
          es: `${price} diamantes`,
          ja: `ダイヤ${price}個`,
          ko: `다이아 ${price}개`,
        }),
        availableAmount: user.diamonds,
        ...(user.diamonds < price && { action: 'RECHARGE' }),
      },
    ],
  }
}

function unlock(call: Call) {
  call.device('toySn')
  const { user } = call
  const role = call.role()
  // A retry after a lost response must not cost anything.
  if (isOwned(user, role) && !isExpired(user, role)) return
  const tie = tieOf(user, role)
  if (call.text('unlockMethod') === 'DIAMOND') {
    if (call.number('rolePrice') !== priceOf(role)) throw priceChanged()
    const { en, zh, es = en, ja = en, ko = en } = role.name
    debit(user, priceOf(role), {
      en: `Unlock ${en}`,
      zh: `解锁${zh}`,
      es: `Desbloqueo de ${es}`,
      ja: `${ja}を解放`,
      ko: `${ko} 잠금 해제`,
    })
    payAuthor(call.sandbox.records, role)
    tie.until = undefined
  } else {
    const [wanted] = call.list('props') as { userPropId?: unknown }[]
    const card = takeProp(user, wanted?.userPropId)
    if (!card) throw new Refusal(2051, { en: 'This card was used already.', zh: '该道具已被使用' })
    const kind = Object.values(CARDS).find(({ type }) => type === card.type)
    if (kind) noteUse(user, kind.name, role)
    tie.until = card.lasts && Date.now() + card.lasts
  }
  tie.isBound = false
  user.unlocked = [...new Set([...user.unlocked, role.id])]
  user.hidden = user.hidden.filter(id => id !== role.id)
}

function saveCard(call: Call) {
  const role = call.role()
  const card = { nickName: call.optional('nickName'), cognition: call.optional('cognition') }
  const riskFields = Object.entries(card).flatMap(([field, text]) => (text.includes(FORBIDDEN) ? field : []))
  if (riskFields.length)
    throw new Refusal(2106, { en: 'This can’t be saved.', zh: '内容违规' }, 'unsafe words', { riskFields })
  const gender = call.body.gender === undefined ? undefined : call.number('gender')
  Object.assign(tieOf(call.user, role), { card: { ...card, gender }, isCardNew: card.nickName !== '' })
}

const hotWordsOf = (call: Call, role: Role, tie: Tie | undefined) => {
  const { language, read } = call.view
  // The first word of each interest that contains no pattern: the list has to stay short.
  const known = role.interests.flatMap(
    ({ words }) =>
      words[language]
        ?.replaceAll('*', '')
        .split('|')
        .find(word => !/[(?[]/.test(word)) ?? [],
  )
  return tie?.hotWords ?? [read(role.name), ...known]
}

function settings(call: Call) {
  call.text('toySn')
  const role = call.role()
  const person = call.anybody
  const tie = person.ties?.[role.id]
  const { replySetting = 1, bracketTts = 0, ...chosen } = tie?.wishes ?? {}
  // Without a choice, the phone's language is used if there are voices for it.
  const written = chosen.dialogueTextLanguage ?? call.view.languageTag
  const isChinese = new Viewpoint('', written).language === 'zh'
  const keys = Array.isArray(call.body.configKeys) ? call.body.configKeys.map(String) : []
  return {
    replySetting,
    bracketTts,
    dialogueTextLanguage: written,
    dialogueVoiceLanguage: chosen.dialogueVoiceLanguage ?? (isChinese ? LanguageKey.zhCN : LanguageKey.enUS),
    // There are only English and Chinese voices.
    supportedLanguages: Object.values(LanguageKey).filter(code => /^(zh|en)/.test(code)),
    voicePreferenceInvalid: false,
    ...(call.body.includeRoleSettingDetails === true && {
      roleSettingAggregated: true,
      likingDegree: call.sandbox.cast.liking(person, role),
      hotWords: hotWordsOf(call, role, tie),
      identityCard: tie?.card ?? {},
      roleSettingConfigs: Object.fromEntries(keys.map(key => [key, settingOf(call, key)])),
    }),
  }
}

function saveSettings(call: Call) {
  call.text('toySn')
  const tie = tieOf(call.anybody, call.role())
  const { replySetting, dialogueTextLanguage, dialogueVoiceLanguage } = call.body
  const wishes: Wishes =
    replySetting !== undefined
      ? { replySetting: call.number('replySetting'), bracketTts: call.number('bracketTts') }
      : dialogueTextLanguage !== undefined
        ? { dialogueTextLanguage: call.text('dialogueTextLanguage') }
        : { dialogueVoiceLanguage: call.text('dialogueVoiceLanguage') }
  if (
    [dialogueTextLanguage, dialogueVoiceLanguage].some(
      code => code !== undefined && !Object.values(LanguageKey).some(known => known === code),
    )
  )
    throw badRequest('that is no language of a dialogue')
  tie.wishes = { ...tie.wishes, ...wishes }
  return true
}

function reset(call: Call) {
  call.device('toySn')
  const role = call.role()
  const { user } = call
  user.rounds = user.rounds.filter(round => round.role !== role.id)
  user.greetings = user.greetings?.filter(greeting => greeting.role !== role.id)
  user.offers = user.offers.filter(offer => offer.role !== role.id)
  delete user.lines[role.id]
  const posting = user.moments?.roles[role.id]
  if (posting) posting.posts = []
  if (!user.met) return
  // The role greets the user as if they had never met.
  delete user.met[role.id]
  for (const chat of call.sandbox.chats) if (chat.person === user && chat.role === role) chat.wake()
}

/** Returns a role as lists show it to this user. */
export function card({ user, view, sandbox }: Call, role: Role) {
  return {
    id: role.id,
    characterNo: role.characterNo,
    characterName: view.read(role.name),
    exactAge: role.age,
    characterDescription: view.read(role.shortDesc),
    appImageUrl: sandbox.cast.address(role.pictures.portrait, view),
    selfCreate: isOwnWork(user, role),
    unLocked: isOwned(user, role),
    currentRoleExpired: isExpired(user, role),
    imageStyle: JSON.stringify({ hex: role.color }),
  }
}

/** Returns the roles that the user has unlocked or talked with, the latest first. */
function history(call: Call) {
  call.text('toySn')
  const { user } = call
  const { cast } = call.sandbox
  const lastTalk = (role: Role) => user.rounds.findLastIndex(round => round.role === role.id)
  const known = cast.roles.filter(
    role => user.role === role.id || user.unlocked.includes(role.id) || lastTalk(role) >= 0,
  )
  return {
    roleList: known.sort((one, other) => lastTalk(other) - lastTalk(one)).map(role => card(call, role)),
  }
}

/** Requests of a role's own pages: details, unlocking, the user's introduction, and settings. */
export const rolePages: Routes = {
  '/api/character/appCharacterDetail': fromReplica(detail),
  '/api/character/getCharacterInfo': fromReplica(detail),
  '/api/badge/roleScheduleLibrary/getScheduleVideo': fromReplica(call => {
    const role = call.role()
    const { cast } = call.sandbox
    const address = (file: string) => cast.address(file, call.view)
    return {
      tipMessage: role.scenes.length ? call.view.read(role.scenes[0]!.shortDesc) : '',
      videoUrlList: (role.films ?? []).map(({ film, cover }) => ({
        videoUrl: address(film),
        videoImage: address(cover),
        videoThumbnail: address(cover),
        roleName: call.view.read(role.name),
      })),
    }
  }),
  '/api/character/characterLike': call => {
    const role = call.sandbox.cast.find(call.text('characterNo'))
    if (!role) throw gone('role')
    tieOf(call.user, role).isLiked = call.number('type') === 1
  },
  '/api/badge/userProp/queryRoleUnlockOptions': fromReplica(unlockOptions),
  '/api/badge/role/unlock': unlock,
  '/api/badge/user/identityCard/query': fromReplica(call => call.user.ties?.[call.role().id]?.card ?? {}),
  '/api/badge/user/identityCard/save': saveCard,
  '/api/user/queryReplySettings': fromReplica(settings),
  '/api/user/replySettings': saveSettings,
  '/api/user/queryHotWord': fromReplica(call => {
    const role = call.role()
    return { hotWords: hotWordsOf(call, role, call.person?.ties?.[role.id]) }
  }),
  '/api/user/updateHotWord': call => {
    tieOf(call.user, call.role()).hotWords = call.list('hotWords').map(String)
  },
  '/api/user/resetRole': sealed(reset),
  '/api/user/historyRole': fromReplica(history),
}
