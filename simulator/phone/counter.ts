import { hostBuild } from '../native/host/hostBuild'

/** Sends a request to the stores and payment providers, which the sandbox simulates. */
export async function askCounter<Reply>(ask: string, details: object): Promise<Reply> {
  const reply = await fetch(`${hostBuild.serverOrigin}/sandbox/counter`, {
    method: 'POST',
    body: JSON.stringify({ ask, ...details }),
  })
  if (!reply.ok) throw new Error('The counter has no answer')
  return reply.json()
}
