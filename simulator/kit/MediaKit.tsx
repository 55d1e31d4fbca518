/*
 * Shows the full-screen media preview, the share sheet and the video length slider with sample
 * files from the simulator's own origin. The preview and the sheet are opened through `Openables`,
 * so they exist only while chosen, and the slider gets its state from a small wrapper.
 */
import { useState } from 'react'
import { View } from 'react-native'
import type { MediaItem } from '../../src/components/media/MediaItem'
import { MediaPreview } from '../../src/components/media/MediaPreview'
import { ShareActionSheet } from '../../src/components/media/ShareActionSheet'
import { VideoTierSlider } from '../../src/components/media/VideoTierSlider'
import { Example, report } from './Example'
import { OnKitScreen, Openables } from './Openables'

/**
 * Builds an absolute address from the page's origin, so the samples follow the host and port that
 * serve the page.
 */
const media = (file: string) => `${location.origin}/media/${file}`

/**
 * The items differ in type and in which optional fields they carry, so paging through them shows
 * the preview with different actions. The third has `libraryId` 3, the number that
 * `redoGeneratingLibraryIds` names below as the string '3'.
 */
const medias: MediaItem[] = [
  { supportType: 'image', uri: media('fox/photo.webp'), momentId: 1, canRedo: true, canDelete: true },
  { supportType: 'video', uri: media('robot/photo.webp'), uploadUri: media('robot/cut-scene.mp4') },
  { supportType: 'image', uri: media('owl/outfit-1/portrait.webp'), libraryId: 3, canRedo: true },
  { supportType: 'image', uri: media('nobody.webp') },
]

/**
 * Each slider keeps its own seconds, so moving the dark one leaves the light one at 15.
 */
function Length({ theme }: { theme: 'dark' | 'light' }) {
  const [seconds, setSeconds] = useState(15)
  return <VideoTierSlider value={seconds} theme={theme} onChange={setSeconds} />
}

export const MediaKit = () => (
  <OnKitScreen>
    <Example name="MediaPreview, ShareActionSheet">
      <Openables
        things={{
          // Only `onBack` closes the preview; the other callbacks just report and leave it open.
          MediaPreview: close => (
            <MediaPreview
              show
              medias={medias}
              onBack={close('closed')}
              onDeleteMedia={() => report('delete')}
              onRedoMedia={() => report('redo')}
              onGenerateVideo={() => report('generate')}
              onFullScreenPress={() => report('full screen')}
              redoGeneratingLibraryIds={['3']}
            />
          ),
          // `close(action)` returns a handler that has to be called at once, so choosing an action
          // reports it and closes the sheet.
          ShareActionSheet: close => (
            <ShareActionSheet
              isRedoing
              actions={['wechatFriend', 'wechatMoment', 'qqFriend', 'save', 'system', 'redo', 'delete']}
              onPress={action => close(action)()}
              onCancel={close('cancelled')}
            />
          ),
        }}
      />
    </Example>
    <Example name="VideoTierSlider">
      <Length theme="dark" />
      <View style={{ padding: 16, marginTop: 16, borderRadius: 12, backgroundColor: '#F6DDE9' }}>
        <Length theme="light" />
      </View>
    </Example>
  </OnKitScreen>
)
