// README.md explains how the parts of this store work together.

import { action, makeObservable, observableRef, reaction, when } from 'mobx'
import { Dimensions } from 'react-native'
import { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import { type AppEventPayloads, appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { type Id, sameId } from '../../core/ids'
import { Scope } from '../../core/Scope'
import { keepAwake } from '../../native/keepAwake'
import { AppRestart } from '../../services/AppRestart'
import { UserCenter } from '../../services/account/UserCenter'
import { reloadOnReturn } from '../../services/keepLoaded'
import { onReconnect } from '../../services/onReconnect'
import { toast } from '../../services/Toast'
import { ChatScreenModel, type HomeState } from './ChatScreenModel'
import { Clips } from './clips/Clips'
import { Display } from './clips/Display'
import { Composer } from './composer/Composer'
import { DraftRecovery } from './composer/DraftRecovery'
import { ReplySuggestions } from './composer/suggestions/ReplySuggestions'
import { Connection } from './connection/Connection'
import { VirtualDeviceVM } from './connection/VirtualDeviceVM'
import { Gameplay } from './interaction/Gameplay'
import { FanGroupGuideVM } from './invitations/FanGroupGuideVM'
import { ChatLogin } from './login/ChatLogin'
import { partsOfUser } from './login/partsOfUser'
import { Trial } from './login/Trial'
import { Prompts } from './prompts/Prompts'
import { PhotoPill } from './replyView/PhotoPill'
import { Typewriter } from './replyView/Typewriter'
import { getRoleDisplayName } from './roles/getRoleDisplayName'
import { Roles } from './roles/Roles'
import { Scene } from './scene/Scene'
import { Layout } from './screen/Layout'
import { ChatSocket } from './socket/ChatSocket'
import { DeviceCommands } from './socket/DeviceCommands'
import { FrameDispatcher } from './socket/FrameDispatcher'
import { PressTalk } from './talk/PressTalk'
import { Funnel } from './turn/Funnel'
import { LastReply } from './turn/LastReply'
import { PhotoTurn } from './turn/PhotoTurn'
import { Round } from './turn/Round'
import { SendEntry } from './turn/SendEntry'
import { TextSession } from './turn/TextSession'
import { TextTurn } from './turn/TextTurn'
import { Thinking } from './turn/Thinking'
import { OngoingReply } from './voice/OngoingReply'
import { ReplyPlayback } from './voice/ReplyPlayback'

/**
 * The home screen's store, with a part for each topic. Only what concerns several parts is in this class: start and
 * end, sign-in and sign-out, a change of role, a lost connection.
 */
export class ChatVM {
  /** Passed to the parts that may write it. */
  readonly #model = new ChatScreenModel()
  /** State that nearly all parts share. */
  readonly model: HomeState = this.#model

  // Each part needs only those above it. What it tells those below is a member of this class.

  /** Who the phone is for the server, which takes it for a badge. */
  readonly device = new VirtualDeviceVM()

  // The role's replies
  /** The single message on screen, the user's or the role's. */
  readonly round = new Round()
  /** Reports the steps of a chat to analytics. */
  readonly funnel = new Funnel(this)
  readonly voice = new ReplyPlayback(this)
  readonly typewriter = new Typewriter(this)
  /** Whether the user still hears or reads a reply. */
  readonly ongoingReply = new OngoingReply(this)

  readonly socket = new ChatSocket(this, this.#model)
  readonly suggestions = new ReplySuggestions(this)
  /** Interrupts a speaking role by beginning a new session. */
  readonly session = new TextSession(this)
  readonly thinking = new Thinking(this)

  // The user's next message
  /** The free messages of a guest. */
  readonly trial = new Trial(this)
  readonly photoTurn = new PhotoTurn(this)
  readonly composer = new Composer(this)
  /** A photo that the role offers. */
  readonly photoPill = new PhotoPill(this)

  readonly sharedAlert = new ScreenAlert('ChatPage')
  readonly prompts = new Prompts(this)

  // These four need each other: a new connection, another role and a broken clip each lead to another scene.
  readonly connection = new Connection(this)
  readonly clips = new Clips(this)
  readonly scene = new Scene(this, this.#model)
  readonly roles = new Roles(this, this.#model)

  readonly layout = new Layout(this)
  /** The role's last reply from the chat history. */
  readonly lastReply = new LastReply(this)

  // Messages on their way
  /** The message that is being sent, waits for its answer, or has failed. */
  readonly turn = new TextTurn(this)
  /** Keeps the draft if the system ends the app. */
  readonly draftRecovery = new DraftRecovery(this)
  /** Checks every message before it is sent. */
  readonly sendEntry = new SendEntry(this)

  /** Whether the role's outfit can be touched. */
  readonly gameplay = new Gameplay(this)
  /** Whether a cut-scene or the role's expressions are shown. */
  readonly display = new Display(this)
  readonly login = new ChatLogin(this)
  /** Speaking to the role while touching it. */
  readonly talk = new PressTalk(this)
  readonly fanGroupGuideVM = new FanGroupGuideVM(this)
  readonly commands = new DeviceCommands(this)
  /** Passes incoming frames to the other parts. */
  readonly frameDispatcher = new FrameDispatcher(this, this.#model)

  /** What belongs to the user. Replaced with them: read its parts where they are used, and keep none of them. */
  ofUser: ReturnType<typeof partsOfUser> = partsOfUser(this)
  get outfits() {
    return this.ofUser.outfits
  }
  /** The choice of the language model that answers. */
  get chatModelVM() {
    return this.ofUser.chatModelVM
  }
  /** The user's real badges. */
  get badges() {
    return this.ofUser.badges
  }
  /** Ordering selfies and dramas. */
  get creations() {
    return this.ofUser.creations
  }
  /** The daily check-in, which gives diamonds. */
  get checkinVM() {
    return this.ofUser.checkinVM
  }
  get roleShareVM() {
    return this.ofUser.roleShareVM
  }

  /** False while another screen covers the home: no clip starts then. */
  readonly isHomeVisible: () => boolean
  readonly #isHomeUncovered: () => boolean
  readonly #life = new Scope()
  readonly #awake = new Scope()
  #wasInBackground = false
  /** Nobody was signed in at the start, or since the last sign-in or sign-out. */
  #isGuest = true
  /** Kept while no role is active, because the same one may return. */
  draftRoleId: Id = ''

  constructor(isHomeVisible = () => true, isHomeUncovered = () => true) {
    this.isHomeVisible = isHomeVisible
    this.#isHomeUncovered = isHomeUncovered
    makeObservable(this, { ofUser: observableRef })
  }

  /**
   * True if nothing covers the scene, the user neither writes nor touches the role, and no reply is due, heard or typed:
   * a dialog may open on its own.
   * Dialogs are drawn a moment after their store opens them, so their stores are asked, too; otherwise two could open
   * together.
   */
  get isSceneFree(): boolean {
    const { checkinVM, photoPill, prompts, sharedAlert } = this
    const isAsking = checkinVM.visible || prompts.push.showPushPermissionModal || sharedAlert.isShown
    const isUsed = this.composer.showInputBar || this.gameplay.interactionActive
    const isAnswering = this.thinking.isAiThinking || this.ongoingReply.isOn
    const isFree = !isUsed && !isAsking && !isAnswering && photoPill.activeChatPhotoModal === null
    return this.#isHomeUncovered() && isFree
  }

  /** The user is writing, or waits for a reply, or the role is speaking: the app must not restart on its own. */
  get #isInTheMiddle(): boolean {
    const { composer, photoTurn, round } = this
    const isDrafted = composer.inputText !== '' || photoTurn.selectedChatPhoto !== null
    return !this.isSceneFree || isDrafted || round.isUserRound
  }

  // Start and end

  /** Connects, loads, and listens to the app's events. Returns the function that ends everything. */
  start = action(() => {
    const { width, height } = Dimensions.get('window')
    this.layout.setWindowLayout(width, height)
    this.#isGuest = UserCenter.isNotLogin()
    this.#listen()
    this.clips.start()
    void this.display.load()
    this.scene.start()
    this.gameplay.start()
    this.talk.start()
    background(this.login.start(), 'start the login')
    this.#load()
    this.#connect()
    return this.end
  })

  #listen() {
    const { own } = this.#life
    own(appEvents.on('login_success', this.#signedIn))
    own(appEvents.on('logout_success', this.#signedOut))
    own(appEvents.on('session_expired', this.#sessionExpired))
    own(appEvents.on('clear_user_data', this.#clearUserData))
    own(appEvents.on('COMMON_NET_FIRSTCONNECTED', this.#connect))
    own(
      onReconnect(() => {
        // The socket may have survived, so no new "hello" tells.
        this.clips.assets.retryMissing()
        this.#load()
        // An open socket may have died with the previous network.
        if (this.socket.isConnected) this.socket.watchdog.probe()
      }),
    )
    // Servers can be out of reach of a phone that is online, as in a Wi-Fi that wants a sign-in.
    own(
      reaction(
        () => this.connection.isOffline,
        isAway => {
          if (!isAway) this.#load()
        },
      ),
    )
    own(appEvents.on('APP_STATE_CHANGE', this.#appStateChanged))
    // A phone that locks itself would silence the role in mid-sentence.
    own(this.#awake.end)
    own(
      reaction(
        () => this.ongoingReply.isOn,
        isOn => (isOn ? this.#awake.own(keepAwake()) : this.#awake.clear()),
      ),
    )
    own(
      reloadOnReturn(() =>
        Promise.all([
          this.badges.fetchDeviceList(),
          this.chatModelVM.load(),
          this.creations.renew(),
          this.photoPill.renew(),
        ]),
      ),
    )
    own(appEvents.on('MOMENT_DELETED', this.scene.requests.onMomentDeleted))
    own(appEvents.on('ROLE_UNLOCK_SUCCESS', this.roles.onRoleUnlockSuccess))
    own(appEvents.on('START_CHAT_WITH_ROLE', this.#startChat))
    own(appEvents.on('ROLE_RESET', this.#roleReset))
    for (const name of ['EVENT_TOLVI_BIND', 'EVENT_TOLVI_UNBIND', 'TOLVI_NAME_CHANGED'] as const)
      own(appEvents.on(name, this.#loadBadges))
    own(
      appEvents.on('ChatPhotoUnlocked', photo => {
        if (photo?.photoId) this.photoPill.onChatPhotoUnlocked(photo.photoId, photo.hdUrl)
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
        () => this.#isAtHome,
        () => this.#lookAtCheckin(),
      ),
    )
    own(
      when(
        () => this.model.chatStatus === 'chatting',
        () => background(this.draftRecovery.restoreDraft(), 'restore the draft'),
      ),
    )
    own(this.typewriter.start())
    own(this.funnel.start())
    own(AppRestart.preventWhile(() => this.#isInTheMiddle))
    own(AppRestart.persistOnExit(this.draftRecovery))
  }

  #startChat = (wish: AppEventPayloads['START_CHAT_WITH_ROLE'][0]) =>
    background(this.roles.switching.onStartChatWithRole(wish), 'start the chat')

  /** Loads what is unknown: at the start, after a sign-in, when the app returns, and when the phone is online again. */
  #load() {
    const { login, chatModelVM, badges, fanGroupGuideVM, prompts, gameplay, roles } = this
    background(login.checkNewCustomerGift(), 'look for a gift')
    if (!chatModelVM.info || chatModelVM.hasFailed) background(chatModelVM.load(), 'load the chat models')
    if (!badges.isLoaded) this.#loadBadges()
    if (!fanGroupGuideVM.isLoaded) background(fanGroupGuideVM.load(), 'load the invitation')
    this.#lookAtCheckin()
    // The home screen loads these whenever it appears.
    if (!this.isHomeVisible()) return
    if (!roles.list.isCurrent()) background(roles.updateRoleList(), 'load the roles')
    if (!prompts.isCountFresh) background(prompts.fetchMomentUnreadCount(), 'count the moments')
    if (!gameplay.isFresh) gameplay.refresh()
  }

  #loadBadges = () => background(this.badges.fetchDeviceList(), 'load the badges')

  /** A signed-in user sees a role, or that it has expired. */
  get #isAtHome() {
    const { isLoggedIn, chatStatus } = this.model
    return isLoggedIn && (chatStatus === 'chatting' || chatStatus === 'roleExpired')
  }

  #lookAtCheckin() {
    if (this.#isAtHome && !this.checkinVM.isFresh)
      background(this.checkinVM.homeEntered(), 'look at the check-in')
  }

  #connect = () => background(this.connection.initializeVirtualDeviceAndConnect(), 'connect')

  #roleChanged() {
    this.photoPill.reset()
    this.#dropWords()
    this.roleShareVM.close()
    this.creations.roleChanged()
    this.prompts.roleChanged()
  }

  /** What the server has deleted disappears from the screen, too; the draft stays. */
  #roleReset = action((roleId: Id) => {
    if (!sameId(roleId, this.model.currentRoleId)) return
    this.photoPill.reset()
    this.suggestions.invalidate()
    background(this.leaveConversation(), 'silence the role')
  })

  /** Ends the conversation. The previous role's draft leaves first, because a failed text goes back into the input. */
  #dropWords() {
    const { composer, model, photoTurn, turn, round } = this
    const { currentRoleId } = model
    if (currentRoleId) {
      if (!sameId(this.draftRoleId, currentRoleId)) composer.leaveDraft(this.draftRoleId)
      this.draftRoleId = currentRoleId
      background(photoTurn.prepareAnew(), 'prepare the photo anew')
    }
    turn.reset()
    round.clear()
    if (currentRoleId && this.draftRecovery.isRestored) composer.resumeDraft(currentRoleId)
  }

  #clearUserData = action(() => {
    if (this.composer.isFromEndedSession) this.photoTurn.clearChatPhoto()
    this.composer.clearUserData()
  })

  /** Ends the conversation, and stops the role's voice. */
  leaveConversation = action((): Promise<void> => {
    this.#dropWords()
    this.ongoingReply.stop()
    this.clips.setIsCalmMode(true)
    return this.session.stopSpeaking()
  })

  #appStateChanged = action((state: string) => {
    if (state === 'background') this.#wasInBackground = true
    if (state !== 'active') return
    this.talk.permission.forget()
    this.turn.foreground()
    background(this.prompts.push.registerPushAndUpdateToken(), 'register for notifications')
    if (!this.#wasInBackground) return
    this.#wasInBackground = false
    background(this.prompts.push.foreground(), 'look at the settings')
    this.scene.foreground()
    // These may have changed meanwhile. The old values are shown until the answers come.
    this.checkinVM.isFresh = false
    this.prompts.isCountFresh = false
    this.gameplay.isFresh = false
    this.#load()
  })

  #signedIn = action(() => {
    this.login.signedIn()
    this.#renewUserParts()
    this.photoPill.reset()
    // A guest may have signed in to send a message: it stays in the input, even if another role becomes active.
    if (this.composer.survivesRoleSwitch) this.draftRoleId = ''
    this.roles.signedIn()
    if (this.model.currentRoleId || this.model.chosenRoleId) this.reset()
    this.#load()
  })

  #signedOut = action(() => {
    // A guest "signs out" by choosing another region, and keeps the draft.
    if (this.#isGuest) return
    // A text that couldn't be sent is part of the draft.
    this.turn.returnUnanswered()
    this.composer.sessionEnded()
    this.login.signedOut()
    this.#renewUserParts()
    this.reset()
    // The photo belongs to the draft beside it, which is kept for its author.
    if (!this.composer.isFromEndedSession) this.photoTurn.clearChatPhoto()
    this.roles.signedOut()
  })

  #renewUserParts() {
    for (const part of Object.values(this.ofUser)) part.end()
    this.ofUser = partsOfUser(this)
    this.#isGuest = UserCenter.isNotLogin()
  }

  /** The user didn't want to sign out, so the login sheet opens on its own. */
  #sessionExpired = action(() => {
    toast('登录已失效，请重新登录')
    this.login.openLoginModal()
  })

  /** Resets role, scene and messages; the connection stays open. */
  reset = action(() => {
    this.scene.reset()
    this.socket.reset()
    this.composer.reset()
    this.roles.reset()
    this.prompts.reset()
    background(this.leaveConversation(), 'silence the role')
  })

  end = action(() => {
    this.#life.end()
    const parts: { end?(): void }[] = Object.values({ ...this, ...this.ofUser })
    // Every part that has an `end`, the last one first
    for (const part of parts.reverse()) part.end?.()
  })

  /** Whether there is room for the scene's caption: only while the user reads nothing else, and never over a retry. */
  get isCaptionShown() {
    const { model } = this
    const isOccupied = this.thinking.isAiThinking || this.turn.sendFailed
    const isQuiet = this.clips.isCalmMode || this.round.messageText === ''
    return isQuiet && !isOccupied && (!model.isLoggedIn || this.prompts.scheduleOverviewEnabled)
  }

  // What parts tell those below them

  /** The role's name above a reply or an offered photo; empty above the user's own words. */
  get senderName() {
    const { messageText, isUserRound } = this.round
    const isShown = messageText !== '' || this.photoPill.pendingChatPhoto !== null
    return isShown && !isUserRound ? getRoleDisplayName(this.model.currentRole) : ''
  }

  get isLoginShown() {
    return this.login.showLoginModal
  }

  /** The stored scene, which the phone offers to the server. */
  get sceneReceipt() {
    return this.scene.stored.sceneReceipt
  }

  openLogin = (entryPoint?: 'trial_limit') => this.login.openLoginModal(entryPoint)

  /** Shows what the user may answer to: the role's last words, and the photo that it offers. */
  composerOpened = () => {
    background(this.lastReply.restoreLastRoleMessage(), 'find the last words')
    background(this.photoPill.fetchPendingChatPhotoForCurrentRole(), 'ask for a photo')
  }

  composerClosed = () => this.photoPill.composerClosed()

  /** The user no longer touches the role. */
  stopListening = () => this.talk.cancelInteractionRecording()

  /** The role that a new customer has chosen is active. */
  giftActivated = () => background(this.login.showNewCustomerGiftImageIfNeeded(), 'show the gift')

  /** Called for each sentence of a reply. */
  replyGoesOn = () => {
    this.ongoingReply.goOn()
    this.socket.watchdog.sentenceReceived()
  }

  /** Called for each frame and each voice packet. */
  received = (data: string | Uint8Array) => {
    this.frameDispatcher.handleSocketMessage(data)
    // The frame only announced the answer, which is still to come.
    if (this.thinking.isAiThinking) this.socket.watchdog.expectAnswer()
  }

  /** Called when the opening frames have been sent. */
  connected = () => {
    this.scene.connected()
    background(this.connection.bindVirtualDeviceToServer(), 'bind the device')
    background(this.login.reqGuestLoginUnlockBtnText(), "ask for the button's text")
    background(this.lastReply.connected(), 'complete the answer')
    // The composer may have been opened without a connection.
    if (this.composer.showInputBar) background(this.lastReply.restoreLastRoleMessage(), 'find the last words')
  }

  /** The socket was lost; it reconnects on its own. */
  disconnected = action(() => {
    this.connection.setGreeted(false)
    this.talk.disconnected()
    this.session.disconnected()
    this.turn.disconnected()
    this.scene.disconnected()
    this.voice.disconnected()
    this.suggestions.disconnected()
  })

  /** The badge is bound to another role, which isn't known yet. */
  dropRole = action(() => {
    this.voice.silence()
    this.composer.leaveDraft(this.draftRoleId)
    this.roles.reset()
    this.scene.clearRoleMedia()
    this.socket.stopStoryboardPolling()
  })
}
