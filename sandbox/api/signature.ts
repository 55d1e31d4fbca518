import { sandboxKeys } from '../../src/config/sandboxKeys'
import { apiSignHead } from '../../src/services/requests/apiSignHead'

/** A GET is signed over the JSON of its parameters, of which only the text travels: `1` may have been "1". */
function bodiesOf(request: Request, body: string): string[] {
  if (request.method !== 'GET') return [body]
  const parameters = [...new URL(request.url).searchParams]
  if (!parameters.length) return ['']
  return parameters
    .reduce<string[]>(
      (starts, [name, value]) => {
        const isLiteral = /^(-?\d+(\.\d+)?|true|false|null)$/.test(value)
        const forms = isLiteral ? [JSON.stringify(value), value] : [JSON.stringify(value)]
        return starts.flatMap(start =>
          forms.map(form => `${start}${start && ','}${JSON.stringify(name)}:${form}`),
        )
      },
      [''],
    )
    .map(fields => `{${fields}}`)
}

/** What is wrong with a request's signature, in words for the developer; nothing when it is right. */
export function signatureFault(request: Request, body: string): string | undefined {
  const header = (name: string) => request.headers.get(name) ?? ''
  const [sign, time, nonce] = [header('sign'), header('time'), header('nonce')]
  if (!sign || !time || !nonce) return 'the headers sign, time and nonce are needed'
  const { origin, pathname } = new URL(request.url)
  const isRight = Object.values(sandboxKeys.signingKeys).some(key =>
    [pathname, origin + pathname].some(url =>
      bodiesOf(request, body).some(text => apiSignHead({ body: text, nonce, url, time }, key).sign === sign),
    ),
  )
  return isRight
    ? undefined
    : 'sign does not match the body as sent, the time, the address without query, and the nonce'
}
