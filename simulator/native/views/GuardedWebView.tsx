import { useEffect } from 'react'
import type { GuardedWebViewProps } from '../../../src/native/views/GuardedWebView'
import { WebView } from './WebView'

/** Doesn't restrict navigation: the sandbox's pages contain no links to others. */
export const GuardedWebView = ({ onFail, ...page }: GuardedWebViewProps) => (
  <WebView
    {...page}
    allows={() => true}
    onNavigation={() => {}}
    onGone={onFail}
    renderError={() => <Fail onFail={onFail} />}
  />
)

function Fail({ onFail }: Pick<GuardedWebViewProps, 'onFail'>) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: must fire only once
  useEffect(onFail, [])
  return null
}
