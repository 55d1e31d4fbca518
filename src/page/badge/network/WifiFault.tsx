import type { TextProps } from 'react-native'
import { Text } from '../../../components/basic/Text'
import type { WifiObstacle } from '../../../config/Constants'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'

/** `offline`: the badge has joined the Wi-Fi, and the server doesn't see it. */
export type Fault = WifiObstacle | 'offline'

interface WifiFaultProps extends Pick<TextProps, 'onLayout'> {
  /** What can be wrong with the field above. */
  field: Fault
  obstacle?: Fault
}

const WORDS: Record<Fault, string> = {
  password: 'Wi-Fi密码不正确，请重新输入',
  missing: 'Tolvi找不到这个Wi-Fi，请检查名称',
  offline: 'Tolvi连上了这个Wi-Fi，但无法上网，请换一个',
}

/** Returns what keeps the badge from using the Wi-Fi. */
export const wifiFaultText = (obstacle?: Fault) => obstacle && FitStr(WORDS[obstacle])

/** Shown under the field whose content kept the badge from using the Wi-Fi. */
export const WifiFault = ({ field, obstacle, onLayout }: WifiFaultProps) =>
  obstacle === field && (
    <Text testID="wifi-fault" style={styles.fault} onLayout={onLayout}>
      {wifiFaultText(field)}
    </Text>
  )

/** Dark enough for small text on a light page. */
const RED = '#C62F3D'

const styles = responsiveStyles(() => ({
  fault: { marginTop: W(12), marginHorizontal: W(32), fontSize: W(26), lineHeight: W(38), color: RED },
}))
