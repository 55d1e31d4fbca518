import { type ReactNode, useEffect, useState } from 'react'
import { Image, ScrollView } from 'react-native'
import clock from '../../../assets/chat/schedule_countdown.png'
import { Text } from '../../../components/basic/Text'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { overScene } from '../../../look/overScene'
import { Palette } from '../../../look/Palette'
import { countdownText, secondsUntil } from './countdown'

interface StoryboardCaptionProps {
  shortDesc: string
  description: string
  /** Milliseconds since the epoch; 0 for a scene without an end. */
  endTime: number
  isLandscape?: boolean
}

/** Caption of the scene: what the role is doing, and how long it will take. */
export function StoryboardCaption({ shortDesc, description, endTime, isLandscape }: StoryboardCaptionProps) {
  if (!shortDesc && !description) return null
  const align = isLandscape && styles.centred
  return (
    <Scrolling key={shortDesc + description}>
      {shortDesc !== '' && (
        <Text style={[styles.short, align]}>
          {shortDesc}
          {endTime > 0 && <CountdownText key={endTime} endTime={endTime} />}
        </Text>
      )}
      {description !== '' && <Text style={[styles.long, align]}>{description}</Text>}
    </Scrolling>
  )
}

/** Lets touches through to the scene unless there is something to scroll. */
function Scrolling({ children }: { children: ReactNode }) {
  const [isLong, setIsLong] = useState(false)
  return (
    <ScrollView
      testID="caption"
      showsVerticalScrollIndicator={false}
      style={[styles.box, isLong && styles.scrolled]}
      onContentSizeChange={(_width, height) => setIsLong(height > getRoom() + 1)}
    >
      {children}
    </ScrollView>
  )
}

function CountdownText({ endTime }: { endTime: number }) {
  const [remaining, setRemaining] = useState(() => secondsUntil(endTime))
  const isOver = remaining <= 0
  useEffect(() => {
    if (isOver) return
    const life = new Scope()
    life.every(SECOND, () => setRemaining(secondsUntil(endTime)))
    return life.end
  }, [endTime, isOver])
  if (isOver) return null
  return (
    <Text>
      {' '}
      <Image source={clock} resizeMode="contain" style={styles.clock} />
      {countdownText(remaining)}
    </Text>
  )
}

/** Room for the title and three lines: as much as the role's words have in the same place. */
const getRoom = () => W(33) + W(37) + W(16) + 3 * W(36)

const styles = responsiveStyles(() => ({
  box: {
    alignSelf: 'stretch',
    flexGrow: 0,
    maxHeight: getRoom(),
    marginBottom: W(24),
    paddingHorizontal: W(32),
    pointerEvents: 'none',
  },
  scrolled: { pointerEvents: 'auto' },
  short: { paddingTop: W(33), fontSize: W(28), lineHeight: W(37), color: Palette.text, ...overScene() },
  long: {
    paddingTop: W(16),
    fontSize: W(24),
    lineHeight: W(36),
    color: Palette.textSoft,
    ...overScene(),
  },
  centred: { textAlign: 'center' },
  /** Phones place an image on the baseline of the text around it; this centres it. */
  clock: { width: W(30), height: W(30), transform: [{ translateY: W(8) }] },
}))
