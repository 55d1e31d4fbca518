import { Image, View } from 'react-native'
import myWorkIcon from '../../assets/square/my_work.png'
import unlockedIcon from '../../assets/square/unlocked.png'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { isAndroid } from '../../native/platform'
import { LinearGradient } from '../../native/views/LinearGradient'
import { roleColor } from '../../services/roles/CharacterDetail'
import { ImageUrlUtil } from '../../services/values/ImageUrlUtil'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { WWImage } from '../WWImage'
import type { CardSize } from './roleGrid'

/** The fields of a role that the server's lists contain. */
export interface CardRole {
  characterName?: string
  exactAge?: number | string
  characterDescription?: string
  shortDesc?: string
  appImageUrl?: string
  /** JSON text; its field `hex` is the role's colour. */
  imageStyle?: string
  selfCreate?: boolean
  unLocked?: boolean
  currentRoleExpired?: boolean
}

interface RoleCardProps {
  role: CardRole
  size: CardSize
  onPress: () => void
  testID?: string
}

/** A role's picture with name and details; opens the role's page. */
export function RoleCard({ role, size, onPress, testID }: RoleCardProps) {
  const name = `${role.characterName ?? ''}  ${role.exactAge ?? ''}`.trim()
  const description = role.characterDescription || role.shortDesc
  const mark = markOf(role)
  return (
    <DebounceButton
      testID={testID}
      accessibilityLabel={[name, description, mark?.text].filter(Boolean).join(', ')}
      activeOpacity={0.8}
      style={[styles.card, size]}
      onPress={() => onPress()}
    >
      <WWImage
        source={{ uri: ImageUrlUtil.compressImage(role.appImageUrl ?? '', { w: 345 }) }}
        imageType={isAndroid ? 'noHolder' : 'big'}
        transparentBackground
        style={styles.picture}
      />
      <RoleHaze imageStyle={role.imageStyle} />
      <View style={styles.words}>
        {mark && (
          <View style={styles.mark}>
            <Image source={mark.icon} style={styles.markIcon} />
            <Text numberOfLines={1} style={styles.markText}>
              {mark.text}
            </Text>
          </View>
        )}
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text numberOfLines={2} style={styles.description}>
          {description}
        </Text>
      </View>
    </DebounceButton>
  )
}

/** Fades the lower end of a card into the role's colour, as a background for text. */
export function RoleHaze({ imageStyle }: Pick<CardRole, 'imageStyle'>) {
  const colour = roleColor(imageStyle, Palette.card)
  return (
    <LinearGradient
      colors={[`${colour}00`, `${colour}F2`, colour]}
      locations={[0, 0.72, 1]}
      style={styles.haze}
    />
  )
}

function markOf({ selfCreate, unLocked, currentRoleExpired }: CardRole) {
  if (selfCreate) return { icon: myWorkIcon, text: t('square.card.label.my_work') }
  if (unLocked && !currentRoleExpired) return { icon: unlockedIcon, text: t('square.card.label.unlocked') }
}

const styles = responsiveStyles(() => ({
  card: { borderRadius: W(32), overflow: 'hidden', backgroundColor: Palette.card },
  picture: { width: '100%', height: '100%' },
  haze: { position: 'absolute', left: 0, right: 0, bottom: 0, height: W(280), pointerEvents: 'none' },
  words: { position: 'absolute', left: W(24), right: W(20), bottom: 0, height: W(128) },
  mark: {
    position: 'absolute',
    bottom: W(132),
    maxWidth: '100%',
    paddingHorizontal: W(14),
    paddingVertical: W(4),
    borderRadius: W(20),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(8),
    backgroundColor: alpha(Palette.dark, 0.5),
  },
  markIcon: { width: W(24), height: W(24) },
  markText: { flexShrink: 1, fontSize: W(22), lineHeight: W(30), color: Palette.text },
  name: { fontSize: W(32), lineHeight: W(44), fontWeight: 'bold', color: Palette.text },
  description: { fontSize: W(24), lineHeight: W(34), color: Palette.textSoft },
}))
