import { CameraView } from 'expo-camera'
import type { StyleProp, ViewStyle } from 'react-native'

export interface CodeCameraProps {
  /** Called repeatedly while a code is in view. */
  onRead(text: string): void
  /** Called when the camera can't start. */
  onError(): void
  style?: StyleProp<ViewStyle>
}

/** Preview of the back camera that reads QR codes. The camera permission has to be granted first. */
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
