// The home screen's store. README.md tells how its parts work together.

import { action, reaction, when } from 'mobx'
import { Dimensions } from 'react-native'
import { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import { type AppEventPayloads, appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { type Id, sameId } from '../../core/ids'
import { Scope } from '../../core/Scope'
import { AppRestart } from '../../services/AppRestart'
import { UserCenter } from '../../services/account/UserCenter'
import { Wallet } from '../../services/diamonds/Wallet'
import { toast } from '../../services/Toast'
import { HomeBadges } from '../badge/placing/HomeBadges'
import { CheckinVM } from '../checkIn/CheckinVM'
import { Creations } from '../creations/Creations'
import { ChatScreenModel } from './ChatScreenModel'
import { Clips } from './clips/Clips'
import { AppBreak } from './composer/AppBreak'
import { Composer } from './composer/Composer'
import { ChatModelVM } from './composer/chatModels/ChatModelVM'
import { Outfits } from './composer/outfits/Outfits'
import { ReplySuggestions } from './composer/suggestions/ReplySuggestions'
import { Connection } from './connection/Connection'
import { Gameplay } from './interaction/Gameplay'
import { FanGroupGuideVM } from './invitations/FanGroupGuideVM'
import { ChatLogin } from './login/ChatLogin'
import { Trial } from './login/Trial'
import { Prompts } from './prompts/Prompts'
import { PhotoPill } from './replyView/PhotoPill'
import { Roles } from './roles/Roles'
import { Scene } from './scene/Scene'
import { Layout } from './screen/Layout'
import { RoleShareVM } from './share/RoleShareVM'
import { ChatSocket } from './socket/ChatSocket'
import { DeviceCommands } from './socket/DeviceCommands'
import { Reception } from './socket/Reception'
import { PressTalk } from './talk/PressTalk'
import { Funnel } from './turn/Funnel'
import { LastWords } from './turn/LastWords'
import { PhotoTurn } from './turn/PhotoTurn'
import { Round } from './turn/Round'
import { SendEntry } from './turn/SendEntry'
import { TextSession } from './turn/TextSession'
import { TextTurn } from './turn/TextTurn'
import { Thinking } from './turn/Thinking'
import { ReplyPlayback } from './voice/ReplyPlayback'

/**
 * The home screen's store: a part for each topic, with what is shown of it and what can be done. Here is only what
 * concerns several parts: start and end, who signs in or out, another role, a lost connection.
 */
export class ChatVM {
  /** What nearly all parts ask for. */
  readonly model = new ChatScreenModel()

  // The server, to which the phone is a badge
  /** Which badge it is. */
  readonly connection = new Connection(this)
  readonly socket = new ChatSocket(this)
  /** Leads what the server says to the other parts. */
  readonly reception = new Reception(this)
  readonly commands = new DeviceCommands(this)

  // What the user says, on its way from the input to the answer
  readonly composer = new Composer(this)
  readonly outfits = new Outfits(this)
  readonly suggestions = new ReplySuggestions(this)
  /** Which model answers. */
  readonly chatModelVM = new ChatModelVM(this)
  /** Every message is checked here first. */
  readonly sendEntry = new SendEntry(this)
  /** The messages that a guest has for free. */
  readonly trial = new Trial(this)
  /** The message that is under way, or has failed. */
  readonly turn = new TextTurn(this)
  readonly photoTurn = new PhotoTurn(this)
  /** A phone may end the app while somebody writes, or takes a photo. */
  readonly appBreak = new AppBreak(this)
  /** A role that speaks is interrupted by a new session. */
  readonly session = new TextSession(this)
  readonly thinking = new Thinking(this)

  /** The user speaks to the role that they touch. */
  readonly talk = new PressTalk(this)

  // What the role says
  readonly voice = new ReplyPlayback(this)
  /** The one message on screen, the user's or the role's. */
  readonly round = new Round(this)
  /** What the role said the last time. */
  readonly lastWords = new LastWords(this)
  /** A photo that the role offers. */
  readonly photoPill = new PhotoPill(this)

  // Who the role is, and where
  readonly roles = new Roles(this)
  readonly scene = new Scene(this)
  readonly clips = new Clips(this)
  /** Whether what the role wears can be touched. */
  readonly gameplay = new Gameplay(this)

  // The screen
  readonly layout = new Layout(this)
  readonly sharedAlert = new ScreenAlert('ChatPage')

  // All around
  readonly login = new ChatLogin(this)
  /** The user's real badges. */
  readonly badges = new HomeBadges(this)
  /** Selfies and dramas to order. */
  readonly creations = new Creations(this)
  /** Diamonds for coming every day. */
  readonly checkinVM = new CheckinVM(() => this.isSceneFree)
  readonly prompts = new Prompts(this)
  readonly fanGroupGuideVM = new FanGroupGuideVM(this)
  readonly roleShareVM = new RoleShareVM(this)
  /** Tells analytics how far people come. */
  readonly funnel = new Funnel(this)

  /** False while another screen covers the home: then no clip begins. */
  readonly isHomeVisible: () => boolean
  readonly #isHomeUncovered: () => boolean
  readonly #life = new Scope()
  #wasInBackground = false
  /** Whom the draft is meant for. While no role is there, the same one may come back. */
  #talksTo: Id = ''

  constructor(isHomeVisible = () => true, isHomeUncovered = () => true) {
    this.isHomeVisible = isHomeVisible
    this.#isHomeUncovered = isHomeUncovered
  }

  /**
   * Nothing lies over the scene, and nobody writes to the role or touches it: what people didn't ask for may come. A
   * dialog is drawn a moment after its store wants it, so two that wait for this don't come at once.
   */
  get isSceneFree(): boolean {
    const isAsking = this.checkinVM.visible || this.prompts.push.showPushPermissionModal
    return (
      this.#isHomeUncovered() && !this.composer.showInputBar && !this.gameplay.interactionActive && !isAsking
    )
  }

  /** Somebody writes, or has words on their way to or from the role. */
  get #isInTheMiddle(): boolean {
    const { composer, photoTurn, round, thinking } = this
    const isDrafted = composer.inputText !== '' || photoTurn.selectedChatPhoto !== null
    const isTalking = round.isUserRound || round.roleSpeaking || thinking.isAiThinking
    return !this.isSceneFree || isDrafted || isTalking
  }

  // Life

  /** Listens, loads and connects. Returns what ends it all. */
  start = action(() => {
    const { width, height } = Dimensions.get('window')
    this.layout.setWindowLayout(width, height)
    this.#listen()
    this.clips.start()
    this.scene.start()
    this.gameplay.start()
    this.talk.start()
    this.#loadBadges()
    this.#loadInvitation()
    background(this.login.start(), 'start the login')
    background(this.chatModelVM.load(), 'load the chat models')
    this.#connect()
    return this.end
  })

  #listen() {
    const { own } = this.#life
    own(appEvents.on('login_success', this.#signedIn))
    own(appEvents.on('need_login', this.#signedOut))
    own(appEvents.on('logout_success', this.#signedOut))
    own(appEvents.on('session_expired', this.#sessionExpired))
    own(appEvents.on('person_left', this.#writerLeft))
    own(appEvents.on('COMMON_NET_FIRSTCONNECTED', this.#connect))
    own(appEvents.on('COMMON_NET_FIRSTCONNECTED', this.#loadInvitation))
    own(appEvents.on('APP_STATE_CHANGE', this.#appStateChanged))
    own(appEvents.on('MOMENT_DELETED', this.scene.requests.onMomentDeleted))
    own(appEvents.on('ROLE_UNLOCK_SUCCESS', this.roles.onRoleUnlockSuccess))
    own(appEvents.on('START_CHAT_WITH_ROLE', this.#startChat))
    for (const name of ['EVENT_TOLVI_BIND', 'EVENT_TOLVI_UNBIND', 'TOLVI_NAME_CHANGED'] as const)
      own(appEvents.on(name, this.#loadBadges))
    own(
      appEvents.on('ChatPhotoUnlocked', photo => {
        if (photo?.photoId) this.photoUnlocked(photo.photoId, photo.hdUrl)
      }),
    )
    own(
      reaction(
        () => String(this.model.currentRoleId),
        () => this.#roleChanged(),
      ),
    )
    own(
      reaction(
        () => this.model.isLoggedIn && ['chatting', 'roleExpired'].includes(this.model.chatStatus),
        isHome => isHome && this.#lookAtCheckin(),
      ),
    )
    own(
      when(
        () => this.model.chatStatus === 'chatting',
        () => background(this.appBreak.goOn(), 'go on after a break'),
      ),
    )
    own(this.funnel.start())
    own(AppRestart.spare(() => this.#isInTheMiddle))
    own(AppRestart.keeps(this.appBreak))
  }

  /** In the sheet of the home, or in the history. */
  photoUnlocked = action((photoId: Id, hdUrl?: string) => {
    this.photoPill.onChatPhotoUnlocked(photoId, hdUrl)
    Wallet.refresh()
  })

  #startChat = (wish: AppEventPayloads['START_CHAT_WITH_ROLE'][0]) =>
    background(this.roles.switching.onStartChatWithRole(wish), 'start the chat')

  #lookAtCheckin = () => background(this.checkinVM.homeEntered(), 'look at the check-in')

  #loadBadges = () => background(this.badges.fetchDeviceList(), 'load the badges')

  #loadInvitation = () => background(this.fanGroupGuideVM.load(), 'load the invitation')

  #connect = () => background(this.connection.initializeVirtualDeviceAndConnect(), 'connect')

  #roleChanged() {
    this.photoPill.reset()
    this.#dropWords()
    this.roleShareVM.close()
    this.creations.roleChanged()
    this.prompts.roleChanged()
  }

  /** Nothing is said any more. A text that failed finds its place in the input, where the draft for another role goes first. */
  #dropWords() {
    const { currentRoleId } = this.model
    if (currentRoleId) {
      if (this.#talksTo && !sameId(this.#talksTo, currentRoleId)) this.#dropDraft()
      this.#talksTo = currentRoleId
      background(this.photoTurn.prepareAnew(), 'prepare the photo anew')
    }
    this.turn.reset()
    this.round.clear()
  }

  #writerLeft = action(() => {
    if (this.composer.isLeft) this.photoTurn.clearChatPhoto()
    this.composer.writerLeft()
  })

  /** Words that failed to go out stay, and so does the photo beside them. */
  #dropDraft() {
    if (!this.composer.isKept) this.photoTurn.clearChatPhoto()
    this.composer.forgetDraft()
  }

  /** The role has heard enough, and her voice stops. */
  leaveConversation = action((): Promise<void> => {
    this.#dropWords()
    this.clips.setIsCalmMode(true)
    return this.session.stopSpeaking()
  })

  #appStateChanged = (state: string) => {
    if (state === 'background') this.#wasInBackground = true
    if (state !== 'active') return
    this.talk.permission.forget()
    this.turn.foreground()
    background(this.prompts.push.registerPushAndUpdateToken(), 'register for notifications')
    if (!this.#wasInBackground) return
    this.#wasInBackground = false
    background(this.prompts.push.foreground(), 'look at the settings')
    this.#lookAtCheckin()
    if (!this.isHomeVisible()) return
    background(this.prompts.fetchMomentUnreadCount(), 'count the moments')
    this.gameplay.refresh()
  }

  #signedIn = action(() => {
    const wasGuest = !this.model.isLoggedIn
    this.login.signedIn()
    this.chatModelVM.reset()
    background(this.chatModelVM.load(), 'load the chat models')
    this.photoPill.reset()
    // Whoever signs in to send something finds it, also if their own role is another one.
    if (wasGuest && this.composer.isKept) this.#talksTo = ''
    this.roleShareVM.reset()
    this.roles.signedIn(wasGuest)
    if (wasGuest && (this.model.currentRoleId || this.model.chosenRoleId)) this.reset()
  })

  /**
   * A session that the server ends is told twice: by the request that failed, and by the session. The first word may
   * come while the user is still signed in; what follows for a guest can't begin before the second.
   */
  #signedOut = action(() => {
    if (!this.model.isLoggedIn || UserCenter.isLogin()) return
    // A text that failed to go out is part of what they were writing.
    this.turn.returnUnheard()
    this.composer.sessionEnded()
    this.login.signedOut()
    this.chatModelVM.reset()
    this.outfits.reset()
    this.creations.signedOut()
    this.checkinVM.reset()
    this.badges.reset()
    this.reset()
    // It belongs to the words beside it, which wait for their writer.
    if (!this.composer.isLeft) this.photoTurn.clearChatPhoto()
    this.roles.signedOut()
  })

  /** The user wanted to stay: the login sheet comes by itself. */
  #sessionExpired = action(() => {
    toast('登录已失效，请重新登录')
    this.login.openLoginModal()
  })

  /** The chat drops its role and scene, and keeps its connection. */
  reset = action(() => {
    this.scene.reset()
    this.socket.reset()
    this.photoPill.reset()
    this.composer.reset()
    this.roles.reset()
    this.roleShareVM.reset()
    this.prompts.reset()
    background(this.leaveConversation(), 'silence the role')
  })

  /** For good. */
  end = action(() => {
    this.#life.end()
    const parts = [
      this.talk,
      this.gameplay,
      this.scene,
      this.photoPill,
      this.photoTurn,
      this.suggestions,
      this.lastWords,
      this.turn,
      this.thinking,
      this.voice,
      this.roles,
      this.login,
      this.creations,
      this.checkinVM,
      this.fanGroupGuideVM,
      this.roleShareVM,
      this.chatModelVM,
      this.outfits,
      this.prompts,
      this.badges,
      this.trial,
      this.clips,
      this.connection,
      this.socket,
    ]
    for (const part of parts) part.end()
  })

  /**
   * The scene is told in calm stretches and while there is nothing else to read, but never over what the user waits for
   * or may take: a retry, a photo.
   */
  get isSceneTold() {
    const { model } = this
    const isOccupied =
      this.thinking.isAiThinking || this.turn.sendFailed || this.photoPill.pendingChatPhoto !== null
    const isQuiet = this.clips.isCalmMode || this.round.messageText === ''
    return isQuiet && !isOccupied && (!model.isLoggedIn || this.prompts.scheduleOverviewEnabled)
  }

  // The socket

  /** The opening frames are out. */
  connected = () => {
    this.scene.connected()
    background(this.connection.bindVirtualDeviceToServer(), 'bind the device')
    background(this.login.reqGuestLoginUnlockBtnText(), "ask for the button's text")
    background(this.lastWords.connected(), 'complete the answer')
  }

  /** The socket was lost; it comes back by itself. */
  disconnected = action(() => {
    this.connection.follow(false)
    this.talk.disconnected()
    this.session.disconnected()
    this.turn.disconnected()
    this.scene.disconnected()
    this.voice.disconnected()
    this.suggestions.disconnected()
  })

  /** The badge speaks for another role now, of which nothing is known yet. */
  dropRole = action(() => {
    this.voice.silence()
    this.#dropDraft()
    this.roles.reset()
    this.scene.clearRoleMedia()
    this.socket.stopStoryboardPolling()
  })
}
