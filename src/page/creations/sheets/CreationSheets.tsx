import type { Creations } from '../Creations'
import { CaptureChooser } from './CaptureChooser'
import { GeneratingNotice } from './GeneratingNotice'
import { RoleSelfieSheet } from './RoleSelfieSheet'
import { ShortDramaSheet } from './ShortDramaSheet'
import { UserPhotoPicker } from './UserPhotoPicker'

/** The choice of what to make of a moment, and where each is ordered. */
export const CreationSheets = ({ creations }: { creations: Creations }) => (
  <>
    <CaptureChooser creations={creations} />
    <RoleSelfieSheet creations={creations} />
    <UserPhotoPicker creations={creations} />
    <ShortDramaSheet creations={creations} />
    <GeneratingNotice creations={creations} />
  </>
)
