import { useEffect } from 'react'
import { Image } from 'react-native'
import camera from '../../../assets/chat/capture_camera.png'
import { Text } from '../../../components/basic/Text'
import {
  CloseBelow,
  DialogBox,
  DialogButton,
  DialogButtons,
  DialogMessage,
} from '../../../components/dialogs/DialogParts'
import { ModalCard } from '../../../components/dialogs/ModalCard'
import { useDialog } from '../../../components/dialogs/useDialog'
import { NO_FIGURE } from '../../../components/lists/noFigure'
import { VideoTierSlider } from '../../../components/media/VideoTierSlider'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { Wallet } from '../../../services/diamonds/Wallet'
import type { MomentUpgrade } from './MomentUpgrade'

/** Shows the price of pictures or a film for a moment, and asks for confirmation. */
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
    <ModalCard
      ref={modal}
      testID="MomentGenerateConfirm"
      title={title}
      icon={
        <>
          <LinearGradient colors={GLOW} style={styles.glow} />
          <Image source={camera} resizeMode="contain" style={styles.camera} />
        </>
      }
      footer={<CloseBelow onPress={close} />}
      backdropColor={alpha(Palette.dark, 0.62)}
      style={styles.card}
      onBackPress={close}
    >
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
        {t('home.moment_generate.diamond_balance', { values: { diamondCount: Wallet.balance ?? NO_FIGURE } })}
      </Text>
    </ModalCard>
  )
})

const GLOW = ['#D9CEFF', '#D9CEFF00']

const styles = responsiveStyles(() => ({
  card: { overflow: 'hidden' },
  glow: { position: 'absolute', left: 0, right: 0, top: 0, height: W(240) },
  camera: { width: W(150), height: W(132), marginBottom: W(20) },
  message: { marginTop: W(24) },
  price: { fontSize: W(36), fontWeight: '700', color: Palette.accent },
  slider: { alignSelf: 'stretch' },
  balance: { marginTop: W(20), fontSize: W(24), lineHeight: W(34), color: Palette.inkQuiet },
}))
