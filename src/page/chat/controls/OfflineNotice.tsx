import { Image, View } from 'react-native'
import icon from '../../../assets/chat/icon_offline.png'
import { Text } from '../../../components/basic/Text'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import type { ChatVM } from '../ChatVM'

/** Returns why the server can't be reached; undefined while it can. */
export const offlineText = ({ connection: { isOffline, refusal } }: Pick<ChatVM, 'connection'>) =>
  isOffline ? refusal || FitStr('暂时没有网络，恢复后可以接着聊') : undefined

/** Tells that the server can't be reached, where the user reads and writes: before anything fails there. */
export const OfflineNotice = observer(function OfflineNotice({ chat }: { chat: ChatVM }) {
  const text = offlineText(chat)
  if (!text) return null
  return (
    <View testID="offline" style={styles.notice}>
      <Image source={icon} style={styles.icon} />
      <Text style={styles.text}>{text}</Text>
    </View>
  )
})

const styles = responsiveStyles(() => ({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    columnGap: W(10),
    marginHorizontal: W(32),
    marginBottom: W(16),
    paddingVertical: W(10),
    paddingHorizontal: W(20),
    borderRadius: W(28),
    backgroundColor: alpha(Palette.night, 0.6),
    pointerEvents: 'none',
  },
  icon: { width: W(30), height: W(30) },
  text: { flexShrink: 1, fontSize: W(24), lineHeight: W(34), color: Palette.text },
}))
