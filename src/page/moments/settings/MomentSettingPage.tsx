import type { ReactNode } from 'react'
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { AccessibleSwitch } from '../../../components/buttons/AccessibleSwitch'
import { NoticeDialog } from '../../../components/dialogs/NoticeDialog'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { EmptyView } from '../../../components/EmptyView'
import { ListCard } from '../../../components/lists/ListCard'
import { ListRow } from '../../../components/lists/ListRow'
import { VideoTierSlider } from '../../../components/media/VideoTierSlider'
import { PropPurchaseConfirmModal } from '../../../components/props/PropPurchaseConfirmModal'
import { PropPurchaseSuccessModal } from '../../../components/props/PropPurchaseSuccessModal'
import { TitledPage } from '../../../components/TitledPage'
import { background } from '../../../core/background'
import { t, tOr } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { W } from '../../../look/LayoutScale'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import type { PropItem } from '../../../services/props/propUtil'
import { ScheduleType } from '../../../services/schedule/ScheduleConfig'
import { expiryOf } from './MomentProps'
import { MomentSettingVM } from './MomentSettingVM'
import { OptionCard } from './OptionCard'
import { PriceButton } from './PriceButton'

const TYPES = [
  { type: ScheduleType.TEXT, title: '文字版朋友圈', note: '免费生成文字版朋友圈' },
  { type: ScheduleType.IMAGE, title: '图片版朋友圈', note: '' },
  { type: ScheduleType.VIDEO, title: '视频版朋友圈', note: '' },
] as const

/** How a role posts its moments: how often, made of what, and whether the phone tells of them. */
export class MomentSettingPage extends basePage<Screens['MomentSettingPage']> {
  static override pageName = 'MomentSettingPage'
  static override options = {
    topBar: { visible: false },
    eventName: 'MomentSettingPage',
    eventTitle: '朋友圈设置',
  }

  readonly #vm = new MomentSettingVM(this.props.roleId, this.handlerBack)

  override start() {
    return this.#vm.start()
  }

  override componentDidAppear() {
    super.componentDidAppear()
    this.#vm.setVisible(true)
  }

  override componentDidDisappear() {
    super.componentDidDisappear()
    this.#vm.setVisible(false)
  }

