import { Router } from '../../navigation/Router'
import { ServiceManager } from '../../services/requests/ServiceManager'

/** Opens the documents that users accept when signing in. */
export const openPolicy = {
  agreement: () => Router.runURIAction(ServiceManager.getPrivacyConfig().USER_SERVICE_AGREEMENT),
  privacy: () => Router.runURIAction(ServiceManager.getPrivacyConfig().LINK_TERMS_OF_SERVICE),
}
