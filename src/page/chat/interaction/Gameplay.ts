import { makeAutoObservable, observableRef, reaction } from 'mobx'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { fetchOutfits } from '../../../services/roles/CharacterDetail'
import type { OutfitPack } from '../../touch/OutfitPack'
import { characterPack } from '../../touch/OutfitPack'
import { reportOutfitInteraction } from '../../touch/reportOutfitInteraction'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Clips } from '../clips/Clips'
import type { Connection } from '../connection/Connection'
import type { Layout } from '../screen/Layout'
import type { AffinityAward } from './controls/affinity'

const log = createLog('Gameplay')

/** The interaction pack of one outfit: `requestId` numbers the request that produced it. */
export interface OutfitGameplay {
  scope: string
  pack: OutfitPack
  requestId: number
}

/** What this part may ask of the home store. */
interface GameplayHost {
  readonly model: ChatScreenModel
  readonly connection: Pick<Connection, 'getUserId'>
  readonly clips: Pick<Clips, 'setIsCalmMode' | 'cutScene'>
  readonly layout: Pick<
    Layout,
    'setTopControlsVisible' | 'setBottomControlsVisible' | 'topControlsWanted' | 'bottomControlsVisible'
  >
  readonly talk: { cancelInteractionRecording(): void }
}

/** The home as it was before the role was touched, and whose it was. */
interface HomeBefore {
  top: boolean
  bottom: boolean
  isCalm: boolean
  role: Id
  user: Id | null
  cloth: string
}

/** Whether the outfit that the role wears can be touched, and whether the user does so. */
export class Gameplay {
  readonly #chat: GameplayHost
  readonly #model: ChatScreenModel
  readonly #loading = new Latest()
  readonly #life = new Scope()
  #requestId = 0
  #before?: HomeBefore
  /** The outfit for which the user began to touch. */
  interactionScope: string | null = null
  outfitGameplay: OutfitGameplay | null = null
  /** Points that somebody has won with a role; no server tells of them yet. */
  affinityAward: (AffinityAward & { userId: Id; roleId: Id }) | null = null
  /** The outfit that was asked for last can be touched. */
  wasOffered = false

  constructor(chat: GameplayHost) {
    this.#chat = chat
    this.#model = chat.model
    makeAutoObservable(
      this,
      { start: false, outfitGameplay: observableRef, affinityAward: observableRef },
      { autoBind: true },
    )
  }

  /** The user touches the outfit, and the role still wears it. */
  get interactionActive() {
    return this.interactionScope !== null && this.interactionScope === this.outfitGameplay?.scope
  }

  /** There is something to touch. Until that is known of the next role, it is as it was: the button stays. */
  get isOffered() {
    const { storyboardRoleId, currentRoleId, currentStoryboardClothId } = this.#model
    const isKnown = sameId(storyboardRoleId, currentRoleId)
    return this.wasOffered && (!isKnown || currentStoryboardClothId !== '')
  }

  /** User, role and outfit in one text; null when nothing can be touched. */
  get currentOutfitScope(): string | null {
    const { isLoggedIn, chatStatus, currentRole, currentRoleId, currentStoryboardClothId } = this.#model
    const canBe = isLoggedIn && chatStatus === 'chatting' && currentRole?.roleStatus !== 2
    if (!canBe || !currentRole?.characterNo || !currentStoryboardClothId) return null
    const user = this.#chat.connection.getUserId()
    return user
      ? JSON.stringify([user, currentRoleId, currentRole.characterNo, currentStoryboardClothId])
      : null
  }

  start() {
    this.#life.own(
      appEvents.on('COMMON_NET_FIRSTCONNECTED', () => {
        if (!this.outfitGameplay) this.refresh()
      }),
    )
    this.#life.own(
      reaction(
        () => this.currentOutfitScope,
        () => this.refresh(),
        { fireImmediately: true },
      ),
    )
  }

  /** The outfit may have learnt something, or couldn't be asked for before. */
  refresh() {
    background(this.refreshOutfitGameplay(), 'ask what can be touched')
  }

  /** Asks what the outfit lets the user touch. */
  async refreshOutfitGameplay(): Promise<void> {
    const scope = this.currentOutfitScope
    const { currentRole, currentRoleId, currentStoryboardClothId: cloth } = this.#model
    if (this.outfitGameplay?.scope !== scope) this.outfitGameplay = null
    this.#loading.cancel()
    if (!scope) return
    await this.#loading.run(
      () => this.#ask(currentRole?.characterNo, cloth),
      ({ pack, reason }) => {
        const slot_count = pack?.slots.length ?? 0
        reportOutfitInteraction(currentRoleId, cloth, 'config_availability', { reason, slot_count })
        // Who touches the role already goes on.
        if (reason !== 'unavailable') {
          this.#requestId += 1
          this.outfitGameplay = pack && { scope, pack, requestId: this.#requestId }
        }
        this.wasOffered = this.outfitGameplay !== null
      },
      () => this.currentOutfitScope === scope,
    )
  }

  async #ask(characterNo = '', cloth: string) {
    try {
      const outfits = await fetchOutfits(characterNo, this.#chat.connection.getUserId())
      const outfit = outfits.find(({ clothId }) => sameId(clothId, cloth))
      const pack = characterPack(outfit?.interaction)
      if (pack) return { pack, reason: 'configured' }
      if (!outfit) return { pack, reason: 'outfit_absent' }
      return { pack, reason: Object(outfit.interaction).enabled === true ? 'invalid_config' : 'disabled' }
    } catch (error) {
      log.warn('nobody knows what can be touched', { error })
      return { pack: null, reason: 'unavailable' }
    }
  }

  /** The user begins to touch the role. False when that outfit can't be touched, or is already. */
  enterInteraction(scope = this.currentOutfitScope): boolean {
    const { currentRoleId, currentStoryboardClothId: cloth } = this.#model
    if (!scope || scope !== this.currentOutfitScope || scope !== this.outfitGameplay?.scope) return false
    if (this.interactionScope !== null) return false
    const { layout, clips } = this.#chat
    this.#before = {
      top: layout.topControlsWanted,
      bottom: layout.bottomControlsVisible,
      isCalm: clips.cutScene.cgVisible,
      role: currentRoleId,
      user: this.#chat.connection.getUserId(),
      cloth,
    }
    reportOutfitInteraction(currentRoleId, cloth, 'page_enter')
    this.interactionScope = scope
    return true
  }

  /** The home is again as it was, unless somebody else has come. */
  exitInteraction() {
    if (this.interactionScope === null) return
    const { clips, layout, talk, connection } = this.#chat
    const before = this.#before
    talk.cancelInteractionRecording()
    reportOutfitInteraction(before?.role, before?.cloth, 'page_exit')
    this.#before = undefined
    this.interactionScope = null
    const { isLoggedIn, chatStatus, currentRoleId } = this.#model
    const isSame = sameId(before?.user, connection.getUserId()) && sameId(before?.role, currentRoleId)
    if (!before || !isLoggedIn || !isSame || chatStatus !== 'chatting') return
    layout.setTopControlsVisible(before.top)
    layout.setBottomControlsVisible(before.bottom)
    clips.setIsCalmMode(before.isCalm)
  }

  end() {
    this.#life.end()
    this.#loading.cancel()
  }
}
