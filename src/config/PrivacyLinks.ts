import { type Region, settings } from './settings'

/** Legal documents that are linked from the sign-in, the deletion of an account and purchases. */
export interface PrivacyLinks {
  USER_SERVICE_AGREEMENT: string
  USER_INFORMATION_INSTRUCTIONS: string
  LINK_TERMS_OF_SERVICE: string
  ACCOUNT_CANCELLATION_INSTRUCTIONS: string
  /** The same document on the test server; China only. */
  ACCOUNT_CANCELLATION_INSTRUCTIONS_TEST?: string
  PROTOCAL_URL: string
  DIAMOND_SERVICE_AGREEMENT: string
  /** Global market only. */
  THIRD_PARTY_SERVICES?: string
}

const document = (name: string, edition: string, origin = settings.webOrigin) =>
  `${origin}/docs/${name}/${edition}`

const commonLinks = (edition: string): PrivacyLinks => ({
  USER_SERVICE_AGREEMENT: document('user-agreement', edition),
  USER_INFORMATION_INSTRUCTIONS: document('privacy-policy', edition),
  LINK_TERMS_OF_SERVICE: document('privacy-policy', edition),
  ACCOUNT_CANCELLATION_INSTRUCTIONS: document('logout-instructions', edition),
  PROTOCAL_URL: document('service-protocol', edition),
  DIAMOND_SERVICE_AGREEMENT: document('value-add-service', edition),
})

export const createGlobalPrivacyLinks = (): PrivacyLinks => ({
  ...commonLinks('en'),
  THIRD_PARTY_SERVICES: document('sdk-catalog', 'en'),
})

export const PRIVACY = {
  China: {
    ...commonLinks('cn'),
    ACCOUNT_CANCELLATION_INSTRUCTIONS_TEST: document('logout-instructions', 'cn', settings.testWebOrigin),
  },
  America: createGlobalPrivacyLinks(),
} satisfies Record<Region, PrivacyLinks>
