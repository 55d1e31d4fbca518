import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'

const ERROR = '#FF9C9C'

/** Styles shared by the pages that verify a phone number or an e-mail address. */
export const styles = responsiveStyles(() => ({
  content: { paddingTop: W(64), paddingHorizontal: W(48), paddingBottom: W(64) },
  title: { fontSize: W(48), lineHeight: W(66), fontWeight: '700', color: Palette.text },
  centred: { marginTop: W(64), textAlign: 'center' },
  words: { marginTop: W(16), fontSize: W(28), lineHeight: W(40), color: Palette.textQuiet },
  strong: { fontWeight: '700', color: Palette.text },
  field: { marginTop: W(42), marginBottom: W(73) },
  code: { marginTop: W(8), marginBottom: W(48) },
  error: { marginTop: W(24), fontSize: W(26), lineHeight: W(38), color: ERROR },
}))
