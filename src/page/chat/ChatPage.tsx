import { type ReactNode, useDeferredValue } from 'react'
import { StyleSheet, View } from 'react-native'
import { Announcement } from '../../components/Announcement'
import { Text } from '../../components/basic/Text'
import { TouchableOpacity } from '../../components/basic/TouchableOpacity'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { Palette } from '../../look/Palette'
import { basePage } from '../../navigation/basePage'
import { Router } from '../../navigation/Router'
import { ChatStatus } from './ChatConstants'
import { ChatVM } from './ChatVM'
import { Chrome } from './controls/Chrome'
import { FirstHomeGuide } from './controls/FirstHomeGuide'
import { offlineText } from './controls/OfflineNotice'
import { AiLoading } from './overlays/AiLoading'
import { BlurredAvatarBackdrop } from './overlays/BlurredAvatarBackdrop'
import { ColdStartLoading } from './overlays/ColdStartLoading'
import { RoleExpiredView } from './overlays/RoleExpiredView'
import { RoleSwitchOverlay } from './overlays/RoleSwitchOverlay'
import { stuckWords } from './overlays/stuckWords'
import { HomeScreen } from './screen/HomeScreen'
import { Sheets } from './sheets/Sheets'
import { RoleStage } from './stage/RoleStage'

/** The home screen: the current role, and the ways to all other screens. */
export class ChatPage extends basePage {
  static override pageName = 'ChatPage'
  static override options = {
    statusBar: { visible: false },
    layout: { componentBackgroundColor: Palette.night },
    eventTitle: '对话页',
  }

  readonly #home: HomeScreen = this.attachStore(
    new HomeScreen(
      new ChatVM(
        () => this.#home.isVisible,
        () => Router.isUncovered(this.props.componentId),
      ),
      this.props.componentId,
    ),
  )

  override hardwareBackPress() {
    return this.#home.goBack()
  }

  /** From back to front. */
  _render() {
    const home = this.#home
    return (
      <View
        style={styles.screen}
        onLayout={({ nativeEvent: { layout } }) => home.layout.setWindowLayout(layout.width, layout.height)}
      >
        <News home={home} />
        <StatusContent home={home} />
        <Overlays home={home} />
        <AfterFirstPicture>
          <TouchSurface home={home} />
          <Chrome home={home} />
          <Guide home={home} />
          <Sheets home={home} />
        </AfterFirstPicture>
      </View>
    )
  }
}

/** Mounts its children after the first render, so as not to delay the first picture. */
function AfterFirstPicture({ children }: { children: ReactNode }) {
  return useDeferredValue(true, false) && children
}

interface PartProps {
  home: HomeScreen
}

/** Announced here, since the controls that show it come and go. */
const News = observer(function News({ home: { chat, covers } }: PartProps) {
  return (
    <>
      <Announcement text={offlineText(chat)} />
      <Announcement text={stuckWords(chat.scene)} />
      <Announcement text={chat.turn.sendFailed ? FitStr('回复失败') : undefined} />
      <Announcement text={covers.roleSwitch === 'gone' ? undefined : chat.roles.switching.switchTitle} />
    </>
  )
})

/** The scene, or a placeholder while there is none. */
const StatusContent = observer(function StatusContent({ home }: PartProps) {
  const { model, covers, chat } = home
  switch (model.chatStatus) {
    case ChatStatus.CHATTING:
      return <RoleStage home={home} />
    case ChatStatus.SWITCHING:
      return null
    case ChatStatus.ROLE_EXPIRED:
      return (
        <RoleExpiredView
          avatarUrl={model.currentRole?.avatarImageUrl ?? ''}
          onPress={chat.roles.onRoleExpiredStatusPress}
        />
      )
    case ChatStatus.INITIALIZING:
    case ChatStatus.NO_ROLE:
      return (
        <View style={styles.centred}>
          {!covers.isColdStartDrawn && covers.roleSwitch === 'gone' && (
            <BlurredAvatarBackdrop avatarUrl={model.loadingRoleImageUrl} behindUrl={covers.lastBackground} />
          )}
          <AiLoading />
          <Stuck home={home} />
        </View>
      )
    default:
      return (
        <View style={styles.centred}>
          <Text style={styles.unknown}>{t('chat.state.unknown')}</Text>
        </View>
      )
  }
})

/** Under the sign that a role is loading. */
const Stuck = observer(function Stuck({ home }: PartProps) {
  const words = stuckWords(home.chat.scene)
  return words && <Text style={styles.stuck}>{words}</Text>
})

/** Cover the screen until a role's scene is ready, at the app's start and on a role switch. */
const Overlays = observer(function Overlays({ home }: PartProps) {
  const { model, covers } = home
  const { playing, cutScene } = home.chat.clips
  const isChatting = model.chatStatus === ChatStatus.CHATTING
  return (
    <>
      {covers.roleSwitch !== 'gone' && (
        <RoleSwitchOverlay
          key={`role-switch-${model.chosenRoleId || model.currentRoleId}`}
          avatarUrl={covers.isColdStartDrawn ? '' : model.loadingRoleImageUrl}
          sceneUrl={isChatting ? model.backgroundImage : covers.lastBackground}
          hasScene={isChatting && Boolean(model.backgroundImage || cutScene.cgUrl)}
          isRoleDrawn={!isChatting || playing.canPresentOutfitIdle || cutScene.cgUrl !== ''}
          isHiding={covers.roleSwitch === 'fading'}
          onGone={covers.roleSwitchGone}
        >
          <AiLoading />
          <Stuck home={home} />
        </RoleSwitchOverlay>
      )}
      {covers.isColdStartDrawn && <ColdStartLoading home={home} />}
    </>
  )
})

/** Handles touches outside of controls. Disabled for an expired role, whose view has a button of its own. */
const TouchSurface = observer(function TouchSurface({ home }: PartProps) {
  const { cameras, model } = home
  const isPassing = model.chatStatus === ChatStatus.ROLE_EXPIRED
  return (
    <>
      {/* Covered by the surface below, so only screen readers and keyboards can reach this button. */}
      {!isPassing && !home.composer.showInputBar && (
        <TouchableOpacity
          accessibilityLabel={t('chat.first_home_guide.copy')}
          style={StyleSheet.absoluteFill}
          onPress={() => cameras.tapped()}
        />
      )}
      <View
        testID="scene"
        {...cameras.touches}
        style={[StyleSheet.absoluteFill, isPassing && styles.untouched]}
      />
    </>
  )
})

/** Tells a new user to touch the scene. */
const Guide = observer(function Guide({ home }: PartProps) {
  const { guide } = home.menu
  return guide !== 'hidden' && <FirstHomeGuide isHiding={guide === 'fading'} />
})

const styles = responsiveStyles(() => ({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: Palette.dark },
  centred: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  unknown: { fontSize: W(28), color: Palette.text },
  stuck: { maxWidth: W(600), marginTop: W(24), fontSize: W(28), color: Palette.text, textAlign: 'center' },
  untouched: { pointerEvents: 'none' },
}))
