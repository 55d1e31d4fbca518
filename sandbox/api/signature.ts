import { sandboxKeys } from '../../src/config/sandboxKeys'
import { apiSignHead } from '../../src/services/requests/apiSignHead'

const LITERAL = /^(-?\d+(\.\d+)?|true|false|null)$/
/** Limit of parameters that could be a number or a text: each doubles the bodies to check. The app sends fewer. */
const MOST_LITERALS = 8

/**
 * Returns the bodies that a request may have been signed with. A GET is signed over its parameters as JSON, but the URL
 * doesn't tell `1` from `"1"`.
 */
function bodiesOf(request: Request, body: string): string[] {
  if (request.method !== 'GET') return [body]
  const parameters = [...new URL(request.url).searchParams]
  if (!parameters.length) return ['']
  if (parameters.filter(([, value]) => LITERAL.test(value)).length > MOST_LITERALS) return []
  return parameters
    .reduce<string[]>(
      (starts, [name, value]) => {
        const forms = LITERAL.test(value) ? [JSON.stringify(value), value] : [JSON.stringify(value)]
        return starts.flatMap(start =>
          forms.map(form => `${start}${start && ','}${JSON.stringify(name)}:${form}`),
        )
      },
      [''],
    )
    .map(fields => `{${fields}}`)
}

/** Returns why a request's signature is wrong, for the log; undefined if it is right. */
export function signatureFault(request: Request, body: string): string | undefined {
  const header = (name: string) => request.headers.get(name) ?? ''
  const [sign, time, nonce] = [header('sign'), header('time'), header('nonce')]
  if (!sign || !time || !nonce) return 'the headers sign, time and nonce are needed'
  const bodies = bodiesOf(request, body)
  if (!bodies.length) return `a query may have ${MOST_LITERALS} numbers at most; more belong into a POST`
  const { origin, pathname } = new URL(request.url)
  const isRight = Object.values(sandboxKeys.signingKeys).some(key =>
    [pathname, origin + pathname].some(url =>
      bodies.some(text => apiSignHead({ body: text, nonce, url, time }, key).sign === sign),
    ),
  )
  return isRight
    ? undefined
    : 'sign does not match the body as sent, the time, the address without query, and the nonce'
}
