import { type ReactNode, type Ref, useImperativeHandle, useRef } from 'react'
import { Keyboard, StyleSheet, View } from 'react-native'
import { W } from '../../look/LayoutScale'
import { responsiveStyles } from '../../look/responsiveStyles'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { KeyboardSpacer } from '../keyboard/KeyboardSpacer'
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight'
import { BaseActionSheet } from './BaseActionSheet'
import { SheetHandle } from './SheetHandle'

interface WritingSheetProps {
  ref?: Ref<BaseModalHandle>
  /** What was written is on its way: the sheet stays. */
  isBusy?: boolean
  /** It has left. */
  onClose(): void
  children: ReactNode
  testID: string
}

/** A sheet with a text to write, which stands above the keyboard. */
export function WritingSheet({ ref, isBusy = false, onClose, children, testID }: WritingSheetProps) {
  const sheet = useRef<BaseModalHandle>(null)
  const keyboardHeight = useKeyboardHeight()
  useImperativeHandle(ref, () => ({ hide: after => sheet.current?.hide(after) }))
  return (
    <BaseActionSheet
      ref={sheet}
      safeArea={!keyboardHeight}
      scrollable
      scaleContent
      keyboardHeight={keyboardHeight}
      testID={testID}
      onBackdropPress={() => {
        if (isBusy) return
        Keyboard.dismiss()
        sheet.current?.hide(onClose)
      }}
    >
      {({ landscape }) => (
        <View style={styles.content}>
          <SheetHandle />
          {children}
          {!landscape && <KeyboardSpacer height={keyboardHeight} />}
        </View>
      )}
    </BaseActionSheet>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({ content: { paddingHorizontal: W(42), paddingBottom: W(24), rowGap: W(24) } }),
)
