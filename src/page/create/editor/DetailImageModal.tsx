import { MainButton } from '../../../components/buttons/MainButton'
import { DarkField } from '../../../components/inputs/DarkField'
import { WritingSheet } from '../../../components/sheets/WritingSheet'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import type { DetailImageType } from './Overlays'
import type { RoleCreateVM } from './RoleCreateVM'

interface DetailImageModalProps {
  type: DetailImageType
  editor: RoleCreateVM
}

/** Asks for the prompt of a picture, and shows its price. */
export const DetailImageModal = observer(function DetailImageModal({ type, editor }: DetailImageModalProps) {
  const { detailImages, overlays, model } = editor
  const { textConfig = {} } = model.form ?? {}
  const { portraitImagePromptPlaceholder, headImagePromptPlaceholder } = textConfig
  const hint = type === 'portrait' ? portraitImagePromptPlaceholder : headImagePromptPlaceholder
  const verb = detailImages.isDone(type) ? 'regen' : 'gen'
  return (
    <WritingSheet testID="DetailImageModal" onClose={overlays.close}>
      <DarkField
        multiline
        testID="detail-prompt"
        label={t(`roleCreate.detail_image_modal.${type}_label`)}
        placeholder={hint || t(`roleCreate.detail_image_modal.${type}_placeholder`)}
        value={detailImages.prompts[type]}
        inputStyle={{ maxHeight: W(400) }}
        onChangeText={text => detailImages.setPrompt(type, text)}
      />
      <MainButton
        testID="detail-order"
        title={t(`roleCreate.detail_image_modal.btn_${verb}_${type}`)}
        diamonds={detailImages.price(type)}
        first="price"
        onPress={() => void detailImages.onConfirmGenerateDetailImage(type)}
      />
    </WritingSheet>
  )
})
