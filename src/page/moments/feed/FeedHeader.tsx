import { observer } from 'mobx-react-lite'
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native'
import grid from '../../../assets/media/icon_grid.png'
import list from '../../../assets/media/icon_list.png'
import lock from '../../../assets/media/icon_lock.png'
import settings from '../../../assets/media/icon_settings.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { LEFT, RIGHT } from '../../../components/buttons/GradientButton'
import { GradientText } from '../../../components/GradientText'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { W } from '../../../look/LayoutScale'
import { Res } from '../../../look/Res'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { LinearGradient } from '../../../native/LinearGradient'
import type { RoleMomentVM } from './RoleMomentVM'

/** The way back, the two tabs, and what can be done with the moments. */
export const FeedHeader = observer(function FeedHeader({ vm, onBack }: { vm: RoleMomentVM; onBack(): void }) {
  const { tab, layout } = vm.lists
  const isList = layout === 'list'
  return (
    <View style={styles.bar}>
      <IconButton testID="back" label={t('common.btn.return')} icon={Res.icon.back} onPress={onBack} />
      <View role="tablist" style={styles.tabs}>
        <Tab
          title={t('chat.sidebar.btn.moment')}
          isChosen={tab === 'moment'}
          onPress={() => void vm.showTab('moment')}
        />
        <Tab
          title={t('roleMoment.tab.diary')}
          isChosen={tab === 'diary'}
          isLocked={vm.isDiaryLocked}
          onPress={() => void vm.showTab('diary')}
        />
      </View>
      {tab === 'moment' && vm.roleId !== '' && (
        <>
          <IconButton
            testID="layout"
            label={FitStr(isList ? '以相册显示' : '以时间线显示')}
            icon={isList ? grid : list}
            onPress={vm.lists.switchLayout}
          />
          <IconButton
            testID="settings"
            label={t('momentSetting.title')}
            icon={settings}
            onPress={vm.openSettings}
          />
        </>
      )}
    </View>
  )
})

interface TabProps {
  title: string
  isChosen: boolean
  isLocked?: boolean
  onPress(): void
}

const Tab = ({ title, isChosen, isLocked = false, onPress }: TabProps) => (
  <DebounceButton
    accessibilityRole="tab"
    accessibilityLabel={title}
    aria-selected={isChosen}
    activeOpacity={0.7}
    style={styles.tab}
    onPress={onPress}
  >
    {isChosen ? (
      <>
        <GradientText ignoreWhenInActive={false} text={title} textStyle={styles.chosen} />
        <LinearGradient colors={UNDERLINE} start={LEFT} end={RIGHT} style={styles.underline} />
      </>
    ) : (
      <>
        {isLocked && <Image source={lock} style={styles.lock} />}
        <Text style={styles.other}>{title}</Text>
      </>
    )}
  </DebounceButton>
)

interface IconButtonProps {
  testID: string
  label: string
  icon: ImageSourcePropType
  onPress(): void
}

const IconButton = ({ testID, label, icon, onPress }: IconButtonProps) => (
  <DebounceButton
    testID={testID}
    accessibilityLabel={label}
    activeOpacity={0.7}
    style={styles.button}
    onPress={onPress}
  >
    <Image source={icon} style={styles.icon} />
  </DebounceButton>
)

const UNDERLINE = ['#9881FF', 'rgba(152, 129, 255, 0)']

const styles = responsiveStyles(() =>
  StyleSheet.create({
    bar: { height: W(88), paddingHorizontal: W(24), flexDirection: 'row', alignItems: 'center', gap: W(16) },
    tabs: { flex: 1, height: '100%', marginLeft: W(12), flexDirection: 'row', gap: W(36) },
    tab: { flexDirection: 'row', alignItems: 'center', gap: W(8) },
    chosen: { fontSize: W(36), lineHeight: W(52), fontWeight: '700' },
    underline: {
      position: 'absolute',
      left: 0,
      bottom: W(10),
      width: W(40),
      height: W(6),
      borderRadius: W(3),
    },
    lock: { width: W(24), height: W(24), opacity: 0.6 },
    other: { fontSize: W(28), lineHeight: W(40), color: 'rgba(255, 255, 255, 0.6)' },
    button: { width: W(56), height: W(56), alignItems: 'center', justifyContent: 'center' },
    icon: { width: W(40), height: W(40) },
  }),
)
