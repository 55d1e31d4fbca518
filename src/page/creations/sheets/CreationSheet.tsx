import type { ComponentRef, ReactNode, Ref } from 'react'
import { type ScrollView, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { CloseButton } from '../../../components/buttons/CloseButton'
import { MainButton } from '../../../components/buttons/MainButton'
import { SheetScroll } from '../../../components/sheets/AdaptiveSheet'
import { Sheet } from '../../../components/sheets/Sheet'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { safeArea } from '../../../native/safeArea'
import { LinearGradient } from '../../../native/views/LinearGradient'

interface CreationSheetProps {
  isVisible: boolean
  title: string
  onClose(): void
  /** An order is in flight: the sheet can't be closed. */
  isBusy?: boolean
  /** Disables scrolling while something is dragged. */
  isStill?: boolean
  /** Drawn over the content; doesn't scroll with it. */
  over?: ReactNode
  /** Covers the whole screen, above the sheet. */
  overlay?: ReactNode
  /** The order button. Stays below the scrolling content, so that it is visible on small screens, too. */
  order?: ReactNode
  scroll?: Ref<ComponentRef<typeof ScrollView>>
  testID: string
  children: ReactNode
}

/** A dark sheet with a title and a close button, for choices and an order. */
export function CreationSheet({
  isVisible,
  title,
  onClose,
  isBusy = false,
  isStill = false,
  over,
  overlay,
  order,
  scroll,
  testID,
  children,
}: CreationSheetProps) {
  const close = () => {
    if (!isBusy) onClose()
  }
  return (
    <Sheet
      visible={isVisible}
      label={title}
      testID={testID}
      isTall
      backdropOpacity={0.6}
      surfaceStyle={styles.surface}
      overlay={overlay}
      onDismiss={close}
    >
      {({ landscape, maxHeight }) => {
        const { top, bottom } = safeArea.getInsets()
        const room = { paddingBottom: W(32) + (landscape ? 0 : bottom) }
        return (
          <View style={{ maxHeight: maxHeight - (landscape ? 0 : top + W(20)) }}>
            <View style={styles.head}>
              <Text role="heading" numberOfLines={2} style={styles.title}>
                {title}
              </Text>
              <CloseButton
                testID="sheet-close"
                disabled={isBusy}
                style={styles.close}
                crossStyle={styles.cross}
                onPress={close}
              />
            </View>
            <SheetScroll
              ref={scroll}
              scrollEnabled={!isStill}
              contentContainerStyle={[styles.content, order ? styles.aboveOrder : room]}
            >
              {children}
            </SheetScroll>
            {order && (
              <View style={[styles.content, room]}>
                <LinearGradient colors={FADE} style={styles.fade} />
                {order}
              </View>
            )}
            {over}
          </View>
        )
      }}
    </Sheet>
  )
}

interface OrderButtonProps {
  /** In diamonds; null while unknown. */
  price: number | null | undefined
  /** Reloads a missing price; given only when no request for it is in flight. */
  onRetry?: () => void
  isBusy: boolean
  isDisabled?: boolean
  /** Text with the user's diamonds. */
  balance: string
  onPress(): void
}

/** The order button with its price, and below it the user's balance. */
export const OrderButton = ({
  price,
  onRetry,
  isBusy,
  isDisabled = false,
  balance,
  onPress,
}: OrderButtonProps) => {
  const isPriced = typeof price === 'number'
  const title = t('chat.short_drama.btn.generate_now')
  return (
    <View style={styles.order}>
      {!isPriced && onRetry ? (
        <MainButton testID="prices-retry" title={t('chat.text.retry')} onPress={onRetry} />
      ) : (
        <MainButton
          testID="generate"
          diamonds={price ?? undefined}
          title={isPriced ? title : `-- ${title}`}
          isBusy={isBusy}
          isDisabled={isDisabled || !isPriced}
          onPress={onPress}
        />
      )}
      <Text style={styles.balance}>{balance}</Text>
    </View>
  )
}

/** Heading of a choice. */
export const ChoiceLabel = ({ children }: { children: string }) => (
  <Text style={styles.label}>{children}</Text>
)

const FADE = [alpha(Palette.card, 0), Palette.card]

const styles = responsiveStyles(() => ({
  surface: { borderTopLeftRadius: W(44), borderTopRightRadius: W(44), backgroundColor: Palette.card },
  head: {
    minHeight: W(80),
    paddingTop: W(28),
    paddingLeft: W(42),
    paddingRight: W(24),
    flexDirection: 'row',
    alignItems: 'center',
  },
  title: { flex: 1, fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  close: { width: W(80), height: W(80), alignItems: 'center', justifyContent: 'center' },
  cross: { width: W(40), height: W(40), tintColor: Palette.textQuiet },
  content: { paddingHorizontal: W(42) },
  aboveOrder: { paddingBottom: W(24) },
  fade: { position: 'absolute', left: 0, right: 0, top: -W(24), height: W(24), pointerEvents: 'none' },
  order: { paddingTop: W(12), rowGap: W(20) },
  balance: { fontSize: W(24), lineHeight: W(34), textAlign: 'center', color: Palette.textQuiet },
  label: {
    marginTop: W(32),
    marginBottom: W(16),
    fontSize: W(28),
    lineHeight: W(40),
    fontWeight: '600',
    color: Palette.text,
  },
}))
