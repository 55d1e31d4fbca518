import { useRetryOnReconnect } from '../../../components/useRetryOnReconnect'
import { observer } from '../../../look/observer'
import type { Creations } from '../Creations'
import { CaptureChooser } from './CaptureChooser'
import { GeneratingNotice } from './GeneratingNotice'
import { RoleSelfieSheet } from './RoleSelfieSheet'
import { ShortDramaSheet } from './ShortDramaSheet'
import { UserPhotoPicker } from './UserPhotoPicker'

export const CreationSheets = observer(function CreationSheets({ creations }: { creations: Creations }) {
  useRetryOnReconnect(creations.isUnpriced, creations.retry)
  return (
    <>
      <CaptureChooser creations={creations} />
      <RoleSelfieSheet creations={creations} />
      <UserPhotoPicker creations={creations} />
      <ShortDramaSheet creations={creations} />
      <GeneratingNotice creations={creations} />
    </>
  )
})
