import { type GestureResponderHandlers, PanResponder } from 'react-native'
import { background } from '../../../../core/background'
import { W } from '../../../../look/LayoutScale'
import { HapticModule } from '../../../../native/haptics'
import type { WsButtonType } from '../../ChatConstants'
import type { InteractionMode, InteractionModeHost } from '../InteractionMode'

/** Design units; sliding up this far cancels the recording. */
const CANCEL_ZONE = 100

/** Handlers for a hold-to-talk button. It never gives up its touch to another view. */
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
    // The system has taken over the touch.
    onPanResponderTerminate: cancel,
  }).panHandlers
}
