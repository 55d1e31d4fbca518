import { StyleSheet } from 'react-native'
import { isAndroid } from '../native/platform'
import { responsiveStyles, W } from './LayoutScale'

const square = (side: number) => ({ width: W(side), height: W(side) })

/** The product's common styles. Hosts and designers depend on them, even on those that no screen uses. */
export const XStyles = responsiveStyles(() => ({
  tabText: { fontSize: W(28), lineHeight: W(40), fontWeight: 'bold', color: 'white', opacity: 0.4 },
  tabTextActive: { fontSize: W(36), lineHeight: W(52), fontWeight: 'bold', color: 'white' },
  card: {
    borderRadius: W(24),
    paddingHorizontal: W(30),
    justifyContent: 'center',
    backgroundColor: 'white',
  },
  paddingCard: {
    borderRadius: W(24),
    padding: W(32),
    justifyContent: 'center',
    backgroundColor: 'white',
  },
  icon24: square(24),
  icon32: square(32),
  icon34: square(34),
  icon40: square(40),
  innerCard: { marginHorizontal: W(30), marginVertical: W(32) },
  opacityCard: {
    ...StyleSheet.absoluteFill,
    zIndex: -2,
    borderRadius: W(40),
    backgroundColor: '#FFFCFA',
  },
  bgOverlay: StyleSheet.absoluteFill,
  tintWhite: { tintColor: 'white' },
  tintWhiteNav: { tintColor: 'white', marginStart: W(4), marginTop: isAndroid ? W(6) : 0 },
}))
