import { StyleSheet } from 'react-native'
import { W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { isAndroid } from '../../../native/platform'

// What the composer and the scene above it have to agree on, in points.

export const getInputLineHeight = () => W(42)
/** The lowest input box. */
export const getMinInputHeight = () => W(168)
export const getMaxInputHeight = () => W(288)
/** From the top of the input box to the text. */
export const getInputFieldPaddingTop = () => W(20)
export const getInputToolbarHeight = () => W(88)
/** Every panel is as high. */
export const getClothingPanelHeight = () => W(576)
/** What a photo adds to the input box. */
export const getPhotoAttachmentHeight = () => W(108)
/** Around the input box. */
export const getInputMargin = () => W(24)

/** What the composer's views have in common. */
export const ChatInputBarStyles = responsiveStyles(() =>
  StyleSheet.create({
    /** The field, and the copy of its text that measures the last line. */
    text: {
      fontSize: W(30),
      lineHeight: getInputLineHeight(),
      color: Palette.text,
      padding: 0,
      textAlignVertical: 'center',
      ...(isAndroid && { includeFontPadding: false }),
    },
    panel: { height: getClothingPanelHeight(), paddingTop: W(26) },
    /** Cards, or what stands there instead. */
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
    /** Of a panel whose choices are read, one under the other. */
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
    /** Over a panel's notice. */
    picture: { width: W(160), height: W(160), marginBottom: W(12) },
    /** What a panel says when it has nothing to show. */
    notice: { fontSize: W(28), lineHeight: W(40), textAlign: 'center', color: Palette.textQuiet },
    link: { color: Palette.accentLight },
    confirm: { height: W(88), marginTop: W(32), marginHorizontal: getInputMargin(), borderRadius: W(44) },
    confirmText: { fontSize: W(30), lineHeight: W(42), fontWeight: '500', color: Palette.text },
    dimmed: { opacity: 0.3 },
  }),
)
