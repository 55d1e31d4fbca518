import type { ComponentProps, ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Palette } from '../look/Palette'
import { ActionBar } from './ActionBar'
import { PageBackground } from './PageBackground'
import { SafeAreaLayout } from './safeArea/SafeAreaLayout'

interface TitledPageProps {
  title: string
  /** Text of the button at the right end of the title bar. */
  action?: string
  onAction?: () => void
  /** Further props of the title bar. */
  bar?: ComponentProps<typeof ActionBar>
  /** Props of the page's background. */
  ground?: Omit<ComponentProps<typeof PageBackground>, 'children'>
  /** Rendered inside an observer: MobX values may be read here. */
  children: ComponentProps<typeof SafeAreaLayout>['children']
  /** Sheets and dialogs, drawn above the page. */
  over?: ReactNode
}

/** A dark page with a title bar: the frame of nearly every screen. */
export const TitledPage = ({ title, action, onAction, bar, ground, children, over }: TitledPageProps) => (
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
      <SafeAreaLayout>{children}</SafeAreaLayout>
    </View>
    {over}
  </PageBackground>
)

const styles = StyleSheet.create({
  content: { flex: 1 },
  action: { color: Palette.text },
})
