import { Colors } from './Colors'
import { responsiveStyles, W } from './LayoutScale'

/** Text styles for forms and account screens, on light surfaces. */
export const Typography = responsiveStyles(() => ({
  title: { fontSize: W(44), fontWeight: '700', color: Colors.text },
  h2: { fontSize: W(32), lineHeight: W(46), fontWeight: 'bold', color: Colors.text },
  text: { fontSize: W(32), color: Colors.text },
  label: { fontSize: W(28), lineHeight: W(40), fontWeight: '400', color: Colors.text },
  subLabel: { fontSize: W(24), lineHeight: W(32), fontWeight: '400', color: '#999999' },
}))
