import { Component, type ReactNode } from 'react'
import { createLog } from '../../core/log'

const log = createLog('Boundary')

interface BoundaryProps {
  /** The screen on which this stands. */
  screen: string
  children: ReactNode
  /** Drawn in place of what failed; nothing when absent. */
  failure?(retry: () => void): ReactNode
}

/** An error boundary: what can't be drawn takes nothing else with it. */
export class Boundary extends Component<BoundaryProps, { hasFailed: boolean }> {
  override state = { hasFailed: false }

  static getDerivedStateFromError = () => ({ hasFailed: true })

  override componentDidCatch(error: unknown) {
    log.error('a part of a screen could not be drawn', { screen: this.props.screen, error })
  }

  override render() {
    const { children, failure } = this.props
    return this.state.hasFailed ? failure?.(() => this.setState({ hasFailed: false })) : children
  }
}
