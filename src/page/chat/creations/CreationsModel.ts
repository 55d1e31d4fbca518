import { makeAutoObservable } from 'mobx'
import type { RoleId } from '../frames'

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

/** What the sheets for selfies, pictures together and dramas show. */
export class CreationsModel {
  /** The choice between a selfie, a picture together and a drama. */
  showSelfieModal = false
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
  shortDramaSoundList: VoiceRecord[] = []
  /** The user's own. */
  shortDramaCloneVoiceList: VoiceRecord[] = []
  /** How often the two have talked: it bounds the length. */
  shortDramaRoundCount: number | null = null
  shortDramaPrecheckLoading = false
  shortDramaPrecheckError = false
  shortDramaVoiceLoading = false
  shortDramaSubmitting = false
  /** The notice that something is being made. */
  showMomentGeneratingModal = false
  momentGeneratingType: 'shortDrama' | 'selfie' | 'groupPhoto' = 'shortDrama'
  /** The user's diamonds. */
  selfieDiamondBalance = 0
  /** The server is at it. */
  selfieGenerating = false
  shortDramaGenerating = false
  selectedUserPhotoId = ''

  constructor() {
    makeAutoObservable(this)
  }
}
