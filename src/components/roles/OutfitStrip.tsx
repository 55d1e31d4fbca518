import { useState } from 'react'
import { FlatList, StyleSheet, View } from 'react-native'
import { nameOr } from '../../core/nameOr'
import { PIXEL, responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { LinearGradient } from '../../native/views/LinearGradient'
import type { CharacterOutfitImage } from '../../services/roles/CharacterDetail'
import { ImageUrlUtil } from '../../services/values/ImageUrlUtil'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { WWImage } from '../WWImage'

interface OutfitStripProps {
  outfits: readonly CharacterOutfitImage[]
  /** Shown for outfits without a name. */
  unnamed?: string
}

/** A horizontal list of a role's outfits. A tap expands a long name, one at a time. */
export function OutfitStrip({ outfits, unnamed = '' }: OutfitStripProps) {
  const [selected, select] = useState<number>()
  return (
    <FlatList
      horizontal
      testID="outfits"
      data={outfits}
      keyExtractor={(_outfit, index) => `image_${index}`}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.strip}
      renderItem={({ item, index }) => (
        <Outfit
          outfit={item}
          name={nameOr(item.clothName, unnamed)}
          isOpen={index === selected}
          onPress={() => select(index === selected ? undefined : index)}
        />
      )}
    />
  )
}

interface OutfitProps {
  outfit: CharacterOutfitImage
  name: string
  isOpen: boolean
  onPress: () => void
}

function Outfit({ outfit, name, isOpen, onPress }: OutfitProps) {
  const [lines, setLines] = useState(1)
  const picture = ImageUrlUtil.compressImage(outfit.showImageUrl || outfit.imageUrl, { w: 220 })
  return (
    <DebounceButton
      accessibilityLabel={name || undefined}
      accessible={name !== ''}
      aria-expanded={isOpen}
      activeOpacity={0.9}
      onPress={() => onPress()}
    >
      <LinearGradient colors={RIM} style={styles.rim}>
        <View style={styles.tile}>
          <WWImage showAILogo fromHeader source={{ uri: picture }} style={styles.picture} />
          {isOpen && lines > 1 && <View style={styles.dark} />}
          <LinearGradient colors={['transparent', alpha(Palette.dark, 0.6)]} style={styles.foot}>
            <Text
              numberOfLines={isOpen ? 5 : 1}
              style={styles.name}
              onLayout={({ nativeEvent }) => setLines(Math.round(nativeEvent.layout.height / W(LINE)))}
            >
              {name}
            </Text>
          </LinearGradient>
        </View>
      </LinearGradient>
    </DebounceButton>
  )
}

/** From top to bottom. */
const RIM = ['#B0FFF2', '#DFA0FF', '#FFF1C9']
const LINE = 30

const styles = responsiveStyles(() => ({
  strip: { gap: W(14) },
  rim: { width: W(160), height: W(220), padding: PIXEL, borderRadius: W(24) },
  tile: { flex: 1, borderRadius: W(23), overflow: 'hidden', backgroundColor: Palette.card },
  picture: { width: '100%', height: '100%', backgroundColor: 'transparent' },
  dark: { ...StyleSheet.absoluteFill, backgroundColor: alpha(Palette.dark, 0.5) },
  foot: { position: 'absolute', left: 0, right: 0, bottom: 0, paddingTop: W(40), paddingBottom: W(12) },
  name: {
    paddingHorizontal: W(8),
    fontSize: W(22),
    lineHeight: W(LINE),
    textAlign: 'center',
    color: Palette.text,
  },
}))
