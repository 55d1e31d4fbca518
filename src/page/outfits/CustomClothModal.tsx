import { type Ref, useState } from 'react'
import { Image, Keyboard, useWindowDimensions, View } from 'react-native'
import add from '../../assets/outfits/add.png'
import remove from '../../assets/outfits/remove.png'
import { RemoteImage } from '../../components/basic/RemoteImage'
import { TextInput } from '../../components/basic/TextInput'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { MainButton } from '../../components/buttons/MainButton'
import { FieldLabel } from '../../components/inputs/DarkField'
import { useFocus } from '../../components/inputs/useFocus'
import { WritingSheet } from '../../components/sheets/WritingSheet'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import type { BaseModalHandle } from '../../navigation/BaseModal'

interface CustomClothModalProps {
  ref?: Ref<BaseModalHandle>
  /** Initial text of the description. */
  clothingDesc?: string
  /** Address of the reference picture; empty for none. */
  customImageUrl?: string
  /** A drawing exists, and will be replaced. */
  isEdit?: boolean
  /** Undefined while the price is unknown. */
  diamonds?: number
  /** The order is in flight. */
  submitting?: boolean
  /** Called on each change of the description. */
  onWrite?(clothingDesc: string): void
  onGenerate(clothingDesc: string): void
  onPickImage(): void
  onDeleteImage(): void
  onClose(): void
}

/**
 * Asks for a drawing's description and reference picture, and shows its price. The owner has to unmount it in
 * `onClose`.
 */
export function CustomClothModal({
  ref,
  clothingDesc = '',
  customImageUrl = '',
  isEdit = false,
  diamonds,
  submitting = false,
  onWrite,
  onGenerate,
  onPickImage,
  onDeleteImage,
  onClose,
}: CustomClothModalProps) {
  const [text, setText] = useState(clothingDesc)
  const { isFocused, handlers } = useFocus()
  const { height } = useWindowDimensions()
  return (
    <WritingSheet ref={ref} testID="CustomClothModal" isBusy={submitting} onClose={onClose}>
      <View>
        <FieldLabel label={t('roleCreate.custom_cloth.desc_label')} />
        <View style={[styles.box, isFocused && styles.focused]}>
          <TextInput
            {...handlers}
            multiline
            testID="drawing-words"
            accessibilityLabel={t('roleCreate.custom_cloth.desc_label')}
            placeholder={t('roleCreate.custom_cloth.desc_placeholder')}
            placeholderTextColor={Palette.textQuiet}
            editable={!submitting}
            value={text}
            style={[styles.text, height < W(SHORT) && styles.fewLines]}
            onChangeText={typed => {
              setText(typed)
              onWrite?.(typed)
            }}
          />
          {customImageUrl ? (
            <View style={styles.place}>
              <RemoteImage source={{ uri: customImageUrl }} resizeMode="contain" style={styles.picture} />
              <DebounceButton
                testID="reference-delete"
                accessibilityLabel={t('roleCreate.custom_cloth.remove_ref')}
                disabled={submitting}
                hitSlop={10}
                style={styles.remove}
                onPress={onDeleteImage}
              >
                <Image source={remove} style={styles.icon} />
              </DebounceButton>
            </View>
          ) : (
            <DebounceButton
              testID="reference-add"
              accessibilityLabel={t('roleCreate.image_upload.card_title')}
              activeOpacity={0.7}
              style={[styles.place, styles.empty]}
              onPress={onPickImage}
            >
              <Image source={add} style={styles.icon} />
            </DebounceButton>
          )}
        </View>
      </View>
      <MainButton
        testID="drawing-order"
        title={t(`roleCreate.custom_cloth.btn_${isEdit ? 'regenerate' : 'generate'}`)}
        diamonds={diamonds}
        first="price"
        isBusy={submitting}
        onPress={() => {
          Keyboard.dismiss()
          onGenerate(text)
        }}
      />
    </WritingSheet>
  )
}

/** In design units. Lower screens show fewer lines of text, so that the keyboard doesn't cover the button. */
const SHORT = 1500

const styles = responsiveStyles(() => ({
  box: {
    minHeight: W(335),
    padding: W(18),
    borderRadius: W(20),
    borderWidth: 1,
    rowGap: W(18),
    borderColor: Palette.field,
    backgroundColor: Palette.field,
  },
  focused: { borderColor: Palette.accent },
  // Together with the picture below, the box is at most 500 design units high.
  text: {
    minHeight: W(160),
    maxHeight: W(306),
    paddingHorizontal: W(6),
    paddingVertical: 0,
    fontSize: W(28),
    lineHeight: W(40),
    textAlignVertical: 'top',
    color: Palette.text,
  },
  fewLines: { maxHeight: W(200) },
  place: { width: W(140), height: W(140), borderRadius: W(20), backgroundColor: Palette.well },
  empty: {
    borderWidth: 1,
    borderStyle: 'dashed',
    alignItems: 'center',
    justifyContent: 'center',
    borderColor: alpha(Palette.light, 0.5),
  },
  picture: { width: '100%', height: '100%', borderRadius: W(20) },
  remove: { position: 'absolute', right: -W(16), top: -W(16) },
  icon: { width: W(44), height: W(44) },
}))
