import type { ReactNode } from 'react'
import { Sheet } from './Sheet'

interface BottomSheetModalProps {
  isVisible: boolean
  /** A tap beside the sheet, and a pull that takes it down. */
  onBackdropPress?: () => void
  onBackButtonPress?: () => void
  /** It has left the screen. */
  onModalHide?: () => void
  /** From 0 to 1. */
  backdropOpacity?: number
  scrollable?: boolean
  scaleContent?: boolean
  children?: ReactNode
}

/** A sheet that comes and goes with a flag of its owner. */
export const BottomSheetModal = ({
  isVisible,
  onBackdropPress,
  onBackButtonPress = onBackdropPress,
  onModalHide,
  scaleContent = true,
  ...sheet
}: BottomSheetModalProps) => (
  <Sheet
    {...sheet}
    visible={isVisible}
    scaleContent={scaleContent}
    onDismiss={onBackdropPress}
    onBackPress={onBackButtonPress}
    onClose={onModalHide}
  />
)
