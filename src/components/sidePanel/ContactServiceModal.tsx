import { useEffect, useRef, useState } from 'react'
import { Image, Linking, View } from 'react-native'
import closeIcon from '../../assets/common/icon_close.png'
import { settings } from '../../config/settings'
import type { Id } from '../../core/ids'
import { LatestTask } from '../../core/LatestTask'
import { createLog } from '../../core/log'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { bottomSapce, responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { isAndroid } from '../../native/platform'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { fetchHomeNotification } from '../../services/homeNotification'
import { toast } from '../../services/Toast'
import { RemoteImage } from '../basic/RemoteImage'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { GradientButton } from '../buttons/GradientButton'
import { BaseActionSheet } from '../sheets/BaseActionSheet'

const log = createLog('ContactServiceModal')

/**
 * The user's identification in the e-mail to customer service. Only the first known field is included; an order number
 * comes with the user id.
 */
interface Writer {
  orderNo?: Id
  userId?: Id
  email?: string
  mobile?: Id
}

interface ContactServiceModalProps extends Writer {
  isVisible: boolean
  /** Fires after the sheet has closed. */
  onClose: () => void
}

export function mailToService({ orderNo, userId, email, mobile }: Writer): string {
  const body = orderNo
    ? `The user ID on the Lumeo is ${userId ?? ''}, The order ID is ${orderNo}.`
    : userId
      ? `The user ID on the Lumeo is ${userId}`
      : email
        ? `The Email on the Lumeo is ${email}`
        : mobile
          ? `The mobile on the Lumeo is ${mobile}`
          : ''
  return `mailto:${settings.customerService.join(',')}?body=${encodeURIComponent(body)}`
}

/** Shows how to reach customer service, and the QR code of the fan group if there is one. */
export const ContactServiceModal = ({ isVisible, ...sheet }: ContactServiceModalProps) =>
  isVisible ? <ContactSheet {...sheet} /> : null

/** Height of the card with its longest text, in design units. The picture leaves it this room on low screens. */
const CARD = 650

function ContactSheet({ onClose, ...writer }: Omit<ContactServiceModalProps, 'isVisible'>) {
  const sheet = useRef<BaseModalHandle>(null)
  const [imageUrl, setImageUrl] = useState('')
  useEffect(() => {
    const asking = new LatestTask()
    asking
      .run(fetchHomeNotification, notification => setImageUrl(notification.imageUrl))
      .catch(error => log.warn('the picture stays away', { error }))
    return asking.cancel
  }, [])
  const close = () => sheet.current?.hide(onClose)
  const write = async () => {
    try {
      await Linking.openURL(mailToService(writer))
    } catch (error) {
      log.warn('nothing writes mail', { error })
      if (isAndroid) toast('Failed to open Mail application')
    }
  }
  const email = settings.customerService.join(', ')
  return (
    <BaseActionSheet
      ref={sheet}
      scrollable
      scaleContent
      testID="ContactServiceModal"
      // The picture extends beyond the card, so the surface is transparent.
      surfaceStyle={styles.surface}
      onBackdropPress={close}
    >
      {({ maxHeight }) => (
        <>
          {!!imageUrl && (
            <DebounceButton
              accessibilityLabel={t('common.title.cancel')}
              style={styles.picture}
              onPress={close}
            >
              <RemoteImage
                source={{ uri: imageUrl }}
                resizeMode="contain"
                style={[styles.code, { maxHeight: Math.max(W(CARD) / 2, maxHeight - W(CARD)) }]}
              />
            </DebounceButton>
          )}
          <View style={styles.card}>
            <Text role="heading" style={styles.title}>
              {t('serviceModal.title.contact_customer_service')}
            </Text>
            <Text style={styles.text}>
              {FitStr(
                '若您有任何疑问，可随时发送邮件至客服专用邮箱 ${email} 联系我们的客服团队，我们将竭诚为您提供支持。',
                { values: { email } },
              )}
            </Text>
            <GradientButton testID="send-email" style={styles.button} onPress={write}>
              <Text style={styles.buttonTitle}>{t('serviceModal.btn.send_email')}</Text>
            </GradientButton>
            <DebounceButton
              accessibilityLabel={t('common.title.cancel')}
              style={styles.close}
              onPress={close}
            >
              <Image source={closeIcon} style={styles.cross} />
            </DebounceButton>
          </View>
        </>
      )}
    </BaseActionSheet>
  )
}

const styles = responsiveStyles(() => ({
  // The corners are the card's, so that it has lower ones, too, on a lying screen.
  surface: { borderTopLeftRadius: W(44), borderTopRightRadius: W(44), backgroundColor: 'transparent' },
  picture: { alignSelf: 'center', width: '90%', maxWidth: W(620), marginBottom: W(32) },
  code: { width: '100%', aspectRatio: 620 / 846 },
  card: {
    paddingTop: W(48),
    paddingHorizontal: W(40),
    paddingBottom: bottomSapce() + W(16),
    borderTopLeftRadius: W(44),
    borderTopRightRadius: W(44),
    backgroundColor: Palette.card,
  },
  title: { fontSize: W(36), fontWeight: '600', textAlign: 'center', color: Palette.text },
  text: { marginTop: W(28), fontSize: W(28), lineHeight: W(44), color: Palette.textQuiet },
  button: { height: W(88), marginTop: W(48), borderRadius: W(44) },
  buttonTitle: { fontSize: W(30), fontWeight: '600', color: Palette.text },
  close: { position: 'absolute', top: W(32), right: W(32) },
  cross: { width: W(28), height: W(28), tintColor: Palette.textQuiet },
}))
