import { makeAutoObservable, observableRef, reaction } from 'mobx'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { fetchOutfits } from '../../../services/roles/CharacterDetail'
import type { OutfitPack } from '../../touch/OutfitPack'
import { characterPack } from '../../touch/OutfitPack'
import { reportOutfitInteraction } from '../../touch/reportOutfitInteraction'
import type { HomeState } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import { isExpired } from '../frames'
import type { AffinityAward } from './controls/affinity'

const log = createLog('Gameplay')

/** The interaction pack of one outfit. */
export interface OutfitGameplay {
  scope: string
  pack: OutfitPack
}

/** State of the home screen before the interaction began, and the role, user and outfit it belongs to. */
interface HomeBefore {
  top: boolean
  bottom: boolean
  isCalm: boolean
  role: Id
  user: Id | null
  cloth: string
}

/** Whether the outfit that the role wears can be touched, and whether the interaction is on. */
export class Gameplay {
  readonly #chat
  readonly #model: HomeState
  readonly #loading = new LatestTask()
  readonly #life = new Scope()
  #before?: HomeBefore
  /** The outfit for which the interaction was started; null while it is off. */
  interactionScope: string | null = null
  outfitGameplay: OutfitGameplay | null = null
  /** Affinity points that the user has won. The server doesn't send any yet. */
  affinityAward: (AffinityAward & { userId: Id; roleId: Id }) | null = null
  /** True if the outfit requested last can be touched. */
  wasOffered = false
  /** The last request was answered. */
  isFresh = true

  constructor(
    chat: Pick<ChatVM, 'model' | 'clips' | 'device' | 'layout' | 'ongoingReply' | 'stopListening'>,
  ) {
    this.#chat = chat
    this.#model = chat.model
    makeAutoObservable(
      this,
      { start: false, outfitGameplay: observableRef, affinityAward: observableRef },
      { autoBind: true },
    )
  }

  /** The interaction is on, and the role still wears the outfit for which it was started. */
  get interactionActive() {
    return this.interactionScope !== null && this.interactionScope === this.outfitGameplay?.scope
  }

  /**
   * Whether the interaction is offered. Until the next role's outfit is known this stays as it was, so that the button
   * doesn't flicker.
   */
  get isOffered() {
    const { storyboardRoleId, currentRoleId, currentStoryboardClothId } = this.#model
    const isKnown = sameId(storyboardRoleId, currentRoleId)
    return this.wasOffered && (!isKnown || currentStoryboardClothId !== '')
  }

  /** User, role, character and outfit as one text; null when nothing can be touched. */
  get currentOutfitScope(): string | null {
    const { isLoggedIn, chatStatus, currentRole, currentRoleId, currentStoryboardClothId } = this.#model
    const canBe = isLoggedIn && chatStatus === 'chatting' && !isExpired(currentRole)
    if (!canBe || !currentRole?.characterNo || !currentStoryboardClothId) return null
    const user = this.#chat.device.getUserId()
    return user
      ? JSON.stringify([user, currentRoleId, currentRole.characterNo, currentStoryboardClothId])
      : null
  }

  start() {
    this.#life.own(
      reaction(
        () => this.currentOutfitScope,
        () => this.refresh(),
        { fireImmediately: true },
      ),
    )
  }

  /** Requests the pack again: the outfit may have changed, or the last request failed. */
  refresh() {
    background(this.refreshOutfitGameplay(), 'ask what can be touched')
  }

  /** Requests what the outfit lets the user touch. */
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
        this.isFresh = reason !== 'unavailable'
        // A failed request keeps the old pack: an interaction that has begun goes on.
        if (this.isFresh) this.outfitGameplay = pack && { scope, pack }
        this.wasOffered = this.outfitGameplay !== null
      },
      () => this.currentOutfitScope === scope,
    )
  }

  async #ask(characterNo = '', cloth: string) {
    try {
      const outfits = await fetchOutfits(characterNo, this.#chat.device.getUserId())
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

  /** Starts the interaction. Returns false if that outfit can't be touched, or if one is touched already. */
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
      user: this.#chat.device.getUserId(),
      cloth,
    }
    reportOutfitInteraction(currentRoleId, cloth, 'page_enter')
    this.interactionScope = scope
    return true
  }

  /** Ends the interaction and restores the home screen, unless user or role have changed. */
  exitInteraction() {
    if (this.interactionScope === null) return
    const { clips, layout, stopListening, ongoingReply, device } = this.#chat
    const before = this.#before
    stopListening()
    reportOutfitInteraction(before?.role, before?.cloth, 'page_exit')
    this.#before = undefined
    this.interactionScope = null
    const { isLoggedIn, chatStatus, currentRoleId } = this.#model
    const isSame = sameId(before?.user, device.getUserId()) && sameId(before?.role, currentRoleId)
    if (!before || !isLoggedIn || !isSame || chatStatus !== 'chatting') return
    layout.setTopControlsVisible(before.top)
    layout.setBottomControlsVisible(before.bottom)
    clips.setIsCalmMode(before.isCalm && !ongoingReply.isOn)
  }

  end() {
    this.#life.end()
    this.#loading.cancel()
  }
}
