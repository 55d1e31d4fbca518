import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { bottomSapce, responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { DialogClose } from '../dialogs/DialogParts'

interface WhitePanelProps {
  title: string
  /** Without it no close button is shown. */
  onClose?: () => void
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** The surface of a white sheet, with a title and a close button. */
export const WhitePanel = ({ title, onClose, style, children }: WhitePanelProps) => (
  <View style={[styles.panel, { paddingBottom: bottomSapce() + W(32) }, style]}>
    <Text role="heading" style={styles.title}>
      {title}
    </Text>
    {children}
    {onClose && <DialogClose onPress={onClose} />}
  </View>
)

const styles = responsiveStyles(() => ({
  panel: {
    flexShrink: 1,
    paddingTop: W(40),
    paddingHorizontal: W(32),
    borderTopLeftRadius: W(40),
    borderTopRightRadius: W(40),
    backgroundColor: Palette.paper,
  },
  title: {
    marginHorizontal: W(64),
    marginBottom: W(32),
    fontSize: W(34),
    lineHeight: W(48),
    fontWeight: '600',
    textAlign: 'center',
    color: Palette.ink,
  },
}))
