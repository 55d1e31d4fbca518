import { useEffect, useRef, useState } from 'react'
import { Keyboard } from 'react-native'
import { Scope } from '../../core/Scope'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import type { TextInput } from '../basic/TextInput'
import { CountedTextInput } from '../inputs/CountedTextInput'
import { DialogBox, DialogButton, DialogButtons } from './DialogParts'
import { ModalCard } from './ModalCard'
import { useDialog } from './useDialog'

interface EditNameModalProps {
  /** A new value replaces what was typed. */
  name?: string
  title?: string
  tips?: string
  placeholder?: string
  /** Longest name that can be confirmed; 0 for the default. */
  length?: number
  autoFocus?: boolean
  /** Receives the name untrimmed. */
  onConfirm?: (name: string) => void
  onClose?: () => void
}

const USUAL_LENGTH = 15
/** Milliseconds: a keyboard that opens during the card's animation makes both stutter. */
const FOCUS_DELAY = 300

/** Asks for a name. Callbacks run after the dialog has closed; the owner removes it then. */
export function EditNameModal({
  name = '',
  title = t('editNameModal.title.nickname'),
  tips = t('editNameModal.text.nickname_can_be_up_to'),
  placeholder,
  length = 0,
  autoFocus = false,
  onConfirm,
  onClose,
}: EditNameModalProps) {
  const { modal, hideThen } = useDialog()
  const input = useRef<TextInput>(null)
  const [text, setText] = useState(name)
  useEffect(() => setText(name), [name])
  useEffect(() => {
    if (!autoFocus) return
    const scope = new Scope()
    scope.after(FOCUS_DELAY, () => input.current?.focus())
    return scope.end
  }, [autoFocus])

  const close = hideThen(onClose)
  const limit = length || USUAL_LENGTH
  const isFitting = text.length > 0 && text.length <= limit
  return (
    <ModalCard
      ref={modal}
      testID="EditNameModal"
      title={title}
      width={650}
      backdropColor={Palette.backdrop}
      hasField
      onBackPress={close}
    >
      <DialogBox>
        <Text style={styles.tips}>{tips}</Text>
        <CountedTextInput
          inputRef={input}
          value={text}
          accessibilityLabel={title}
          placeholder={placeholder || undefined}
          maxLength={limit}
          onChangeText={setText}
        />
      </DialogBox>
      <DialogButtons>
        <DialogButton
          kind="cancel"
          title={t('common.title.cancel')}
          onPress={() => {
            Keyboard.dismiss()
            close()
          }}
        />
        <DialogButton
          title={t('identitySelect.btn.confirm')}
          disabled={!isFitting}
          onPress={hideThen(() => onConfirm?.(text))}
        />
      </DialogButtons>
    </ModalCard>
  )
}

const styles = responsiveStyles(() => ({
  tips: { marginBottom: W(20), fontSize: W(26), lineHeight: W(39), color: Palette.dialogText },
}))
