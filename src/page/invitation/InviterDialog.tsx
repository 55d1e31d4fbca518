import { useState } from 'react'
import { Text } from '../../components/basic/Text'
import { TextInput } from '../../components/basic/TextInput'
import { DialogButton, DialogButtons } from '../../components/dialogs/DialogParts'
import { ModalCard } from '../../components/dialogs/ModalCard'
import { useDialog } from '../../components/dialogs/useDialog'
import { useTypedText } from '../../components/inputs/useTypedText'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { Palette } from '../../look/Palette'
import { toast } from '../../services/Toast'
import type { InvitationVM } from './InvitationVM'

interface InviterDialogProps {
  vm: InvitationVM
  onClose: () => void
}

/** Dialog for the invite code of the person who invited the user. */
export const InviterDialog = observer(function InviterDialog({ vm, onClose }: InviterDialogProps) {
  const { modal, hideThen } = useDialog()
  const [code, setCode] = useState('')
  const field = useTypedText(code, text => {
    vm.clearBindingError()
    setCode(text.toUpperCase())
  })
  const cancel = () => vm.binding || hideThen(onClose)()
  const confirm = async () => {
    if (!(await vm.bindInviter(code))) return
    hideThen(onClose)()
    toast('绑定成功')
  }
  return (
    <ModalCard
      ref={modal}
      testID="InviterDialog"
      title={FitStr('输入对方邀请码')}
      hasField
      onBackPress={cancel}
    >
      <TextInput
        testID="inviter-code"
        autoFocus
        {...field}
        maxLength={32}
        autoCorrect={false}
        autoCapitalize="characters"
        editable={!vm.binding}
        returnKeyType="done"
        accessibilityLabel={FitStr('输入对方邀请码')}
        placeholder={FitStr('请输入8位邀请码')}
        placeholderTextColor={HINT}
        style={[styles.input, !code && styles.empty]}
        onSubmitEditing={() => void confirm()}
      />
      {!!vm.bindingError && (
        <Text role="alert" style={[styles.words, styles.error]}>
          {vm.bindingError}
        </Text>
      )}
      <Text style={styles.words}>{FitStr('每个账号仅可绑定一次，绑定成功后双方按活动规则获得奖励。')}</Text>
      <DialogButtons>
        <DialogButton kind="cancel" title={FitStr('取消')} disabled={vm.binding} onPress={cancel} />
        <DialogButton
          title={FitStr('确认')}
          isBusy={vm.binding}
          disabled={vm.busy || !code.trim()}
          onPress={() => void confirm()}
        />
      </DialogButtons>
    </ModalCard>
  )
})

const HINT = '#70748A'
const INPUT = '#F3F1FA'
const ERROR = '#D40000'

const styles = responsiveStyles(() => ({
  input: {
    alignSelf: 'stretch',
    height: W(88),
    marginTop: W(28),
    paddingHorizontal: W(24),
    borderRadius: W(20),
    fontSize: W(30),
    letterSpacing: 2,
    textAlign: 'center',
    color: Palette.ink,
    backgroundColor: INPUT,
  },
  // Without the code's letter spacing the placeholder fits.
  empty: { letterSpacing: 0, fontSize: W(26) },
  words: {
    marginTop: W(16),
    fontSize: W(24),
    lineHeight: W(36),
    textAlign: 'center',
    color: Palette.inkQuiet,
  },
  error: { color: ERROR },
}))
