import { Emitter } from '../../src/core/Emitter'

/** Events that interrupt the app's sound: phone calls, and headphones that are plugged in or out. */
export const sound = new Emitter<{ call: [isRunning: boolean]; headphones: [areIn: boolean] }>()

let isCallRunning = false
sound.on('call', isRunning => {
  isCallRunning = isRunning
})

export const isCalling = () => isCallRunning
