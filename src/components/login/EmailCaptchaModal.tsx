import { useEffect, useState } from 'react'
import { ActivityIndicator, Keyboard, StyleSheet, View } from 'react-native'
import { clamp } from '../../core/clamp'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { Palette } from '../../look/Palette'
import { isAndroid } from '../../native/platform'
import { GuardedWebView } from '../../native/views/GuardedWebView'
import type { PageMessage } from '../../native/views/WebView'
import { BaseModal } from '../../navigation/BaseModal'
import { type CaptchaChallenge, type EmailCaptcha, readMessage } from '../../services/signIn/EmailCaptcha'
import { Announcement } from '../Announcement'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { Badge } from './FlowParts'
import { LoginIcon } from './LoginIcon'
import { colors, S } from './loginLook'

/** Makes the page report its height, now and whenever it changes. */
const LAYOUT_SCRIPT = `(() => {
  const main = document.querySelector('main')
  const bridge = window.ReactNativeWebView
  if (!main || !bridge) return
  const requestId = new URLSearchParams(location.search).get('requestId')
  const tell = () => bridge.postMessage(JSON.stringify({
    type: 'sorvik-email-captcha-layout', requestId, height: Math.ceil(main.getBoundingClientRect().height + 16),
  }))
  tell()
  addEventListener('resize', tell)
  if (window.ResizeObserver) new ResizeObserver(tell).observe(main)
})()`

const FIRST_HEIGHT = 128

/** Returns the height that a message reports, limited to the card's range; undefined for other messages. */
function toldHeight(message: PageMessage, challenge: CaptchaChallenge): number | undefined {
  const height = readMessage(message, challenge, 'sorvik-email-captcha-layout', 1024)?.height
  const isSensible = typeof height === 'number' && height >= 80 && height <= 600
  return isSensible ? clamp(Math.ceil(height), 112, 320) : undefined
}

/** Shows the server's captcha page while there is a challenge. */
export const EmailCaptchaModal = observer(function EmailCaptchaModal({
  challenge: captcha,
}: {
  challenge: EmailCaptcha
}) {
  const { snapshot } = captcha
  return snapshot && <CaptchaCard key={snapshot.requestId} captcha={captcha} challenge={snapshot} />
})

function CaptchaCard({ captcha, challenge }: { captcha: EmailCaptcha; challenge: CaptchaChallenge }) {
  const [height, setHeight] = useState(FIRST_HEIGHT)
  const [isLoading, setLoading] = useState(true)
  useEffect(() => Keyboard.dismiss(), [])
  const hear = (message: PageMessage) => {
    const told = toldHeight(message, challenge)
    if (told) setHeight(told)
    else captcha.onMessage(message)
  }
  return (
    <BaseModal backdropColor={Palette.backdrop} onBackPress={captcha.cancel}>
      <View style={styles.screen}>
        <View role="dialog" testID="EmailCaptchaModal" style={styles.card}>
          <Announcement announceOnMount text={t('emailCaptcha.title.security_verification')} />
          <View style={styles.head}>
            <Badge name="shield" color={colors.link} ground={colors.border} />
            <Text role="heading" style={styles.title}>
              {t('emailCaptcha.title.security_verification')}
            </Text>
            <DebounceButton
              accessibilityLabel={t('common.title.cancel')}
              activeOpacity={0.7}
              onPress={captcha.cancel}
            >
              <LoginIcon name="close" color={colors.muted} />
            </DebounceButton>
          </View>
          <View style={[styles.page, { height: height + 12 }]}>
            <GuardedWebView
              url={challenge.uri}
              script={LAYOUT_SCRIPT}
              allows={captcha.allowNavigation}
              onMessage={hear}
              onLoadEnd={() => setLoading(false)}
              onFail={() => captcha.fail(challenge.requestId)}
            />
            {isLoading && (
              <View style={styles.loading}>
                <ActivityIndicator color={colors.primary} />
                <Text style={styles.words}>{t('emailCaptcha.text.verifying_your_request')}</Text>
              </View>
            )}
          </View>
        </View>
      </View>
    </BaseModal>
  )
}

const styles = responsiveStyles(() => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: S(20) },
  card: {
    width: '100%',
    maxWidth: isAndroid ? 400 : 360,
    padding: S(16),
    borderRadius: S(24),
    backgroundColor: colors.card,
  },
  head: { marginBottom: S(12), flexDirection: 'row', alignItems: 'center', gap: S(12) },
  title: { flex: 1, fontSize: S(17), fontWeight: '600', color: colors.text },
  page: { borderRadius: S(12), overflow: 'hidden' },
  loading: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: S(12),
    backgroundColor: colors.card,
  },
  words: { fontSize: S(14), color: colors.muted },
}))
