import { View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { GradientButton } from '../../../components/buttons/GradientButton'
import { FanGroupGuide } from '../../../components/FanGroupGuide'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { tOr } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { safeArea } from '../../../native/safeArea'
import { ChatEntryBar } from '../composer/ChatEntryBar'
import { DiscordGuide } from '../invitations/DiscordGuide'
import { MessageView } from '../replyView/MessageView'
import type { HomeScreen } from '../screen/HomeScreen'
import { ChatBannerBar } from './ChatBannerBar'
import { OfflineNotice } from './OfflineNotice'
import { StoryboardCaption } from './StoryboardCaption'

/** The role's words and the way to answer. Low landscape screens only have room for the words. */
export const BottomControls = observer(function BottomControls({ home }: { home: HomeScreen }) {
  const { bottom } = safeArea.getInsets()
  if (home.measures.isVoiceOnly)
    return (
      <View style={[styles.column, { bottom: Math.max(bottom, W(124)) }]}>
        <View style={styles.landscapeWords}>
          <CaptionOrReply home={home} />
        </View>
      </View>
    )
  return (
    <View style={[styles.column, { bottom: bottom + W(30) }]}>
      <Invitation home={home} />
      <GuestNotice home={home} />
      <OfflineNotice chat={home.chat} />
      <View style={styles.words}>
        <CaptionOrReply home={home} />
      </View>
      <WayToAnswer home={home} />
    </View>
  )
})

const WayToAnswer = observer(function WayToAnswer({ home }: { home: HomeScreen }) {
  const { chat, composerRoom, login } = home
  if (!chat.trial.isOver)
    return <ChatEntryBar inputText={chat.composer.inputText} onOpenInput={composerRoom.openInputBar} />
  return (
    <View style={styles.unlockPlace}>
      <GradientButton testID="unlock" style={styles.unlock} onPress={login}>
        <Text style={styles.unlockText}>
          {tOr('apollo.chat.guest_unlock_btn', FitStr(chat.login.guestLoginUnlockBtnText))}
        </Text>
      </GradientButton>
    </View>
  )
})

/** Invites signed-in users to the community or the fans' group. Hidden while offline, when neither can be opened. */
const Invitation = observer(function Invitation({ home: { model, chat } }: { home: HomeScreen }) {
  if (!model.isLoggedIn || chat.connection.isOffline) return null
  const { isBannerShown, title, open, dismiss } = chat.fanGroupGuideVM
  const fanGroup = isBannerShown && (
    <FanGroupGuide
      text={title}
      style={styles.invitation}
      onPress={open}
      onClose={() => background(dismiss(), 'send the invitation away')}
    />
  )
  if (!MarketConfig.isGlobal) return fanGroup
  const userId = chat.device.getUserId() ?? ''
  return (
    <DiscordGuide key={userId} userId={userId} style={styles.invitation}>
      {fanGroup}
    </DiscordGuide>
  )
})

/** Shows a guest how many messages are left. */
const GuestNotice = observer(function GuestNotice({ home: { model, chat } }: { home: HomeScreen }) {
  const { isLoggedIn } = model
  const { remainDialogCount = 0, remainDialogCountText } = chat.trial
  if (isLoggedIn || remainDialogCount <= 0 || !remainDialogCountText) return null
  return <ChatBannerBar text={remainDialogCountText} onPress={chat.trial.onPressRemainDialogCount} />
})

const CaptionOrReply = observer(function CaptionOrReply({ home }: { home: HomeScreen }) {
  const { model, measures, chat } = home
  // In landscape the photo that the role offers isn't shown.
  const hasPhoto = !measures.isLandscape && chat.photoPill.pendingChatPhoto !== null
  if (hasPhoto || !chat.isCaptionShown) return <MessageView home={home} />
  return (
    <StoryboardCaption
      shortDesc={model.shortDesc}
      description={model.description}
      endTime={model.endTime}
      isLandscape={measures.isVoiceOnly}
    />
  )
})

const styles = responsiveStyles(() => ({
  column: {
    position: 'absolute',
    left: 0,
    right: 0,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  words: { alignSelf: 'stretch', pointerEvents: 'box-none' },
  /** Keeps lines readable, and clear of the notch. */
  landscapeWords: { width: '80%', maxWidth: W(1100), pointerEvents: 'box-none' },
  invitation: { alignSelf: 'stretch', marginHorizontal: W(32), marginBottom: W(16) },
  unlockPlace: { width: '90%', maxWidth: W(686) },
  unlock: { minHeight: W(88), paddingHorizontal: W(32), borderRadius: W(44) },
  unlockText: { fontSize: W(30), fontWeight: '600', color: Palette.text, textAlign: 'center' },
}))
