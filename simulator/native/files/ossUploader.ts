import type { OssUploader } from '../../../src/native/files/ossUploader'
import { files } from './files'

/** Uploads to the sandbox's storage. */
export const uploadToOss: OssUploader = ({ endpoint, securityToken }, items) =>
  Promise.all(
    items.map(async ({ filePath, objectKey }) => {
      const headers = { 'x-oss-security-token': securityToken }
      const { status } = await files.upload(filePath, `${endpoint}/storage/${objectKey}`, { headers })
      return { objectKey, result: status === 200 ? '1' : '0' }
    }),
  )
