import { Text } from '../../../components/basic/Text'
import type { WifiObstacle } from '../../../config/Constants'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'

interface WifiFaultProps {
  /** The field above: `missing` stands for the network's name. */
  field: WifiObstacle
  obstacle?: WifiObstacle
}

/** Returns what keeps the badge from joining the Wi-Fi. */
export const wifiFaultText = (obstacle?: WifiObstacle) =>
  obstacle &&
  FitStr(obstacle === 'password' ? 'Wi-Fi密码不正确，请重新输入' : 'Tolvi找不到这个Wi-Fi，请检查名称')

/** Shown under the field whose content kept the badge from joining the Wi-Fi. */
export const WifiFault = ({ field, obstacle }: WifiFaultProps) =>
  obstacle === field && (
    <Text testID="wifi-fault" style={styles.fault}>
      {wifiFaultText(field)}
    </Text>
  )

/** Dark enough for small text on a light page. */
const RED = '#C62F3D'

const styles = responsiveStyles(() => ({
  fault: { marginTop: W(12), marginHorizontal: W(32), fontSize: W(26), lineHeight: W(38), color: RED },
}))
