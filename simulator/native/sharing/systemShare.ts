import type { SystemShareKit } from '../../../src/native/sharing/systemShare'
import { shareWith } from '../../phone/sharing'

export const systemShare: SystemShareKit = { share: payload => shareWith('others', payload) }
