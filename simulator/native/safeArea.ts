import type { SafeArea } from '../../src/native/safeArea'
import { insets } from '../phone/insets'

export const safeArea: SafeArea = { getInsets: insets }
