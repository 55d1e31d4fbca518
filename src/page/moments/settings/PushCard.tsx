import { Pressable, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { AccessibleSwitch } from '../../../components/buttons/AccessibleSwitch'
import { ListCard } from '../../../components/lists/ListCard'
import { ListRow } from '../../../components/lists/ListRow'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { Router } from '../../../navigation/Router'
import type { MomentPushSettings } from '../../../services/MomentPushSettings'
import { toastError } from '../../../services/Toast'

/** Switch for notifications of this role's moments. */
export const PushCard = observer(function PushCard({ push }: { push: MomentPushSettings }) {
  const title = t('momentPushSettings.text.moment_notifications')
  /** Opens the page with the account-wide switch. */
  const openPermissions = () => Router.gotoPage('PermissionSettingPage')
  return (
    <View>
      {/* Hidden from screen readers, which use the switch inside. */}
      <Pressable
        accessible={false}
        focusable={false}
        disabled={!push.isBlocked || push.isLocked}
        onPress={openPermissions}
      >
        <ListCard>
          <ListRow title={title} note={t('momentPushSettings.text.turn_off_to_stop_moment')}>
            <AccessibleSwitch
              testID="push"
              accessibilityLabel={title}
              value={push.isOn}
              disabled={push.isLocked}
              onValueChange={isOn => {
                if (push.isBlocked) openPermissions()
                else background(push.toggle(isOn), 'switch notifications of moments')
              }}
            />
          </ListRow>
        </ListCard>
      </Pressable>
      {push.isBlocked && (
        <Text style={[styles.hint, styles.warning]}>
          {t('momentPushSettings.text.moment_notifications_are_turned_off')}
        </Text>
      )}
      {push.isFailed && (
        <Text
          role="button"
          style={[styles.hint, styles.retry]}
          onPress={() => push.refresh().catch(toastError)}
        >
          {t('momentPushSettings.text.couldn_t_load_tap_to')}
        </Text>
      )}
    </View>
  )
})

const styles = responsiveStyles(() => ({
  hint: {
    marginTop: W(12),
    marginHorizontal: W(32),
    fontSize: W(24),
    lineHeight: W(34),
    color: Palette.textQuiet,
  },
  warning: { color: Palette.danger },
  // Tall enough to be tapped.
  retry: { marginTop: 0, paddingVertical: W(27) },
}))
