import { View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { DiamondIcon } from '../../components/DiamondIcon'
import { GradientText } from '../../components/GradientText'
import { PropCountdownTag } from '../../components/props/PropCountdownTag'
import { WWImage } from '../../components/WWImage'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { getPeriodUnitText, type PropItem } from '../../services/props/propUtil'

interface PropShelfProps {
  title: string
  note: string
  items: readonly PropItem[]
  /** Shows chat passes as tiles with their offers, instead of rows. */
  isForPasses?: boolean
  onBuy(item: PropItem): void
  onCountdownEnd?(): void
}

/** Props of one kind, under a heading. */
export function PropShelf({
  title,
  note,
  items,
  isForPasses = false,
  onBuy,
  onCountdownEnd,
}: PropShelfProps) {
  if (!items.length) return null
  return (
    <View style={styles.shelf}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      <Text style={styles.note}>{note}</Text>
      <View style={isForPasses ? styles.tiles : styles.rows}>
        {items.map(item =>
          isForPasses ? (
            <PassTile key={item.propId} item={item} onBuy={onBuy} onCountdownEnd={onCountdownEnd} />
          ) : (
            <PackRow key={item.propId} item={item} onBuy={onBuy} />
          ),
        )}
      </View>
    </View>
  )
}

interface ItemProps {
  item: PropItem
  onBuy(item: PropItem): void
  onCountdownEnd?(): void
}

const PackRow = ({ item, onBuy }: ItemProps) => (
  <View style={styles.row}>
    <Picture item={item} />
    <View style={styles.words}>
      <Text numberOfLines={1} style={styles.name}>
        {item.propName || '--'}
      </Text>
      <Text numberOfLines={2} style={styles.desc}>
        {item.propDesc}
      </Text>
    </View>
    <Price item={item} onBuy={onBuy} />
  </View>
)

const PassTile = ({ item, onBuy, onCountdownEnd }: ItemProps) => (
  <View style={styles.tile}>
    <Picture item={item} isLarge />
    <GradientText
      active
      colors={NAME}
      numberOfLines={1}
      text={item.propName || '--'}
      textStyle={styles.passName}
      style={styles.passHead}
    />
    <Text numberOfLines={2} style={[styles.desc, styles.centred]}>
      {item.propDesc}
    </Text>
    {(item.marketPrice ?? 0) > 0 && (
      <View style={styles.usual}>
        <DiamondIcon size={W(22)} />
        <Text numberOfLines={1} style={styles.usualText}>
          {t('propStore.text.original_price')}
          {item.marketPrice}
          {getPeriodUnitText(item.periodUnit)}
        </Text>
      </View>
    )}
    <View style={styles.fill} />
    <Price item={item} onBuy={onBuy} />
    <PropCountdownTag
      deadlineTimestamp={item.deadlineTimestamp}
      prefix={item.propTag}
      onCountdownEnd={onCountdownEnd}
    />
  </View>
)

const NAME = [Palette.text, Palette.gold]

const Picture = ({ item, isLarge = false }: { item: PropItem; isLarge?: boolean }) => (
  <WWImage
    source={{ uri: item.imageUrl }}
    imageType="big"
    resizeMode="contain"
    transparentBackground
    style={isLarge ? styles.largePicture : styles.picture}
  />
)

const Price = ({ item, onBuy }: ItemProps) => {
  const price = `${item.price ?? 0}${getPeriodUnitText(item.periodUnit)}`
  return (
    <DebounceButton
      testID={`buy-${item.propId}`}
      accessibilityLabel={`${item.propName || '--'}, ${price}`}
      activeOpacity={0.8}
      style={styles.price}
      onPress={() => onBuy(item)}
    >
      <DiamondIcon size={W(28)} />
      <Text style={styles.priceText}>{price}</Text>
    </DebounceButton>
  )
}

const TILE = '#3B3573'

const styles = responsiveStyles(() => ({
  shelf: {
    marginBottom: W(24),
    padding: W(32),
    borderRadius: W(24),
    backgroundColor: Palette.glass,
  },
  title: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  note: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  tiles: { marginTop: W(40), flexDirection: 'row', flexWrap: 'wrap', gap: W(20) },
  rows: { marginTop: W(24), gap: W(24) },
  row: { flexDirection: 'row', alignItems: 'center', gap: W(20) },
  picture: { width: W(96), height: W(96) },
  largePicture: { width: W(160), height: W(160) },
  words: { flex: 1 },
  name: { fontSize: W(32), lineHeight: W(46), color: Palette.text },
  desc: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  centred: { textAlign: 'center' },
  tile: {
    flexGrow: 1,
    flexBasis: '44%',
    maxWidth: '50%',
    alignItems: 'center',
    padding: W(20),
    paddingTop: W(28),
    borderRadius: W(24),
    backgroundColor: TILE,
  },
  passHead: { maxWidth: '100%' },
  passName: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', textAlign: 'center' },
  usual: { flexDirection: 'row', alignItems: 'center', gap: W(6), marginTop: W(8) },
  usualText: {
    fontSize: W(22),
    lineHeight: W(30),
    textDecorationLine: 'line-through',
    color: Palette.textQuiet,
  },
  fill: { flex: 1, minHeight: W(16) },
  price: {
    height: W(65),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(8),
    paddingHorizontal: W(24),
    borderRadius: W(33),
    backgroundColor: Palette.pane,
  },
  priceText: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
}))
