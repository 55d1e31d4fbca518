import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { hasNavigationKeys } from '../../../components/safeArea/hasNavigationKeys'
import { useAndroidInsets } from '../../../components/safeArea/useAndroidInsets'

const roomForKeys = (inset = 0) => (hasNavigationKeys(inset) ? inset : 0)

/** Ends beside Android's navigation keys: an unfolded phone in landscape has them at its side. */
export function BesideKeys({ children }: { children: ReactNode }) {
  const { insets, watch } = useAndroidInsets()
  return (
    <>
      {watch}
      <View style={[styles.layer, { left: roomForKeys(insets?.left), right: roomForKeys(insets?.right) }]}>
        {children}
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', top: 0, bottom: 0, pointerEvents: 'box-none' },
})
