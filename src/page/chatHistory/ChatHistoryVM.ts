import { makeAutoObservable, observableRef } from 'mobx'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { sameId } from '../../core/ids'
import { Scope } from '../../core/Scope'
import type { Screens } from '../../navigation/Screens'
import { UserCenter } from '../../services/account/UserCenter'
import { type ChatPhoto, ChatPhotoService, normalizeChatPhoto } from '../../services/chat/ChatPhotoService'
import { type ChatRound, fetchRounds } from '../../services/chat/ChatRound'
import { PagedList } from '../../services/lists/PagedList'
import { renewExpired } from '../../services/values/renewExpired'
import { offeredPhoto } from './ChatRound'

const PAGE = 20

/** The rounds of a conversation, newest first. */
export class ChatHistoryVM {
  readonly #userId
  readonly #roleId
  /**
   * The last page that held rounds, since an empty one is asked for again; the number of received rounds, including
   * duplicates, and of all. Replaced when page 1 is asked for, so that late answers to an earlier request don't count.
   */
  #read = { page: 0, rounds: 0, total: 0 }
  readonly rounds = new PagedList<ChatRound>({
    fetchPage: page => this.#ask(page),
    // New rounds shift the pages, so that some rounds arrive twice.
    keyOf: round =>
      [round.createTime, round.input, round.output, String(round.outputPhoto?.photoId)].join('\n'),
    mayHaveMore: () => this.#read.rounds < this.#read.total,
  })
  /** The photo whose unlock sheet is open. */
  offered: ChatPhoto | null = null

  constructor({ userId, roleId }: Partial<Screens['ChatHistoryPage']>) {
    this.#userId = userId || UserCenter.userId()
    this.#roleId = roleId ?? ''
    makeAutoObservable(this, { offered: observableRef }, { autoBind: true })
  }

  start() {
    if (this.#roleId) background(this.rounds.load(), 'load the history')
    const life = new Scope()
    life.own(this.rounds.end)
    life.own(renewExpired(() => this.rounds.rows, this.rounds.revalidate))
    return life.end
  }

  async #ask(page: number): Promise<ChatRound[]> {
    if (page === 1) this.#read = { page: 0, rounds: 0, total: 0 }
    const read = this.#read
    const { rounds, total = 0 } = await fetchRounds({
      userId: this.#userId,
      roleId: this.#roleId,
      pageNum: read.page + 1,
      pageSize: PAGE,
      imageSizeType: 'image/resize,w_240',
    })
    if (rounds.length) read.page += 1
    read.rounds += rounds.length
    read.total = total
    return rounds
  }

  /** Opens the unlock sheet of a photo. */
  offer(photo: ChatPhoto) {
    this.offered = photo
    background(ChatPhotoService.markChatPhotoViewed(photo.photoId, 'HISTORY'), 'tell that the photo was seen')
  }

  closeOffer() {
    this.offered = null
  }

  photoUnlocked(photoId: ChatPhoto['photoId'], hdUrl: string) {
    const isIt = (id: unknown) => sameId(id, photoId)
    this.rounds.change(rounds =>
      rounds.map(round =>
        isIt(offeredPhoto(round)?.photoId)
          ? { ...round, outputPhoto: { ...round.outputPhoto, unlocked: true, hdUrl } }
          : round,
      ),
    )
    // The home screen may show the same photo.
    appEvents.emit('ChatPhotoUnlocked', { photoId, hdUrl })
    if (isIt(this.offered?.photoId))
      this.offered = normalizeChatPhoto({ ...this.offered, unlocked: true, hdUrl }) ?? null
  }
}
