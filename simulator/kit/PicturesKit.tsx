/*
 * Shows how `WWImage` crops, fits, rounds and falls back, followed by the icons in `Res.icon` with
 * their names. The pictures are drawn on the spot as SVG data URIs of any wanted size, so nothing
 * has to be loaded for them; a path meant to fail serves the error cases. Other kits use `picture`
 * as well.
 */
import { Image, StyleSheet, View } from 'react-native'
import { Text } from '../../src/components/basic/Text'
import { WWImage } from '../../src/components/WWImage'
import { Res } from '../../src/look/Res'
import { Example, report, styles } from './Example'

/** Returns a drawn landscape with a red top, which shows what is cropped. */
export const picture = (width: number, height: number) => ({
  uri: `data:image/svg+xml;utf8,<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 100 100" preserveAspectRatio="none"><rect width="100" height="100" fill="#5B43D6"/><path d="M0 70Q30 40 55 66T100 58V100H0Z" fill="#FFDA84"/><rect width="100" height="8" fill="#FF99FA"/></svg>`,
})
/**
 * One source shared by the failure examples, so what differs between them comes from their props
 * and not from the address.
 */
const missing = { uri: '/missing.png' }

/**
 * The tall picture shows what the crop point does. Covering a box of 72 scales 300 by 900 down to
 * 72 by 216, where the top band is about 17 high; a centred crop cuts 72 off the top, so the band
 * is out of sight, while a crop from the top keeps it. The icons are read from `Res.icon` itself,
 * so a new one turns up here without a change.
 */
export function PicturesKit() {
  return (
    <>
      <Example name="WWImage: cover, contain, round, without a style" style={styles.row}>
        <WWImage source={picture(600, 300)} style={own.box} />
        <WWImage source={picture(600, 300)} resizeMode="contain" style={[own.box, own.dark]} />
        <WWImage isRound source={picture(600, 300)} style={own.box} />
        <WWImage source={picture(600, 300)} />
      </Example>
      <Example name="WWImage, failed: no holder, default, big, fallback, transparent" style={styles.row}>
        <WWImage source={missing} style={own.box} />
        <WWImage imageType="default" source={missing} style={own.box} />
        <WWImage imageType="big" source={missing} style={[own.box, own.dark]} />
        <WWImage imageType="default" source={missing} fallbackUri={Res.icon.empty_error} style={own.box} />
        <WWImage transparentBackground imageType="poster" source={missing} style={own.box} />
      </Example>
      <Example name="WWImage: a tall picture from its centre and from its top" style={styles.row}>
        <WWImage source={picture(300, 900)} style={own.box} />
        <WWImage fromHeader source={picture(300, 900)} style={own.box} />
      </Example>
      <Example name="WWImage, made by AI">
        <WWImage showAILogo source={picture(600, 300)} resizeMode="contain" style={own.large} />
      </Example>
      <Example name="WWImage, pressable" style={styles.row}>
        <WWImage
          accessibilityLabel="Portrait"
          source={picture(300, 300)}
          style={own.box}
          onPress={() => report('WWImage')}
        />
      </Example>
      <Example name="Res.icon" style={styles.row}>
        {Object.entries(Res.icon).map(([name, icon]) => (
          <View key={name} style={own.icon}>
            <View style={own.iconBox}>
              <Image source={icon} resizeMode="contain" style={own.iconPicture} />
            </View>
            <Text numberOfLines={1} style={own.iconName}>
              {name}
            </Text>
          </View>
        ))}
      </Example>
    </>
  )
}

/**
 * `box` is square and most pictures aren't, so the resize modes can be told apart: 600 by 300
 * contained in 72 becomes 72 by 36, and `dark` makes the bars left above and below visible.
 * `iconBox` has a fixed height, so the names line up under icons of different heights.
 */
const own = StyleSheet.create({
  box: { width: 72, height: 72, borderRadius: 12 },
  dark: { backgroundColor: '#282841' },
  large: { width: 300, height: 200, borderRadius: 12 },
  icon: { width: 60, alignItems: 'center' },
  iconBox: { height: 48, justifyContent: 'center' },
  iconPicture: { maxWidth: 48, maxHeight: 48 },
  iconName: { fontSize: 9, color: 'rgba(255, 255, 255, 0.5)' },
})
