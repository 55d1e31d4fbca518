import { Animated, StyleSheet } from 'react-native'
import { AIContentWatermark } from '../../../components/AIContentWatermark'
import { SafeArea } from '../../../components/safeArea/SafeArea'
import { H, responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { isAndroid } from '../../../native/platform'
import { BlurView } from '../../../native/views/BlurView'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { ChatStatus } from '../ChatConstants'
import { ChatInputBar } from '../composer/ChatInputBar'
import { InteractionControls } from '../interaction/controls/InteractionControls'
import { RecordingOverlay } from '../interaction/controls/RecordingOverlay'
import { InteractionChromeTransition } from '../interaction/InteractionChromeTransition'
import { MessageView } from '../replyView/MessageView'
import { RoleAvatarPanel } from '../rolePanel/RoleAvatarPanel'
import type { HomeScreen } from '../screen/HomeScreen'
import { KeyboardDisplaySwitch } from '../stage/KeyboardDisplaySwitch'
import { BesideKeys } from './BesideKeys'
import { BottomControls } from './BottomControls'
import { LeftActions } from './LeftActions'
import { OfflineNotice } from './OfflineNotice'
import { TopBar } from './TopBar'

interface ChromeProps {
  home: HomeScreen
}

/** All controls over the scene. During the touch interaction other controls replace them. */
export const Chrome = observer(function Chrome({ home }: ChromeProps) {
  const { model, covers, isVisible } = home
  const { gameplay, talk } = home.chat
  const isSceneSeen =
    isVisible &&
    model.chatStatus === ChatStatus.CHATTING &&
    covers.roleSwitch === 'gone' &&
    !covers.isColdStartDrawn
  const isLeftOver = gameplay.interactionScope !== null && !gameplay.interactionActive
  return (
    <>
      <InteractionChromeTransition
        active={gameplay.interactionActive}
        animate={isSceneSeen && !isLeftOver}
        interaction={<InteractionControls home={home} />}
      >
        {showNormal =>
          showNormal && (
            <>
              <Shades home={home} />
              <BesideKeys>
                <Controls home={home} />
                <MenuHaze home={home} />
                <ChatInputBar
                  home={home}
                  reply={
                    <>
                      <OfflineNotice chat={home.chat} />
                      <MessageView home={home} inComposer />
                    </>
                  }
                  keyboardDisplaySwitch={<SwitchOverKeyboard home={home} />}
                />
              </BesideKeys>
            </>
          )
        }
      </InteractionChromeTransition>
      {gameplay.interactionActive && talk.isPressTalking && (
        <RecordingOverlay isCancelZone={talk.isRecordingCancelZone} />
      )}
    </>
  )
})

/** Dark gradients behind text. They don't fade with the controls, which would change the brightness of the scene. */
const Shades = observer(function Shades({ home }: ChromeProps) {
  const { model, measures, composer, layout, covers } = home
  const isChatting = model.chatStatus === ChatStatus.CHATTING
  // Mounted after the cover's first frame, they would visibly darken it.
  if (covers.coldStart === 'shown') return null
  return (
    <>
      {!composer.showInputBar && !measures.isVoiceOnly && (
        <LinearGradient
          colors={[alpha(Palette.dark, 0.6), 'transparent']}
          style={[styles.haze, { top: 0, height: H(420) }]}
        />
      )}
      {isChatting && (!measures.isVoiceOnly || layout.bottomControlsVisible) && (
        <LinearGradient
          colors={['transparent', alpha(Palette.dark, 0.7)]}
          style={[styles.haze, { bottom: 0, height: W(measures.isVoiceOnly ? 300 : 520) }]}
        />
      )}
    </>
  )
})

const Controls = observer(function Controls({ home }: ChromeProps) {
  const { model, menu, measures, layout, composer } = home
  const isChatting = model.chatStatus === ChatStatus.CHATTING
  const isExpired = model.chatStatus === ChatStatus.ROLE_EXPIRED
  const hasTop = layout.topControlsVisible && !measures.isVoiceOnly && (isExpired || !composer.showInputBar)
  return (
    <Animated.View
      style={[
        StyleSheet.absoluteFill,
        styles.passing,
        { opacity: menu.opacity, transform: [{ scale: menu.scale }] },
      ]}
    >
      {hasTop && !isExpired && model.currentRoleId !== '' && <LeftActions home={home} />}
      {hasTop && (
        <SafeArea style={[StyleSheet.absoluteFill, styles.passing]}>
          <TopBar home={home} />
          <RoleAvatarPanel home={home} />
        </SafeArea>
      )}
      {isChatting && layout.bottomControlsVisible && !composer.showInputBar && <BottomControls home={home} />}
      {!measures.isLandscape && home.chat.display.canSwitchCompactDisplay && <DisplaySwitch home={home} />}
      {composer.showInputBar ? (
        <AIContentWatermark position="topRight" />
      ) : (
        layout.bottomControlsVisible && <AIContentWatermark haze={false} />
      )}
    </Animated.View>
  )
})

/** Blur from which the controls emerge on a new user's first tap. iOS only: Android's blur view is a plain film. */
const MenuHaze = observer(function MenuHaze({ home: { menu } }: ChromeProps) {
  if (!menu.isArriving || isAndroid) return null
  return (
    <Animated.View style={[StyleSheet.absoluteFill, styles.untouched, { opacity: menu.haze }]}>
      <BlurView blurType="light" blurAmount={4} style={StyleSheet.absoluteFill} />
    </Animated.View>
  )
})

/** Switches between the cut-scene and the role's expressions. */
const DisplaySwitch = observer(function DisplaySwitch({ home }: ChromeProps) {
  const { display } = home.chat
  return (
    <>
      <LinearGradient
        colors={[alpha(Palette.dark, 0.6), 'transparent']}
        style={[styles.haze, { top: 0, height: W(165) }]}
      />
      <SafeArea edges={['top', 'left']} style={styles.displaySwitch}>
        <KeyboardDisplaySwitch
          value={display.isCgOverlayShown ? 'cg' : display.keyboardDisplay}
          onSelect={display.select}
        />
      </SafeArea>
    </>
  )
})

const SwitchOverKeyboard = observer(function SwitchOverKeyboard({ home }: ChromeProps) {
  const { canSwitchKeyboardDisplay } = home.chat.display
  const { keyboardVisible } = home.composer
  // With less room above the input box, as in half a screen, the switch would cover its words.
  const hasRoom = home.measures.height - home.composerRoom.composerHeight > W(200)
  return canSwitchKeyboardDisplay && keyboardVisible && hasRoom && <DisplaySwitch home={home} />
})

const styles = responsiveStyles(() => ({
  passing: { pointerEvents: 'box-none' },
  untouched: { pointerEvents: 'none' },
  displaySwitch: { position: 'absolute', zIndex: 5, top: W(72), left: W(32) },
  haze: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
}))
