import { requireNativeComponent, StyleSheet, UIManager, type ViewProps } from 'react-native'
import type { Insets } from '../safeArea'

/** Android's bars as they are now, and its keyboard. */
export interface SheetInsets extends Insets {
  landscape: boolean
  /** How high it is; 0 while it is hidden. */
  keyboard: number
}

export interface SheetInsetsProps {
  onSheetInsetsChange(insets: SheetInsets): void
}

type NativeProps = ViewProps & { onSheetInsetsChange(event: { nativeEvent: SheetInsets }): void }

const Native = UIManager.hasViewManagerConfig('SheetInsetsView')
  ? requireNativeComponent<NativeProps>('SheetInsetsView')
  : undefined

/** Fills the window unseen and tells what covers it. An older host tells nothing. */
export const SheetInsetsView = ({ onSheetInsetsChange }: SheetInsetsProps) =>
  Native ? (
    <Native
      pointerEvents="none"
      style={StyleSheet.absoluteFill}
      onSheetInsetsChange={event => onSheetInsetsChange(event.nativeEvent)}
    />
  ) : null
