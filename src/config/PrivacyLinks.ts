import { settings } from './settings'

/** The legal documents that sign-in, deletion of an account and purchases link to. */
export interface PrivacyLinks {
  USER_SERVICE_AGREEMENT: string
  USER_INFORMATION_INSTRUCTIONS: string
  LINK_TERMS_OF_SERVICE: string
  ACCOUNT_CANCELLATION_INSTRUCTIONS: string
  PROTOCAL_URL: string
  DIAMOND_SERVICE_AGREEMENT: string
  /** Abroad only. */
  THIRD_PARTY_SERVICES?: string
}

export function createPrivacyLinks(edition: 'cn' | 'en', origin = settings.webOrigin): PrivacyLinks {
  const page = (name: string) => `${origin}/docs/${name}/${edition}`
  return {
    USER_SERVICE_AGREEMENT: page('user-agreement'),
    USER_INFORMATION_INSTRUCTIONS: page('privacy-policy'),
    LINK_TERMS_OF_SERVICE: page('privacy-policy'),
    ACCOUNT_CANCELLATION_INSTRUCTIONS: page('logout-instructions'),
    PROTOCAL_URL: page('service-protocol'),
    DIAMOND_SERVICE_AGREEMENT: page('value-add-service'),
    ...(edition === 'en' && { THIRD_PARTY_SERVICES: page('sdk-catalog') }),
  }
}
