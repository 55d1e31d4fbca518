import { useEffect, useState } from 'react'
import { ActivityIndicator } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { DialogBox, DialogButton, DialogButtons } from '../../../components/dialogs/DialogParts'
import { ModalCard } from '../../../components/dialogs/ModalCard'
import { useDialog } from '../../../components/dialogs/useDialog'
import { SheetScroll } from '../../../components/sheets/AdaptiveSheet'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { InnerThought } from './InnerThought'

interface MomentOsModalProps {
  /** A moment's library id. */
  id: string | number
  onClose(): void
}

/** Shows the role's inner thought about a moment. */
export const MomentOsModal = observer(function MomentOsModal({ id, onClose }: MomentOsModalProps) {
  const { modal, hideThen } = useDialog()
  const [thought] = useState(() => new InnerThought(id))
  useEffect(() => thought.start(), [thought])
  const close = hideThen(onClose)
  return (
    <ModalCard
      ref={modal}
      testID="inner-os-text"
      title={t('roleMoment.os_modal.title')}
      onBackPress={close}
      onPressOutside={close}
    >
      <DialogBox style={styles.box}>
        {thought.text === undefined ? (
          <ActivityIndicator color={Palette.accent} />
        ) : (
          <SheetScroll style={styles.scroll}>
            <Text style={styles.text}>{thought.text}</Text>
          </SheetScroll>
        )}
      </DialogBox>
      <DialogButtons>
        <DialogButton kind="cancel" title={t('homeStyleSetting.toggle.off')} onPress={close} />
      </DialogButtons>
    </ModalCard>
  )
})

const styles = responsiveStyles(() => ({
  box: { minHeight: W(180), justifyContent: 'center' },
  scroll: { maxHeight: W(573) },
  text: { fontSize: W(28), lineHeight: W(44), color: Palette.dialogTitle },
}))
