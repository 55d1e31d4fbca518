import { Component, type ReactNode } from 'react'
import { createLog } from '../../core/log'

const log = createLog('ErrorBoundary')

interface BoundaryProps {
  /** Name of the screen, for the log. */
  screen: string
  children: ReactNode
  /** Rendered in place of children that have failed; nothing if absent. */
  failure?(retry: () => void): ReactNode
  onFailure?(): void
}

/** Error boundary: children that can't be rendered don't affect the rest of the screen. */
export class ErrorBoundary extends Component<BoundaryProps, { hasFailed: boolean }> {
  override state = { hasFailed: false }

  static getDerivedStateFromError = () => ({ hasFailed: true })

  override componentDidCatch(error: unknown) {
    log.fault('a part of a screen could not be drawn', { screen: this.props.screen, error })
    this.props.onFailure?.()
  }

  override render() {
    const { children, failure } = this.props
    return this.state.hasFailed ? failure?.(() => this.setState({ hasFailed: false })) : children
  }
}
