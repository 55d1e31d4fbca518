import { CameraView } from 'expo-camera'
import type { StyleProp, ViewStyle } from 'react-native'

export interface CodeCameraProps {
  /** Called with what a code says, again and again while it is in view. */
  onRead(text: string): void
  /** The camera doesn't work. */
  onError(): void
  style?: StyleProp<ViewStyle>
}

/** What the back camera sees, and the codes in it. Needs the permission for the camera. */
export const CodeCamera = ({ onRead, onError, style }: CodeCameraProps) => (
  <CameraView
    facing="back"
    mute
    barcodeScannerSettings={{ barcodeTypes: ['qr', 'code128'] }}
    style={style}
    onBarcodeScanned={({ data }) => onRead(data)}
    onMountError={onError}
  />
)
