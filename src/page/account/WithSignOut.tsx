import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { ScrollView } from 'react-native'
import { QuietButton } from '../../components/buttons/QuietButton'
import { Docked } from '../../components/Docked'
import { listContent } from '../../components/lists/listContent'
import { background } from '../../core/background'
import type { Account } from './Account'

interface WithSignOutProps {
  account: Account
  title: string
  /** Height of the system bar at the lower edge, in points. */
  inset: number
  children: ReactNode
}

/** A scrolling list of settings cards with the sign-out button docked at the lower edge. */
export const WithSignOut = observer(function WithSignOut({
  account,
  title,
  inset,
  children,
}: WithSignOutProps) {
  const button = (
    <QuietButton
      testID="log-out"
      title={title}
      isDisabled={account.logoutDisabled}
      onPress={() => background(account.logout(), 'sign out')}
    />
  )
  return (
    <Docked inset={inset} dock={button}>
      {room => (
        <ScrollView
          showsVerticalScrollIndicator={false}
          contentContainerStyle={[listContent(), { paddingBottom: room }]}
        >
          {children}
        </ScrollView>
      )}
    </Docked>
  )
})
