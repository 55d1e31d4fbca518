import type { ChatVM } from '../../ChatVM'
import { CaptureChooser } from './CaptureChooser'
import { GeneratingNotice } from './GeneratingNotice'
import { RoleSelfieSheet } from './RoleSelfieSheet'
import { ShortDramaSheet } from './ShortDramaSheet'
import { UserPhotoPicker } from './UserPhotoPicker'

/** The choice of what to make of a moment, and over it where each is ordered. */
export const CreationSheets = ({ chat }: { chat: ChatVM }) => (
  <>
    <CaptureChooser chat={chat} />
    <RoleSelfieSheet chat={chat} />
    <UserPhotoPicker chat={chat} />
    <ShortDramaSheet chat={chat} />
    <GeneratingNotice chat={chat} />
  </>
)
