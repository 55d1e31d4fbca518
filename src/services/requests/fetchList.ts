import { ApiClient, type RequestParams } from './ApiClient'

/** Requests a list. Servers may send null for an empty one. */
export async function fetchList<Item>(url: string, params?: RequestParams): Promise<Item[]> {
  const { data } = await ApiClient.query<Item[]>(url, params)
  return Array.isArray(data) ? data : []
}
