import { View } from 'react-native'
import { nameOr } from '../../core/nameOr'
import { t } from '../../i18n/KeyedI18n'
import { PIXEL, responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { LinearGradient } from '../../native/views/LinearGradient'
import { getPeriodUnitText, type PropItem } from '../../services/props/propUtil'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { DiamondIcon } from '../DiamondIcon'
import { GradientText } from '../GradientText'
import { WWImage } from '../WWImage'

interface MonthlyCardCardProps {
  /** Undefined while loading: a placeholder keeps the rows below from moving. Null if none is sold. */
  monthlyCard?: PropItem | null
  /** How much free chatting is left; undefined while loading. */
  chatTips?: string
  hideTips: boolean
  onPress: () => void
}

const FILL = ['#4B3F8C', '#332B5E'] as const
const TITLE = [Palette.text, Palette.gold] as const

/** The monthly pass for unlimited chatting, and how much free chatting is left without it. */
export function MonthlyCardCard({ monthlyCard, chatTips, hideTips, onPress }: MonthlyCardCardProps) {
  const tips = hideTips ? '' : chatTips
  if (monthlyCard === undefined)
    return (
      <LinearGradient colors={FILL} style={[styles.place, styles.card, styles.ribboned]}>
        <View style={styles.unknown} />
        {!hideTips && <View style={styles.line} />}
        {!hideTips && <Text style={styles.tips}>{tips ?? ' '}</Text>}
      </LinearGradient>
    )
  if (!monthlyCard && !tips) return null
  const ribbon = monthlyCard?.propTag || monthlyCard?.propDesc
  return (
    <View style={styles.place}>
      <DebounceButton testID="monthly-card" activeOpacity={0.85} onPress={onPress}>
        <LinearGradient colors={FILL} style={[styles.card, !!ribbon && styles.ribboned]}>
          {monthlyCard && (
            <View style={styles.row}>
              {!!monthlyCard.imageUrl && (
                <WWImage
                  source={{ uri: monthlyCard.imageUrl }}
                  imageType="big"
                  resizeMode="contain"
                  transparentBackground
                  style={styles.icon}
                />
              )}
              <View style={styles.name}>
                <GradientText
                  active
                  colors={TITLE}
                  numberOfLines={1}
                  text={nameOr(monthlyCard.propName, t('userSidePanel.text.chat_monthly_card'))}
                  textStyle={styles.title}
                />
              </View>
              <View style={styles.price}>
                <DiamondIcon size={W(28)} />
                <Text style={styles.priceText}>
                  {monthlyCard.price ?? 0}
                  {getPeriodUnitText(monthlyCard.periodUnit)}
                </Text>
              </View>
            </View>
          )}
          {monthlyCard && !hideTips && <View style={styles.line} />}
          {/* The blank line keeps the rows below from moving once the text has loaded. */}
          {tips !== '' && <Text style={styles.tips}>{tips ?? ' '}</Text>}
        </LinearGradient>
      </DebounceButton>
      {!!ribbon && (
        <View pointerEvents="none" style={styles.ribbon}>
          <Text numberOfLines={1} style={styles.ribbonText}>
            {ribbon}
          </Text>
        </View>
      )}
    </View>
  )
}

const styles = responsiveStyles(() => ({
  place: { marginTop: W(32), marginHorizontal: W(28) },
  card: { padding: W(24), borderRadius: W(24) },
  ribboned: { paddingTop: W(36) },
  row: { flexDirection: 'row', alignItems: 'center' },
  unknown: { height: W(52) },
  icon: { width: W(44), height: W(44), marginRight: W(12) },
  name: { flex: 1, marginRight: W(12) },
  title: { fontSize: W(28), lineHeight: W(40), fontWeight: '600' },
  price: {
    height: W(52),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(6),
    paddingHorizontal: W(18),
    borderRadius: W(26),
    backgroundColor: Palette.pane,
  },
  priceText: { fontSize: W(26), fontWeight: '600', color: Palette.text },
  line: { height: PIXEL, marginVertical: W(12), backgroundColor: alpha(Palette.light, 0.2) },
  tips: { fontSize: W(24), lineHeight: W(36), color: Palette.textSoft },
  ribbon: {
    position: 'absolute',
    top: -W(10),
    right: W(16),
    height: W(38),
    maxWidth: '70%',
    justifyContent: 'center',
    paddingHorizontal: W(16),
    borderRadius: W(19),
    borderBottomLeftRadius: 0,
    backgroundColor: Palette.gold,
  },
  ribbonText: { fontSize: W(20), fontWeight: '600', color: Palette.inkOnGold },
}))
