import { Image, type ImageSourcePropType, View } from 'react-native'
import { Announcement } from '../components/Announcement'
import { Text } from '../components/basic/Text'
import { FitStr } from '../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import { Theme } from '../look/Theme'
import { safeArea } from '../native/safeArea'
import { BaseModal } from '../navigation/BaseModal'

interface PrivacyTopDialogProps {
  image?: ImageSourcePropType
  /** Source texts: the dialog translates them. */
  permName?: string
  permDesc?: string
}

/** Explains a permission at the top of the screen while Android's own dialog requests it. */
export function PrivacyTopDialog({ image, permName, permDesc }: PrivacyTopDialogProps) {
  return (
    <BaseModal>
      <View
        role="alert"
        testID="PrivacyTopDialog"
        style={[styles.card, { marginTop: safeArea.getInsets().top + W(40) }]}
      >
        <Announcement announceOnMount text={`${FitStr(permName)}, ${FitStr(permDesc)}`} />
        {image !== undefined && <Image source={image} style={styles.picture} />}
        <View style={styles.texts}>
          <Text style={styles.title}>{FitStr(permName)}</Text>
          <Text style={styles.purpose}>{FitStr(permDesc)}</Text>
        </View>
      </View>
    </BaseModal>
  )
}

const styles = responsiveStyles(() => {
  const { iconColor, surfaceColor } = Theme.of().Permission
  return {
    card: {
      marginHorizontal: W(40),
      padding: W(36),
      borderRadius: W(50),
      flexDirection: 'row',
      backgroundColor: surfaceColor,
    },
    picture: {
      width: W(60),
      height: W(60),
      marginRight: W(24),
      borderRadius: W(30),
      backgroundColor: iconColor,
    },
    texts: { flex: 1 },
    title: { fontSize: W(32), lineHeight: W(46), fontWeight: 'bold', color: Palette.ink },
    purpose: { marginTop: W(10), fontSize: W(28), lineHeight: W(40), color: Palette.ink },
  }
})
