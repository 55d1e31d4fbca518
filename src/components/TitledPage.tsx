import type { ComponentProps, ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Palette } from '../look/Palette'
import { ActionBar } from './ActionBar'
import { PageBackground } from './PageBackground'
import { SafeAreaLayout } from './safeArea/SafeAreaLayout'

interface TitledPageProps {
  title: string
  /** In words, at the title's right. */
  action?: string
  onAction?: () => void
  /** Whatever else the title bar can do. */
  bar?: ComponentProps<typeof ActionBar>
  /** Which light the page stands in. */
  ground?: Omit<ComponentProps<typeof PageBackground>, 'children'>
  /** Runs again whenever something changes that it read. */
  children: ComponentProps<typeof SafeAreaLayout>['children']
  /** Sheets and dialogs. */
  over?: ReactNode
}

/** A dark page with its title bar: how nearly every screen is framed. */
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
