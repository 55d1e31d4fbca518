import { Image, type ImageSourcePropType, View } from 'react-native'
import menu from '../../../assets/chat/icon_menu.png'
import square from '../../../assets/chat/icon_square.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { GradientButton } from '../../../components/buttons/GradientButton'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { isAndroid } from '../../../native/platform'
import { safeArea } from '../../../native/safeArea'
import { Router } from '../../../navigation/Router'
import { CurrentRoleRow } from '../rolePanel/CurrentRoleRow'
import type { HomeScreen } from '../screen/HomeScreen'
import { canSwitchLanguage, LanguageButton } from './LanguageButton'

/** Over the scene: the menu or the languages, the current role, and the square or the login button. */
export const TopBar = observer(function TopBar({ home }: { home: HomeScreen }) {
  const { model, chat } = home
  // Both sides have the width of the login button, so that the role stays centred.
  const side = [styles.side, !model.isLoggedIn && styles.wide]
  return (
    <View style={[styles.bar, isAndroid && { paddingTop: W(20) + safeArea.getInsets().top }]}>
      <View style={side}>
        {model.isLoggedIn && (
          <IconButton name="menu" label={FitStr('菜单')} icon={menu} onPress={home.openUserSidePanel} />
        )}
        {canSwitchLanguage(model) && <LanguageButton isLandscape={home.measures.isLandscape} />}
      </View>
      <CurrentRoleRow chat={chat} />
      <View style={[side, styles.end]}>
        {model.isLoggedIn ? (
          <IconButton
            name="square"
            label={t('navigation.title.square')}
            icon={square}
            onPress={() => Router.gotoPage('SquarePage')}
          />
        ) : (
          <GradientButton
            testID="login"
            accessibilityLabel={t('chat.sidebar.btn.login')}
            style={styles.login}
            onPress={home.login}
          >
            <Text numberOfLines={1} style={styles.loginText}>
              {t('chat.sidebar.btn.login')}
            </Text>
          </GradientButton>
        )}
      </View>
    </View>
  )
})

interface IconButtonProps {
  name: string
  label: string
  icon: ImageSourcePropType
  onPress(): void
}

const IconButton = ({ name, label, icon, onPress }: IconButtonProps) => (
  <DebounceButton testID={name} accessibilityLabel={label} activeOpacity={0.8} onPress={onPress}>
    <Image source={icon} style={styles.icon} />
  </DebounceButton>
)

const styles = responsiveStyles(() => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingTop: W(20),
    paddingHorizontal: W(32),
    pointerEvents: 'box-none',
  },
  side: { pointerEvents: 'box-none' },
  wide: { minWidth: W(152) },
  end: { alignItems: 'flex-end' },
  icon: { width: W(76), height: W(76) },
  login: { height: W(64), paddingHorizontal: W(22), borderRadius: W(32) },
  loginText: { fontSize: W(26), fontWeight: '600', color: Palette.text },
}))
