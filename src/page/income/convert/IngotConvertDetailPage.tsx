import { Image, type ImageSourcePropType, ScrollView, View } from 'react-native'
import paid from '../../../assets/diamonds/paid.png'
import refused from '../../../assets/income/refused.png'
import returned from '../../../assets/income/returned.png'
import waiting from '../../../assets/income/waiting.png'
import { Announcement } from '../../../components/Announcement'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { QuietButton } from '../../../components/buttons/QuietButton'
import { DelayedSpinner } from '../../../components/DelayedSpinner'
import { TitledPage } from '../../../components/TitledPage'
import { MarketConfig } from '../../../config/MarketConfig'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { ConversionRecord, ConversionResult } from './ConversionFacts'
import { type ConversionState, IngotConvertDetailVM } from './IngotConvertDetailVM'

/** Source texts, translated when rendered. */
const STATES: Record<
  ConversionState,
  { picture: ImageSourcePropType; title: string; note: string; action: string }
> = {
  unknown: { picture: waiting, title: '', note: '', action: '刷新结果' },
  open: {
    picture: waiting,
    title: '处理中',
    note: '正在确认到账结果，请勿重复提交。',
    action: '刷新结果',
  },
  credited: {
    picture: paid,
    title: '钻石已到账',
    note: '已存入当前账号钻石余额',
    action: '返回我的元宝',
  },
  refunded: {
    picture: returned,
    title: '转出失败',
    note: '元宝已退回可用余额，未增加钻石。',
    action: '重新转出',
  },
  refused: { picture: refused, title: '请求未受理', note: '请核对信息后重新转出', action: '重新转出' },
}

/** Shows a conversion: right after the request its outcome and the next step, from the history the whole record. */
export class IngotConvertDetailPage extends basePage<Screens['IngotConvertDetailPage']> {
  static override pageName = 'IngotConvertDetailPage'

  readonly #vm = this.attachStore(new IngotConvertDetailVM(this.props))

  _render() {
    const { isResult, state, message, detail } = this.#vm
    return (
      <TitledPage
        title={
          isResult
            ? t('common.title.convert_to_diamonds')
            : t('ingotConvertDetail.title.diamond_conversion_details')
        }
        dock={this.#hasButtons && this.#buttons()}
      >
        {({ insets, room }) => (
          <ScrollView
            showsVerticalScrollIndicator={false}
            contentContainerStyle={[styles.content, { paddingBottom: room || W(40) }]}
          >
            <Announcement announceOnMount text={isResult ? FitStr(STATES[state].title) : ''} />
            {state === 'unknown' ? this.#nothing() : this.#head()}
            {detail.orderNo &&
              (isResult ? <ConversionResult vm={this.#vm} /> : <ConversionRecord vm={this.#vm} />)}
            {!!message && <Text style={styles.error}>{message}</Text>}
            {this.#isOver && (
              <Text style={[styles.hint, { marginBottom: insets.bottom }]}>
                {t('ingotConvertDetail.text.use_the_order_number_to')}
              </Text>
            )}
          </ScrollView>
        )}
      </TitledPage>
    )
  }

  /** A conversion opened from the history has no buttons while it first loads, and once it is finished. */
  get #hasButtons() {
    const { isResult, state, message } = this.#vm
    return isResult || (!this.#isOver && (state !== 'unknown' || message !== ''))
  }

  get #isOver() {
    const { isResult, isOpen, state } = this.#vm
    return !isResult && !isOpen && state !== 'refused'
  }

  #nothing() {
    const { isBusy, message } = this.#vm
    if (message) return <Image source={waiting} style={[styles.picture, styles.unknown]} />
    return (
      <View
        accessible
        role="progressbar"
        testID="ingot-convert-detail-loading"
        accessibilityLabel={t('common.text.loading')}
        style={styles.loading}
      >
        {isBusy && <DelayedSpinner color={Palette.text} />}
      </View>
    )
  }

  #head() {
    const { state, isResult } = this.#vm
    const { picture, title, note } = STATES[state]
    const isLookedUp = !isResult && state !== 'refused'
    return (
      <View style={styles.head}>
        <Image source={picture} style={isResult ? styles.picture : styles.small} />
        <Text role="heading" style={styles.title}>
          {FitStr(isLookedUp && state === 'refunded' ? '元宝已退回' : title)}
        </Text>
        <Text style={styles.note}>{FitStr(isLookedUp ? '元宝转为钻石' : note)}</Text>
      </View>
    )
  }

  #buttons() {
    const { isResult, state, isBusy, detail, onMainButton, viewDetails } = this.#vm
    return (
      <>
        <MainButton
          testID="ingot-convert-result-primary"
          title={FitStr(STATES[state].action)}
          isDisabled={!MarketConfig.isGlobal}
          isBusy={isBusy}
          onPress={onMainButton}
        />
        {isResult && !!detail.orderNo && (
          <QuietButton
            testID="ingot-convert-details"
            title={t('ingotConvertDetail.btn.view_details')}
            isDisabled={isBusy}
            style={styles.second}
            onPress={viewDetails}
          />
        )}
      </>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42) },
  loading: { height: W(480) },
  head: { alignItems: 'center', marginBottom: W(32) },
  picture: { width: W(240), height: W(240) },
  unknown: { marginTop: W(160), alignSelf: 'center' },
  small: { width: W(160), height: W(160) },
  title: {
    fontSize: W(40),
    lineHeight: W(56),
    fontWeight: '700',
    textAlign: 'center',
    color: Palette.text,
  },
  note: {
    marginTop: W(8),
    fontSize: W(24),
    lineHeight: W(36),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  error: {
    marginTop: W(24),
    fontSize: W(26),
    lineHeight: W(38),
    textAlign: 'center',
    color: Palette.danger,
  },
  second: { marginTop: W(20) },
  hint: {
    marginTop: W(32),
    fontSize: W(24),
    lineHeight: W(34),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
}))
