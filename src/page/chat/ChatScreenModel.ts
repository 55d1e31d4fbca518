import { makeAutoObservable, observableRef } from 'mobx'
import type { VideoSegment } from '../../components/segments/VideoSegment'
import type { PresentedEvent } from '../../native/SideMaskVideoView'
import type { ChatPhoto } from '../../services/ChatPhotoService'
import type { UserToyDevice } from '../../services/DeviceListService'
import { type ChatInputBarMode, type ChatStatus, WsButtonType } from './ChatConstants'
import { type HomeRole, type RoleId, type Storyboard, sameId } from './frames'
import type { OutfitPack } from './interaction/OutfitPack'

export type SocketStatus = 'idle' | 'connecting' | 'connected' | 'error' | 'disconnected'

/** The interaction pack of one outfit: `requestId` numbers the request that produced it. */
export interface OutfitGameplay {
  scope: string
  pack: OutfitPack
  requestId: number
}

export interface AffinityAward {
  userId: RoleId
  roleId: RoleId
}

/** The clip view's word that a frame is on screen, with the outfit that its clip was started for. */
export interface PresentedExpression extends PresentedEvent {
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
export interface UploadedChatPhoto {
  key: string
  width: number
  height: number
  size: number
  /** The server's description of the picture. */
  imageText: string
  roleId: RoleId
  userId: RoleId
}

/** A photo that the role offers, as the pill shows it. */
export type PendingChatPhoto = ChatPhoto & { fadingOut?: boolean }

/** A voice that the user can lend to a drama. */
export interface VoiceRecord {
  /** Of a cloned voice. */
  id?: RoleId
  ttsValue?: string
  title?: string
  /** 1 male, 2 female. */
  gender?: string | number
  /** 1 comes with the app, 2 is the user's own. */
  shortDramaVoiceSource?: 1 | 2
}

export interface UserPhoto {
  photoId: string
  url?: string
}

/**
 * What the home screen shows. Holds no logic: each field is written by the one part of `ChatVM` that owns its
 * topic.
 */
export class ChatScreenModel {
  // Status and session
  /** Chat socket status as the socket client reports it: "idle", "connecting", "connected", "error", "disconnected". */
  status: SocketStatus = 'idle'
  /** Session id of the current chat socket session, from the server's `hello` frame. */
  sessionId = ''
  /** State of the home chat: "initializing", "noRole", "switching", "roleExpired", "chatting". */
  chatStatus: ChatStatus = 'initializing'
  /** Mirror of the user session's login state. */
  isLoggedIn = false
  /** The guest's remaining trial messages. */
  remainDialogCount = 0
  /** The server's display text for the remaining trial messages. */
  remainDialogCountText = ''
  /** Text of the guest's register button from remote configuration. */
  guestLoginUnlockBtnText = ''
  /** The visible scene came from the scene cache or was kept over a socket loss. */
  sceneCacheRestored = false
  /** The scene stays visible through a socket reconnect. */
  sceneRetainedOnReconnect = false
  /** During a role switch, the target role's cached scene is shown as a preview. */
  sceneSwitchPreview = false
  /** The role-switch cache read is in progress. */
  sceneSwitchCachePending = false
  /** The start-up cache read is in progress; true from the start. */
  sceneCachePending = true
  /** A cached scene is held for the server's check. */
  sceneCacheAvailable = false
  /** The server has confirmed or pushed the scene of this session. */
  sceneConfirmed = false
  /** The role's current scene. */
  storyboard: Storyboard | null = null
  /** Local file address of the background picture. */
  backgroundImage = ''
  /** MD5 of the background picture as the storyboard gives it. */
  backgroundMD5 = ''
  /** The first storyboard of a role is being prepared (progress overlay). */
  roleInitializationLoading = false
  /** Progress of that preparation. */
  roleInitializationProgress = 0

