import { type TextKey, t } from '../../i18n/KeyedI18n'
import { ApiClient } from '../requests/ApiClient'
import { ImageUploadStatus } from './RoleCreateEnums'

/** Returns the error to show for a status; undefined for success. */
export function refusalOf(status: number | undefined, key: TextKey) {
  if (status === ImageUploadStatus.SUCCESS) return
  if (status === ImageUploadStatus.VIOLATED) return new Error(t('roleCreate.toast.image_sensitive'))
  return new Error(t(key, { values: { status: status ?? '' } }))
}

export const fileName = (objectKey: string) => objectKey.slice(objectKey.lastIndexOf('/') + 1)

interface SubmittedPicture {
  imageUrl?: string
  status?: number
  characterNo?: string
}

/** Submits an uploaded picture, by its key in the object storage, for the content check. */
export async function submitPicture(
  filePath: string,
  details: { scene: string; characterNo?: string; toySn?: string; appearanceImageType?: number },
  api: Pick<typeof ApiClient, 'mutate'> = ApiClient,
): Promise<SubmittedPicture> {
  const { data = {} } = await api.mutate<SubmittedPicture>('/api/character/uploadSelfCharacterPicture', {
    fileName: fileName(filePath),
    filePath,
    fileType: 1,
    ...details,
  })
  return { ...data, status: data.status && Number(data.status) }
}

/** Like `submitPicture`, but throws if the picture was refused. The error's message can be shown. */
export async function submitPictureOrThrow(
  filePath: string,
  details: Parameters<typeof submitPicture>[1],
  failure: TextKey,
): Promise<SubmittedPicture> {
  const answer = await submitPicture(filePath, details)
  const refusal = refusalOf(answer.status, failure)
  if (refusal) throw refusal
  return answer
}
