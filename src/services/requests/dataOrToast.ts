import { toastError } from '../Toast'
import type { ApiResponse } from './ApiResponse'

/**
 * Resolves with the data of a response. After a failure it shows a toast and resolves with undefined. If `verifyOnFailure`
 * finds that a request without a response was carried out, the data is empty.
 */
export async function dataOrToast<Data>(
  request: Promise<ApiResponse<Data> | undefined>,
): Promise<Data | undefined> {
  try {
    return (await request)?.data || ({} as Data)
  } catch (error) {
    toastError(error, '未知异常，请稍后重试')
  }
}
