import { makeAutoObservable, observableRef } from 'mobx'
import type { SegmentPlayStrategy, VideoSegment } from '../../components/segments/VideoSegment'
import { type Id, sameId } from '../../core/ids'
import type { PresentedEvent } from '../../native/media/SideMaskVideoView'
import type { ChatPhoto } from '../../services/chat/ChatPhotoService'
import type { OutfitPack } from '../touch/OutfitPack'
import { type ChatInputBarMode, type ChatStatus, WsButtonType } from './ChatConstants'
import { CreationsModel } from './creations/CreationsModel'
import type { HomeRole, Storyboard } from './frames'

export type SocketStatus = 'idle' | 'connecting' | 'connected' | 'error' | 'disconnected'

/** The interaction pack of one outfit: `requestId` numbers the request that produced it. */
export interface OutfitGameplay {
  scope: string
  pack: OutfitPack
  requestId: number
}

/** The clip view's word that a frame is on screen, with the outfit that its clip was started for. */
interface PresentedExpression extends PresentedEvent {
  scope: string
  /** The same as long as one calm clip follows the other. */
  continuity: number
}

/** A picture as the album or the camera hands it over. */
export interface PickedPhoto {
  path?: string
  id?: string
  uri?: string
  width: number
  height: number
}

/** A photo that is ready to be sent, with the role and user it was prepared for. */
interface UploadedChatPhoto {
  key: string
  width: number
  height: number
  size: number
  /** The server's description of the picture. */
  imageText: string
  roleId: Id
  userId: Id
}

/** A photo that the role offers, as the pill shows it. */
export type PendingChatPhoto = ChatPhoto & { fadingOut?: boolean }

/**
 * What the home screen shows: fields, each written by the one part of `ChatVM` that owns its topic, and what follows from
 * them alone.
 */
export class ChatScreenModel {
  // Status and session
  status: SocketStatus = 'idle'
  /** Of the current socket session, from the server's "hello". */
  sessionId = ''
  /** Follows from the scene; of the roles it only learns that there is none. */
  chatStatus: ChatStatus = 'initializing'
  isLoggedIn = false
  /** Messages that a guest has left. */
  remainDialogCount = 0
  /** The same in the server's words. */
  remainDialogCountText = ''
  /** From remote configuration; empty until it has come. */
  guestLoginUnlockBtnText = ''
  /** The visible scene came from the scene cache or was kept over a socket loss. */
  sceneCacheRestored = false
  /** The scene stays visible through a socket reconnect. */
  sceneRetainedOnReconnect = false
  /** During a role switch, the target role's cached scene is shown as a preview. */
  sceneSwitchPreview = false
  /** The role-switch cache read is in progress. */
  sceneSwitchCachePending = false
  /** The server has confirmed or pushed the scene of this session. */
  sceneConfirmed = false
  storyboard: Storyboard | null = null
  /** Address of a file on the phone. */
  backgroundImage = ''
  /** As the storyboard gives it. */
  backgroundMD5 = ''
  /** The first scene of a role is being prepared. */
  roleInitializationLoading = false
  /** From 0 to 1. */
  roleInitializationProgress = 0

  // Message and subtitle
  /** The role's words as they come, the user's own, or a saved reply. */
  messageText = ''
  /** The part of them that is typed so far, in step with the voice. */
  synchronizedSubtitle: string | null = null
  /** A saved reply, which stands there at once. */
  messageFromCache = false
  ttsReplyEnded = false
  /** Of the role that speaks; empty over the user's own words. */
  senderName = ''
  /** The words are the user's own. */
  isUserRound = false

  // Text reply
  /** The last text found no answer: a retry is offered. */
  sendFailed = false
  isAiThinking = false
  /** Grows with each reply, spoken or saved. */
  replySuggestionRevision = 0
  /** The role is about to answer: suggestions would come too early. */
  waitingForReplySuggestion = false
  isCheckingContentModeration = false
  isSendingSuggestion = false
  /** The user tells what happens instead of speaking. */
  isNarrationMode = false

  // Role list and switching
  /** In the order in which the panel shows them. */
  roleList: HomeRole[] = []
  currentRoleId: Id = ''
  switchTargetRoleId: Id = ''
  /** Over the way to another role. */
  switchTitle = ''
  isRolePanelExpanded = false
  /** Roles can be removed. */
  isRolePanelEditing = false

  // Touching the outfit
  /** The outfit for which the user began to touch. */
  interactionScope: string | null = null
  outfitGameplay: OutfitGameplay | null = null

  // Speaking into the phone
  /** The microphone is open. */
  isPressTalking = false
  /** The finger has slid away: what was said won't be sent. */
  isRecordingCancelZone = false
  /** The microphone is being closed; nobody can speak before that is done. */
  interactionCaptureStopping = false
  /** What the phone has understood is being checked. */
  isCheckingLocalAsrContentModeration = false

  // Media, clips and cut-scene
  isCgPaused = false
  /** What the user wants to see while typing. */
  keyboardDisplay: 'cg' | 'expression' = 'expression'
  /** Address of a file on the phone. */
  cgUrl = ''
  cgAssetKey = ''
  /** In calm the cut-scene may show. */
  cgVisible = false
  cgAnimType: 'video' | 'image' = 'video'
  cgSegments: VideoSegment[] = []
  cgPlayStrategy: SegmentPlayStrategy | null = null
  /** Name of the clip that is seen, without folder and ending. */
  playingExpressionFile = ''
  presentedExpression: PresentedExpression | null = null
  expressionSuspended = false
  /** Nobody speaks. */
  isCalmMode = true

