import type { Wait } from '../../../core/LatestTask'
import { t } from '../../../i18n/KeyedI18n'
import { MessageModal } from '../../../modals/MessageModal'
import { isIOS } from '../../../native/platform'
import { linkProvider } from '../../../services/signIn/linkProvider'
import { appleAccountApi } from '../../../services/signIn/providerAccounts'

/**
 * Makes sure that the server can revoke the user's Sign in with Apple tokens when it deletes the account. Where it
 * can't, the user signs in with Apple once more, or confirms a dialog that explains how to revoke them by hand. Returns
 * false if the user cancels the deletion.
 */
export async function prepareAppleAccountDeletion(wait: Wait): Promise<boolean> {
  const { appleConnected, appleRevocationReady } = await wait(appleAccountApi.status())
  if (!appleConnected || appleRevocationReady) return true
  if (isIOS) {
    // A failed or cancelled sign-in leads to the dialog below.
    const renewed = await wait(linkProvider('apple', wait).catch(() => undefined))
    if (renewed?.appleConnected && renewed.appleRevocationReady) return true
  }
  return wait(
    new Promise<boolean>(resolve => {
      void MessageModal.push({
        message: t('appleAccountDeletion.text.apple_revocation_credentials_are_unavail'),
        isContentCenter: true,
        buttonTitles: [t('common.title.cancel'), t('appleAccountDeletion.title.continue_deletion')],
        onButtonClicks: [() => resolve(false), () => resolve(true)],
        onClose: () => resolve(false),
      })
    }),
  )
}
