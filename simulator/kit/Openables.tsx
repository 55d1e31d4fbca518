import { type ReactNode, useState } from 'react'
import { View } from 'react-native'
import { PillButton } from '../../src/components/buttons/PillButton'
import { ScreenContext } from '../../src/navigation/toolkit/Layers'
import { StackedScreen } from '../../src/navigation/toolkit/StackedScreen'
import BackHandler from '../react-native/BackHandler'
import { report, styles } from './Example'

/** A screen for sheets and dialogs, which are drawn as in the app. */
export const kitScreen = new StackedScreen('kit', { name: 'Kit' }, () => null, {})

BackHandler.addEventListener('hardwareBackPress', kitScreen.takesBack)

export const OnKitScreen = ({ children }: { children: ReactNode }) => (
  <ScreenContext value={kitScreen}>{children}</ScreenContext>
)

type Close = (what: string) => () => void

/** Shows a button for each sheet or dialog that covers the screen. */
export function Openables({ things }: { things: Record<string, (close: Close) => ReactNode> }) {
  const [name, setName] = useState<string>()
  const close: Close = what => () => {
    report(`${name}: ${what}`)
    setName(undefined)
  }
  return (
    <View style={styles.row}>
      {Object.keys(things).map(thing => (
        <PillButton key={thing} debounce={0} title={thing} onPress={() => setName(thing)} />
      ))}
      {name && things[name]?.(close)}
    </View>
  )
}
