import { ApiClient } from '../../../services/requests/ApiClient'
import type { QuickRecord } from '../../../services/roles/form/answers'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'

/** The server's draft of a role in quick mode. */
export interface QuickDraft {
  characterNo?: string
  /** Object key and address of the portrait. */
  originDialogueClothingImage?: string
  originDialogueClothingImageUrl?: string
  /** The outfit generated from the portrait. */
  clothNo?: string
  hasQuickDraft?: boolean
  /** 0 expert, 1 quick. */
  createMode?: number
  quickMode?: Partial<QuickRecord>
}

export async function queryQuickDraft(characterNo: string): Promise<QuickDraft> {
  const size = ImageUrlUtil.getCompressParams(320)
  const { data } = await ApiClient.query<QuickDraft>('/api/character/queryQuickCharacterDraft', {
    preImageSize: size,
    dialogueImageSize: size,
    characterNo,
  })
  return data ?? {}
}
