import { View } from 'react-native'
import { RemoteImage } from '../../components/basic/RemoteImage'
import { Text } from '../../components/basic/Text'
import { TouchableOpacity } from '../../components/basic/TouchableOpacity'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import type { MediaItem } from '../../components/media/MediaItem'
import { LockedPhoto } from '../../components/photos/LockedPhoto'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { overScene } from '../../look/overScene'
import { alpha, Palette } from '../../look/Palette'
import { clipboard } from '../../native/clipboard'
import { type ChatPhoto, normalizeChatPhoto } from '../../services/chat/ChatPhotoService'
import type { ChatRound } from '../../services/chat/ChatRound'
import { parseHistoryPhotos } from '../../services/chat/chatPhotoMessage'
import { piecesOf } from '../../services/dialogue/narration'
import { toast } from '../../services/Toast'
import { offeredPhoto } from './ChatRound'

interface RoundProps {
  round: ChatRound
  /** For screen readers, which can't tell the sides apart. */
  roleName: string
  /** Label above the round; may be empty. */
  time: string
  onOpen(pictures: MediaItem[], index: number): void
  /** Called for a tap on a locked photo. */
  onOffer(photo: ChatPhoto): void
}

/** One round: the user's message and the role's answer. */
export const Round = observer(function Round({ round, roleName, time, onOpen, onOffer }: RoundProps) {
  const isPhoto = Number(round.outputContentType) === 3
  const photo = normalizeChatPhoto(offeredPhoto(round))
  const { input = '', output = '' } = round
  if (isPhoto ? !photo : !input?.trim() && !output?.trim() && !parseHistoryPhotos(round).length) return null
  return (
    <View style={styles.round}>
      {time !== '' && <Text style={styles.time}>{time}</Text>}
      {photo ? (
        <OfferedPhoto photo={photo} onOpen={onOpen} onOffer={onOffer} />
      ) : (
        <>
          <UserWords round={round} onOpen={onOpen} />
          {!!output?.trim() && (
            <Bubble text={output} sender={roleName} isRole>
              {piecesOf(output.trim()).map(({ text, isAction }, index) => (
                <Text key={index} style={isAction && styles.action}>
                  {text}
                </Text>
              ))}
            </Bubble>
          )}
        </>
      )}
    </View>
  )
})

function UserWords({ round, onOpen }: Pick<RoundProps, 'round' | 'onOpen'>) {
  const photos = parseHistoryPhotos(round)
  const text = round.input?.trim() ? round.input : ''
  if (!photos.length) return text ? <Bubble text={text}>{text}</Bubble> : null
  const pictures = photos.map(({ url, originUrl }) => ({
    supportType: 'image' as const,
    uri: originUrl || url,
    thumbnailUri: url,
    isOwn: true,
  }))
  return (
    <TouchableOpacity
      accessible={false}
      activeOpacity={1}
      style={[styles.bubble, styles.user, styles.withPhotos]}
      onLongPress={() => copy(text)}
    >
      {photos.map(({ url }, index) => (
        <DebounceButton
          key={index}
          testID="history-photo"
          accessibilityLabel={t('chatHistory.btn.preview_image')}
          activeOpacity={0.85}
          style={styles.photo}
          onPress={() => onOpen(pictures, index)}
          onLongPress={() => copy(text)}
        >
          <RemoteImage source={{ uri: url }} resizeMethod="resize" style={styles.picture} />
        </DebounceButton>
      ))}
      {text !== '' && <Text style={[styles.words, styles.caption]}>{text}</Text>}
    </TouchableOpacity>
  )
}

interface BubbleProps {
  text: string
  sender?: string
  isRole?: boolean
  children: React.ReactNode
}

const Bubble = ({ text, sender, isRole = false, children }: BubbleProps) => (
  <TouchableOpacity
    accessibilityRole="text"
    accessibilityLabel={sender && `${sender}: ${text}`}
    activeOpacity={0.9}
    style={[styles.bubble, isRole ? styles.role : styles.user]}
    onLongPress={() => copy(text)}
  >
    <Text style={[styles.words, isRole && styles.roleWords]}>{children}</Text>
  </TouchableOpacity>
)

function copy(text: string) {
  if (!text) return
  const copied = clipboard.setText(text).then(() => toast(t('chatHistory.toast.content_copied')))
  background(copied, 'copy the words')
}

function OfferedPhoto({
  photo,
  onOpen,
  onOffer,
}: Pick<RoundProps, 'onOpen' | 'onOffer'> & { photo: ChatPhoto }) {
  const isClear = photo.unlocked && photo.hdUrl !== ''
  const open = () => onOpen([{ supportType: 'image', uri: photo.hdUrl, resizeMode: 'contain' }], 0)
  return (
    <DebounceButton
      testID={isClear ? 'history-clear' : 'history-locked'}
      accessibilityLabel={t('chatHistory.btn.preview_image')}
      activeOpacity={0.85}
      style={styles.offered}
      onPress={() => (isClear ? open() : onOffer(photo))}
    >
      {isClear ? (
        <RemoteImage source={{ uri: photo.hdUrl }} style={styles.picture} />
      ) : (
        <LockedPhoto photo={photo} />
      )}
    </DebounceButton>
  )
}

const USER = 'rgba(66, 54, 122, 0.66)'
const ROLE = 'rgba(240, 236, 255, 0.84)'

const styles = responsiveStyles(() => ({
  round: { marginTop: W(32), rowGap: W(16) },
  time: {
    alignSelf: 'center',
    marginBottom: W(8),
    fontSize: W(22),
    lineHeight: W(30),
    color: Palette.textSoft,
    ...overScene(),
  },
  bubble: { maxWidth: W(620), paddingVertical: W(20), paddingHorizontal: W(26), borderRadius: W(32) },
  user: {
    alignSelf: 'flex-end',
    borderBottomRightRadius: W(10),
    backgroundColor: USER,
  },
  role: {
    alignSelf: 'flex-start',
    borderBottomLeftRadius: W(10),
    backgroundColor: ROLE,
  },
  words: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
  roleWords: { color: Palette.dark },
  action: { color: alpha(Palette.dark, 0.6) },
  withPhotos: { alignItems: 'flex-end', rowGap: W(24), paddingTop: W(16), paddingHorizontal: W(16) },
  photo: {
    width: W(260),
    height: W(260),
    borderRadius: W(20),
    overflow: 'hidden',
    backgroundColor: alpha(Palette.light, 0.12),
  },
  picture: { width: '100%', height: '100%' },
  caption: { alignSelf: 'stretch', maxWidth: W(588) },
  offered: {
    width: W(340),
    height: W(340),
    borderRadius: W(32),
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alpha(Palette.night, 0.4),
  },
}))
