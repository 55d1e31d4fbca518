import type { ReactNode } from 'react'
import {
  Image,
  type ImageSourcePropType,
  type StyleProp,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'
import commonPicture from '../assets/empty/empty.png'
import devicePicture from '../assets/empty/empty_device.png'
import diamondPicture from '../assets/empty/empty_diamond.png'
import propPicture from '../assets/empty/empty_prop.png'
import rolePicture from '../assets/empty/empty_role.png'
import worksPicture from '../assets/empty/empty_works.png'
import { FitStr } from '../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../look/LayoutScale'
import { Text } from './basic/Text'
import { PillButton } from './buttons/PillButton'

/** Source texts, translated when shown. */
const TYPES = {
  device: { text: '还没有Tolvi~', action: '添加Tolvi', picture: devicePicture },
  yuanbao: { text: '暂无记录', action: '', picture: diamondPicture },
  prop: { text: '暂无道具', action: '去购买', picture: propPicture },
  role: { text: '暂无角色', action: '添加角色', picture: rolePicture },
  works: { text: '还没有作品', action: '新建音色', picture: worksPicture },
  common: { text: '暂无记录', action: '', picture: commonPicture },
}

interface EmptyViewProps {
  type?: keyof typeof TYPES
  /** Replaces the type's text; not translated. */
  tips?: ReactNode
  icon?: ImageSourcePropType
  /** Replaces the type's button text; not translated. */
  action?: string
  /** Without it no button is shown. */
  onPress?: () => void
  /** Height as a fraction of the window's longer side. */
  factor?: number
  containerStyles?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** Longer side of a window, in design units, on which the picture follows the heading without a gap. */
const LOW = 1193
/** Greatest share of the longer side that the picture takes. */
const PICTURE = 0.155

/** Placeholder of an empty list. In low windows it is smaller, so that a docked button doesn't cover it. */
export function EmptyView({
  type = 'common',
  tips,
  icon,
  action,
  onPress,
  factor = 0.7,
  containerStyles,
  children,
}: EmptyViewProps) {
  const { text, action: ownAction, picture } = TYPES[type]
  const button = onPress && (action || FitStr(ownAction))
  const window = useWindowDimensions()
  const long = Math.max(window.width, window.height)
  const size = { height: long * factor, marginTop: Math.max(0, long - W(LOW)) * factor }
  const height = Math.min(W(250), long * PICTURE)
  return (
    <View testID="empty" style={[styles.container, size, containerStyles]}>
      <Image source={icon ?? picture} resizeMode="contain" style={[styles.picture, { height }]} />
      <Text style={styles.text}>{tips || FitStr(text)}</Text>
      {children}
      {button ? (
        <PillButton
          gradient
          title={button}
          containerStyle={styles.action}
          buttonStyle={styles.button}
          onPress={() => onPress()}
        />
      ) : null}
    </View>
  )
}

const WORDS = '#8F8CA4'

const styles = responsiveStyles(() => ({
  container: { alignItems: 'center' },
  picture: { width: W(250), marginBottom: W(28) },
  text: { fontSize: W(28), fontWeight: '400', textAlign: 'center', color: WORDS },
  action: { marginTop: W(120) },
  button: { minWidth: W(208) },
}))
