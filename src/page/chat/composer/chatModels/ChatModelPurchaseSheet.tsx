import { Image, ScrollView, View } from 'react-native'
import marked from '../../../../assets/common/sel44.png'
import unmarked from '../../../../assets/common/unsel44.png'
import { Text } from '../../../../components/basic/Text'
import { TouchableOpacity } from '../../../../components/basic/TouchableOpacity'
import { DiamondIcon } from '../../../../components/DiamondIcon'
import { DialogButton, DialogButtons, DialogClose } from '../../../../components/dialogs/DialogParts'
import { ModalCard } from '../../../../components/dialogs/ModalCard'
import { useDialog } from '../../../../components/dialogs/useDialog'
import { WWImage } from '../../../../components/WWImage'
import { background } from '../../../../core/background'
import { t } from '../../../../i18n/KeyedI18n'
import { H, responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { Palette } from '../../../../look/Palette'
import type { TierCard } from './ChatModelInfo'
import { guideButtonText, guideSubtitleText, purchaseCardBenefitText } from './ChatModelTexts'
import type { ChatPasses } from './ChatPasses'

interface ChatModelPurchaseSheetProps {
  passes: ChatPasses
  onDiamondInsufficient(): void
}

/** Sells chat passes. Open while one of them is selected. */
export const ChatModelPurchaseSheet = observer((props: ChatModelPurchaseSheetProps) =>
  props.passes.confirmCard ? <Sheet {...props} /> : null,
)

const Sheet = observer(function Sheet({ passes, onDiamondInsufficient }: ChatModelPurchaseSheetProps) {
  const { modal, hideThen } = useDialog()
  const buy = async () => {
    await passes.confirmBuy(onDiamondInsufficient)
  }
  const leave = hideThen(passes.cancelBuy)
  return (
    <ModalCard
      ref={modal}
      testID="ChatModelPurchaseSheet"
      title={guideButtonText({ kind: passes.purchaseKind() })}
      onBackPress={leave}
      onPressOutside={leave}
    >
      <ScrollView nestedScrollEnabled style={styles.list} contentContainerStyle={styles.cards}>
        {passes.purchaseCards.map(card => (
          <PassCard key={card.propId} passes={passes} card={card} />
        ))}
      </ScrollView>
      <DialogButtons>
        <DialogButton
          title={t('chat.model_picker.btn.confirm_purchase')}
          disabled={!passes.canBuy(passes.confirmCard)}
          onPress={hideThen(() => background(buy(), 'buy a pass'))}
        />
      </DialogButtons>
      <DialogClose onPress={leave} />
    </ModalCard>
  )
})

const PassCard = observer(function PassCard({ passes, card }: { passes: ChatPasses; card: TierCard }) {
  const isMarked = card.propId === passes.confirmCard?.propId
  const canBuy = passes.canBuy(card)
  const guide = passes.guideForCard(card)
  return (
    <TouchableOpacity
      accessibilityRole="radio"
      aria-checked={isMarked}
      disabled={!canBuy}
      style={[styles.card, isMarked && styles.marked, !canBuy && styles.dimmed]}
      onPress={() => passes.selectPurchaseCard(card)}
    >
      {card.imageUrl ? (
        <WWImage source={{ uri: card.imageUrl }} transparentBackground style={styles.picture} />
      ) : (
        <DiamondIcon size={W(72)} />
      )}
      <View style={styles.words}>
        <Text style={styles.name}>{card.propName || card.tier}</Text>
        <Text style={styles.benefit}>{purchaseCardBenefitText(guide)}</Text>
        <Text style={styles.price}>
          {guide.kind === 'current' ? t('chat.model_picker.card.current_tier') : guideSubtitleText(guide)}
        </Text>
      </View>
      <Image source={isMarked ? marked : unmarked} style={styles.mark} />
    </TouchableOpacity>
  )
})

const EDGE = '#EDEEF0'

const styles = responsiveStyles(() => ({
  list: { flexGrow: 0, alignSelf: 'stretch', maxHeight: H(700), marginTop: W(32) },
  cards: { rowGap: W(16) },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(20),
    padding: W(24),
    borderRadius: W(24),
    borderWidth: 1,
    borderColor: EDGE,
  },
  marked: { borderColor: Palette.accent, backgroundColor: Palette.accentPale },
  dimmed: { opacity: 0.55 },
  picture: { width: W(72), height: W(72) },
  words: { flex: 1 },
  name: { fontSize: W(30), lineHeight: W(42), fontWeight: '500', color: Palette.ink },
  benefit: { fontSize: W(24), lineHeight: W(34), color: Palette.inkFaint },
  price: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: Palette.accent },
  mark: { width: W(44), height: W(44) },
}))
