import { Image, StyleSheet, View } from 'react-native'
import hourglass from '../../../assets/chat/role_expired.png'
import { RemoteImage } from '../../../components/basic/RemoteImage'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { overScene } from '../../../look/overScene'
import { alpha, Palette } from '../../../look/Palette'
import { isIOS } from '../../../native/platform'
import { BlurView } from '../../../native/views/BlurView'
import { LinearGradient } from '../../../native/views/LinearGradient'

/** Replaces the scene when the user's time with a role has expired. */
export function RoleExpiredView({ avatarUrl, onPress }: { avatarUrl: string; onPress(): void }) {
  return (
    <View style={styles.screen} testID="role-expired">
      {avatarUrl !== '' && (
        <RemoteImage
          source={{ uri: avatarUrl }}
          blurRadius={20}
          resizeMode="cover"
          style={StyleSheet.absoluteFill}
        />
      )}
      {isIOS && <BlurView blurType="dark" blurAmount={24} style={StyleSheet.absoluteFill} />}
      <View style={[StyleSheet.absoluteFill, styles.dim]} />
      <LinearGradient
        colors={[
          alpha(Palette.night, 0),
          alpha(Palette.night, 0.65),
          alpha(Palette.night, 0.65),
          alpha(Palette.night, 0),
        ]}
        style={styles.haze}
      />
      <View style={styles.column}>
        <Image source={hourglass} style={styles.hourglass} />
        <Text style={styles.title}>{t('chat.role_expired.view.title')}</Text>
        <Text style={styles.message}>{t('chat.role_expired.view.message')}</Text>
        <DebounceButton style={styles.button} accessibilityLabel={t('home.chat_tips.link')} onPress={onPress}>
          <Text style={styles.label}>{t('home.chat_tips.link')}</Text>
        </DebounceButton>
      </View>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  screen: { ...StyleSheet.absoluteFill, backgroundColor: Palette.dark },
  dim: { backgroundColor: alpha(Palette.dark, 0.28) },
  haze: { position: 'absolute', top: '25%', left: 0, right: 0, bottom: '10%' },
  column: { position: 'absolute', top: '41.5%', left: W(60), right: W(60), alignItems: 'center' },
  hourglass: { width: W(70), height: W(88), marginBottom: W(32) },
  title: {
    fontSize: W(32),
    lineHeight: W(44),
    fontWeight: '600',
    color: Palette.text,
    textAlign: 'center',
    ...overScene(),
  },
  message: {
    marginTop: W(16),
    fontSize: W(26),
    lineHeight: W(38),
    color: Palette.textSoft,
    textAlign: 'center',
    ...overScene(),
  },
  button: {
    marginTop: W(40),
    minWidth: W(150),
    height: W(68),
    paddingHorizontal: W(32),
    borderRadius: W(34),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.light,
  },
  label: { fontSize: W(26), fontWeight: '600', color: Palette.page },
}))
