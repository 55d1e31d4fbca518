import { responsiveStyles, W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import { Text } from './basic/Text'

/** Background colours by the state of generated content. */
const GROUNDS = { draft: '#838383', making: '#FF8F1F', ready: '#00B578', failed: '#FA5151' }

interface StateTagProps {
  state: keyof typeof GROUNDS
  text: string
}

/** Shows the state of a card's content in its upper right corner. */
export function StateTag({ state, text }: StateTagProps) {
  return <Text style={[styles.tag, { backgroundColor: GROUNDS[state] }]}>{text}</Text>
}

const styles = responsiveStyles(() => ({
  tag: {
    position: 'absolute',
    right: 0,
    top: 0,
    paddingHorizontal: W(20),
    borderTopRightRadius: W(24),
    borderBottomLeftRadius: W(20),
    overflow: 'hidden',
    fontSize: W(22),
    lineHeight: W(40),
    color: Palette.night,
  },
}))
