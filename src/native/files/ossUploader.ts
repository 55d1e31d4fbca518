import { NativeModules } from 'react-native'
import { tooOld } from '../host/tooOld'

export interface OssCredentials {
  accessKeyId: string
  accessKeySecret: string
  endpoint: string
  securityToken: string
  bucketName: string
}

interface OssItem {
  filePath: string
  objectKey: string
}

/** Uploads files to the object storage in China, by the host. `result` is "1" for a stored file. */
export type OssUploader = (
  credentials: OssCredentials,
  items: OssItem[],
) => Promise<{ objectKey: string; result: string }[]>

export const uploadToOss: OssUploader = (
  { accessKeyId, accessKeySecret, endpoint, securityToken, bucketName },
  items,
) =>
  (NativeModules.OssUploadHelperModule?.aliOSSupLoad ?? tooOld)(
    accessKeyId,
    accessKeySecret,
    endpoint,
    securityToken,
    bucketName,
    items,
  )
