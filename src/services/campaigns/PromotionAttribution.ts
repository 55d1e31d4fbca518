import { BaseConfig } from '../../config/BaseConfig'
import { background } from '../../core/background'
import { OS } from '../../native/platform'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import { paramURI } from '../requests/UrlParamUtil'

/** A link of a campaign names its plan. A link that wraps another one is told by the inner link. */
const isCampaign = (uri: string) =>
  uri.includes('planSchemeType') && !uri.startsWith(`${BaseConfig.scheme}://openapp`)

/** Ties a user to the campaign that brought them here. */
export class CampaignLinks {
  readonly #api: Pick<typeof ApiClient, 'doPostRequest'>
  readonly #session: Pick<typeof UserCenter, 'isLogin' | 'userId'>
  /** The last campaign link, as it came. */
  #originUrl = ''

  constructor(
    api: Pick<typeof ApiClient, 'doPostRequest'>,
    session: Pick<typeof UserCenter, 'isLogin' | 'userId'>,
  ) {
    this.#api = api
    this.#session = session
  }

  /** The router tells every address that it runs, before it acts on it. */
  updateUrl(uri: string) {
    if (!isCampaign(uri)) return
    this.#originUrl = uri
    if (!this.#session.isLogin()) return
    const { encryptPlanId, planSchemeType } = paramURI(uri)
    const report = {
      userId: Number(this.#session.userId()),
      url: uri,
      planId: encryptPlanId,
      channel: planSchemeType,
      event: 'login',
    }
    background(this.#api.doPostRequest('/promotion/attribution/setAttribution', report), 'report a campaign')
  }

  /** What every analytics event tells of the campaign. */
  extraEventParams = () => ({
    client_type: 'pembrix__app',
    os_type: OS,
    att_url: '-',
    ses_url: this.#originUrl || '-',
    last_click_time: '-',
    att_data: '{}',
  })
}

export const PromotionAttribution = new CampaignLinks(ApiClient, UserCenter)
