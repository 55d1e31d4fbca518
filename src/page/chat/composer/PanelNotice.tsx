import { ActivityIndicator, Image, View } from 'react-native'
import noSignal from '../../../assets/empty/empty_wifi.png'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { ChatInputBarStyles as styles } from './ChatInputBarStyles'

/** A panel's spinner while it loads. */
export const PanelRing = ({ label }: { label?: string }) => (
  <View style={styles.centred} aria-busy accessibilityLabel={label}>
    <ActivityIndicator size={W(40)} color={Palette.text} />
  </View>
)

interface PanelNoticeProps {
  text?: string
  /** Set after a failure: a tap retries. */
  onRetry?: () => void
}

/** Tells why a panel has nothing to show. */
export const PanelNotice = ({ text = t('chat.reply_suggestion.load_failed'), onRetry }: PanelNoticeProps) => (
  <View style={styles.centred}>
    <TouchableOpacity disabled={!onRetry} style={styles.failure} onPress={onRetry}>
      {onRetry && <Image source={noSignal} style={styles.picture} />}
      <Text style={styles.notice}>{text}</Text>
    </TouchableOpacity>
  </View>
)
