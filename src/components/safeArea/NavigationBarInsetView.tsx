import type { ReactNode } from 'react'
import { useEffect, useState } from 'react'
import { AppState, Dimensions, type StyleProp, View, type ViewStyle } from 'react-native'
import { isAndroid } from '../../native/platform'
import { getAndroidNavigationBarInset } from './getAndroidNavigationBarInset'

/**
 * Ends above Android's navigation bar. Measures again when the app returns, since the user may have changed the bar in
 * the settings.
 */
export function NavigationBarInsetView({
  style,
  children,
}: {
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}) {
  const [marginBottom, setMargin] = useState(getAndroidNavigationBarInset)
  useEffect(() => {
    if (!isAndroid) return
    const measure = () => setMargin(getAndroidNavigationBarInset())
    const subscriptions = [
      Dimensions.addEventListener('change', measure),
      AppState.addEventListener('change', state => state === 'active' && measure()),
    ]
    return () => {
      for (const subscription of subscriptions) subscription.remove()
    }
  }, [])
  return <View style={[style, { marginBottom }]}>{children}</View>
}
