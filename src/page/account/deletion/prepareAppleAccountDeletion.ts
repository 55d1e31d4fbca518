import type { Wait } from '../../../core/Latest'
import { t } from '../../../i18n/KeyedI18n'
import { MessageModal } from '../../../modals/MessageModal'
import { isIOS } from '../../../native/platform'
import { linkProvider } from '../../../services/signIn/linkProvider'
import { appleAccountApi } from '../../../services/signIn/providerAccounts'

/**
 * Whoever is deleted should also be forgotten by Sign in with Apple. The servers see to it where they can; else the user is
 * asked to sign in once more, and at last told what to do by hand. False: rather not.
 */
export async function prepareAppleAccountDeletion(wait: Wait): Promise<boolean> {
  const { appleConnected, appleRevocationReady } = await wait(appleAccountApi.status())
  if (!appleConnected || appleRevocationReady) return true
  if (isIOS) {
    // Whatever goes wrong, the question below decides.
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
