import { BaseConfig } from '../../config/BaseConfig'
import { background } from '../../core/background'
import { OS } from '../../native/platform'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import { paramURI } from '../requests/UrlParamUtil'

/** Campaign links carry `planSchemeType`. An `openapp` link wraps another link, which the router reports by itself. */
const isCampaign = (uri: string) =>
  uri.includes('planSchemeType') && !uri.startsWith(`${BaseConfig.scheme}://openapp`)

/** Reports to the server, and with analytics events, which campaign link a user has opened. */
export class CampaignLinks {
  readonly #api: Pick<typeof ApiClient, 'mutate'>
  readonly #session: Pick<typeof UserCenter, 'isLogin' | 'userId'>
  /** The last campaign link, unchanged; empty before the first one. */
  #originUrl = ''

  constructor(api: Pick<typeof ApiClient, 'mutate'>, session: Pick<typeof UserCenter, 'isLogin' | 'userId'>) {
    this.#api = api
    this.#session = session
  }

  /** The router calls this with every address before it runs it. */
  updateUrl(uri: string) {
    if (!isCampaign(uri)) return
    this.#originUrl = uri
    if (!this.#session.isLogin()) return
    const params = paramURI(uri)
    // A link that opens a web page has them in the page's address.
    const { encryptPlanId, planSchemeType } = { ...paramURI(params.url ?? ''), ...params }
    const report = {
      userId: Number(this.#session.userId()),
      url: uri,
      planId: encryptPlanId,
      channel: planSchemeType,
      event: 'login',
    }
    background(this.#api.mutate('/promotion/attribution/setAttribution', report), 'report a campaign')
  }

  /** Fields that are added to every analytics event. */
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
