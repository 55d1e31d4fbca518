import { DisplayIdWatermark } from './components/DisplayIdWatermark'
import { OverScreens } from './native/views/ScreenStack'
import { appStack } from './navigation/appStack'
import { NavigationView } from './navigation/toolkit/NavigationView'

/** All that is drawn: the screens, and over them who looks at them. */
export const App = () => (
  <>
    <NavigationView stack={appStack} />
    <OverScreens>
      <DisplayIdWatermark />
    </OverScreens>
  </>
)
