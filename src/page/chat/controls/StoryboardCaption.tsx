import { type ReactNode, useEffect, useState } from 'react'
import { Image, ScrollView, View } from 'react-native'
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
    <View style={styles.box} testID="caption">
      {shortDesc !== '' && (
        <View style={styles.title}>
          <Text style={[styles.short, align]}>
            {shortDesc}
            {endTime > 0 && <CountdownText key={endTime} endTime={endTime} />}
          </Text>
        </View>
      )}
      {description !== '' && (
        <Description key={description}>
          <Text style={[styles.long, align]}>{description}</Text>
        </Description>
      )}
    </View>
  )
}

/** Lets touches through to the scene unless there is something to scroll. */
function Description({ children }: { children: ReactNode }) {
  const [height, setHeight] = useState(0)
  const [room, setRoom] = useState(0)
  return (
    <ScrollView
      testID="caption-description"
      showsVerticalScrollIndicator={false}
      style={[styles.scroll, height > room + 1 && styles.scrolled]}
      onContentSizeChange={(_width, height) => setHeight(height)}
      onLayout={event => setRoom(event.nativeEvent.layout.height)}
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

const TITLE = 37
const LINE = 36

const styles = responsiveStyles(() => ({
  box: {
    alignSelf: 'stretch',
    // A title of one line and three lines below it: as high as the role's words in the same place.
    maxHeight: W(33) + W(TITLE) + W(16) + 3 * W(LINE) + W(24),
    paddingHorizontal: W(32),
    paddingBottom: W(24),
    pointerEvents: 'box-none',
  },
  title: { paddingTop: W(33), pointerEvents: 'none' },
  short: { fontSize: W(28), lineHeight: W(TITLE), color: Palette.text, ...overScene() },
  scroll: { flexGrow: 0, flexShrink: 1, marginTop: W(16), pointerEvents: 'none' },
  scrolled: { pointerEvents: 'auto' },
  long: { fontSize: W(24), lineHeight: W(LINE), color: Palette.textSoft, ...overScene() },
  centred: { textAlign: 'center' },
  /** Phones place an image on the baseline of the text around it; this centres it. */
  clock: { width: W(30), height: W(30), transform: [{ translateY: W(8) }] },
}))
