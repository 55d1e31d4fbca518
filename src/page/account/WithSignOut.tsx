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
  /** What the button says. */
  title: string
  /** The system's bar below the button. */
  inset: number
  children: ReactNode
}

/** Cards with what can be set, and the way out of the account at the screen's lower edge. */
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
