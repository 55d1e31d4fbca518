import { observer } from 'mobx-react-lite'
import { Animated, StyleSheet, View } from 'react-native'
import { AIContentWatermark } from '../../components/AIContentWatermark'
import { Text } from '../../components/basic/Text'
import { SafeArea } from '../../components/SafeArea'
import { t } from '../../i18n/KeyedI18n'
import { H, W } from '../../look/LayoutScale'
import { responsiveStyles } from '../../look/responsiveStyles'
import { BlurView } from '../../native/BlurView'
import { LinearGradient } from '../../native/LinearGradient'
import { isAndroid } from '../../native/platform'
import { basePage } from '../../navigation/basePage'
import { LeftActions } from './actions/LeftActions'
import { BottomControls } from './bars/BottomControls'
import { TopBar } from './bars/TopBar'
import { ChatStatus } from './ChatConstants'
import { ChatVM } from './ChatVM'
import { KeyboardDisplaySwitch } from './cameras/KeyboardDisplaySwitch'
import { ChatInputBar } from './composer/ChatInputBar'
import { InteractionChromeTransition } from './interaction/InteractionChromeTransition'
import { FirstHomeGuide } from './menu/FirstHomeGuide'
import { AiLoading } from './overlays/AiLoading'
import { BlurredAvatarBackdrop } from './overlays/BlurredAvatarBackdrop'
import { ColdStartLoading } from './overlays/ColdStartLoading'
import { RoleExpiredView } from './overlays/RoleExpiredView'
import { RoleSwitchOverlay } from './overlays/RoleSwitchOverlay'
import { MessageView } from './replyView/MessageView'
import { RoleAvatarPanel } from './rolePanel/RoleAvatarPanel'
import { HomeScreen } from './screen/HomeScreen'
import { Sheets } from './sheets/Sheets'
import { RoleStage } from './stage/RoleStage'

/** The home screen: the role that the user talks with, and the ways to everything else. */
export class ChatPage extends basePage {
  static override pageName = 'ChatPage'
  static override options = {
    topBar: { visible: false },
    statusBar: { visible: false },
    layout: { componentBackgroundColor: '#0D0917' },
    eventName: 'ChatPage',
    eventTitle: '对话页',
  }

  readonly #home: HomeScreen = new HomeScreen(
    new ChatVM({ isHomeVisible: () => this.#home.isVisible }),
    this.props.componentId,
  )
  #end = () => {}

  override componentDidMount() {
    super.componentDidMount()
    this.#end = this.#home.start()
  }

  override componentDidAppear() {
    super.componentDidAppear()
    this.#home.appeared()
  }

  override componentDidDisappear() {
    super.componentDidDisappear()
    this.#home.disappeared()
  }

  override hardwareBackPress() {
    return this.#home.composerRoom.goBack()
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.#end()
  }

  _render() {
    const home = this.#home
    return (
      <View
        style={styles.screen}
        onLayout={({ nativeEvent: { layout } }) => home.layout.setWindowLayout(layout.width, layout.height)}
      >
        <StatusContent home={home} />
        <Overlays home={home} />
        <TouchSurface home={home} />
        <Chrome home={home} />
        <Guide home={home} />
        <Sheets home={home} />
      </View>
    )
  }
}

interface PartProps {
  home: HomeScreen
}

/** The scene, or what stands there while there is none. */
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
            <BlurredAvatarBackdrop avatarUrl={model.loadingRoleImageUrl} />
          )}
          <AiLoading />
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

const Overlays = observer(function Overlays({ home }: PartProps) {
  const { model, covers } = home
  return (
    <>
      {covers.roleSwitch !== 'gone' && (
        <RoleSwitchOverlay
          key={`role-switch-${model.switchTargetRoleId || model.currentRoleId}`}
          avatarUrl={covers.isColdStartDrawn ? '' : model.loadingRoleImageUrl}
          title={model.switchTitle}
          sceneUrl={model.backgroundImage}
          hasScene={model.chatStatus === ChatStatus.CHATTING && Boolean(model.backgroundImage || model.cgUrl)}
          isHiding={covers.roleSwitch === 'fading'}
          onGone={covers.roleSwitchGone}
        >
          <AiLoading />
        </RoleSwitchOverlay>
      )}
      {covers.isColdStartDrawn && (
        <ColdStartLoading
          avatarUrl={model.loadingRoleImageUrl}
          isComplete={model.roleInitializationProgress >= 1}
          isHiding={covers.coldStart === 'fading'}
          onGone={covers.coldStartGone}
        />
      )}
    </>
  )
})

/** Takes every touch that no control wants. The view in place of an expired role has a button of its own. */
const TouchSurface = observer(function TouchSurface({ home }: PartProps) {
  const isPassing = home.model.chatStatus === ChatStatus.ROLE_EXPIRED
  return (
    <View
      testID="scene"
      {...home.cameras.touches}
      style={[StyleSheet.absoluteFill, isPassing && styles.untouched]}
    />
  )
})

