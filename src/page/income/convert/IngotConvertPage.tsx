import { Image, Keyboard, ScrollView, View } from 'react-native'
import ingotIcon from '../../../assets/income/ingot.png'
import { Announcement } from '../../../components/Announcement'
import { Text } from '../../../components/basic/Text'
import { TextInput } from '../../../components/basic/TextInput'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { MainButton } from '../../../components/buttons/MainButton'
import { DiamondIcon } from '../../../components/DiamondIcon'
import { KeyboardAvoidingSpacer } from '../../../components/keyboard/KeyboardAvoidingSpacer'
import { LoadFailed } from '../../../components/LoadFailed'
import { ListCard } from '../../../components/lists/ListCard'
import { NO_FIGURE } from '../../../components/lists/noFigure'
import { SectionHeading } from '../../../components/lists/SectionHeading'
import { TitledPage } from '../../../components/TitledPage'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { PIXEL, responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import { ConvertSheet } from './ConvertSheet'
import { Fact } from './Fact'
import { IngotConvertVM } from './IngotConvertVM'

/** Converts ingots into diamonds. Not available in China. */
export class IngotConvertPage extends basePage {
  static override pageName = 'IngotConvertPage'

  readonly #vm = this.retainStore(() => new IngotConvertVM())

  _render() {
    const { preview, isBusy, isFailed, isPending, confirm, cancel, refresh, message } = this.#vm
    return (
      <TitledPage
        title={t('common.title.convert_to_diamonds')}
        over={
          preview && (
            <ConvertSheet
              preview={preview}
              isBusy={isBusy}
              onConfirm={() => background(confirm(), 'convert')}
              onCancel={cancel}
            />
          )
        }
      >
        {({ insets }) =>
          // An open conversion can be looked up without the rules.
          isFailed && !isPending ? (
            <LoadFailed
              factor={0.5}
              reason={message}
              onRetry={() => background(refresh(), 'load the rules of conversion')}
            />
          ) : (
            <>
              <ScrollView
                keyboardShouldPersistTaps="handled"
                keyboardDismissMode="on-drag"
                showsVerticalScrollIndicator={false}
                style={styles.fill}
                contentContainerStyle={styles.content}
              >
                {this.#rate()}
                {this.#amount()}
                {!!message && <Text style={styles.error}>{message}</Text>}
                {this.#receipt()}
                {this.#rules()}
              </ScrollView>
              {this.#footer(insets.bottom)}
              <KeyboardAvoidingSpacer />
            </>
          )
        }
      </TitledPage>
    )
  }

  /** A default for a number that the rules lack. Nothing is known before they have loaded. */
  #ruled = (value: number | string | undefined, otherwise: number) =>
    Object.keys(this.#vm.config).length ? value || otherwise : NO_FIGURE

  #rate() {
    const { rateDenominator, rateNumerator } = this.#vm.config
    return (
      <View style={styles.rate}>
        <Image source={ingotIcon} style={styles.icon} />
        <Text style={styles.quiet}>
          {this.#ruled(rateDenominator, 1)} {t('common.text.ingots')} = {this.#ruled(rateNumerator, 1)}{' '}
          {t('common.text.diamonds')}
        </Text>
        <DiamondIcon />
      </View>
    )
  }

  #amount() {
    const { amount, isEditable, config, changeAmount, useAll } = this.#vm
    const label = t('ingotConvert.text.ingots_to_convert')
    return (
      <ListCard style={styles.card}>
        <Text style={styles.quiet}>{label}</Text>
        <View style={styles.figure}>
          <TextInput
            testID="ingot-convert-amount"
            accessibilityLabel={label}
            keyboardType="number-pad"
            maxLength={16}
            placeholder="0"
            placeholderTextColor={Palette.textFaint}
            editable={isEditable}
            value={amount}
            style={[styles.field, amount.length > 10 && styles.long]}
            onChangeText={changeAmount}
          />
          <Text style={styles.quiet}>{t('common.text.ingots')}</Text>
        </View>
        <View style={styles.below}>
          <Text style={[styles.quiet, styles.fill]}>
            {t('ingotConvert.text.amount_ingots_available', {
              values: { amount: this.#ruled(config.availableIngot, 0) },
            })}
          </Text>
          <DebounceButton
            testID="ingot-convert-all"
            disabled={!isEditable}
            hitSlop={10}
            onPress={() => useAll()}
          >
            <Text style={[styles.link, !isEditable && styles.off]}>{t('ingotConvert.text.convert_all')}</Text>
          </DebounceButton>
        </View>
      </ListCard>
    )
  }

  #receipt = () => (
    <ListCard style={styles.receipt}>
      <View style={styles.card}>
        <Text style={styles.quiet}>{t('ingotConvert.text.you_will_receive')}</Text>
        <View style={styles.figure}>
          <Text testID="expected-diamonds" numberOfLines={1} adjustsFontSizeToFit style={styles.expected}>
            {this.#vm.expectedDiamond}
          </Text>
          <Text style={styles.quiet}>{t('common.text.diamonds')}</Text>
        </View>
      </View>
      <Fact
        label={t('ingotConvert.text.destination_account')}
        value={t('ingotConvert.text.this_account_s_diamond_balance')}
      />
      <Fact label={t('common.text.handling_fee')} value={`0 ${t('common.text.ingots')}`} />
    </ListCard>
  )

  #rules() {
    const rules = [
      t('ingotConvert.text.enter_a_whole_number_of', {
        values: { amount: this.#ruled(this.#vm.config.minAmount, 1) },
      }),
      t('ingotConvert.text.converted_diamonds_can_be_spent'),
      t('ingotConvert.text.successful_conversions_cannot_be_cancell'),
    ]
    return (
      <>
        <SectionHeading title={t('ingotConvert.title.conversion_rules')} style={styles.heading} />
        {rules.map((rule, index) => (
          <Text key={rule} style={styles.rule}>
            {index + 1}. {rule}
          </Text>
        ))}
      </>
    )
  }

  #footer(bottom: number) {
    const { isPending, isBusy, amount, canNext, inputError, next, continuePending } = this.#vm
    const press = () => {
      Keyboard.dismiss()
      if (isPending) continuePending()
      else background(next(), 'ask for a quote')
    }
    return (
      <View style={[styles.footer, { paddingBottom: Math.max(bottom, 20) }]}>
        {/* Below the amount, the keyboard of a small phone would hide an error. */}
        <Announcement text={inputError} />
        <Text style={[styles.hint, !!inputError && styles.wrong]}>
          {inputError ||
            (isPending
              ? t('ingotConvert.text.a_conversion_is_processing_check')
              : t('ingotConvert.text.confirm_the_amount_to_continue'))}
        </Text>
        <MainButton
          testID="ingot-convert-next"
          title={isPending ? t('ingotConvert.btn.view_conversion_result') : t('roleCreate.btn.next')}
          isBusy={isBusy}
          // Without an amount it stays disabled after the rules have loaded, too.
          isDisabled={!(isBusy && amount) && !isPending && !canNext}
          onPress={press}
        />
      </View>
    )
  }
}

const EXPECTED = '#B9A5FF'
const LINK = '#A68DFF'

const styles = responsiveStyles(() => ({
  fill: { flex: 1 },
  content: { paddingHorizontal: W(42), paddingBottom: W(40) },
  rate: { marginVertical: W(24), flexDirection: 'row', alignItems: 'center', gap: W(12) },
  icon: { width: W(32), height: W(32) },
  quiet: { fontSize: W(26), lineHeight: W(38), color: Palette.textQuiet },
  card: { padding: W(32) },
  receipt: { marginTop: W(24) },
  figure: { marginTop: W(8), flexDirection: 'row', alignItems: 'center', gap: W(16) },
  field: {
    flex: 1,
    minWidth: 0,
    height: W(96),
    padding: 0,
    fontSize: W(64),
    fontWeight: '700',
    color: Palette.text,
  },
  long: { fontSize: W(44) },
  expected: { flex: 1, fontSize: W(64), lineHeight: W(88), fontWeight: '700', color: EXPECTED },
  below: {
    marginTop: W(20),
    paddingTop: W(24),
    borderTopWidth: PIXEL,
    borderColor: Palette.line,
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(24),
  },
  link: { fontSize: W(26), lineHeight: W(38), fontWeight: '600', color: LINK },
  off: { opacity: 0.5 },
  error: { marginTop: W(16), fontSize: W(26), lineHeight: W(38), color: Palette.danger },
  heading: { marginTop: W(44) },
  rule: { marginBottom: W(12), fontSize: W(24), lineHeight: W(36), color: Palette.textQuiet },
  footer: { width: W(666), maxWidth: '100%', alignSelf: 'center', paddingTop: W(20) },
  hint: {
    marginBottom: W(16),
    fontSize: W(24),
    lineHeight: W(34),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  wrong: { color: Palette.danger },
}))
