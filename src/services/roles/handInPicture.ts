import { type TextKey, t } from '../../i18n/KeyedI18n'
import { ApiClient } from '../requests/ApiClient'
import { ImageUploadStatus } from './RoleCreateEnums'

/** What a status other than success means to people. */
export function refusalOf(status: number | undefined, key: TextKey) {
  if (status === ImageUploadStatus.SUCCESS) return
  if (status === ImageUploadStatus.VIOLATED) return new Error(t('roleCreate.toast.image_sensitive'))
  return new Error(t(key, { values: { status: status ?? '' } }))
}

export const fileName = (objectKey: string) => objectKey.slice(objectKey.lastIndexOf('/') + 1)

interface HandedIn {
  imageUrl?: string
  status?: number
  characterNo?: string
}

/** Shows the servers a picture that lies in the object storage: they say whether it may be used. */
export async function showPicture(
  filePath: string,
  details: { scene: string; characterNo?: string; toySn?: string; appearanceImageType?: number },
  api: Pick<typeof ApiClient, 'doPostRequest'> = ApiClient,
): Promise<HandedIn> {
  const { data = {} } = await api.doPostRequest<HandedIn>('/api/character/uploadSelfCharacterPicture', {
    fileName: fileName(filePath),
    filePath,
    fileType: 1,
    ...details,
  })
  return { ...data, status: data.status && Number(data.status) }
}

/** The same; throws what people are to be told when it may not. */
export async function handInPicture(
  filePath: string,
  details: Parameters<typeof showPicture>[1],
  failure: TextKey,
): Promise<HandedIn> {
  const answer = await showPicture(filePath, details)
  const refusal = refusalOf(answer.status, failure)
  if (refusal) throw refusal
  return answer
}
