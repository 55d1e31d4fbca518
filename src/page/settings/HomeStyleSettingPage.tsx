import { ScrollView } from 'react-native'
import { InlineChoice } from '../../components/buttons/InlineChoice'
import { ListCard } from '../../components/lists/ListCard'
import { ListRow } from '../../components/lists/ListRow'
import { listContent } from '../../components/lists/listContent'
import { TitledPage } from '../../components/TitledPage'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { basePage } from '../../navigation/basePage'
import { HomeStyleSettingVM } from './HomeStyleSettingVM'

/** Switches for the schedule overview and for the tilt effect of the home screen. */
export class HomeStyleSettingPage extends basePage {
  static override pageName = 'HomeStyleSettingPage'
  static override options = { eventTitle: '首页样式设置' }

  readonly #vm = this.attachStore(new HomeStyleSettingVM())

  _render() {
    const { overview, enableGyroscope, setShowSchedule, setEnableGyroscope } = this.#vm
    const schedule = t('homeStyleSetting.item.schedule_overview')
    const tilt = t('homeStyleSetting.item.gyroscope')
    return (
      <TitledPage title={t('homeStyleSetting.title')}>
        {() => (
          <ScrollView contentContainerStyle={listContent()}>
            <ListCard>
              <ListRow title={schedule}>
                <InlineChoice
                  testID="schedule"
                  label={schedule}
                  value={overview.value}
                  options={[
                    { title: t('homeStyleSetting.toggle.show'), value: true },
                    { title: t('homeStyleSetting.toggle.hide'), value: false },
                  ]}
                  onChoose={isShown => background(setShowSchedule(isShown), 'show the schedule')}
                />
              </ListRow>
              <ListRow title={tilt} note={t('homeStyleSetting.desc.gyroscope')}>
                <InlineChoice
                  testID="gyroscope"
                  label={tilt}
                  value={enableGyroscope}
                  options={[
                    { title: t('homeStyleSetting.toggle.on'), value: true },
                    { title: t('homeStyleSetting.toggle.off'), value: false },
                  ]}
                  onChoose={setEnableGyroscope}
                />
              </ListRow>
            </ListCard>
          </ScrollView>
        )}
      </TitledPage>
    )
  }
}
