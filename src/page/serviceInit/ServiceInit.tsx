import { makeAutoObservable } from 'mobx'
import { Image, type ImageSourcePropType, ScrollView } from 'react-native'
import america from '../../assets/area/america.png'
import newZealand from '../../assets/area/new_zealand.png'
import logo from '../../assets/login/icon_login_label.png'
import { Text } from '../../components/basic/Text'
import { TouchableOpacity } from '../../components/basic/TouchableOpacity'
import { PrimaryButton } from '../../components/buttons/PrimaryButton'
import { SafeArea } from '../../components/safeArea/SafeArea'
import { type Service, Services } from '../../config/Constants'
import { t } from '../../i18n/KeyedI18n'
import { noTranslate } from '../../i18n/SourceTextI18n'
import type { TextKey } from '../../i18n/texts'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { locale } from '../../native/locale'
import { basePage } from '../../navigation/basePage'
import { ServiceManager } from '../../services/requests/ServiceManager'

interface Area {
  value: Service
  title: TextKey
  icon: ImageSourcePropType
}

const AREAS: Area[] = [
  { value: Services.America, title: 'serviceInit.title.united_states', icon: america },
  { value: Services.NewZealand, title: 'serviceInit.title.new_zealand', icon: newZealand },
]

/** Guesses the region from the phone's time zone. */
const areaOf = (timeZone: string): Service =>
  timeZone.split('/')[0] === 'America' ? Services.America : Services.China

/** The selected region; preselects the one that the time zone suggests. */
class AreaChoice {
  value = areaOf(locale.timeZone())

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  choose(value: Service) {
    this.value = value
  }
}

/** Choice of the service region at the first start. The start-up continues once a region is set. */
export class ServiceInit extends basePage {
  static override pageName = 'ServiceInit'
  static override options = { statusBar: { style: 'dark' as const } }

  readonly #choice = new AreaChoice()

  _render() {
    const { value, choose } = this.#choice
    return (
      <SafeArea style={styles.page}>
        <ScrollView contentContainerStyle={styles.content}>
          <Image source={logo} style={styles.logo} />
          <Text role="heading" style={styles.title}>
            {t('serviceInit.title.please_choose_your_area')}
          </Text>
          {AREAS.map(area => (
            <TouchableOpacity
              key={area.value}
              testID={`area-${area.value}`}
              accessibilityRole="radio"
              aria-checked={area.value === value}
              accessibilityLabel={t(area.title)}
              style={styles.row}
              onPress={() => choose(area.value)}
            >
              <Image source={area.icon} style={styles.flag} />
              <Text style={styles.area}>{t(area.title)}</Text>
              <Image
                source={area.value === value ? Res.icon.checked : Res.icon.unchecked}
                style={[styles.mark, area.value !== value && styles.unmarked]}
              />
            </TouchableOpacity>
          ))}
          <PrimaryButton
            testID="enter"
            text={noTranslate(t('serviceInit.title.enter'))}
            style={styles.enter}
            onPress={() => ServiceManager.setService(value)}
          />
        </ScrollView>
      </SafeArea>
    )
  }
}

const styles = responsiveStyles(() => ({
  page: { flex: 1, backgroundColor: Palette.paper },
  content: { paddingTop: W(234), paddingHorizontal: W(48), paddingBottom: W(48) },
  logo: { alignSelf: 'center', width: W(432), height: W(84), marginBottom: W(88) },
  title: {
    marginBottom: W(40),
    fontSize: W(36),
    fontWeight: '600',
    textAlign: 'center',
    color: Palette.ink,
  },
  row: {
    height: W(104),
    flexDirection: 'row',
    alignItems: 'center',
    marginBottom: W(24),
    paddingHorizontal: W(32),
    borderRadius: W(24),
    borderWidth: 1,
    borderColor: Palette.paperLine,
  },
  flag: { width: W(56), height: W(40) },
  area: { flex: 1, marginLeft: W(24), fontSize: W(30), color: Palette.ink },
  mark: { width: W(40), height: W(40), tintColor: Palette.accent },
  unmarked: { tintColor: Palette.inkHint },
  enter: { marginTop: W(64) },
}))
