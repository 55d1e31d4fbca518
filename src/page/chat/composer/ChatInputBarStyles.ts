import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { isAndroid } from '../../../native/platform'

// Sizes shared by the composer and the scene above it, in points.

export const getInputLineHeight = () => W(42)
export const getMinInputHeight = () => W(168)
export const getMaxInputHeight = () => W(288)
/** From the top of the input box to the text. */
export const getInputFieldPaddingTop = () => W(20)
export const getInputToolbarHeight = () => W(88)
/** Height of every panel. */
export const getClothingPanelHeight = () => W(576)
/** Added to the input box's height when a photo is selected. */
export const getPhotoAttachmentHeight = () => W(108)
export const getInputMargin = () => W(24)

/** Shared by the composer's views. */
export const ChatInputBarStyles = responsiveStyles(() => ({
  /** For the field, and for the invisible copy of its text that measures the last line. */
  text: {
    fontSize: W(30),
    lineHeight: getInputLineHeight(),
    color: Palette.text,
    padding: 0,
    textAlignVertical: 'center',
    ...(isAndroid && { includeFontPadding: false }),
  },
  panel: { height: getClothingPanelHeight(), paddingTop: W(26) },
  /** Height of the cards, or of the notice in place of them. */
  row: { height: W(430) },
  cards: { paddingLeft: getInputMargin(), paddingRight: getInputMargin() - W(16) },
  card: {
    marginRight: W(16),
    width: W(240),
    height: W(430),
    borderRadius: W(24),
    overflow: 'hidden',
    backgroundColor: Palette.card,
  },
  mark: { position: 'absolute', top: W(16), right: W(16), width: W(44), height: W(44) },
  /** For panels with a list of texts. */
  title: { fontSize: W(30), lineHeight: W(42), fontWeight: '500', color: Palette.text },
  choices: { paddingHorizontal: getInputMargin(), paddingBottom: getInputMargin(), rowGap: W(16) },
  choice: {
    paddingHorizontal: W(28),
    paddingVertical: W(24),
    borderRadius: W(24),
    backgroundColor: Palette.card,
  },
  centred: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: W(48) },
  failure: { alignItems: 'center' },
  /** Picture above a notice. */
  picture: { width: W(160), height: W(160), marginBottom: W(12) },
  /** Text of a panel that has nothing to show. */
  notice: { fontSize: W(28), lineHeight: W(40), textAlign: 'center', color: Palette.textQuiet },
  link: { color: Palette.accentLight },
  confirm: { height: W(88), marginTop: W(32), marginHorizontal: getInputMargin(), borderRadius: W(44) },
  confirmText: { fontSize: W(30), lineHeight: W(42), fontWeight: '500', color: Palette.text },
  dimmed: { opacity: 0.3 },
}))
