import { Image, type StyleProp, View, type ViewStyle } from 'react-native'
import marked from '../../../../assets/common/sel44.png'
import unmarked from '../../../../assets/common/unsel44.png'
import help from '../../../../assets/create/help.png'
import { RemoteImage } from '../../../../components/basic/RemoteImage'
import { Text } from '../../../../components/basic/Text'
import { DebounceButton } from '../../../../components/buttons/DebounceButton'
import { DiamondIcon } from '../../../../components/DiamondIcon'
import { FormSection } from '../../../../components/FormSection'
import { t } from '../../../../i18n/KeyedI18n'
import { FitStr } from '../../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { alpha, Palette } from '../../../../look/Palette'
import type { CharacterCloth } from '../../../../services/outfits/CharacterCloth'
import type { PlacedSection } from '../../../../services/roles/form/layout'
import type { CgVideoOption } from '../../../../services/roles/form/RoleForm'
import { isPaid, NO_FILMS, OUTFIT_OPERATION } from '../../../../services/roles/form/settlement'
import { ClothingTag } from '../../../../services/roles/RoleCreateEnums'
import type { RoleCreateVM } from '../RoleCreateVM'
import { pictureOf } from './clothPicture'

interface SettlementCardProps {
  card: PlacedSection
  editor: RoleCreateVM
}

/** The outfits and films that are published with the role, and their prices. */
export const SettlementCard = observer(function SettlementCard({ card, editor }: SettlementCardProps) {
  const { model, outfits, prices } = editor
  const clothing = card.fields.find(({ type }) => type === 'clothSelection')
  const films = card.fields.find(({ type }) => type === 'cgVideoSelection')
  const options = ((films?.options ?? []) as unknown as CgVideoOption[]).filter(
    ({ diamondKey }) => diamondKey !== NO_FILMS,
  )
  const { pendingClothList } = outfits
  return (
    <>
      <FormSection title={card.title || t('roleCreate.settlement.card_title_fallback')}>
        {clothing && (
          <>
            <Heading text={clothing.label || t('roleCreate.settlement.cloth_label_fallback')} />
            <Text style={styles.note}>
              {clothing.description || t('roleCreate.settlement.cloth_desc_fallback')}
            </Text>
            {pendingClothList.map(cloth => (
              <Outfit key={cloth.clothNo} cloth={cloth} editor={editor} />
            ))}
            {!pendingClothList.length && (
              <Text style={styles.note}>{t('roleCreate.settlement.empty_outfit')}</Text>
            )}
          </>
        )}
      </FormSection>
      {films && !model.isEdit && (
        <FormSection>
          <Heading text={films.label || t('roleCreate.settlement.cg_label_fallback')} />
          <Text style={styles.note}>{films.description || t('roleCreate.settlement.cg_desc_fallback')}</Text>
          {options.map(option => {
            const isChosen = prices.selectedCGOption?.count === option.count
            return (
              <DebounceButton
                key={option.diamondKey}
                accessibilityRole="radio"
                aria-checked={isChosen}
                activeOpacity={0.8}
                style={[styles.films, isChosen && styles.chosen]}
                onPress={() => prices.onCGCountSelect(option)}
              >
                <View style={styles.words}>
                  <View style={styles.head}>
                    <Text style={styles.title}>{option.title || filmsText(option.count)}</Text>
                    <Price
                      diamonds={prices.known(prices.getOptionPrice(option.diamondKey))}
                      style={isChosen ? styles.priceChosen : styles.priceOpen}
                    />
                  </View>
                  {!!option.description && <Text style={styles.small}>{option.description}</Text>}
                </View>
                <Image source={isChosen ? marked : unmarked} style={styles.mark} />
              </DebounceButton>
            )
          })}
        </FormSection>
      )}
    </>
  )
})

const filmsText = (count: number) => (count === 1 ? FitStr('1个CG视频') : count + FitStr('个CG视频'))

const Heading = ({ text }: { text: string }) => (
  <View style={styles.heading}>
    <Text style={styles.name}>{text}</Text>
    <Image source={help} style={styles.help} />
  </View>
)

interface PriceProps {
  /** Undefined until the price list is loaded. */
  diamonds?: number
  style?: StyleProp<ViewStyle>
}

const Price = ({ diamonds, style }: PriceProps) =>
  diamonds !== undefined && (
    <View style={[styles.price, style]}>
      <Text style={styles.amount}>{diamonds}</Text>
      <DiamondIcon />
    </View>
  )

