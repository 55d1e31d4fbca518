import { BoldTextAlert } from '../../../components/dialogs/BoldTextAlert'
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog'
import { NoticeAlert } from '../../../components/dialogs/NoticeAlert'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { TextInputModal } from '../../../components/inputs/TextInputModal'
import { MediaPreview } from '../../../components/media/MediaPreview'
import { ActionSheetList } from '../../../components/sheets/ActionSheetList'
import { CascadePicker } from '../../../components/sheets/CascadePicker'
import { PickerSoundModal } from '../../../components/voices/PickerSoundModal'
import { assertNever } from '../../../core/assertNever'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { getPickDateSource } from '../../../services/pickers/pickerSources'
import { ClothSelectionModal } from './ClothSelectionModal'
import { DetailImageModal } from './DetailImageModal'
import type { Overlay } from './Overlays'
import type { RoleCreateVM } from './RoleCreateVM'

interface EditorOverlaysProps {
  editor: RoleCreateVM
}

/** The sheet or dialog that is open over the editor. */
export const EditorOverlays = observer(function EditorOverlays({ editor }: EditorOverlaysProps) {
  const { open, count } = editor.overlays
  return (
    <>
      {open && <OpenOverlay key={count} overlay={open} editor={editor} />}
      <ScreenAlertView alert={editor.alert} />
    </>
  )
})

const OpenOverlay = observer(function OpenOverlay({
  overlay,
  editor,
}: EditorOverlaysProps & { overlay: Overlay }) {
  const { overlays, voices, outfits, detailImages } = editor
  const { close } = overlays
  /** Closes first, because the next step may open another overlay. */
  const then = (next?: () => void) => () => {
    close()
    next?.()
  }
  switch (overlay.kind) {
    case 'sheet':
      return (
        <ActionSheetList data={overlay.options} onPress={({ onPress }) => then(onPress)()} onClose={close} />
      )
    case 'text':
      return (
        <TextInputModal
          value={overlay.value()}
          placeholder={overlay.placeholder}
          maxLength={overlay.maxLength}
          onChangeText={overlay.onChangeText}
          onClose={close}
        />
      )
    case 'date':
      return (
        <CascadePicker
          show
          columns={3}
          pickerData={getPickDateSource(100)}
          pickerSelectedData={overlay.selected}
          pickerConfirm={date => then(() => overlay.onConfirm(date.join('-')))()}
          pickerCancel={close}
        />
      )
    case 'voices':
      return (
        <PickerSoundModal
          list={voices.soundList}
          cloneVoiceList={voices.cloneVoiceList}
          ttsValue={voices.picked}
          onChange={voices.setSound}
          onRefreshCloneVoice={() => void voices.onRefreshCloneVoice()}
          onCreateCloneVoice={voices.onCreateCloneVoice}
          onClose={close}
        />
      )
    case 'tip':
      return <NoticeAlert title={overlay.title} message={overlay.message} onClose={close} />
    case 'help': {
      const { title = '角色设定', message, confirmText = '知道了', boldTexts } = overlay.help
      return (
        <BoldTextAlert
          title={FitStr(title)}
          message={FitStr(message)}
          confirmText={FitStr(confirmText)}
          boldTexts={boldTexts}
          onClose={close}
        />
      )
    }
    case 'picture':
      return (
        <ActionSheetList
          data={pictureActions(overlay.url, editor)}
          onPress={({ onPress }) => then(onPress)()}
          onClose={close}
        />
      )
    case 'preview':
      return (
        <MediaPreview
          show
          medias={[{ uri: overlay.url, supportType: 'image', isOwn: true }]}
          onBack={close}
        />
      )
    case 'persona':
      return <PersonaDialog editor={editor} />
    case 'outfit':
      return (
        <ClothSelectionModal
          outfits={outfits}
          chosen={detailImages.markedClothNo || detailImages.clothNo}
          onChoose={detailImages.markCloth}
          onConfirm={detailImages.onConfirmClothSelection}
          onClose={close}
        />
      )
    case 'prompt':
      return <DetailImageModal type={overlay.type} editor={editor} />
    default:
      return assertNever(overlay)
  }
})

const pictureActions = (url: string, { overlays, fullBody }: RoleCreateVM) => [
  { title: t('roleCreate.image_actionsheet.replace'), onPress: () => fullBody.choose() },
  {
    title: t('roleCreate.image_actionsheet.view'),
    onPress: () => overlays.show({ kind: 'preview', url }),
  },
  {
    title: t('roleCreate.image_actionsheet.delete'),
    textStyle: { color: Palette.danger },
    onPress: () => void fullBody.onDeleteImage(),
  },
  { title: t('common.title.cancel'), isApart: true, onPress: undefined },
]

const PersonaDialog = observer(function PersonaDialog({ editor: { persona } }: EditorOverlaysProps) {
  const hasFailed = persona.state === 'failed'
  const isBusy = persona.state === 'writing'
  return (
    <ConfirmDialog
      title={t('roleCreate.generate_modal.title')}
      message={t(
        hasFailed ? 'roleCreate.generate_modal.message_failed' : 'roleCreate.generate_modal.message',
      )}
      confirmText={t(
        isBusy ? 'roleCreate.btn.generating' : hasFailed ? 'roleCreate.btn.retry' : 'common.btn.ok',
      )}
      loading={isBusy}
      onConfirm={() => void persona.onGenerateModalConfirm()}
      onClose={persona.onGenerateModalClose}
    />
  )
})
