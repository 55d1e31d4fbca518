import { observer } from 'mobx-react-lite'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { W } from '../../../look/LayoutScale'
import { responsiveStyles } from '../../../look/responsiveStyles'
import type { ChatVM } from '../ChatVM'

/** What the role says, letter by letter with its voice. */
export const MessageView = observer(function MessageView({ chat }: { chat: ChatVM }) {
  const { messageText, senderName, isAiThinking, showMessageImmediately } = chat.model
  const text = showMessageImmediately ? messageText : (chat.round.synchronizedSubtitle ?? messageText)
  return (
    <View style={styles.box} testID="reply">
      {senderName !== '' && <Text style={styles.name}>{senderName}</Text>}
      <Text style={styles.text}>{isAiThinking ? '…' : text}</Text>
    </View>
  )
})

const styles = responsiveStyles(() =>
  StyleSheet.create({
    box: { alignSelf: 'stretch', paddingHorizontal: W(48), paddingBottom: W(32) },
    name: { fontSize: W(28), color: 'rgba(255, 255, 255, 0.6)' },
    text: { fontSize: W(34), lineHeight: W(50), color: 'white' },
  }),
)
