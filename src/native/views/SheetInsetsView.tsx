import { StyleSheet, type ViewProps } from 'react-native'
import { hostView } from '../host/hostView'
import type { Insets } from '../safeArea'

/** What Android's bars and keyboard cover now. */
export interface SheetInsets extends Insets {
  landscape: boolean
  /** Height of the keyboard from the window's lower edge, navigation bar included; 0 while it is hidden. */
  keyboard: number
}

export interface SheetInsetsProps {
  onSheetInsetsChange(insets: SheetInsets): void
}

type NativeProps = ViewProps & { onSheetInsetsChange(event: { nativeEvent: SheetInsets }): void }

const Native = hostView<NativeProps>('SheetInsetsView')

/** An invisible view that fills the window and reports what covers it. An older host reports nothing. */
export const SheetInsetsView = ({ onSheetInsetsChange }: SheetInsetsProps) =>
  Native ? (
    <Native
      pointerEvents="none"
      style={StyleSheet.absoluteFill}
      onSheetInsetsChange={event => onSheetInsetsChange(event.nativeEvent)}
    />
  ) : null
