import { View } from 'react-native'
import { BottomDock } from '../../../components/BottomDock'
import { Text } from '../../../components/basic/Text'
import { GradientButton } from '../../../components/buttons/GradientButton'
import { QuietButton } from '../../../components/buttons/QuietButton'
import { DiamondIcon } from '../../../components/DiamondIcon'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { offerOf } from './offerOf'
import type { RoleDetailNewVM } from './RoleDetailNewVM'

interface RoleDetailBottomBarProps {
  vm: RoleDetailNewVM
  inset: number
}

/** Buttons to unlock the role or to chat with it, and to edit the user's own. */
export const RoleDetailBottomBar = observer(function RoleDetailBottomBar({
  vm,
  inset,
}: RoleDetailBottomBarProps) {
  const { detailData: role, baseUnlockPrice } = vm
  const offer = offerOf(role)
  if (!offer && !role.selfCreate) return null
  return (
    <BottomDock inset={inset} color={vm.color} width={690}>
      <View style={styles.buttons}>
        {!!role.selfCreate && (
          <View style={offer ? styles.edit : styles.main}>
            <QuietButton
              testID="edit"
              title={t('chat.reply_suggestion.menu.edit')}
              style={styles.editButton}
              onPress={() => background(vm.own.onEdit(), 'edit the role')}
            />
          </View>
        )}
        {offer === 'unlock' && (
          <View style={styles.main}>
            <GradientButton
              testID="unlock"
              accessibilityLabel={[baseUnlockPrice || '', t('roleDetailNew.title.unlock_now')]
                .join(' ')
                .trim()}
              aria-busy={vm.unlocking.isUnlocking}
              colors={UNLOCK}
              style={styles.button}
              onPress={() => background(vm.unlocking.onRoleAdd(), 'unlock the role')}
            >
              {baseUnlockPrice > 0 && (
                <>
                  <DiamondIcon />
                  <Text style={styles.price}>{baseUnlockPrice}</Text>
                </>
              )}
              <Text numberOfLines={1} style={styles.title}>
                {t('roleDetailNew.title.unlock_now')}
              </Text>
            </GradientButton>
          </View>
        )}
        {offer === 'chat' && (
          <View style={styles.main}>
            <GradientButton
              testID="start-chat"
              accessibilityLabel={t('ids.btn.start_chat')}
              colors={CHAT}
              style={styles.button}
              onPress={() => background(vm.chat.onStartChat(), 'start the chat')}
            >
              <Text numberOfLines={1} style={[styles.title, styles.dark]}>
                {t('ids.btn.start_chat')}
              </Text>
            </GradientButton>
          </View>
        )}
      </View>
    </BottomDock>
  )
})

const UNLOCK = [Palette.accent, '#E65BD8']
const CHAT = [Palette.light, '#E9E3FF']

const styles = responsiveStyles(() => ({
  buttons: { flexDirection: 'row', justifyContent: 'center', gap: W(32) },
  main: { flex: 1, maxWidth: W(686) },
  edit: { width: W(152) },
  editButton: { height: W(98), borderRadius: W(49), backgroundColor: Palette.page },
  button: {
    height: W(98),
    paddingHorizontal: W(32),
    borderRadius: W(49),
    flexDirection: 'row',
    gap: W(12),
  },
  price: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  title: { fontSize: W(28), lineHeight: W(40), fontWeight: '700', color: Palette.text },
  dark: { color: Palette.ink },
}))
