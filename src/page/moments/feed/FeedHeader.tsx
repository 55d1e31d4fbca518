import { Image, type ImageSourcePropType, View } from 'react-native'
import grid from '../../../assets/media/icon_grid.png'
import list from '../../../assets/media/icon_list.png'
import lock from '../../../assets/media/icon_lock.png'
import settings from '../../../assets/media/icon_settings.png'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { TextTabs } from '../../../components/lists/TextTabs'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Res } from '../../../look/Res'
import type { RoleMomentVM } from './RoleMomentVM'

/** Back button, tabs, layout switch and settings. */
export const FeedHeader = observer(function FeedHeader({ vm, onBack }: { vm: RoleMomentVM; onBack(): void }) {
  const { tab, layout } = vm.lists
  const isList = layout === 'list'
  return (
    <View style={styles.bar}>
      <IconButton testID="back" label={t('common.btn.return')} icon={Res.icon.back} onPress={onBack} />
      <TextTabs
        isTitle
        tabs={[
          { title: t('chat.sidebar.btn.moment'), value: 'moment' },
          { title: t('roleMoment.tab.diary'), value: 'diary', icon: vm.isDiaryLocked ? lock : undefined },
        ]}
        selected={tab}
        onTab={vm.showTab}
      />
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

const styles = responsiveStyles(() => ({
  bar: { height: W(88), paddingHorizontal: W(24), flexDirection: 'row', alignItems: 'center', gap: W(16) },
  button: { width: W(56), height: W(56), alignItems: 'center', justifyContent: 'center' },
  icon: { width: W(40), height: W(40) },
}))
