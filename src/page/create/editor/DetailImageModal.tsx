import { observer } from 'mobx-react-lite'
import { useRef } from 'react'
import { Keyboard, StyleSheet, View } from 'react-native'
import { MainButton } from '../../../components/buttons/MainButton'
import { DarkField } from '../../../components/inputs/DarkField'
import { KeyboardSpacer } from '../../../components/keyboard/KeyboardSpacer'
import { useKeyboardHeight } from '../../../components/keyboard/useKeyboardHeight'
import { BaseActionSheet } from '../../../components/sheets/BaseActionSheet'
import { SheetHandle } from '../../../components/sheets/SheetHandle'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { responsiveStyles } from '../../../look/responsiveStyles'
import type { BaseModalHandle } from '../../../navigation/BaseModal'
import type { DetailImageType } from './Overlays'
import type { RoleCreateVM } from './RoleCreateVM'

interface DetailImageModalProps {
  type: DetailImageType
  editor: RoleCreateVM
}

/** What one of the role's pictures is to show, in words, and what it costs. */
export const DetailImageModal = observer(function DetailImageModal({ type, editor }: DetailImageModalProps) {
  const { detailImages, overlays, model } = editor
  const sheet = useRef<BaseModalHandle>(null)
  const keyboardHeight = useKeyboardHeight()
  const { textConfig = {} } = model.form ?? {}
  const { portraitImagePromptPlaceholder, headImagePromptPlaceholder } = textConfig
  const hint = type === 'portrait' ? portraitImagePromptPlaceholder : headImagePromptPlaceholder
  const verb = detailImages.isDone(type) ? 'regen' : 'gen'
  return (
    <BaseActionSheet
      ref={sheet}
      safeArea={!keyboardHeight}
      scrollable
      scaleContent
      keyboardHeight={keyboardHeight}
      testID="DetailImageModal"
      surfaceStyle={styles.surface}
      onBackdropPress={() => {
        Keyboard.dismiss()
        sheet.current?.hide(overlays.close)
      }}
    >
      {({ landscape }) => (
        <View style={styles.content}>
          <SheetHandle />
          <DarkField
            multiline
            testID="detail-prompt"
            label={t(`roleCreate.detail_image_modal.${type}_label`)}
            placeholder={hint || t(`roleCreate.detail_image_modal.${type}_placeholder`)}
            value={detailImages.prompts[type]}
            onChangeText={text => detailImages.setPrompt(type, text)}
          />
          <MainButton
            testID="detail-order"
            title={t(`roleCreate.detail_image_modal.btn_${verb}_${type}`)}
            diamonds={detailImages.order(type).diamondValue}
            onPress={() => void detailImages.onConfirmGenerateDetailImage(type)}
          />
          {!landscape && <KeyboardSpacer height={keyboardHeight} />}
        </View>
      )}
    </BaseActionSheet>
  )
})

const styles = responsiveStyles(() =>
  StyleSheet.create({
    surface: { borderTopLeftRadius: W(40), borderTopRightRadius: W(40), backgroundColor: '#282841' },
    content: { paddingHorizontal: W(42), paddingBottom: W(24), rowGap: W(24) },
  }),
)
