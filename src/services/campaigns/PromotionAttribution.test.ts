import { expect, test } from 'vitest'
import { BaseConfig } from '../../config/BaseConfig'
import { CampaignLinks } from './PromotionAttribution'

test('a campaign is reported for a signed-in user, and every event names the last one', () => {
  const reports: unknown[] = []
  const session = { isLogin: () => false, userId: () => '7' }
  const links = new CampaignLinks(
    {
      mutate: async (_url, params) => {
        reports.push(params)
        return { code: 0 }
      },
    },
    session,
  )
  const url = 'https://h/p?planSchemeType=ad&encryptPlanId=YQ=='
  links.updateUrl(url)
  expect([reports, links.extraEventParams().ses_url]).toEqual([[], url])
  session.isLogin = () => true
  links.updateUrl('https://h/other')
  links.updateUrl(`${BaseConfig.scheme}://openapp?url=${encodeURIComponent(url)}`)
  const wrapped = `${BaseConfig.scheme}://web?url=${encodeURIComponent(url)}`
  for (const link of [url, wrapped]) links.updateUrl(link)
  const report = { userId: 7, url, planId: 'YQ==', channel: 'ad', event: 'login' }
  expect(reports).toEqual([report, { ...report, url: wrapped }])
})
