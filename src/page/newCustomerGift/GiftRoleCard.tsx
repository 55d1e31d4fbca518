import { StyleSheet, View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { RoleHaze } from '../../components/roles/RoleCard'
import { WWImage } from '../../components/WWImage'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { isAndroid } from '../../native/platform'
import { LinearGradient } from '../../native/views/LinearGradient'
import { ImageUrlUtil } from '../../services/values/ImageUrlUtil'
import type { GiftRole } from './NewCustomerGiftVM'

const FRAME = ['#FF7DE1', '#606FFF', '#44E0FF']
const LOWER_LEFT = { x: 0, y: 1 }
const UPPER_RIGHT = { x: 1, y: 0 }

interface GiftRoleCardProps {
  role: GiftRole
  width: number
  isSelected: boolean
  onPress: () => void
}

export function GiftRoleCard({ role, width, isSelected, onPress }: GiftRoleCardProps) {
  const size = { width, height: (610 * width) / 345 }
  const name = `${role.characterName ?? ''}  ${role.exactAge ?? role.age ?? ''}`
  const description = role.characterDescription || role.shortDesc
  const picture = role.appImageUrl || role.characterTransparentImageUrl || role.avatarImageUrl || ''
  return (
    <DebounceButton
      testID={`gift-role-${role.roleId}`}
      accessibilityLabel={[name, description].filter(Boolean).join(', ')}
      accessibilityRole="radio"
      aria-checked={isSelected}
      activeOpacity={0.85}
      style={size}
      onPress={onPress}
    >
      {isSelected && (
        <LinearGradient
          colors={FRAME}
          start={LOWER_LEFT}
          end={UPPER_RIGHT}
          style={[StyleSheet.absoluteFill, styles.frame]}
        />
      )}
      <View needsOffscreenAlphaCompositing style={[styles.card, !isSelected && styles.dim]}>
        <WWImage
          source={{ uri: ImageUrlUtil.compressImage(picture, { w: 345 }) }}
          imageType={isAndroid ? 'noHolder' : 'big'}
          placeholderTranslateY={-30}
          transparentBackground
          style={styles.picture}
        />
        <RoleHaze imageStyle={role.imageStyle} />
        <View style={styles.words}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text numberOfLines={2} style={styles.description}>
            {description}
          </Text>
        </View>
      </View>
    </DebounceButton>
  )
}

const styles = responsiveStyles(() => ({
  frame: { borderRadius: W(32) },
  /** Positioned absolutely, so that the frame of the selected card doesn't move its contents. */
  card: {
    ...StyleSheet.absoluteFill,
    margin: W(4),
    borderRadius: W(28),
    overflow: 'hidden',
    backgroundColor: Palette.card,
  },
  /** Unselected cards stay bright enough to be compared. */
  dim: { opacity: 0.8 },
  picture: { width: '100%', height: '100%' },
  words: { position: 'absolute', left: W(20), right: W(20), bottom: W(38) },
  name: { fontSize: W(30), lineHeight: W(42), fontWeight: 'bold', color: Palette.text },
  description: { marginTop: W(4), fontSize: W(22), lineHeight: W(32), color: Palette.textSoft },
}))
