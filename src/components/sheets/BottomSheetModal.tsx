import type { ReactNode } from 'react'
import { Sheet } from './Sheet'

interface BottomSheetModalProps {
  isVisible: boolean
  /** Fires for a tap beside the sheet and a swipe down. */
  onBackdropPress?: () => void
  onBackButtonPress?: () => void
  /** Fires after the sheet has closed. */
  onModalHide?: () => void
  /** From 0 to 1. */
  backdropOpacity?: number
  scrollable?: boolean
  scaleContent?: boolean
  children?: ReactNode
}

/** A sheet that opens and closes with `isVisible`. */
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
