import { ApiClient } from './requests/ApiClient'

/** How many diamonds the user has. Fails like any request. */
export async function diamondBalance(): Promise<number> {
  const { data } = await ApiClient.doPostRequest<{ diamondCnt?: number }>('/api/badge/diamond/show')
  return Number(data?.diamondCnt) || 0
}
