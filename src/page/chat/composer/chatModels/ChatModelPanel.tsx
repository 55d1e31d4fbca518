import { useEffect } from 'react'
import { ScrollView, View } from 'react-native'
import { Text } from '../../../../components/basic/Text'
import { TouchableOpacity } from '../../../../components/basic/TouchableOpacity'
import { DiamondIcon } from '../../../../components/DiamondIcon'
import { background } from '../../../../core/background'
import { t } from '../../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { alpha, Palette } from '../../../../look/Palette'
import { getClothingPanelHeight, ChatInputBarStyles as shared } from '../ChatInputBarStyles'
import { PanelNotice, PanelRing } from '../PanelNotice'
import type { ChatModelItem } from './ChatModelInfo'
import { ChatModelPurchaseSheet } from './ChatModelPurchaseSheet'
import { guideButtonText, modelPriceParts } from './ChatModelTexts'
import type { ChatModelVM } from './ChatModelVM'

interface ChatModelPanelProps {
  store: ChatModelVM
  onDiamondInsufficient(): void
}

/** The chat models with their price per round, and a button to buy a pass that makes them free. */
export const ChatModelPanel = observer(function ChatModelPanel(props: ChatModelPanelProps) {
  const { store, onDiamondInsufficient } = props
  const load = () => background(store.load(), 'load the chat models')
  // biome-ignore lint/correctness/useExhaustiveDependencies: prices may have changed since it was last open
  useEffect(() => {
    load()
    return store.passes.cancelBuy
  }, [store])
  if (!store.enabled)
    return (
      <View style={styles.panel}>
        {store.hasFailed ? <PanelNotice onRetry={load} /> : !store.info && <PanelRing />}
      </View>
    )
  const { guide, buying, openPurchase } = store.passes
  return (
    <View style={styles.panel}>
      <View style={styles.header}>
        <Text style={shared.title}>{t('chat.model_picker.title')}</Text>
        {guide && (
          <TouchableOpacity
            activeOpacity={0.8}
            disabled={buying}
            accessibilityLabel={guideButtonText(guide)}
            style={[styles.guide, buying && styles.buying]}
            onPress={openPurchase}
          >
            <Text style={styles.guideText}>{guideButtonText(guide)}</Text>
          </TouchableOpacity>
        )}
      </View>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={shared.choices}
      >
        {store.models.map(model => (
          <ModelCard
            key={model.modelId}
            model={model}
            isInUse={model === store.selectedModel}
            onPress={() => store.selectModel(model.modelId)}
          />
        ))}
      </ScrollView>
      <ChatModelPurchaseSheet passes={store.passes} onDiamondInsufficient={onDiamondInsufficient} />
    </View>
  )
})

interface ModelCardProps {
  model: ChatModelItem
  isInUse: boolean
  onPress(): void
}

function ModelCard({ model, isInUse, onPress }: ModelCardProps) {
  return (
    <TouchableOpacity
      accessibilityRole="radio"
      aria-checked={isInUse}
      activeOpacity={0.8}
      style={[shared.choice, styles.card, isInUse && styles.inUse]}
      onPress={onPress}
    >
      <View style={styles.row}>
        <Text numberOfLines={1} style={[shared.title, styles.name]}>
          {model.name}
        </Text>
        <Price model={model} isInUse={isInUse} />
      </View>
      {model.description ? <Text style={styles.description}>{model.description}</Text> : null}
    </TouchableOpacity>
  )
}

function Price({ model, isInUse }: Omit<ModelCardProps, 'onPress'>) {
  const { text, before, after, count } = modelPriceParts(model, isInUse)
  const style = [styles.price, isInUse && styles.priceInUse]
  if (text) return <Text style={style}>{text}</Text>
  return (
    <View style={styles.row}>
      {before ? <Text style={style}>{before}</Text> : null}
      <DiamondIcon size={W(28)} />
      <Text style={style}>{`${count}${after}`}</Text>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  panel: { height: getClothingPanelHeight() },
  header: {
    height: W(92),
    paddingHorizontal: W(32),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  guide: {
    height: W(56),
    paddingHorizontal: W(24),
    borderRadius: W(28),
    justifyContent: 'center',
    backgroundColor: Palette.accentGround,
  },
  guideText: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
  buying: { opacity: 0.5 },
  card: { borderWidth: 1, borderColor: 'transparent' },
  inUse: { borderColor: Palette.accentLight, backgroundColor: alpha(Palette.accent, 0.2) },
  row: { flexDirection: 'row', alignItems: 'center', columnGap: W(6) },
  name: { flex: 1 },
  description: {
    marginTop: W(4),
    fontSize: W(24),
    lineHeight: W(34),
    color: Palette.textQuiet,
  },
  price: { fontSize: W(24), lineHeight: W(34), color: Palette.sky },
  priceInUse: { fontWeight: 'bold', color: Palette.text },
}))