  // Message and subtitle
  /** Text of the reply view: the role's reply as it arrives, the user's own words in a user round, or a saved reply. */
  messageText = ''
  /** The part of the reply text revealed so far in step with the voice. */
  synchronizedSubtitle: string | null = null
  /** The text shown is a saved one and is shown at once, without typing. */
  messageFromCache = false
  /** The role's spoken reply round has ended. */
  ttsReplyEnded = false
  /** Display name of the speaking role; empty in a user round. */
  senderName = ''
  /** The text shown is the user's own. */
  isUserRound = false

  // Text reply
  /** The last text turn failed; the reply view offers the retry. */
  sendFailed = false
  /** The role's reply is awaited (thinking indicator). */
  isAiThinking = false
  /** Increased by one when a reply round starts and when a saved reply is shown. */
  replySuggestionRevision = 0
  /** The reply-suggestion wait flag. */
  waitingForReplySuggestion = false
  /** A send waits for the content-moderation check. */
  isCheckingContentModeration = false
  /** A reply suggestion is being sent. */
  isSendingSuggestion = false

  // Role list and switching
  /** The roles of the role panel in display order. */
  roleList: HomeRole[] = []
  /** The active role. */
  currentRoleId: RoleId = ''
  /** The role a switch is heading for. */
  switchTargetRoleId: RoleId = ''
  /** Title shown by the role-switch overlay. */
  switchTitle = ''
  /** The role panel is expanded. */
  isRolePanelExpanded = false
  /** The role panel is in edit (remove) mode. */
  isRolePanelEditing = false

  // Press-to-talk, speech recognition and interaction
  /** Narration mode. */
  isNarrationMode = false
  /** The outfit scope for which the interaction mode was entered. */
  interactionScope: string | null = null
  /** The interaction pack (`OutfitPack`) of the outfit whose scope text is `scope`; `requestId` numbers the request that produced it. */
  outfitGameplay: OutfitGameplay | null = null
  /** An affinity award to show on the affinity meter; the screen shows it only when both ids match the current user and role. */
  affinityAward: AffinityAward | null = null
  /** The microphone-permission alert is open. */
  showMicPermissionAlert = false

  // Media, clips and cut-scene
  /** The cut-scene overlay's playback is paused. */
  isCgPaused = false
  /** The user's choice of what the scene shows while typing: the cut-scene ("cg") or the expression clip ("expression"). */
  keyboardDisplay: 'cg' | 'expression' = 'expression'
  /** Local address of the cut-scene media. */
  cgUrl = ''
  /** Cache key of the cut-scene media. */
  cgAssetKey = ''
  /** The cut-scene overlay is wanted (calm state). */
  cgVisible = false
  /** Kind of cut-scene media: "video" or "image". */
  cgAnimType: 'video' | 'image' = 'video'
  /** Weighted segments of the cut-scene video. */
  cgSegments: VideoSegment[] = []
  /** The cut-scene's play strategy from the storyboard. */
  cgPlayStrategy: unknown = null
  /** Base name of the expression clip now playing in the native view. */
  playingExpressionFile = ''
  /** The native view's presented-frame event for that clip (its fields plus `scope` and `continuity`). */
  presentedExpression: PresentedExpression | null = null
  /** Native clip playback is paused. */
  expressionSuspended = false
  /** The role is idle (not speaking); the cut-scene may show. */
  isCalmMode = true

  // Layout and chrome
  /** Size of the window the home screen lays out in. */
  windowLayout: { width: number; height: number } = { width: 0, height: 0 }
  /** The top bar with the role panel is shown. */
  topControlsVisible = false
  /** The bottom controls are shown. */
  bottomControlsVisible = false

  // Input bar and composer
  /** The full input bar (composer) is open. */
  showInputBar = false
  /** The composer's panel. */
  chatInputBarMode: ChatInputBarMode = 'textInput'
  /** The compact bottom bar: "text" or "voice". */
  bottomBarMode: 'text' | 'voice' = 'text'
  /** The composer's draft. */
  inputText = ''
  /** The keyboard is up. */
  keyboardVisible = false
  /** Height of the keyboard. */
  keyboardHeight = 0

