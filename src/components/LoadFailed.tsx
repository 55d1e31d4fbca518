import type { StyleProp, ViewStyle } from 'react-native'
import { FitStr } from '../i18n/SourceTextI18n'
import { responsiveStyles } from '../look/LayoutScale'
import { observer } from '../look/observer'
import { overScene } from '../look/overScene'
import { Palette } from '../look/Palette'
import { Res } from '../look/Res'
import type { ServerRecord } from '../services/lists/ServerRecord'
import { Text } from './basic/Text'
import { DelayedSpinner } from './DelayedSpinner'
import { EmptyView } from './EmptyView'

interface LoadFailedProps {
  factor?: number
  style?: StyleProp<ViewStyle>
  /** The cause, if it is known. */
  reason?: string
  onRetry: () => void
}

/** Placeholder of content that failed to load, with a retry button. */
export const LoadFailed = ({ factor, style, reason, onRetry }: LoadFailedProps) => (
  <EmptyView
    factor={factor}
    containerStyles={style}
    icon={Res.icon.empty_error}
    tips={<Text style={styles.words}>{reason || FitStr('加载失败，请重试')}</Text>}
    action={FitStr('重试')}
    onPress={onRetry}
  />
)

interface NoRecordProps {
  record: Pick<ServerRecord<unknown>, 'isPending' | 'isFailed' | 'reason' | 'ensureLoaded'>
  factor?: number
  /** Defaults to loading the record again; for screens that load more than that. */
  onRetry?: () => void
}

/** Placeholder of a `ServerRecord` that is loading or failed to load. */
export const NoRecord = observer(function NoRecord({
  record,
  factor,
  onRetry = record.ensureLoaded,
}: NoRecordProps) {
  if (record.isFailed) return <LoadFailed factor={factor} reason={record.reason} onRetry={onRetry} />
  return record.isPending ? <DelayedSpinner color={Palette.text} /> : null
})

const styles = responsiveStyles(() => ({
  // The chat's history lies over a scene.
  words: { color: Palette.text, ...overScene() },
}))
