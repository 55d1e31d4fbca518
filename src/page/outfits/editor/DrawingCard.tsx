import type { ReactNode } from 'react'
import { ActivityIndicator, View } from 'react-native'
import { RemoteImage } from '../../../components/basic/RemoteImage'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { GradientButton } from '../../../components/buttons/GradientButton'
import { t } from '../../../i18n/KeyedI18n'
import { unbroken } from '../../../i18n/unbroken'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { type DrawingKind, hasFailed, isBeingDrawn } from '../../../services/outfits/drawings'
import type { DrawingOrders } from './DrawingOrders'

interface DrawingCardProps {
  kind: DrawingKind
  drawings: DrawingOrders
  label: string
  /** Shown after the label. */
  children: ReactNode
}

/** One of the outfit's drawings, or the button to create it. */
export const DrawingCard = observer(function DrawingCard({
  kind,
  drawings,
  label,
  children,
}: DrawingCardProps) {
  const task = drawings.task(kind)
  const url = drawings.url(kind)
  const open = () => void drawings.onDrawing(kind)
  return (
    <View style={styles.card}>
      <View style={styles.area}>
        {url ? (
          <DebounceButton
            testID={`drawing-${kind}`}
            accessibilityLabel={label}
            activeOpacity={0.8}
            style={styles.picture}
            onPress={open}
          >
            <RemoteImage source={{ uri: url }} resizeMode="contain" style={styles.picture} />
          </DebounceButton>
        ) : isBeingDrawn(task) ? (
          <>
            <ActivityIndicator color={Palette.text} />
            <Text testID={`drawing-${kind}-busy`} style={styles.note}>
              {unbroken(
                t(
                  kind === 'dialogue'
                    ? 'costumeCreate.text.the_vertical_painting_is_being'
                    : 'costumeCreate.text.clothing_is_being_generated_estimated',
                ),
              )}
            </Text>
          </>
        ) : (
          <>
            {hasFailed(task) && (
              <Text style={styles.failed}>{t('roleCreate.detail_image.state_failed')}</Text>
            )}
            <GradientButton
              testID={`drawing-${kind}`}
              accessibilityLabel={`${t('costumeCreate.btn.create_now')}, ${label}`}
              style={styles.create}
              onPress={open}
            >
              <Text numberOfLines={1} style={styles.createText}>
                {t('costumeCreate.btn.create_now')}
              </Text>
            </GradientButton>
          </>
        )}
      </View>
      <Text style={styles.label}>
        {label} {children}
      </Text>
    </View>
  )
})

const FAILED = '#FF9A9A'

const styles = responsiveStyles(() => ({
  card: {
    flex: 1,
    maxWidth: W(320),
    borderRadius: W(24),
    overflow: 'hidden',
    backgroundColor: Palette.field,
  },
  area: {
    width: '100%',
    aspectRatio: 5 / 6,
    padding: W(16),
    alignItems: 'center',
    justifyContent: 'center',
    rowGap: W(20),
    backgroundColor: Palette.well,
  },
  picture: { width: '100%', height: '100%' },
  note: { fontSize: W(24), lineHeight: W(34), textAlign: 'center', color: alpha(Palette.text, 0.75) },
  failed: { fontSize: W(26), lineHeight: W(36), color: FAILED },
  create: { minWidth: W(200), height: W(72), paddingHorizontal: W(24), borderRadius: W(36) },
  createText: { fontSize: W(26), lineHeight: W(36), fontWeight: '600', color: Palette.text },
  label: {
    minHeight: W(70),
    paddingHorizontal: W(12),
    paddingVertical: W(18),
    fontSize: W(24),
    lineHeight: W(34),
    textAlign: 'center',
    color: Palette.text,
  },
}))