  // Chat photo
  /** The photo the user picked for the next message. */
  selectedChatPhoto: PickedPhoto | null = null
  /** That photo is being uploaded and prepared. */
  chatPhotoUploading = false
  /** The upload or preparation failed. */
  chatPhotoFailed = false
  /** The prepared photo with `roleId` and `userId` of the moment it was picked. */
  uploadedChatPhoto: UploadedChatPhoto | null = null
  /** The paid AI photo shown as a pill. */
  pendingChatPhoto: PendingChatPhoto | null = null
  /** The paid AI photo whose unlock dialog is open. */
  activeChatPhotoModal: ChatPhoto | null = null

  // Alerts and picture pop-ups
  /** The store's alert dialog is open. */
  showAlertModal = false
  /** Its title. */
  alertTitle = ''
  /** Its message. */
  alertMessage = ''
  /** Its confirm button. */
  alertConfirmText = ''
  /** Its cancel button. */
  alertCancelText = ''
  /** The parts of the message to highlight; each `showAlert` replaces it with the caller's pattern, which may be absent. */
  alertMessageRegex: RegExp | undefined = /\d+/g
  /** Colour of the highlighted parts; replaced by each `showAlert` like the pattern. */
  alertMessageHighlightColor: string | undefined = '#FF0000'
  /** A picture pop-up is open. */
  showImageAlert = false
  /** Its picture. */
  imageAlertUrl = ''
  /** Its width in points. */
  imageAlertWidth: number | null = null
  /** Its height in points. */
  imageAlertHeight: number | null = null

  // Selfie, short drama and group photo
  /** The selfie menu is open. */
  showSelfieModal = false
  /** The role-selfie sheet is open. */
  showRoleSelfieGenerateModal = false
  /** Selfie price from the price list. */
  selfieCostDiamond: number | null = null
  /** Group-photo price from the price list. */
  groupPhotoCostDiamond: number | null = null
  /** Selfie base price, priced by video length. */
  selfieBaseDiamond: number | null = null
  /** Group-photo base price, priced the same way. */
  groupPhotoBaseDiamond: number | null = null
  /** The role's chosen video length. */
  roleVideoSeconds = 5
  /** That length has been loaded for the current role. */
  roleVideoTierReady = false
  /** Short-drama prices. */
  shortDramaPrices: Record<number, number> = {}
  /** The price list is loading. */
  generateDiamondCostLoading = false
  /** The price list has loaded. */
  generateDiamondCostReady = false
  /** The short-drama sheet is open. */
  showShortDramaModal = false
  /** Its voice picker is open. */
  showShortDramaVoicePicker = false
  /** Chosen duration: 1, 2 or 3. */
  shortDramaDuration = 1
  /** Camera perspective: "standard" or "user_pov". */
  shortDramaPerspective: 'standard' | 'user_pov' = 'standard'
  /** "portrait" or "landscape". */
  shortDramaOrientation: 'portrait' | 'landscape' = 'landscape'
  /** The chosen voice. */
  shortDramaVoice: VoiceRecord | null = null
  /** The system voices offered. */
  shortDramaSoundList: VoiceRecord[] = []
  /** The user's cloned voices offered. */
  shortDramaCloneVoiceList: VoiceRecord[] = []
  /** Chat rounds with the role (each minute needs 60). */
  shortDramaRoundCount: number | null = null
  /** The pre-check is running. */
  shortDramaPrecheckLoading = false
  /** The pre-check failed. */
  shortDramaPrecheckError = false
  /** The voice lists are loading. */
  shortDramaVoiceLoading = false
  /** A short drama is being submitted. */
  shortDramaSubmitting = false
  /** The "generating" notice is open. */
  showMomentGeneratingModal = false
  /** What is being generated: "shortDrama", "selfie" or "groupPhoto". */
  momentGeneratingType: 'shortDrama' | 'selfie' | 'groupPhoto' = 'shortDrama'
  /** A role selfie is being submitted. */
  roleSelfieSubmitting = false
  /** Transparent picture of the current outfit for the selfie sheet. */
  roleSelfieClothingUrl = ''
  /** The user's diamond balance shown in the sheets. */
  selfieDiamondBalance = 0
  /** A selfie generation is running. */
  selfieGenerating = false
  /** A short-drama generation is running. */
  shortDramaGenerating = false
  /** The user-photo picker for a group photo is open. */
  showUserPhotoPicker = false
  /** The user's own photos. */
  userPhotos: UserPhoto[] = []
  /** The chosen photo. */
  selectedUserPhotoId = ''
  /** A group photo is being submitted. */
  userPhotoSubmitting = false

