import { vi } from 'vitest'
import { files } from '../../../native/files/files'
import { UploadService } from '../../../services/uploads/UploadService'
import type { ChatVM } from '../ChatVM'
import type { SilentServer } from './SilentServer'

export const PHOTO = `${files.caches}/photo.jpg`

/** Selects a photo, whose upload succeeds. */
export async function choosePhoto(chat: ChatVM, server: SilentServer, { width = 640 } = {}) {
  await files.write(PHOTO, 'picture')
  vi.spyOn(UploadService, 'aliOSSupLoadAuto').mockResolvedValue([
    { objectKey: 'badge/photo.jpg', result: '1', host: '' },
  ])
  server.answers.understandImage = () => ({ imageText: 'a lantern' })
  await chat.photoTurn.uploadSelectedChatPhoto({ path: PHOTO, width, height: 640 })
}
