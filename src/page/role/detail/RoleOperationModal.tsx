import { useRef } from 'react'
import { Image, View } from 'react-native'
import copyIcon from '../../../assets/role/copy.png'
import deleteIcon from '../../../assets/role/delete.png'
import editIcon from '../../../assets/role/edit.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { BaseActionSheet } from '../../../components/sheets/BaseActionSheet'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import type { BaseModalHandle } from '../../../navigation/BaseModal'

interface RoleOperationModalProps {
  onEdit(): void
  onCopy(): void
  onDelete(): void
  onClose(): void
}

/** Sheet with the actions for the user's own role. */
export function RoleOperationModal({ onEdit, onCopy, onDelete, onClose }: RoleOperationModalProps) {
  const sheet = useRef<BaseModalHandle>(null)
  const items = [
    { name: 'edit', icon: editIcon, title: t('roleOperationModal.text.edit_role'), onPress: onEdit },
    { name: 'copy', icon: copyIcon, title: t('roleOperationModal.text.copy_role'), onPress: onCopy },
    { name: 'delete', icon: deleteIcon, title: t('roleDetail.alert.delete_title'), onPress: onDelete },
  ]
  return (
    <BaseActionSheet
      ref={sheet}
      safeArea
      testID="RoleOperationModal"
      surfaceStyle={styles.surface}
      onBackdropPress={() => sheet.current?.hide(onClose)}
    >
      <View style={styles.items}>
        {items.map(({ name, icon, title, onPress }) => (
          <DebounceButton
            key={name}
            testID={`role-${name}`}
            accessibilityLabel={title}
            activeOpacity={0.7}
            style={styles.item}
            onPress={() => sheet.current?.hide(onPress)}
          >
            <Image source={icon} style={styles.icon} />
            <Text numberOfLines={2} style={styles.title}>
              {title}
            </Text>
          </DebounceButton>
        ))}
      </View>
    </BaseActionSheet>
  )
}

const styles = responsiveStyles(() => ({
  surface: { borderTopLeftRadius: W(24), borderTopRightRadius: W(24), backgroundColor: Palette.paper },
  items: { flexDirection: 'row', paddingHorizontal: W(30), paddingVertical: W(40) },
  item: { flex: 1, alignItems: 'center', gap: W(16) },
  icon: { width: W(90), height: W(90) },
  title: { fontSize: W(24), lineHeight: W(34), textAlign: 'center', color: Palette.ink },
}))
