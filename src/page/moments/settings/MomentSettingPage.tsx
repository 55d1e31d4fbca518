import { ActivityIndicator, ScrollView } from 'react-native'
import { Announcement } from '../../../components/Announcement'
import { Text } from '../../../components/basic/Text'
import { NoticeDialog } from '../../../components/dialogs/NoticeDialog'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { EmptyView } from '../../../components/EmptyView'
import { ListCard } from '../../../components/lists/ListCard'
import { ListRow } from '../../../components/lists/ListRow'
import { PropPurchaseConfirmModal } from '../../../components/props/PropPurchaseConfirmModal'
import { PropPurchaseSuccessModal } from '../../../components/props/PropPurchaseSuccessModal'
import { TitledPage } from '../../../components/TitledPage'
import { background } from '../../../core/background'
import { t, tOr } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { expiryOf } from './MomentProps'
import { MomentSettingVM } from './MomentSettingVM'
import { OptionCard } from './OptionCard'
import { PresentationBox } from './PresentationBox'
import { PriceButton } from './PriceButton'
import { PushCard } from './PushCard'
import { SettingBox } from './SettingBox'

/** Settings of a role's moments: how often, in which form, and notifications. */
export class MomentSettingPage extends basePage<Screens['MomentSettingPage']> {
  static override pageName = 'MomentSettingPage'
  static override options = { eventTitle: '朋友圈设置' }

  readonly #vm = this.attachStore(new MomentSettingVM(this.props.roleId))

  _render() {
    const vm = this.#vm
    return (
      <TitledPage
        title={t('momentSetting.title')}
        ground={{ useHomePageBg: true }}
        bar={{
          menuNodes: vm.isSaving && <Text style={styles.saving}>{t('momentSetting.saving')}</Text>,
        }}
        over={this.#overlays()}
      >
        {({ insets }) =>
          vm.roleId ? (
            <ScrollView
              showsVerticalScrollIndicator={false}
              contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + W(54) }]}
            >
              {vm.hasState && (
                <ListCard>
                  <ListRow
                    testID="role-state"
                    title={t('momentSetting.btn.role_state')}
                    onPress={vm.openState}
                  />
                </ListCard>
              )}
              {this.#frequency()}
              <PresentationBox presentation={vm.presentation} props={vm.props} />
              <PushCard push={vm.push} />
            </ScrollView>
          ) : (
            <EmptyView type="role" />
          )
        }
      </TitledPage>
    )
  }

  #frequency() {
    const vm = this.#vm
    const { frequency, props } = vm
    const { config, isDynamic, isLoaded } = frequency
    const read = (key: string, text: string) => tOr(`apollo.moment_setting.frequency.${key}`, FitStr(text))
    const isSold = props.dynamicLife === null
    return (
      <SettingBox title={read('title', config.title)} note={read('subtitle', config.subtitle)}>
        <OptionCard
          testID="after-chat"
          title={read('dialogue_title', config.dialogueTitle)}
          note={read('dialogue_subtitle', config.dialogueSubtitle)}
          isChosen={isDynamic === false}
          onPress={() => background(frequency.choose(false), 'choose a frequency')}
        />
        <OptionCard
          isSpecial
          testID="every-day"
          title={read('dynamic_title', config.dynamicTitle)}
          aside={expiryOf(props.dynamicLife)}
          note={read('dynamic_subtitle', config.dynamicSubtitle)}
          isChosen={isDynamic === true}
          onPress={isSold ? undefined : () => background(vm.liveDaily(), 'choose a frequency')}
          side={this.#dynamicSide(isLoaded, isSold)}
        />
      </SettingBox>
    )
  }

  #dynamicSide(isLoaded: boolean, isSold: boolean) {
    const { props } = this.#vm
    // No price follows: a spinner of its height would make the card lower again.
    if (props.dynamicLife) return
    if (!isLoaded) return <ActivityIndicator color={Palette.text} style={styles.price} />
    if (!isSold) return
    return (
      <PriceButton prop={props.dynamicLifeOnSale} onPress={() => props.select(props.dynamicLifeOnSale)} />
    )
  }

  #overlays() {
    const { alert, props, presentation, isSaving } = this.#vm
    return (
      <>
        <Announcement text={isSaving ? t('momentSetting.saving') : ''} />
        <PropPurchaseConfirmModal
          visible={props.selected !== undefined}
          propData={props.selected}
          onCancel={() => props.select(undefined)}
          onConfirm={() => background(props.buy(), 'buy a prop')}
        />
        <PropPurchaseSuccessModal visible={props.isBought} onClose={props.closeSuccess} />
        {presentation.isShort && (
          <NoticeDialog
            title={t('common.title.reminder')}
            message={t('momentSetting.seconds_short.message')}
            confirmText={t('momentSetting.btn.got_it')}
            onConfirm={presentation.closeNotice}
            onClose={presentation.closeNotice}
          />
        )}
        <ScreenAlertView alert={alert} />
      </>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingTop: W(12), paddingHorizontal: W(32), gap: W(24) },
  // As high as the price, which takes its place.
  price: { height: W(60) },
  saving: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
}))
