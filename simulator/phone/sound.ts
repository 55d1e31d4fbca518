import { Emitter } from '../../src/core/Emitter'

/** What else wants to be heard on a phone. */
export const sound = new Emitter<{ call: [isRunning: boolean]; headphones: [areIn: boolean] }>()

let isCallRunning = false
sound.on('call', isRunning => {
  isCallRunning = isRunning
})

export const isCalling = () => isCallRunning
