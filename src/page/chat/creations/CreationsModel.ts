import { makeAutoObservable } from 'mobx'
import type { Id } from '../../../core/ids'
import type { CloneVoice, TtsVoice } from '../../../services/voices/Voice'

/** A voice that the user can lend to a drama. */
export interface VoiceRecord {
  /** Of a cloned voice. */
  id?: Id
  ttsValue?: string
  title?: string
  /** 1 male, 2 female. */
  gender?: string | number
  /** 1 comes with the app, 2 is the user's own. */
  shortDramaVoiceSource?: 1 | 2
}

/** A portrait of the user, for pictures and films that they appear in. */
export interface UserPhoto {
  photoId: Id
  photoUrl: string
  /** 1, or nothing, for portraits. */
  photoType?: number
}

/** What the sheets for selfies, pictures together and dramas show. */
export class CreationsModel {
  /** The choice between a selfie, a picture together and a drama. */
  showSelfieModal = false
  showRoleSelfieGenerateModal = false
  /** The role in what it wears right now, cut out; empty until it is known. */
  roleSelfieClothingUrl = ''
  roleSelfieSubmitting = false
  /** The choice of the user's portrait for a picture together. */
  showUserPhotoPicker = false
  userPhotoSubmitting = false
  /** For the current role. */
  selfieCostDiamond: number | null = null
  groupPhotoCostDiamond: number | null = null
  /** For roles without a price of their own. */
  selfieBaseDiamond: number | null = null
  groupPhotoBaseDiamond: number | null = null
  /** Diamonds by minutes. */
  shortDramaPrices: Record<number, number> = {}
  generateDiamondCostLoading = false
  generateDiamondCostReady = false
  showShortDramaModal = false
  showShortDramaVoicePicker = false
  /** In minutes. */
  shortDramaDuration = 1
  shortDramaPerspective: 'standard' | 'user_pov' = 'standard'
  shortDramaOrientation: 'portrait' | 'landscape' = 'landscape'
  shortDramaVoice: VoiceRecord | null = null
  /** The app's voices. */
  shortDramaSoundList: TtsVoice[] = []
  /** The user's own. */
  shortDramaCloneVoiceList: CloneVoice[] = []
  /** How often the two have talked: it bounds the length. */
  shortDramaRoundCount: number | null = null
  shortDramaPrecheckLoading = false
  shortDramaPrecheckError = false
  shortDramaVoiceLoading = false
  shortDramaSubmitting = false
  /** The notice that something is being made. */
  showMomentGeneratingModal = false
  momentGeneratingType: 'shortDrama' | 'selfie' | 'groupPhoto' = 'shortDrama'
  /** The server is at it. */
  selfieGenerating = false
  shortDramaGenerating = false
  userPhotos: UserPhoto[] = []
  selectedUserPhotoId: Id = ''

  constructor() {
    makeAutoObservable(this)
  }
}
