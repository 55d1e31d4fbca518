import { vi } from 'vitest'

/** Wraps a request so that the phone's clock is `ahead` milliseconds ahead of the server's. Needs fake timers. */
export function wrongClock<Request extends unknown[], Reply>(
  ahead: number,
  answer: (...request: Request) => Promise<Reply>,
) {
  let asked = 0
  return async (...request: Request): Promise<Reply> => {
    if (!asked++) vi.setSystemTime(Date.now() - ahead)
    try {
      return await answer(...request)
    } finally {
      if (!--asked) vi.setSystemTime(Date.now() + ahead)
    }
  }
}
