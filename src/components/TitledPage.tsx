import { type ComponentProps, type ReactNode, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Palette } from '../look/Palette'
import { ActionBar } from './ActionBar'
import { BottomDock } from './BottomDock'
import { PageBackground } from './PageBackground'
import { type SafeAreaBox, SafeAreaLayout } from './safeArea/SafeAreaLayout'

interface TitledPageProps {
  title: string
  /** Text of the button at the right end of the title bar. */
  action?: string
  onAction?: () => void
  /** Further props of the title bar. */
  bar?: ComponentProps<typeof ActionBar>
  /** Props of the page's background. */
  ground?: Omit<ComponentProps<typeof PageBackground>, 'children'>
  /** The page's main button, docked above the lower end. */
  dock?: ReactNode
  /**
   * `room` is the bottom padding that scrolling content needs above the dock; 0 without one. Rendered inside an
   * observer: MobX values may be read here.
   */
  children(box: SafeAreaBox & { room: number }): ReactNode
  /** Sheets and dialogs, drawn above the page. */
  over?: ReactNode
}

/** A dark page with a title bar: the frame of nearly every screen. */
export function TitledPage({ title, action, onAction, bar, ground, dock, children, over }: TitledPageProps) {
  const [room, setRoom] = useState(0)
  return (
    <PageBackground {...ground}>
      <ActionBar
        title={title}
        showRightBtn={action !== undefined}
        btnText={action}
        btnTextStyle={styles.action}
        btnPress={onAction}
        {...bar}
      />
      <View style={styles.content}>
        <SafeAreaLayout>
          {box => (
            <>
              {children({ ...box, room: dock ? room : 0 })}
              {dock ? (
                <BottomDock inset={box.insets.bottom} onRoom={setRoom}>
                  {dock}
                </BottomDock>
              ) : null}
            </>
          )}
        </SafeAreaLayout>
      </View>
      {over}
    </PageBackground>
  )
}

const styles = StyleSheet.create({
  content: { flex: 1 },
  action: { color: Palette.text },
})
