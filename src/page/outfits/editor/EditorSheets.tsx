import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { type ActionSheetItem, ActionSheetList } from '../../../components/sheets/ActionSheetList'
import { assertNever } from '../../../core/assertNever'
import { t } from '../../../i18n/KeyedI18n'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import type { DrawingKind } from '../../../services/outfits/drawings'
import type { PictureSource } from '../../../services/pickers/pickPicture'
import { CustomClothModal } from '../CustomClothModal'
import type { CostumeCreateVM } from './CostumeCreateVM'
import type { DrawingOrders, EditorSheet, SheetOption } from './DrawingOrders'

/** The sheets and dialogs over the outfit editor. */
export const EditorSheets = observer(function EditorSheets({ vm }: { vm: CostumeCreateVM }) {
  const { drawings, alert } = vm
  const { sheet, askForSource, closeSource } = drawings
  return (
    <>
      {sheet && <OpenSheet sheet={sheet} drawings={drawings} />}
      {askForSource && (
        <ActionSheetList
          data={SOURCES.map(({ title, source }) => ({ title: t(title), source, isApart: !source }))}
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
    case 'choice':
      return (
        <ActionSheetList
          data={sheet.kind === 'list' ? sheet.options.map(coloured) : waysToDraw(sheet.drawing, drawings)}
          onPress={({ onPress }) => {
            closeSheet()
            onPress?.()
          }}
          onClose={closeSheet}
        />
      )
    case 'describe': {
      const { drawing } = sheet
      return (
        <CustomClothModal
          ref={handle => {
            drawings.describing = handle
          }}
          isEdit={drawings.isRedrawn(drawing)}
          clothingDesc={drawings.description(drawing)}
          customImageUrl={drawings.reference?.url}
          diamonds={drawings.price(drawing)}
          onWrite={words => drawings.write({ drawing, words })}
          onGenerate={words => void drawings.onGenerate(drawing, words)}
          onPickImage={drawings.onPickReference}
          onDeleteImage={drawings.onDeleteReference}
          onClose={closeSheet}
        />
      )
    }
    default:
      return assertNever(sheet)
  }
})

type Choice = ActionSheetItem & Pick<SheetOption, 'onPress'>

const coloured = ({ isDanger, ...option }: SheetOption): Choice => ({
  ...option,
  textStyle: isDanger && { color: Palette.danger },
})

function waysToDraw(
  kind: DrawingKind,
  { price, url, onPreview, onDescribe, onUpload }: DrawingOrders,
): Choice[] {
  const isDialogue = kind === 'dialogue'
  const diamonds = price(kind)
  const preview = {
    testID: 'choice-preview',
    title: t('costumeCreate.title.preview_outfit'),
    subtitle: t('costumeCreate.text.check_the_character_s_pose'),
    onPress: onPreview,
  }
  return [
    ...(isDialogue && url(kind) ? [preview] : []),
    {
      testID: 'choice-generate',
      title: t('costumeCreate.title.ai_generated'),
      diamonds,
      subtitle: isDialogue ? t('costumeCreate.text.use_a_reference_image_to') : undefined,
      onPress: () => onDescribe(kind),
    },
    {
      title: t(isDialogue ? 'costumeCreate.title.upload_image' : 'costumeCreate.text.upload_pictures_9_16'),
      diamonds,
      wishes: isDialogue
        ? [
            t('costumeCreate.text.for_best_results_use_an'),
            t('costumeCreate.text.1_a_1_1_aspect'),
            t('costumeCreate.text.2_a_clean_simple_background'),
          ]
        : [],
      onPress: () => onUpload(kind),
    },
    { title: t('common.title.cancel'), isApart: true },
  ]
}
