import { observer } from 'mobx-react-lite'
import { Component, type ComponentType, type ReactNode, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { TouchableOpacity } from '../../components/basic/TouchableOpacity'
import { createLog } from '../../core/log'
import { t } from '../../i18n/KeyedI18n'
import { Layers, ScreenContext } from './Layers'
import type { StackedScreen } from './StackedScreen'
import { TopBar } from './TopBar'

const log = createLog('ScreenView')

/** A screen that can't be drawn takes none of the others with it. */
class Boundary extends Component<{ name: string; children: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false }

  static getDerivedStateFromError = () => ({ hasFailed: true })

  override componentDidCatch(error: unknown) {
    log.error('a screen could not be drawn', { screen: this.props.name, error })
  }

  override render() {
    if (!this.state.hasFailed) return this.props.children
    return (
      <View style={styles.failure}>
        <Text style={styles.text}>{t('common.text.unknown_error_please_try_again')}</Text>
        <TouchableOpacity accessibilityRole="button" onPress={() => this.setState({ hasFailed: false })}>
          <Text style={styles.retry}>{t('common.text.reload')}</Text>
        </TouchableOpacity>
      </View>
    )
  }
}

/** Draws one screen: its top bar, if it has one, itself, and the layers over it. */
export const ScreenView = observer(({ screen }: { screen: StackedScreen }) => {
  const { topBar, layout } = screen.options
  const Screen = screen.component as ComponentType<{ ref?: Ref<unknown> }>
  return (
    <ScreenContext value={screen}>
      <View testID={screen.name} style={[styles.fill, { backgroundColor: layout?.componentBackgroundColor }]}>
        {topBar?.visible !== false && <TopBar screen={screen} />}
        <Boundary name={screen.name}>
          <Screen {...screen.props} ref={screen.bind} />
        </Boundary>
        <Layers screen={screen} />
      </View>
    </ScreenContext>
  )
})

const styles = StyleSheet.create({
  fill: { flex: 1 },
  failure: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16 },
  text: { color: 'white', fontSize: 16 },
  retry: { color: '#9881FF', fontSize: 16 },
})
