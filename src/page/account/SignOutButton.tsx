import { QuietButton } from '../../components/buttons/QuietButton'
import { background } from '../../core/background'
import { observer } from '../../look/observer'
import type { Account } from './Account'

export const SignOutButton = observer(({ account, title }: { account: Account; title: string }) => (
  <QuietButton
    testID="log-out"
    title={title}
    isDisabled={account.logoutDisabled}
    onPress={() => background(account.logout(), 'sign out')}
  />
))
