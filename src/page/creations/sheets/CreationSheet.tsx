import type { ReactNode } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { MainButton } from '../../../components/buttons/MainButton'
import { SheetScroll } from '../../../components/sheets/AdaptiveSheet'
import { Sheet } from '../../../components/sheets/Sheet'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { useLayoutScaleWidth } from '../../../look/useLayoutScaleWidth'
import { safeArea } from '../../../native/safeArea'

interface CreationSheetProps {
  isVisible: boolean
  title: string
  onClose(): void
  /** An order is on its way: the sheet waits for it. */
  isBusy?: boolean
  /** A finger carries something over it. */
  isStill?: boolean
  /** Lies over the content, and doesn't scroll with it. */
  over?: ReactNode
  testID: string
  children: ReactNode
}

/** A dark sheet with a title, in which something is chosen and ordered. */
export function CreationSheet({
  isVisible,
  title,
  onClose,
  isBusy = false,
  isStill = false,
  over,
  testID,
  children,
}: CreationSheetProps) {
  useLayoutScaleWidth()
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
      onDismiss={close}
    >
      {({ landscape, maxHeight }) => {
        const { top, bottom } = safeArea.getInsets()
        return (
          <View style={{ maxHeight: maxHeight - (landscape ? 0 : top + W(20)) }}>
            <View style={styles.head}>
              <Text role="heading" numberOfLines={2} style={styles.title}>
                {title}
              </Text>
              <DebounceButton
                testID="sheet-close"
                accessibilityLabel={t('homeStyleSetting.toggle.off')}
                disabled={isBusy}
                style={styles.close}
                onPress={close}
              >
                <Image source={Res.icon.close} style={styles.cross} />
              </DebounceButton>
            </View>
            <SheetScroll
              scrollEnabled={!isStill}
              contentContainerStyle={[styles.content, { paddingBottom: W(32) + (landscape ? 0 : bottom) }]}
            >
              {children}
            </SheetScroll>
            {over}
          </View>
        )
      }}
    </Sheet>
  )
}

interface OrderButtonProps {
  /** In diamonds; nothing when it isn't known. */
  price: number | null | undefined
  /** The price couldn't be had: asks again. */
  onRetry?: () => void
  isBusy: boolean
  isDisabled?: boolean
  /** What the user has, in words. */
  balance: string
  onPress(): void
}

/** What it costs, and what the user has. */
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

/** Names what is chosen below it. */
export const ChoiceLabel = ({ children }: { children: string }) => (
  <Text style={styles.label}>{children}</Text>
)

const styles = responsiveStyles(() =>
  StyleSheet.create({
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
    order: { marginTop: W(36), rowGap: W(20) },
    balance: { fontSize: W(24), lineHeight: W(34), textAlign: 'center', color: Palette.textQuiet },
    label: {
      marginTop: W(32),
      marginBottom: W(16),
      fontSize: W(28),
      lineHeight: W(40),
      fontWeight: '600',
      color: Palette.text,
    },
  }),
)