  // Login
  /** The login sheet is open. */
  showLoginModal = false
  /** Telephone country code offered by the login sheet. */
  loginCountryCode = '+86'
  /** Passed to the login sheet as its editable flag; no operation changes it. */
  loginEditable = true
  /** The device selector sheet is open. */
  showDeviceSelector = false
  /** The user's devices. */
  deviceList: UserToyDevice[] = []
  /** The device chosen in the selector. */
  selectedDevice: UserToyDevice | null = null
  /** The selector's confirm is running. */
  deviceSelectorSubmitting = false
  /** The QR scan modal is open. */
  showScanModal = false
  /** The device rename modal is open. */
  showEditNameModal = false
  /** The device found by the last scan. */
  scannedDevice: Partial<UserToyDevice> | null = null

  // Moments, badges and prompts
  /** Unread moments of the current role. */
  momentBadgeCount = 0
  /** The push-permission prompt is open. */
  showPushPermissionModal = false
  /** The alert after a refused permission is open. */
  showPushRejectAlert = false
  /** The alert after a granted permission is open. */
  showPushAcceptAlert = false
  /** The prompt's title from the role's detail. */
  pushAskTitle = ''
  /** The prompt's text from the role's detail. */
  pushAskContent = ''
  /** The device's schedule overview switch is "open". */
  scheduleOverviewEnabled = false

  // Fan group
  /** The fan-group notice from the remote configuration key "homeNotification". */
  fanGroupNotification: { title: string; imageUrl: string } = { title: '', imageUrl: '' }
  /** The fan-group guide was dismissed; true until the guide store has loaded the stored flag. */
  fanGroupGuideDismissed = true
  /** The fan-group dialog is open. */
  showFanGroupModal = false

  constructor() {
    makeAutoObservable(this, {
      // Snapshots: only a new value tells.
      storyboard: observableRef,
      outfitGameplay: observableRef,
      affinityAward: observableRef,
      presentedExpression: observableRef,
      // Read with the cut-scene that it names; nobody waits for it.
      cgAssetKey: false,
    })
  }
  // What follows from the fields above alone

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

  /** The outfit that the current role wears in the scene; empty while the scene is another role's. */
  get currentStoryboardClothId() {
    return sameId(this.storyboardRoleId, this.currentRoleId) ? String(this.storyboard?.data?.cloth ?? '') : ''
  }

  /** The user's words and saved replies stand there at once; only a live reply is typed. */
  get showMessageImmediately() {
    return this.isUserRound || this.messageFromCache
  }

  get roleSpeaking() {
    return this.senderName !== '' && !this.showMessageImmediately && !this.ttsReplyEnded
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

  get momentBadgeText() {
    if (this.momentBadgeCount <= 0) return ''
    return this.momentBadgeCount > 99 ? '99+' : String(this.momentBadgeCount)
  }

  /** The cut-scene covers the role: in calm, or while typing if the user wants it so. */
  get isCgOverlayShown() {
    const isWanted = this.keyboardDisplay === 'cg' || (this.cgVisible && !this.showInputBar)
    return isWanted && this.cgUrl !== '' && this.chatStatus === 'chatting'
  }

  /** The switch between cut-scene and expression, over the open input bar. Who chose the cut-scene can always go back. */
  get canSwitchKeyboardDisplay() {
    const isOffered = this.bottomBarMode === 'text' || this.keyboardDisplay === 'cg'
    return isOffered && this.chatStatus === 'chatting' && this.cgUrl !== ''
  }

  /** The same switch on the bare scene. */
  get canSwitchCompactDisplay() {
    return (
      this.chatStatus === 'chatting' &&
      this.cgUrl !== '' &&
      this.bottomControlsVisible &&
      !this.topControlsVisible &&
      !this.showInputBar
    )
  }
}
