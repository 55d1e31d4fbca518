import { FitStr } from '../i18n/SourceTextI18n'
import { Res } from '../look/Res'
import { EmptyView } from './EmptyView'

/** What should be here couldn't be had: the way to ask again. */
export const LoadFailed = ({ factor, onRetry }: { factor: number; onRetry: () => void }) => (
  <EmptyView
    factor={factor}
    icon={Res.icon.empty_error}
    tips={FitStr('加载失败，请重试')}
    action={FitStr('重试')}
    onPress={onRetry}
  />
)
