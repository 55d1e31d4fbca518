import { useLayoutEffect, useState } from 'react'
import { FlatList, Image, StyleSheet, View } from 'react-native'
import marked from '../../../../assets/common/sel44.png'
import unmarked from '../../../../assets/common/unsel44.png'
import { Text } from '../../../../components/basic/Text'
import { TouchableOpacity } from '../../../../components/basic/TouchableOpacity'
import { GradientButton } from '../../../../components/buttons/GradientButton'
import { useRetryOnReconnect } from '../../../../components/useRetryOnReconnect'
import { WWImage } from '../../../../components/WWImage'
import { background } from '../../../../core/background'
import { nameOr } from '../../../../core/nameOr'
import { t } from '../../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { alpha, Palette } from '../../../../look/Palette'
import { LinearGradient } from '../../../../native/views/LinearGradient'
import { ChatInputBarStyles } from '../ChatInputBarStyles'
import type { ChatInputBarVM } from '../ChatInputBarVM'
import { PanelNotice, PanelRing } from '../PanelNotice'
import type { Outfit, Outfits } from './Outfits'

/** Design units from one card to the next, and number of cards on the screen. */
const CARD = 256
const FULL = 2.75

/** The role's outfits. Confirming one writes a request into the draft; nothing is sent. */
export const ClothingPanel = observer(function ClothingPanel({ bar }: { bar: ChatInputBarVM }) {
  const { outfits } = bar.chat
  const { owner, items, status } = outfits
  const load = () => background(outfits.load(), 'load the outfits')
  const [choice, choose] = useState<number>()
  const chosen = choice ?? outfits.worn
  // biome-ignore lint/correctness/useExhaustiveDependencies: another wardrobe, and the last one is never seen
  useLayoutEffect(() => {
    choose(undefined)
    load()
  }, [outfits, owner])
  const hasFailed = status === 'failed'
  useRetryOnReconnect(hasFailed, load)

  const content = () => {
    if (status === 'loading') return <PanelRing />
    if (hasFailed) return <PanelNotice onRetry={() => background(outfits.retry(), 'load the outfits')} />
    if (!items.length) return <PanelNotice text={t('chat.input.clothing.empty')} />
    return <Wardrobe key={owner} items={items} worn={outfits.worn} chosen={chosen} choose={choose} />
  }
  return (
    <View style={ChatInputBarStyles.panel}>
      <View style={ChatInputBarStyles.row}>{content()}</View>
      <GradientButton
        testID="clothing-confirm"
        disabled={status === 'loading'}
        style={[ChatInputBarStyles.confirm, status === 'loading' && ChatInputBarStyles.dimmed]}
        onPress={() => bar.insertOutfit(items[chosen])}
      >
        <Text style={ChatInputBarStyles.confirmText}>{t('common.btn.ok')}</Text>
      </GradientButton>
    </View>
  )
})

interface WardrobeProps extends Pick<Outfits, 'items' | 'worn'> {
  chosen: number
  choose(index: number): void
}

/** Starts at the outfit that is worn, and renders only the cards near the visible ones. */
function Wardrobe({ items, worn, chosen, choose }: WardrobeProps) {
  const [first] = useState(() => Math.max(0, Math.min(worn - 1, items.length - FULL)))
  const [contentOffset] = useState({ x: first * W(CARD), y: 0 })
  return (
    <FlatList
      horizontal
      data={items}
      keyExtractor={(_outfit, index) => String(index)}
      contentOffset={contentOffset}
      initialScrollIndex={Math.floor(first)}
      initialNumToRender={Math.ceil(FULL) + 1}
      windowSize={3}
      getItemLayout={(_items, index) => ({ index, length: W(CARD), offset: index * W(CARD) })}
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={ChatInputBarStyles.cards}
      renderItem={({ item, index }) => (
        <OutfitCard outfit={item} isChosen={index === chosen} onPress={() => choose(index)} />
      )}
    />
  )
}

interface OutfitCardProps {
  outfit: Outfit
  isChosen: boolean
  onPress(): void
}

function OutfitCard({ outfit, isChosen, onPress }: OutfitCardProps) {
  /** On the selected card a long name is shown in full, and the picture is dimmed behind it. */
  const [isLong, setLong] = useState(false)
  return (
    <TouchableOpacity
      accessibilityRole="radio"
      aria-checked={isChosen}
      style={ChatInputBarStyles.card}
      onPress={onPress}
    >
      <WWImage source={{ uri: outfit.uri }} transparentBackground style={styles.picture} />
      {isChosen && isLong && <View style={styles.veil} />}
      <LinearGradient colors={['transparent', alpha(Palette.dark, 0.7)]} style={styles.shade}>
        <Text
          numberOfLines={isChosen ? 5 : 1}
          style={styles.name}
          onTextLayout={({ nativeEvent }) => setLong(nativeEvent.lines.length > 1)}
        >
          {nameOr(outfit.clothName, t('chat.input.clothing.unnamed'))}
        </Text>
      </LinearGradient>
      <Image source={isChosen ? marked : unmarked} style={ChatInputBarStyles.mark} />
    </TouchableOpacity>
  )
}

const styles = responsiveStyles(() => ({
  picture: { width: '100%', height: '100%' },
  veil: { ...StyleSheet.absoluteFill, backgroundColor: alpha(Palette.dark, 0.5) },
  shade: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    paddingTop: W(48),
    paddingHorizontal: W(16),
    paddingBottom: W(20),
  },
  name: { fontSize: W(26), lineHeight: W(36), textAlign: 'center', color: Palette.text },
}))
