import { type StyleProp, UIManager, type ViewStyle } from 'react-native'
import { filePath } from '../files/fileAddress'
import { hostView } from '../host/hostView'
import { isAndroid } from '../platform'

export interface VideoFacts {
  /** In seconds. */
  duration: number
  width: number
  height: number
}

export interface LocalVideoProps {
  /** A local file. */
  source: string
  style?: StyleProp<ViewStyle>
  resizeMode?: 'contain' | 'cover'
  muted?: boolean
  paused?: boolean
  repeat?: boolean
  onLoad?(video: VideoFacts): void
  /** Called when the first frame is on screen, if `supportsFirstFrame`. */
  onFirstFrame?(): void
  onError?(): void
}

interface NativeProps extends Omit<LocalVideoProps, 'source' | 'onLoad'> {
  src: string
  accessibilityIgnoresInvertColors: boolean
  renderEnabled?: boolean
  onLoad?(event: { nativeEvent: VideoFacts }): void
}

const NAME = 'LocalVideoView'
const Native = hostView<NativeProps>(NAME)

/** False on an older host, where `LocalVideo` renders nothing. */
export const hasLocalVideo = Native !== undefined

let isSupported: boolean | undefined

export function supportsFirstFrame(): boolean {
  const config = UIManager.getViewManagerConfig?.(NAME) as
    | { Constants?: { supportsFirstFrame?: boolean } }
    | undefined
  isSupported ??= config?.Constants?.supportsFirstFrame === true
  return isSupported
}

export const LocalVideo = ({
  source,
  resizeMode = 'contain',
  muted = false,
  paused = false,
  repeat = false,
  onLoad,
  onFirstFrame,
  onError,
  style,
}: LocalVideoProps) =>
  Native && (
    <Native
      src={filePath(source)}
      accessibilityIgnoresInvertColors
      style={style}
      resizeMode={resizeMode}
      muted={muted}
      paused={paused}
      repeat={repeat}
      // Only Android's view has this property.
      renderEnabled={isAndroid || undefined}
      onLoad={event => onLoad?.(event.nativeEvent)}
      onFirstFrame={() => onFirstFrame?.()}
      onError={() => onError?.()}
    />
  )
