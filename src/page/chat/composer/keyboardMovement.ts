import { Easing } from 'react-native'

/** The keyboard's own animation, for views that move with it. */
export const KEYBOARD_MOVEMENT = { duration: 250, easing: Easing.bezier(0.2, 0.8, 0.2, 1) }