  // Layout and chrome
  /** Of the window that the home screen is laid out in. */
  windowLayout: { width: number; height: number } = { width: 0, height: 0 }
  topControlsVisible = false
  bottomControlsVisible = false

  // Input bar and composer
  /** The composer is open. */
  showInputBar = false
  chatInputBarMode: ChatInputBarMode = 'textInput'
  /** The draft. */
  inputText = ''
  keyboardVisible = false
  keyboardHeight = 0

  // Chat photo
  /** Goes with the next message. */
  selectedChatPhoto: PickedPhoto | null = null
  chatPhotoUploading = false
  chatPhotoFailed = false
  /** The same photo once it can be sent. */
  uploadedChatPhoto: UploadedChatPhoto | null = null
  /** A paid photo that the role offers. */
  pendingChatPhoto: PendingChatPhoto | null = null
  /** The one whose sheet is open. */
  activeChatPhotoModal: ChatPhoto | null = null

  // Picture pop-ups

  // Selfie, short drama and group photo
  readonly creations = new CreationsModel()

  // Login
  showLoginModal = false
  loginCountryCode = '+86'

  // Badges beside the phone

  // Moments, badges and prompts

  // Fan group

  constructor() {
    makeAutoObservable(this, {
      // Snapshots: only a new value tells.
      storyboard: observableRef,
      outfitGameplay: observableRef,
      presentedExpression: observableRef,
      // Read with the cut-scene that it names; nobody waits for it.
      cgAssetKey: false,
    })
  }

  /** A cached scene is shown that the server hasn't confirmed: nothing can be sent yet. */
  get scenePreview() {
    return (
      this.sceneCacheRestored &&
      !this.sceneConfirmed &&
      !this.sceneSwitchPreview &&
      !this.sceneRetainedOnReconnect
    )
  }

  get currentRole() {
    return this.roleList.find(role => sameId(role.roleId, this.currentRoleId))
  }

  /** The collapsed panel's roles: the first three beside the current one. */
  get collapseRoleList() {
    return this.roleList.filter(role => !sameId(role.roleId, this.currentRoleId)).slice(0, 3)
  }

  /** The picture behind the overlays of a role switch and of a cold start. */
  get loadingRoleImageUrl() {
    const wanted = this.currentRoleId || this.switchTargetRoleId
    const role = this.roleList.find(one => sameId(one.roleId, wanted))
    return (
      role?.appImageUrl ||
      role?.characterTransparentImageUrl ||
      role?.visualClothingUrl ||
      role?.avatarImageUrl ||
      ''
    )
  }

  /** The role that the scene is about; empty while there is none. */
  get storyboardRoleId() {
    return String(this.storyboard?.data?.roleId ?? '')
  }

  /** What the role wears there; empty while the scene isn't hers. */
  get currentStoryboardClothId() {
    const isHers = this.currentRoleId !== '' && sameId(this.storyboardRoleId, this.currentRoleId)
    return isHers ? String(this.storyboard?.data?.cloth ?? '') : ''
  }

  /** The scene's caption. */
  get shortDesc() {
    return this.storyboard?.data?.shortDesc ?? ''
  }

  get description() {
    return this.storyboard?.data?.description ?? ''
  }

  /** When the scene ends, in milliseconds since the epoch; 0 when nobody knows. */
  get endTime() {
    return this.storyboard?.data?.endTime ?? 0
  }

  /** The user's words and saved replies stand there at once; only a live reply is typed. */
  get showMessageImmediately() {
    return this.isUserRound || this.messageFromCache
  }

  /** The role says something right now. */
  get roleSpeaking() {
    return this.senderName !== '' && !this.isUserRound && !this.messageFromCache && !this.ttsReplyEnded
  }

  /** The user touches the outfit, and the role still wears it. */
  get interactionActive() {
    return this.interactionScope !== null && this.interactionScope === this.outfitGameplay?.scope
  }

  get chatPhotoReady() {
    return this.uploadedChatPhoto !== null
  }

  /** Which of a badge's buttons the next message stands for. */
  get buttonType(): WsButtonType {
    return this.isNarrationMode ? WsButtonType.Function : WsButtonType.Conversation
  }

  /** The cut-scene covers the role: in calm, or while typing if the user wants it so; never while she is touched. */
  get isCgOverlayShown() {
    const isWanted = this.keyboardDisplay === 'cg' || (this.cgVisible && !this.showInputBar)
    return isWanted && !this.interactionActive && this.cgUrl !== '' && this.chatStatus === 'chatting'
  }

  /** The switch between cut-scene and expression, over the open input bar. */
  get canSwitchKeyboardDisplay() {
    return this.chatStatus === 'chatting' && this.cgUrl !== ''
  }

  /** The same switch on the bare scene. */
  get canSwitchCompactDisplay() {
    return (
      this.canSwitchKeyboardDisplay &&
      this.bottomControlsVisible &&
      !this.topControlsVisible &&
      !this.showInputBar
    )
  }
}
