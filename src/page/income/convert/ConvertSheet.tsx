import { View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { QuietButton } from '../../../components/buttons/QuietButton'
import { ListCard } from '../../../components/lists/ListCard'
import { Sheet } from '../../../components/sheets/Sheet'
import { SheetHandle } from '../../../components/sheets/SheetHandle'
import { t } from '../../../i18n/KeyedI18n'
import { bottomSapce, responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import type { ConvertPreview } from '../../../services/income/ingotConvert'
import { Exchange } from './Exchange'
import { Fact } from './Fact'

interface ConvertSheetProps {
  preview: ConvertPreview
  isBusy: boolean
  onConfirm: () => void
  onCancel: () => void
}

/** Asks the user to confirm the quoted conversion. */
export const ConvertSheet = ({ preview, isBusy, onConfirm, onCancel }: ConvertSheetProps) => (
  <Sheet
    scrollable
    testID="ConvertSheet"
    label={t('ingotConvert.title.confirm_conversion')}
    backdropOpacity={0.6}
    surfaceStyle={styles.surface}
    onDismiss={onCancel}
  >
    <View style={[styles.content, { paddingBottom: bottomSapce() + W(20) }]}>
      <SheetHandle />
      <Text role="heading" style={styles.title}>
        {t('ingotConvert.title.confirm_conversion')}
      </Text>
      <Text style={styles.note}>{t('ingotConvert.title.credited_to_this_account_not')}</Text>
      <Exchange ingots={preview.ingotAmount} diamonds={preview.diamondAmount} />
      <ListCard>
        <Fact
          label={t('ingotConvert.text.exchange_rate')}
          value={`${preview.rateDenominator ?? '—'} : ${preview.rateNumerator ?? '—'}`}
        />
        <Fact
          label={t('common.text.handling_fee')}
          value={`${preview.fee ?? '—'} ${t('common.text.ingots')}`}
        />
      </ListCard>
      <Text style={styles.warning}>{t('ingotConvert.text.diamond_conversions_cannot_be_reversed')}</Text>
      <MainButton
        testID="ingot-convert-confirm"
        title={t('ingotConvert.title.confirm_conversion')}
        isBusy={isBusy}
        onPress={onConfirm}
      />
      <QuietButton
        testID="ingot-convert-cancel"
        title={t('ingotConvert.text.not_now')}
        isDisabled={isBusy}
        style={styles.second}
        onPress={onCancel}
      />
    </View>
  </Sheet>
)

const SURFACE = '#1F1D33'

const styles = responsiveStyles(() => ({
  surface: { borderTopLeftRadius: W(40), borderTopRightRadius: W(40), backgroundColor: SURFACE },
  content: { paddingHorizontal: W(42) },
  title: {
    marginTop: W(12),
    fontSize: W(36),
    lineHeight: W(50),
    fontWeight: '700',
    textAlign: 'center',
    color: Palette.text,
  },
  note: {
    marginTop: W(8),
    fontSize: W(24),
    lineHeight: W(34),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  warning: {
    marginVertical: W(32),
    padding: W(24),
    borderRadius: W(24),
    overflow: 'hidden',
    fontSize: W(24),
    lineHeight: W(36),
    color: Palette.gold,
    backgroundColor: alpha(Palette.gold, 0.1),
  },
  second: { marginTop: W(20) },
}))
