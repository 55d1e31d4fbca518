import { useCallback, useState } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import back from '../../assets/common/icon_return.png'
import { AIContentWatermark } from '../../components/AIContentWatermark'
import { RemoteImage } from '../../components/basic/RemoteImage'
import { Text } from '../../components/basic/Text'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { EmptyView } from '../../components/EmptyView'
import { PagedRows } from '../../components/lists/PagedRows'
import type { MediaItem } from '../../components/media/MediaItem'
import { MediaPreview } from '../../components/media/MediaPreview'
import { ChatPhotoUnlockModal } from '../../components/photos/ChatPhotoUnlockModal'
import { SafeAreaLayout } from '../../components/safeArea/SafeAreaLayout'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { overScene } from '../../look/overScene'
import { alpha, Palette } from '../../look/Palette'
import { pictureAddress } from '../../native/files/fileAddress'
import { isAndroid } from '../../native/platform'
import { basePage } from '../../navigation/basePage'
import type { Screens } from '../../navigation/Screens'
import { ImageUrlUtil } from '../../services/values/ImageUrlUtil'
import { ChatHistoryVM } from './ChatHistoryVM'
import { timeLabel } from './ChatRound'
import { Round } from './Round'

/** The conversation between the user and a role, newest at the bottom. */
export class ChatHistoryPage extends basePage<Partial<Screens['ChatHistoryPage']>> {
  static override pageName = 'ChatHistoryPage'
  static override options = { eventTitle: '聊天历史' }

  readonly #vm = this.attachStore(new ChatHistoryVM(this.props))

  _render() {
    const { backgroundImage, roleName = '', avatarUrl } = this.props
    return (
      <View style={styles.screen}>
        {!!backgroundImage && (
          <RemoteImage
            source={{ uri: pictureAddress(backgroundImage) }}
            blurRadius={2}
            fadeDuration={0}
            style={styles.scene}
          />
        )}
        <View style={[StyleSheet.absoluteFill, styles.dim]} />
        <SafeAreaLayout>
          {({ insets }) => (
            <View
              style={[
                styles.content,
                {
                  paddingTop: this.getNavigationStatusBarHeight(),
                  paddingLeft: insets.left,
                  paddingRight: insets.right,
                },
              ]}
            >
              <View style={styles.head}>
                <View style={styles.ring}>
                  {!!avatarUrl && (
                    <RemoteImage
                      source={{ uri: ImageUrlUtil.compressImage(avatarUrl, { w: 120 }) }}
                      style={styles.avatar}
                    />
                  )}
                </View>
                <Text role="heading" numberOfLines={1} style={styles.name}>
                  {roleName}
                </Text>
                <DebounceButton
                  testID="history-back"
                  activeOpacity={0.85}
                  style={styles.back}
                  onPress={this.handlerBack}
                >
                  <Image source={back} style={styles.backIcon} />
                  <Text style={styles.backText}>{t('common.btn.return')}</Text>
                </DebounceButton>
              </View>
              <Rounds vm={this.#vm} roleName={roleName} room={isAndroid ? W(48) : insets.bottom + W(32)} />
              {/* Keeps messages clear of Android's "AI generated" notice at the lower edge. */}
              {isAndroid && <View style={{ height: insets.bottom + W(48) }} />}
            </View>
          )}
        </SafeAreaLayout>
        <AIContentWatermark />
        <ChatPhotoUnlockModal
          screen="ChatHistoryPage"
          photo={this.#vm.offered}
          onUnlocked={this.#vm.photoUnlocked}
          onClose={this.#vm.closeOffer}
        />
      </View>
    )
  }
}

/** Replaces the quieter colour that lists have on dark pages. */
const Notice = ({ text }: { text: string }) => <Text style={styles.notice}>{text}</Text>

const Rounds = observer(function Rounds({
  vm,
  roleName,
  room,
}: {
  vm: ChatHistoryVM
  roleName: string
  room: number
}) {
  const [preview, setPreview] = useState<{ pictures: MediaItem[]; index: number }>()
  const open = useCallback((pictures: MediaItem[], index: number) => setPreview({ pictures, index }), [])
  const { rows } = vm.rounds
  const hasRounds = rows.length > 0
  return (
    <>
      <PagedRows
        // A new list when the first rounds arrive: the empty view must not be inverted.
        key={String(hasRounds)}
        inverted={hasRounds}
        list={vm.rounds}
        canRefresh={false}
        keyOf={(_round, index) => String(index)}
        renderRow={(round, index) => (
          <Round
            round={round}
            roleName={roleName}
            time={timeLabel(round, rows[index + 1])}
            onOpen={open}
            onOffer={vm.offer}
          />
        )}
        contentContainerStyle={[styles.rounds, { paddingTop: room, paddingBottom: 0 }]}
        empty={<EmptyView factor={0.6} tips={<Notice text={t('chatHistory.empty.no_chat_history_yet')} />} />}
        end={<Notice text={t('chatHistory.text.already_reached_the_top')} />}
      />
      <MediaPreview
        show={preview !== undefined}
        medias={preview?.pictures ?? []}
        curIndex={preview?.index}
        onBack={() => setPreview(undefined)}
      />
    </>
  )
})

const styles = responsiveStyles(() => ({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: Palette.night },
  // Larger than the screen, because a blurred picture fades at its edges.
  scene: { position: 'absolute', left: -40, right: -40, top: -40, bottom: -40 },
  dim: { backgroundColor: alpha(Palette.dark, 0.44) },
  content: { flex: 1 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(16),
    paddingTop: W(12),
    paddingHorizontal: W(32),
    paddingBottom: W(20),
  },
  ring: {
    width: W(61),
    height: W(61),
    borderWidth: W(2),
    borderRadius: W(31),
    overflow: 'hidden',
    borderColor: Palette.light,
  },
  avatar: { width: W(57), height: W(57), borderRadius: W(29) },
  name: {
    flex: 1,
    fontSize: W(32),
    lineHeight: W(46),
    fontWeight: '600',
    color: Palette.text,
    ...overScene(),
  },
  back: {
    height: W(58),
    paddingLeft: W(16),
    paddingRight: W(24),
    borderRadius: W(29),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(6),
    backgroundColor: alpha(Palette.light, 0.16),
  },
  backIcon: { width: W(32), height: W(32) },
  backText: { fontSize: W(26), lineHeight: W(36), fontWeight: '500', color: Palette.text, ...overScene() },
  rounds: { paddingHorizontal: W(32) },
  notice: { color: Palette.text, ...overScene() },
}))
