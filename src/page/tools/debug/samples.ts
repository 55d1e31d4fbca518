import { settings } from '../../../config/settings'

const signature = 'A'.repeat(185)

/** What the debug page tries things with. None of it exists. */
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