  override hardwareBackPress() {
    background(this.#vm.leave(), 'leave')
    return true
  }

  _render() {
    const vm = this.#vm
    return (
      <TitledPage
        title={t('momentSetting.title')}
        ground={{ useHomePageBg: true }}
        bar={{
          backPress: () => background(vm.leave(), 'leave'),
          menuNodes: vm.isSaving && (
            <Text aria-live="polite" style={styles.saving}>
              {t('momentSetting.saving')}
            </Text>
          ),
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
              {this.#presentation()}
              {this.#push()}
            </ScrollView>
          ) : (
            <EmptyView type="role" />
          )
        }
      </TitledPage>
    )
  }

  #frequency() {
    const { frequency, props } = this.#vm
    const { config, isDynamic, isLoaded } = frequency
    const read = (key: string, text: string) => tOr(`apollo.moment_setting.frequency.${key}`, FitStr(text))
    const isOwned = props.dynamicLife !== undefined
    const choose = (isDynamic: boolean) => () => background(frequency.choose(isDynamic), 'choose a frequency')
    const until = isOwned ? expiryOf(props.dynamicLife) : ''
    return (
      <Box title={read('title', config.title)} note={read('subtitle', config.subtitle)}>
        <OptionCard
          testID="after-chat"
          title={read('dialogue_title', config.dialogueTitle)}
          note={read('dialogue_subtitle', config.dialogueSubtitle)}
          isChosen={isLoaded && !isDynamic}
          onPress={choose(false)}
        />
        <OptionCard
          isSpecial
          testID="every-day"
          title={read('dynamic_title', config.dynamicTitle)}
          note={[read('dynamic_subtitle', config.dynamicSubtitle), until].filter(Boolean).join('\n')}
          isChosen={isDynamic}
          onPress={isOwned ? choose(true) : undefined}
          side={this.#dynamicSide(isLoaded, isOwned)}
        />
      </Box>
    )
  }

  #dynamicSide(isLoaded: boolean, isOwned: boolean) {
    const { props } = this.#vm
    if (!isLoaded) return <ActivityIndicator color="white" />
    if (isOwned) return
    return (
      <PriceButton prop={props.dynamicLifeOnSale} onPress={() => props.select(props.dynamicLifeOnSale)} />
    )
  }

  #presentation() {
    const { presentation, props } = this.#vm
    const { choice, prompts, lengths, isLoaded } = presentation
    return (
      <Box
        title={t('momentSetting.section.presentation.title')}
        note={t('momentSetting.section.presentation.subtitle')}
      >
        {TYPES.map(({ type, title, note }) => {
          const isChosen = type === choice.type
          return (
            <View key={type} style={styles.group}>
              <OptionCard
                testID={`type-${type}`}
                title={FitStr(title)}
                note={FitStr(prompts[type] ?? note)}
                isChosen={isChosen}
                onPress={() => presentation.choose(type)}
              >
                {isChosen && type === ScheduleType.VIDEO && lengths.length > 0 && (
                  <VideoTierSlider
                    value={choice.seconds}
                    disabled={!isLoaded}
                    hint={t('momentSetting.video_slider.hint')}
                    onChange={seconds => presentation.choose(type, seconds)}
                    style={styles.slider}
                  />
                )}
              </OptionCard>
              {isChosen &&
                props
                  .packsFor(type)
                  .map(pack => <Pack key={pack.propId} pack={pack} onBuy={() => props.select(pack)} />)}
            </View>
          )
        })}
      </Box>
    )
  }

  #push() {
    const { push } = this.#vm
    const title = t('momentPushSettings.text.moment_notifications')
    return (
      <View>
        <ListCard>
          <ListRow title={title} note={t('momentPushSettings.text.turn_off_to_stop_moment')}>
            <AccessibleSwitch
              testID="push"
              accessibilityLabel={title}
              value={push.isOn === true}
              disabled={push.isLocked}
              onValueChange={isOn => {
                // The switch of the whole account stands there.
                if (push.isBlocked) Router.gotoPage('PermissionSettingPage')
                else background(push.toggle(isOn), 'switch notifications of moments')
              }}
            />
          </ListRow>
        </ListCard>
        {push.isBlocked && (
          <Text style={[styles.hint, styles.warning]}>
            {t('momentPushSettings.text.moment_notifications_are_turned_off')}
          </Text>
        )}
        {push.isFailed && (
          <Text role="button" style={styles.hint} onPress={() => background(push.refresh(), 'ask again')}>
            {t('momentPushSettings.text.couldn_t_load_tap_to')}
          </Text>
        )}
      </View>
    )
  }

  #overlays() {
    const { alert, props, presentation } = this.#vm
    return (
      <>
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

const Box = ({ title, note, children }: { title: string; note: string; children: ReactNode }) => (
  <View style={styles.box}>
    <Text role="heading" style={styles.title}>
      {title}
    </Text>
    <Text style={styles.note}>{note}</Text>
    <View role="radiogroup" accessibilityLabel={title} style={styles.options}>
      {children}
    </View>
  </View>
)

const Pack = ({ pack, onBuy }: { pack: PropItem; onBuy(): void }) => (
  <View style={styles.pack}>
    <View style={styles.packWords}>
      <Text numberOfLines={1} style={styles.packName}>
        {FitStr(pack.propName || '--')}
      </Text>
      <Text numberOfLines={2} style={styles.note}>
        {FitStr(pack.propDesc)}
      </Text>
    </View>
    <PriceButton prop={pack} onPress={onBuy} />
  </View>
)

const styles = responsiveStyles(() =>
  StyleSheet.create({
    content: { paddingTop: W(12), paddingHorizontal: W(32), gap: W(24) },
    saving: { fontSize: W(24), lineHeight: W(34), color: 'rgba(255, 255, 255, 0.6)' },
    box: { padding: W(28), borderRadius: W(32), backgroundColor: 'rgba(40, 40, 65, 0.86)' },
    title: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: 'white' },
    note: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: 'rgba(255, 255, 255, 0.6)' },
    options: { marginTop: W(20), gap: W(16) },
    group: { gap: W(16) },
    slider: { marginTop: W(26) },
    pack: { paddingHorizontal: W(24), flexDirection: 'row', alignItems: 'center', gap: W(20) },
    packWords: { flex: 1 },
    packName: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: 'white' },
    hint: {
      marginTop: W(12),
      marginHorizontal: W(32),
      fontSize: W(24),
      lineHeight: W(34),
      color: 'rgba(255, 255, 255, 0.6)',
    },
    warning: { color: '#FF8A8C' },
  }),
)
