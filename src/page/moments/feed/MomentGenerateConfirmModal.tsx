import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import { StyleSheet } from 'react-native'
import { Text } from '../../../components/basic/Text'
import {
  DialogBox,
  DialogButton,
  DialogButtons,
  DialogClose,
  DialogMessage,
} from '../../../components/dialogs/DialogParts'
import { ModalCard } from '../../../components/dialogs/ModalCard'
import { useDialog } from '../../../components/dialogs/useDialog'
import { VideoTierSlider } from '../../../components/media/VideoTierSlider'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { Wallet } from '../../../services/diamonds/Wallet'
import type { MomentUpgrade } from './MomentUpgrade'

/** Says what pictures or a film for a moment cost, and asks whether they are wanted. */
export const MomentGenerateConfirmModal = observer(function MomentGenerateConfirmModal({
  upgrade,
}: {
  upgrade: MomentUpgrade
}) {
  const { modal, hideThen } = useDialog()
  useEffect(Wallet.refresh, [])
  const { tier, title, message, hasLength } = upgrade
  const close = hideThen(upgrade.close)
  return (
    <ModalCard ref={modal} testID="MomentGenerateConfirm" title={title} onBackPress={close}>
      <DialogClose onPress={close} />
      <DialogMessage text={message} pattern={/\d+(\.\d+)?/} marked={styles.price} style={styles.message} />
      {hasLength && (
        <DialogBox>
          <VideoTierSlider
            theme="light"
            value={tier.seconds}
            disabled={!tier.ready}
            onChange={tier.select}
            style={styles.slider}
          />
        </DialogBox>
      )}
      <DialogButtons>
        <DialogButton
          title={t('home.moment_generate.btn.generate_now')}
          onPress={hideThen(() => void upgrade.confirm())}
        />
      </DialogButtons>
      <Text style={styles.balance}>
        {t('home.moment_generate.diamond_balance', { values: { diamondCount: Wallet.diamonds } })}
      </Text>
    </ModalCard>
  )
})

const styles = responsiveStyles(() =>
  StyleSheet.create({
    message: { marginTop: W(24) },
    price: { fontSize: W(36), fontWeight: '700', color: Palette.accent },
    slider: { alignSelf: 'stretch' },
    balance: { marginTop: W(20), fontSize: W(24), lineHeight: W(34), color: Palette.inkQuiet },
  }),
)
