import { RefreshControl, ScrollView, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { DelayedSpinner } from '../../../components/DelayedSpinner'
import { REFRESH_SIGN } from '../../../components/lists/refreshSign'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { type RoleStateMetric, RoleStateVM } from './RoleStateVM'

/** A role's status in numbers. */
export class RoleStatePage extends basePage<Screens['RoleStatePage']> {
  static override pageName = 'RoleStatePage'
  static override options = { eventTitle: '角色状态' }

  readonly #vm = this.attachStore(new RoleStateVM(this.props.roleId))

  _render() {
    const { isLoading, error, snapshot, metrics, isPaused, updatedAt, load, refresh } = this.#vm
    return (
      <TitledPage title={t('roleState.title.character_status')}>
        {({ insets }) =>
          isLoading && !snapshot && !error ? (
            // The sign for pulling down would push the first numbers down, and let them go again.
            <DelayedSpinner color={Palette.text} />
          ) : (
            <ScrollView
              showsVerticalScrollIndicator={false}
              contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + W(42) }]}
              refreshControl={<RefreshControl {...REFRESH_SIGN} refreshing={isLoading} onRefresh={refresh} />}
            >
              {error !== '' && (
                <TouchableOpacity testID="reload" style={styles.card} onPress={load}>
                  <Text style={styles.words}>{error}</Text>
                  <Text style={styles.reload}>{t('common.text.reload')}</Text>
                </TouchableOpacity>
              )}
              {error === '' && !isLoading && !metrics.length && (
                <View style={styles.card}>
                  <Text style={styles.words}>{t('roleState.text.character_status_not_generated_yet')}</Text>
                </View>
              )}
              <View style={styles.metrics}>
                {metrics.map(metric => (
                  <Metric key={metric.key} metric={metric} />
                ))}
              </View>
              {isPaused && (
                <View style={styles.card}>
                  <Text style={styles.note}>{t('roleState.text.living_moments_is_off_showing')}</Text>
                </View>
              )}
              {updatedAt !== '' && (
                <Text style={[styles.note, styles.time]}>
                  {t('roleState.text.updated_at')} {updatedAt}
                </Text>
              )}
            </ScrollView>
          )
        }
      </TitledPage>
    )
  }
}

/** Formats a value as "12,345.68", a missing one as "–". */
const amount = (value: RoleStateMetric['value'] = '') =>
  value === '' || Number.isNaN(Number(value))
    ? '–'
    : new Intl.NumberFormat('zh-CN', { maximumFractionDigits: 2 }).format(Number(value))

const Metric = ({ metric: { key, label, value, unit, estimated } }: { metric: RoleStateMetric }) => (
  <View accessible style={[styles.card, styles.metric]}>
    <Text numberOfLines={2} style={styles.label}>
      {label || key}
    </Text>
    <Text numberOfLines={1} adjustsFontSizeToFit style={styles.value}>
      {amount(value)} <Text style={styles.unit}>{unit}</Text>
    </Text>
    <Text style={styles.about}>{estimated && t('roleState.text.estimated')}</Text>
  </View>
)

const RELOAD = '#B3A3FF'

const styles = responsiveStyles(() => ({
  content: { paddingTop: W(16), paddingHorizontal: W(42), gap: W(20) },
  card: {
    paddingVertical: W(24),
    paddingHorizontal: W(28),
    borderRadius: W(24),
    backgroundColor: Palette.glass,
  },
  words: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
  reload: { marginTop: W(8), fontSize: W(28), lineHeight: W(40), color: RELOAD },
  metrics: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: W(20) },
  metric: { width: '48.5%', minHeight: W(214) },
  label: { flexGrow: 1, fontSize: W(26), lineHeight: W(36), color: Palette.textSoft },
  value: { fontSize: W(56), lineHeight: W(72), fontWeight: '700', letterSpacing: -1, color: Palette.text },
  unit: { fontSize: W(26), letterSpacing: 0, fontWeight: '400', color: Palette.textQuiet },
  about: { minHeight: W(30), fontSize: W(22), lineHeight: W(30), color: Palette.textQuiet },
  note: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  time: { textAlign: 'center' },
}))
