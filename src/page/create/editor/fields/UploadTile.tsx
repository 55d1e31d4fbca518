import { Image, StyleSheet, View } from 'react-native'
import placeholder from '../../../../assets/create/portrait_placeholder.png'
import upload from '../../../../assets/create/upload.png'
import { RemoteImage } from '../../../../components/basic/RemoteImage'
import { Text } from '../../../../components/basic/Text'
import { DebounceButton } from '../../../../components/buttons/DebounceButton'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { Palette } from '../../../../look/Palette'

interface UploadTileProps {
  label: string
  /** The label is shown elsewhere. */
  isLabelHidden?: boolean
  /** Address of the current picture. */
  url?: string
  onPress(): void
  testID: string
}

/** A button that uploads a picture or replaces the current one. */
export const UploadTile = ({ label, isLabelHidden = false, url, onPress, testID }: UploadTileProps) => (
  <DebounceButton
    testID={testID}
    accessibilityLabel={label}
    activeOpacity={0.9}
    style={styles.tile}
    onPress={onPress}
  >
    <RemoteImage source={url ? { uri: url } : placeholder} resizeMode="contain" style={styles.picture} />
    {!url && (
      <View style={styles.words}>
        <Image source={upload} style={styles.icon} />
        {!isLabelHidden && <Text style={styles.label}>{label}</Text>}
      </View>
    )}
  </DebounceButton>
)

const styles = responsiveStyles(() => ({
  tile: {
    width: W(320),
    height: W(320),
    borderRadius: W(24),
    overflow: 'hidden',
    alignSelf: 'center',
    backgroundColor: Palette.well,
  },
  picture: { width: '100%', height: '100%' },
  words: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', rowGap: W(12) },
  icon: { width: W(64), height: W(64) },
  label: {
    paddingHorizontal: W(24),
    fontSize: W(26),
    lineHeight: W(36),
    textAlign: 'center',
    color: Palette.text,
  },
}))
