import { makeAutoObservable, reaction } from 'mobx'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { fetchOutfits } from '../../../services/roles/CharacterDetail'
import { characterPack } from '../../touch/OutfitPack'
import { reportOutfitInteraction } from '../../touch/reportOutfitInteraction'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Clips } from '../clips/Clips'
import type { Connection } from '../connection/Connection'
import type { Layout } from '../screen/Layout'
import type { PressTalk } from '../talk/PressTalk'

const log = createLog('Gameplay')

/** What this part may ask of the home store. */
interface GameplayHost {
  readonly model: ChatScreenModel
  readonly connection: Pick<Connection, 'getUserId'>
  readonly clips: Pick<Clips, 'setIsCalmMode'>
  readonly layout: Pick<Layout, 'setTopControlsVisible' | 'setBottomControlsVisible'>
  readonly talk: Pick<PressTalk, 'cancelInteractionRecording'>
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

  constructor(chat: GameplayHost) {
    this.#chat = chat
    this.#model = chat.model
    makeAutoObservable(this, { start: false }, { autoBind: true })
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
        if (!this.#model.outfitGameplay) this.refresh()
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
    if (this.#model.outfitGameplay?.scope !== scope) this.#model.outfitGameplay = null
    this.#loading.cancel()
    if (!scope) return
    await this.#loading.run(
      () => this.#ask(currentRole?.characterNo, cloth),
      ({ pack, reason }) => {
        const slot_count = pack?.slots.length ?? 0
        reportOutfitInteraction(currentRoleId, cloth, 'config_availability', { reason, slot_count })
        // Who touches the role already goes on.
        if (reason === 'unavailable') return
        this.#requestId += 1
        this.#model.outfitGameplay = pack && { scope, pack, requestId: this.#requestId }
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
    const { outfitGameplay, interactionScope, currentRoleId, currentStoryboardClothId: cloth } = this.#model
    if (!scope || scope !== this.currentOutfitScope || scope !== outfitGameplay?.scope) return false
    if (interactionScope !== null) return false
    this.#before = {
      top: this.#model.topControlsVisible,
      bottom: this.#model.bottomControlsVisible,
      isCalm: this.#model.cgVisible,
      role: currentRoleId,
      user: this.#chat.connection.getUserId(),
      cloth,
    }
    reportOutfitInteraction(currentRoleId, cloth, 'page_enter')
    this.#model.interactionScope = scope
    return true
  }

  /** The home is again as it was, unless somebody else has come. */
  exitInteraction() {
    if (this.#model.interactionScope === null) return
    const { clips, layout, talk, connection } = this.#chat
    const before = this.#before
    talk.cancelInteractionRecording()
    reportOutfitInteraction(before?.role, before?.cloth, 'page_exit')
    this.#before = undefined
    this.#model.interactionScope = null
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
