import { observer } from 'mobx-react-lite'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { ActionSheetList } from '../../../components/sheets/ActionSheetList'
import { unreachable } from '../../../core/unreachable'
import { t } from '../../../i18n/KeyedI18n'
import { Palette } from '../../../look/Palette'
import type { PictureSource } from '../../../services/pickers/pickPicture'
import { CustomClothModal } from '../CustomClothModal'
import type { CostumeCreateVM } from './CostumeCreateVM'
import { DrawingChoiceSheet } from './DrawingChoiceSheet'
import type { DrawingOrders, EditorSheet } from './DrawingOrders'

/** Whatever lies over the outfit editor now. */
export const EditorSheets = observer(function EditorSheets({ vm }: { vm: CostumeCreateVM }) {
  const { drawings, alert } = vm
  const { sheet, askForSource, closeSource } = drawings
  return (
    <>
      {sheet && <OpenSheet sheet={sheet} drawings={drawings} />}
      {askForSource && (
        <ActionSheetList
          data={SOURCES.map(({ title, source }) => ({ title: t(title), source }))}
          onPress={({ source }) => {
            closeSource()
            if (source) askForSource(source)
          }}
          onClose={closeSource}
        />
      )}
      <ScreenAlertView alert={alert} />
    </>
  )
})

const SOURCES: { title: Parameters<typeof t>[0]; source?: PictureSource }[] = [
  { title: 'chat.album.btn.take_photo', source: 'camera' },
  { title: 'roleCreate.actionsheet.pick_album', source: 'album' },
  { title: 'common.title.cancel' },
]

interface OpenSheetProps {
  sheet: EditorSheet
  drawings: DrawingOrders
}

const OpenSheet = observer(function OpenSheet({ sheet, drawings }: OpenSheetProps) {
  const { closeSheet } = drawings
  switch (sheet.kind) {
    case 'list':
      return (
        <ActionSheetList
          data={sheet.options.map(option => ({
            ...option,
            textStyle: option.isDanger && { color: Palette.danger },
          }))}
          onPress={({ onPress }) => {
            closeSheet()
            onPress?.()
          }}
          onClose={closeSheet}
        />
      )
    case 'choice': {
      const { drawing } = sheet
      return (
        <DrawingChoiceSheet
          kind={drawing}
          diamonds={drawings.order(drawing).diamondValue}
          onPreview={drawing === 'dialogue' && drawings.url(drawing) ? drawings.onPreview : undefined}
          onGenerate={() => drawings.onDescribe(drawing)}
          onUpload={() => drawings.onUpload(drawing)}
          onClose={closeSheet}
        />
      )
    }
    case 'describe': {
      const { drawing } = sheet
      return (
        <CustomClothModal
          ref={handle => {
            drawings.describing = handle
          }}
          isEdit={drawings.isRedrawn(drawing)}
          clothingDesc={drawings.task(drawing)?.clothingDesc}
          customImageUrl={drawings.reference?.url}
          diamonds={drawings.order(drawing).diamondValue}
          onGenerate={words => void drawings.onGenerate(drawing, words)}
          onPickImage={drawings.onPickReference}
          onDeleteImage={drawings.onDeleteReference}
          onClose={closeSheet}
        />
      )
    }
    default:
      return unreachable(sheet)
  }
})
