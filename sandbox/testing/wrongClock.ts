import { vi } from 'vitest'

/** The same servers for a phone whose clock is ahead of theirs; the test holds the time. */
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
