import { useEffect, useState } from 'react'
import { DisplayIdWatermark } from './components/DisplayIdWatermark'
import { OverScreens } from './native/views/ScreenStack'
import { appStack } from './navigation/appStack'
import { NavigationView } from './navigation/toolkit/NavigationView'
import { DisplayId } from './services/account/DisplayId'

/** The root component: all screens, and over them a watermark with the user's id. */
export function App() {
  // Created here, not in the watermark: iPhones mount the watermark anew with each dialog.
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
