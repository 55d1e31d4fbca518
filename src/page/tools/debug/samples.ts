import { settings } from '../../../config/settings'

const signature = 'A'.repeat(185)

/** Made-up values for the buttons of the debug page. */
export const SAMPLES = {
  orderNo: '20260101000000000001',
  pushAccount: 'debug-push-account',
  webPage: `${settings.webOrigin}/docs/creation-guide/en`,
  geolocation: `https://${settings.geolocationHost}/json`,
  alipay: [
    'apiname=account.auth&method=auth.sdk.code.get&app_id=0&pid=0&app_name=debug',
    `scope=debug&sign_type=RSA2&target_id=debug&sign=${signature}%3D`,
  ].join('&'),
}
