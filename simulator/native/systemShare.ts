import type { SystemShareKit } from '../../src/native/systemShare'
import { shareWith } from '../phone/sharing'

export const systemShare: SystemShareKit = { share: payload => shareWith('others', payload) }