/** What lies over the scene. While the outfit can be touched, other controls have the place. */
const Chrome = observer(function Chrome({ home }: PartProps) {
  const { model, covers, isVisible } = home
  const isSceneSeen =
    isVisible &&
    model.chatStatus === ChatStatus.CHATTING &&
    covers.roleSwitch === 'gone' &&
    !covers.isColdStartDrawn
  const isLeftOver = model.interactionScope !== null && !model.interactionActive
  return (
    <InteractionChromeTransition
      active={model.interactionActive}
      animate={isSceneSeen && !isLeftOver}
      interaction={null}
    >
      {showNormal =>
        showNormal && (
          <>
            <Controls home={home} />
            <MenuHaze home={home} />
            <ChatInputBar
              chat={home.chat}
              room={home.composerRoom}
              measures={home.measures}
              reply={<MessageView home={home} inComposer />}
              keyboardDisplaySwitch={<DisplaySwitch home={home} isOver="keyboard" />}
            />
          </>
        )
      }
    </InteractionChromeTransition>
  )
})

const Controls = observer(function Controls({ home }: PartProps) {
  const { model, menu, measures, layout } = home
  const isChatting = model.chatStatus === ChatStatus.CHATTING
  const isExpired = model.chatStatus === ChatStatus.ROLE_EXPIRED
  const hasTop = layout.topControlsVisible && !measures.isVoiceOnly && (isExpired || !model.showInputBar)
  return (
    <Animated.View
      style={[
        StyleSheet.absoluteFill,
        model.scenePreview ? styles.untouched : styles.passing,
        { opacity: menu.opacity, transform: [{ scale: menu.scale }] },
      ]}
    >
      {!model.showInputBar && !measures.isVoiceOnly && (
        <LinearGradient
          colors={['#00000099', '#00000000']}
          style={[styles.haze, { top: 0, height: H(420) }]}
        />
      )}
      {isChatting && (!measures.isVoiceOnly || model.bottomControlsVisible) && (
        <LinearGradient
          colors={['#00000000', '#000000b3']}
          style={[styles.haze, { bottom: 0, height: W(measures.isVoiceOnly ? 300 : 520) }]}
        />
      )}
      {hasTop && !isExpired && model.currentRoleId !== '' && <LeftActions home={home} />}
      {hasTop && (
        <SafeArea style={[StyleSheet.absoluteFill, styles.passing]}>
          <TopBar home={home} />
          <RoleAvatarPanel home={home} />
        </SafeArea>
      )}
      {isChatting && model.bottomControlsVisible && !model.showInputBar && <BottomControls home={home} />}
      {!measures.isLandscape && model.canSwitchCompactDisplay && <DisplaySwitch home={home} isOver="scene" />}
      {model.showInputBar ? (
        <AIContentWatermark position="topRight" />
      ) : (
        model.bottomControlsVisible && <AIContentWatermark />
      )}
    </Animated.View>
  )
})

/** For a newcomer the controls come out of it, once. Android has no glass that could clear. */
const MenuHaze = observer(function MenuHaze({ home: { menu } }: PartProps) {
  if (!menu.isArriving || isAndroid) return null
  return (
    <Animated.View style={[StyleSheet.absoluteFill, styles.untouched, { opacity: menu.haze }]}>
      <BlurView blurType="light" blurAmount={4} style={StyleSheet.absoluteFill} />
    </Animated.View>
  )
})

/** From the cut-scene to the role's expressions and back. */
const DisplaySwitch = observer(function DisplaySwitch({
  home,
  isOver,
}: PartProps & { isOver: 'scene' | 'keyboard' }) {
  const { model, chat } = home
  const isUseless = !model.canSwitchKeyboardDisplay || !model.keyboardVisible
  if (isOver === 'keyboard' && isUseless) return null
  return (
    <>
      <LinearGradient colors={['#00000099', '#00000000']} style={[styles.haze, { top: 0, height: W(165) }]} />
      <SafeArea edges={['top', 'left']} style={styles.displaySwitch}>
        <KeyboardDisplaySwitch
          value={model.isCgOverlayShown ? 'cg' : model.keyboardDisplay}
          onSelect={chat.clips.selectHomeDisplay}
        />
      </SafeArea>
    </>
  )
})

const Guide = observer(function Guide({ home }: PartProps) {
  const { guide, isSceneBare } = home.menu
  return guide !== 'hidden' && isSceneBare && <FirstHomeGuide isHiding={guide === 'fading'} />
})

const styles = responsiveStyles(() =>
  StyleSheet.create({
    screen: { flex: 1, overflow: 'hidden', backgroundColor: 'black' },
    centred: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
    unknown: { fontSize: W(28), color: 'white' },
    passing: { pointerEvents: 'box-none' },
    untouched: { pointerEvents: 'none' },
    displaySwitch: { position: 'absolute', zIndex: 5, top: W(72), left: W(32) },
    haze: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  }),
)
