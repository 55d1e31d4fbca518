import { observer as observed } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { getLayoutScaleWidth } from './LayoutScale'

/**
 * Renders a component again when observable values that it has read change, and when the layout scale does: plain
 * components in it then follow, too.
 */
export function observer<Props extends object>(
  component: (props: Props) => ReactNode,
): (props: Props) => ReactNode {
  const follow = (props: Props) => {
    getLayoutScaleWidth()
    return component(props)
  }
  follow.displayName = component.name
  return observed(follow)
}
