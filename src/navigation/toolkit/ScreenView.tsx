import type { ComponentType, Ref } from 'react'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { TouchableOpacity } from '../../components/basic/TouchableOpacity'
import { t } from '../../i18n/KeyedI18n'
import { observer } from '../../look/observer'
import { Palette } from '../../look/Palette'
import { ErrorBoundary } from './ErrorBoundary'
import { InertWhenCovered, Layers, ScreenContext } from './Layers'
import type { RetainedStore } from './RetainedStore'
import type { StackedScreen } from './StackedScreen'
import { TopBar } from './TopBar'

const failure = (retry: () => void) => (
  <View style={styles.failure}>
    <Text style={styles.text}>{t('common.text.unknown_error_please_try_again')}</Text>
    <TouchableOpacity accessibilityRole="button" onPress={retry}>
      <Text style={styles.retry}>{t('common.text.reload')}</Text>
    </TouchableOpacity>
  </View>
)

interface ScreenViewProps {
  screen: StackedScreen
  isInFront: boolean
}

/** Renders one screen: its top bar, if it has one, its content, and the layers over it. */
export const ScreenView = observer(({ screen, isInFront }: ScreenViewProps) => {
  const { topBar, layout } = screen.options
  const Screen = screen.component as ComponentType<{
    componentId: string
    kept: RetainedStore
    ref: Ref<unknown>
  }>
  return (
    <ScreenContext value={screen}>
      <View testID={screen.name} style={[styles.fill, { backgroundColor: layout?.componentBackgroundColor }]}>
        <InertWhenCovered screen={screen} isInFront={isInFront}>
          {topBar?.visible && <TopBar screen={screen} />}
          <ErrorBoundary screen={screen.name} failure={failure} onFailure={screen.kept.drop}>
            <Screen {...screen.passProps} componentId={screen.id} kept={screen.kept} ref={screen.bind} />
          </ErrorBoundary>
        </InertWhenCovered>
        <Layers screen={screen} isInFront={isInFront} />
      </View>
    </ScreenContext>
  )
})

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // Dark even on a light page, because the text is light.
  failure: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 16,
    backgroundColor: Palette.dark,
  },
  text: { color: Palette.text, fontSize: 16 },
  retry: { color: Palette.accentLight, fontSize: 16 },
})
