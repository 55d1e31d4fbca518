import { useRef, useState } from 'react'
import { Text } from '../../../components/basic/Text'
import type { TextInput } from '../../../components/basic/TextInput'
import { DialogButton, DialogMessage } from '../../../components/dialogs/DialogParts'
import { ModalCard } from '../../../components/dialogs/ModalCard'
import { useDialog } from '../../../components/dialogs/useDialog'
import { FramedInput } from '../../../components/inputs/FramedInput'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { IdentifyVM } from '../identify/IdentifyVM'

interface IdentifyModalProps {
  /** Called when the dialog closes, verified or not. */
  onClose: () => void
}

/** Real-name verification as a dialog over another page. */
export const IdentifyModal = observer(function IdentifyModal({ onClose }: IdentifyModalProps) {
  const { modal, hideThen } = useDialog()
  const [vm] = useState(() => new IdentifyVM(hideThen(onClose), 'identifyModal'))
  const number = useRef<TextInput>(null)
  const skip = hideThen(onClose)
  return (
    <ModalCard
      ref={modal}
      testID="IdentifyModal"
      title={t('identitySelect.alert.realname_title')}
      width={670}
      hasField
      onBackPress={skip}
    >
      <DialogMessage
        text={t('identifyModal.text.the_real_name_authentication_information')}
        style={styles.notice}
      />
      <Text style={styles.label}>{t('identifyModal.text.real_name')}</Text>
      <FramedInput
        testID="id-name"
        style={styles.field}
        accessibilityLabel={t('identifyModal.text.real_name')}
        placeholder={t('identifyModal.placeholder.please_fill_in_your_real')}
        returnKeyType="next"
        submitBehavior="submit"
        value={vm.idName}
        onChangeText={vm.onIdNameChange}
        onSubmitEditing={() => number.current?.focus()}
      />
      <Text style={styles.label}>{t('identifyModal.text.id_number')}</Text>
      <FramedInput
        ref={number}
        testID="id-number"
        style={styles.field}
        accessibilityLabel={t('identifyModal.text.id_number')}
        placeholder={t('identifyModal.placeholder.please_fill_in_the_id')}
        autoCapitalize="characters"
        returnKeyType="done"
        value={vm.idNumber}
        onChangeText={vm.onIdNumberChange}
      />
      <DialogButton
        title={t('identitySelect.btn.confirm')}
        disabled={!vm.isSubmitEnable}
        isBusy={vm.isSubmitting}
        style={styles.button}
        onPress={() => background(vm.onSave(), 'prove who the user is')}
      />
      <DialogButton
        kind="cancel"
        title={t('square.identify_alert.btn.cancel')}
        style={[styles.button, styles.skip]}
        titleStyle={styles.quiet}
        onPress={skip}
      />
    </ModalCard>
  )
})

const styles = responsiveStyles(() => ({
  notice: { marginTop: W(16), fontSize: W(24), lineHeight: W(36), color: Palette.inkQuiet },
  label: {
    alignSelf: 'stretch',
    marginTop: W(24),
    marginBottom: W(12),
    fontSize: W(24),
    lineHeight: W(34),
    color: Palette.dialogTitle,
  },
  field: { alignSelf: 'stretch', height: W(88) },
  // Stacked buttons, as high as those that stand side by side in other dialogs.
  button: { alignSelf: 'stretch', flexGrow: 0, flexShrink: 0, flexBasis: W(88), marginTop: W(32) },
  skip: { marginTop: W(12), borderWidth: 0 },
  quiet: { color: Palette.inkQuiet },
}))
