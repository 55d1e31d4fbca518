import { type ReactNode, type Ref, useImperativeHandle, useRef } from 'react'
import { Keyboard, View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { safeArea } from '../../native/safeArea'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { CloseButton } from '../buttons/CloseButton'
import { KeyboardSpacer } from '../keyboard/KeyboardSpacer'
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight'
import { BaseActionSheet } from './BaseActionSheet'
import { SheetHandle } from './SheetHandle'

interface WritingSheetProps {
  ref?: Ref<BaseModalHandle>
  /** Keeps the sheet open while its text is being sent. */
  isBusy?: boolean
  /** Fires after the sheet has closed. */
  onClose(): void
  children: ReactNode
  testID: string
}

/** A sheet with a text input, placed above the keyboard. */
export function WritingSheet({ ref, isBusy = false, onClose, children, testID }: WritingSheetProps) {
  const sheet = useRef<BaseModalHandle>(null)
  const keyboardHeight = useKeyboardHeight()
  useImperativeHandle(ref, () => ({ hide: after => sheet.current?.hide(after) }))
  const close = () => {
    if (isBusy) return
    Keyboard.dismiss()
    sheet.current?.hide(onClose)
  }
  return (
    <BaseActionSheet
      ref={sheet}
      scrollable
      scaleContent
      keyboardHeight={keyboardHeight}
      testID={testID}
      onBackdropPress={close}
    >
      {({ landscape }) => (
        <View style={styles.content}>
          <SheetHandle />
          {children}
          <CloseButton
            testID="sheet-close"
            disabled={isBusy}
            hitSlop={10}
            style={styles.close}
            crossStyle={styles.cross}
            onPress={close}
          />
          {!landscape && <KeyboardSpacer height={keyboardHeight || safeArea.getInsets().bottom} />}
        </View>
      )}
    </BaseActionSheet>
  )
}

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42), paddingBottom: W(24), rowGap: W(24) },
  close: { position: 'absolute', right: W(42), top: W(50), padding: W(4) },
  cross: { width: W(36), height: W(36), tintColor: Palette.textQuiet },
}))
