import { useState } from 'react'
import { PillButton } from '../../src/components/buttons/PillButton'
import { CachedPreviewVideo } from '../../src/components/segments/CachedPreviewVideo'
import { Example, report, styles } from './Example'

const media = (file: string) => `${location.origin}/media/${file}`
const SIZE = { width: 170, height: 220 }

const scene = [1, 2, 3].map(index => ({
  url: media(`owl/cut-scene-${index}.mp4`),
  role: index < 3 ? 'idle' : 'disturb',
  index,
}))

/**
 * A page of the media preview that can be shown and hidden. A broken one starts hidden, because it reports an error
 * when shown.
 */
function Item({
  isBroken = false,
  ...props
}: Omit<Parameters<typeof CachedPreviewVideo>[0], 'isActive'> & { isBroken?: boolean }) {
  const [isActive, setActive] = useState(!isBroken)
  return (
    <>
      <CachedPreviewVideo
        {...SIZE}
        {...props}
        isActive={isActive}
        onCached={(_address, path) => report(path ? 'video kept' : 'video deleted')}
        onLongPress={() => report('long press')}
      />
      <PillButton title={isActive ? 'Leave' : 'Look'} onPress={() => setActive(!isActive)} />
    </>
  )
}

export const VideosKit = () => (
  <>
    <Example name="CachedPreviewVideo, one clip" style={styles.row}>
      <Item uri={media('robot/cut-scene.mp4')} coverUri={media('robot/photo.webp')} />
    </Example>
    <Example name="CachedPreviewVideo, a loop of several" style={styles.row}>
      <Item uri={scene[0]!.url} videos={scene} coverUri={media('cat/cut-scene.webp')} />
    </Example>
    <Example name="CachedPreviewVideo, missing" style={styles.row}>
      <Item isBroken uri={media('nobody.mp4')} coverUri={media('cat/cut-scene.webp')} />
    </Example>
    <Example name="CachedPreviewVideo, not a video" style={styles.row}>
      <Item isBroken uri={media('cat/cut-scene.webp')} coverUri={media('cat/cut-scene.webp')} />
    </Example>
  </>
)
