import { useEffect, useState } from 'react'
import { DisplayIdWatermark } from './components/DisplayIdWatermark'
import { OverScreens } from './native/views/ScreenStack'
import { appStack } from './navigation/appStack'
import { NavigationView } from './navigation/toolkit/NavigationView'
import { DisplayId } from './services/account/DisplayId'

/** All that is drawn: the screens, and over them who looks at them. */
export function App() {
  // Not in the watermark: iPhones mount that anew with each dialog.
  const [id] = useState(() => new DisplayId())
  useEffect(() => id.start(), [id])
  return (
    <>
      <NavigationView stack={appStack} />
      <OverScreens>
        <DisplayIdWatermark id={id} />
      </OverScreens>
    </>
  )
}
