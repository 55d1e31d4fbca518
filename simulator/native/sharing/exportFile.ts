import { download } from '../../phone/download'
import { addressOf } from '../files/files'

export const exportFile = async (path: string, name: string) => download(await addressOf(path), name)
