import { Image, StyleSheet, View } from 'react-native'
import apple from '../../assets/login/apple.png'
import back from '../../assets/login/back.png'
import check from '../../assets/login/check.png'
import close from '../../assets/login/close.png'
import email from '../../assets/login/email.png'
import facebook from '../../assets/login/facebook.png'
import google from '../../assets/login/google.png'
import link from '../../assets/login/link.png'
import lock from '../../assets/login/lock.png'
import shield from '../../assets/login/shield.png'
import { Palette } from '../../look/Palette'

const ICONS = { google, apple, facebook, email, back, close, check, lock, link, shield }
const QUIET = '#B7AAC9'

const FACEBOOK_BLUE = '#1877F2'

export interface LoginIconProps {
  name: keyof typeof ICONS
  /** In points. */
  size?: number
  color?: string
}

/** Icons of the sign-in pages. `color` doesn't apply to Google's logo. */
export function LoginIcon({ name, size = 20, color = QUIET }: LoginIconProps) {
  const icon = (
    <Image
      source={ICONS[name]}
      style={{ width: size, height: size, tintColor: name === 'google' ? undefined : color }}
    />
  )
  if (name !== 'facebook') return icon
  // The letter is transparent in the icon: this colour shows through.
  const letter = color === Palette.text ? FACEBOOK_BLUE : Palette.text
  return (
    <View>
      <View style={[styles.letter, { margin: size / 8, borderRadius: size / 2, backgroundColor: letter }]} />
      {icon}
    </View>
  )
}

const styles = StyleSheet.create({ letter: { ...StyleSheet.absoluteFill } })
