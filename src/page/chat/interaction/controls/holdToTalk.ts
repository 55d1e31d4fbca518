import { type GestureResponderHandlers, PanResponder } from 'react-native'
import { fingerWay } from '../../../../components/inputs/fingerWay'
import { background } from '../../../../core/background'
import { W } from '../../../../look/LayoutScale'
import { HapticModule } from '../../../../native/haptics'
import type { WsButtonType } from '../../ChatConstants'
import type { HomeScreen } from '../../screen/HomeScreen'

/** Design units; sliding up this far cancels the recording. */
const CANCEL_ZONE = 100

/** Handlers for a hold-to-talk button. It never gives up its touch to another view. */
export function holdToTalk(screen: HomeScreen, button: WsButtonType): GestureResponderHandlers {
  const { tutorial, haptics } = screen.interaction
  const { talk } = screen.chat
  const thumb = fingerWay()
  const cancel = () => background(talk.onPressTalkCancel(), 'drop what was said')
  return PanResponder.create({
    onStartShouldSetPanResponder: () => !tutorial.isClosed && talk.canPress,
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant(event) {
      thumb.begin(event)
      if (!screen.isVisible || !talk.canPress) return
      if (haptics.confirmsPressTalk) HapticModule.impactLight()
      background(talk.onPressTalkIn(button), 'listen')
    },
    onPanResponderMove(event) {
      const { dy } = thumb.follow(event)
      if (talk.isPressTalking) talk.setRecordingCancelZone(dy < -W(CANCEL_ZONE))
    },
    onPanResponderRelease() {
      if (talk.isRecordingCancelZone) cancel()
      else background(talk.onPressTalkOut(), 'send what was said')
    },
    // The system has taken over the touch.
    onPanResponderTerminate: cancel,
  }).panHandlers
}
