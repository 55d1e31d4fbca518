import { hostBuild } from '../native/host/hostBuild'

/** Asks the shops and companies that take money; the sandbox speaks for them. */
export async function askCounter<Reply>(ask: string, details: object): Promise<Reply> {
  const reply = await fetch(`${hostBuild.serverOrigin}/sandbox/counter`, {
    method: 'POST',
    body: JSON.stringify({ ask, ...details }),
  })
  if (!reply.ok) throw new Error('The counter has no answer')
  return reply.json()
}
