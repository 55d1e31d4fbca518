import { observer } from 'mobx-react-lite'
import type { StyleProp, ViewStyle } from 'react-native'
import { FitStr } from '../i18n/SourceTextI18n'
import { Palette } from '../look/Palette'
import { Res } from '../look/Res'
import type { ServerRecord } from '../services/lists/ServerRecord'
import { EmptyView } from './EmptyView'
import { LateSpinner } from './LateSpinner'

interface LoadFailedProps {
  factor?: number
  style?: StyleProp<ViewStyle>
  /** Why, if it's known. */
  reason?: string
  onRetry: () => void
}

/** What should be here couldn't be had: the way to ask again. */
export const LoadFailed = ({ factor, style, reason, onRetry }: LoadFailedProps) => (
  <EmptyView
    factor={factor}
    containerStyles={style}
    icon={Res.icon.empty_error}
    tips={reason || FitStr('加载失败，请重试')}
    action={FitStr('重试')}
    onPress={onRetry}
  />
)

interface NoRecordProps {
  record: Pick<ServerRecord<unknown>, 'isUnknown' | 'isFailed' | 'reason' | 'load'>
  factor?: number
  /** Where more than the record is asked for. */
  onRetry?: () => void
}

/** What stands in the place of a `ServerRecord` as long as it isn't there. */
export const NoRecord = observer(function NoRecord({ record, factor, onRetry = record.load }: NoRecordProps) {
  if (record.isFailed) return <LoadFailed factor={factor} reason={record.reason} onRetry={onRetry} />
  return record.isUnknown ? <LateSpinner color={Palette.text} /> : null
})
