import { type HostComponent, requireNativeComponent, UIManager } from 'react-native'

/** Returns a view of the host; undefined on an older host without it, where rendering it would throw. */
export const hostView = <Props extends object>(name: string): HostComponent<Props> | undefined =>
  UIManager.hasViewManagerConfig(name) ? requireNativeComponent<Props>(name) : undefined
