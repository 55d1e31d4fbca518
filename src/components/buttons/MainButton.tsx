import { ActivityIndicator, StyleSheet } from 'react-native'
import { W } from '../../look/LayoutScale'
import { responsiveStyles } from '../../look/responsiveStyles'
import { useLayoutScaleWidth } from '../../look/useLayoutScaleWidth'
import { Text } from '../basic/Text'
import { DiamondIcon } from '../DiamondIcon'
import { GradientButton } from './GradientButton'

interface MainButtonProps {
  title: string
  /** What the press costs; nothing is shown for none. */
  diamonds?: number
  isDisabled?: boolean
  /** The press is being answered: a second one does nothing. */
  isBusy?: boolean
  onPress: () => void
  testID?: string
}

/** The one light on a dark page: what the screen wants pressed. */
export function MainButton({
  title,
  diamonds = 0,
  isDisabled = false,
  isBusy = false,
  onPress,
  testID,
}: MainButtonProps) {
  useLayoutScaleWidth()
  return (
    <GradientButton
      testID={testID}
      accessibilityLabel={diamonds > 0 ? `${diamonds} ${title}` : title}
      aria-busy={isBusy}
      disabled={isDisabled || isBusy}
      colors={isDisabled ? OFF : undefined}
      style={[styles.body, isDisabled && styles.off]}
      onPress={onPress}
    >
      {isBusy && <ActivityIndicator size="small" color="white" />}
      {diamonds > 0 && (
        <>
          <DiamondIcon />
          <Text style={styles.title}>{diamonds}</Text>
        </>
      )}
      <Text numberOfLines={1} style={styles.title}>
        {title}
      </Text>
    </GradientButton>
  )
}

const OFF = ['#706E78', '#706E78']

const styles = responsiveStyles(() =>
  StyleSheet.create({
    body: { height: W(90), paddingHorizontal: W(32), borderRadius: W(45), flexDirection: 'row', gap: W(12) },
    off: { opacity: 0.6 },
    title: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: 'white' },
  }),
)