/** Says how an outfit has changed since the role was published. */
function changeOf({ modifyTag }: CharacterCloth, isOn: boolean): string {
  if (modifyTag === ClothingTag.None) return FitStr('本次未修改')
  if (modifyTag === ClothingTag.New) return FitStr('本次新增')
  if (modifyTag === undefined) return ''
  return FitStr(isOn ? '本次有修改' : '放弃修改')
}

interface OutfitProps {
  cloth: CharacterCloth
  editor: RoleCreateVM
}

const Outfit = observer(function Outfit({ cloth, editor }: OutfitProps) {
  const { model, outfits, prices } = editor
  const { clothNo } = cloth
  const isOn = outfits.selectedClothIds.includes(clothNo)
  const name = outfits.nameOf(cloth)
  const url = pictureOf(cloth)
  const change = model.isEdit && changeOf(cloth, isOn)
  return (
    <DebounceButton
      accessibilityRole="checkbox"
      accessibilityLabel={name}
      aria-checked={isOn}
      activeOpacity={0.8}
      style={[styles.outfit, isOn && styles.chosen]}
      onPress={() => outfits.onClothSelect(clothNo)}
    >
      <View style={styles.picture}>
        {url ? (
          <RemoteImage source={{ uri: url }} resizeMode="contain" style={styles.drawing} />
        ) : (
          <Text style={styles.small}>{t('roleCreate.settlement.empty_image')}</Text>
        )}
        <View style={styles.onPicture}>
          <Price
            diamonds={isPaid(cloth.modifyTag) ? prices.known(prices.getOptionPrice(OUTFIT_OPERATION)) : 0}
          />
        </View>
        {!!change && <Text style={styles.change}>{change}</Text>}
      </View>
      <View style={styles.head}>
        <Text numberOfLines={1} style={styles.title}>
          {name}
        </Text>
        <Image source={isOn ? marked : unmarked} style={styles.mark} />
      </View>
    </DebounceButton>
  )
})

const CHANGE = alpha(Palette.accentGround, 0.85)

const styles = responsiveStyles(() => ({
  heading: {
    width: '100%',
    marginTop: W(32),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(8),
  },
  name: { flexShrink: 1, fontSize: W(28), lineHeight: W(40), color: Palette.text },
  help: { width: W(30), height: W(30) },
  note: {
    width: '100%',
    marginTop: W(8),
    fontSize: W(24),
    lineHeight: W(34),
    color: Palette.textQuiet,
  },
  outfit: {
    width: '48%',
    marginTop: W(24),
    padding: W(12),
    borderRadius: W(24),
    borderWidth: 1.5,
    alignItems: 'center',
    rowGap: W(8),
    borderColor: 'transparent',
    backgroundColor: Palette.well,
  },
  chosen: { borderColor: Palette.chosen, backgroundColor: alpha(Palette.accent, 0.26) },
  picture: { width: '100%', aspectRatio: 1, alignItems: 'center', justifyContent: 'center' },
  drawing: { width: '100%', height: '100%' },
  onPicture: { position: 'absolute', bottom: 0 },
  price: {
    minHeight: W(44),
    paddingHorizontal: W(16),
    borderRadius: W(22),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(8),
    backgroundColor: alpha(Palette.page, 0.75),
  },
  priceChosen: { backgroundColor: Palette.accentGround },
  priceOpen: { borderWidth: 1, borderColor: Palette.textFaint, backgroundColor: 'transparent' },
  change: {
    position: 'absolute',
    left: 0,
    top: 0,
    maxWidth: '100%',
    minHeight: W(36),
    paddingHorizontal: W(16),
    borderRadius: W(18),
    overflow: 'hidden',
    fontSize: W(22),
    lineHeight: W(36),
    color: Palette.text,
    backgroundColor: CHANGE,
  },
  amount: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
  head: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', columnGap: W(12) },
  title: { flexShrink: 1, fontSize: W(28), lineHeight: W(40), color: Palette.text },
  mark: { width: W(36), height: W(36) },
  films: {
    width: '100%',
    marginTop: W(24),
    padding: W(24),
    borderRadius: W(24),
    borderWidth: 1.5,
    flexDirection: 'row',
    alignItems: 'center',
    borderColor: 'transparent',
    backgroundColor: Palette.well,
  },
  words: { flex: 1, rowGap: W(8) },
  small: { fontSize: W(24), lineHeight: W(34), color: Palette.textSoft },
}))
