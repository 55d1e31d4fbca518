import type { Creations } from '../Creations'
import { CaptureChooser } from './CaptureChooser'
import { GeneratingNotice } from './GeneratingNotice'
import { RoleSelfieSheet } from './RoleSelfieSheet'
import { ShortDramaSheet } from './ShortDramaSheet'
import { UserPhotoPicker } from './UserPhotoPicker'

export const CreationSheets = ({ creations }: { creations: Creations }) => (
  <>
    <CaptureChooser creations={creations} />
    <RoleSelfieSheet creations={creations} />
    <UserPhotoPicker creations={creations} />
    <ShortDramaSheet creations={creations} />
    <GeneratingNotice creations={creations} />
  </>
)
