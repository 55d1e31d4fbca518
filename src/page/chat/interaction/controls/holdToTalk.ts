import { type GestureResponderHandlers, PanResponder } from 'react-native'
import { background } from '../../../../core/background'
import { W } from '../../../../look/LayoutScale'
import { HapticModule } from '../../../../native/haptics'
import type { WsButtonType } from '../../ChatConstants'
import type { InteractionMode, InteractionModeHost } from '../InteractionMode'

/** A finger that slides up so far, in design units, takes back what was said. */
const CANCEL_ZONE = 100

/** Handlers for a button that is held while somebody speaks. It keeps a touch that it has. */
export function holdToTalk(
  screen: Pick<InteractionModeHost, 'model' | 'chat' | 'isVisible'>,
  mode: Pick<InteractionMode, 'tutorial' | 'haptics'>,
  button: WsButtonType,
): GestureResponderHandlers {
  const { talk } = screen.chat
  const cancel = () => background(talk.onPressTalkCancel(), 'drop what was said')
  return PanResponder.create({
    onStartShouldSetPanResponder: () => !mode.tutorial.isClosed && talk.canPress,
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant() {
      if (!screen.isVisible || !talk.canPress) return
      if (mode.haptics.confirmsPressTalk) HapticModule.impactLight()
      background(talk.onPressTalkIn(button), 'listen')
    },
    onPanResponderMove(_event, { dy }) {
      if (screen.chat.talk.isPressTalking) talk.setRecordingCancelZone(dy < -W(CANCEL_ZONE))
    },
    onPanResponderRelease() {
      if (screen.chat.talk.isRecordingCancelZone) cancel()
      else background(talk.onPressTalkOut(), 'send what was said')
    },
    // The system has taken the touch away.
    onPanResponderTerminate: cancel,
  }).panHandlers
}
