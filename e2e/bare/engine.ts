import vm from 'node:vm'

/** What Node's engine has and the phones' lacks. It also refuses regular expressions with the flag "v". */
const MISSING = {
  globalThis:
    'Atomics AsyncDisposableStack DisposableStack Float16Array SharedArrayBuffer SuppressedError WebAssembly',
  Array: 'fromAsync',
  'Array.prototype': 'toSorted',
  'ArrayBuffer.prototype': 'resizable resize transfer transferToFixedLength',
  Intl: 'DisplayNames DurationFormat ListFormat Locale PluralRules RelativeTimeFormat Segmenter supportedValuesOf',
  'Intl.DateTimeFormat.prototype': 'formatRange formatRangeToParts',
  'Intl.NumberFormat.prototype': 'formatRange formatRangeToParts',
  JSON: 'isRawJSON rawJSON',
  RegExp: 'escape',
}

/** Dates as the phones' engine reads them: 2026-12-25 and Fri, 25 Dec 2026, but not 2026/12/25 or Dec 25, 2026. */
const READABLE = /^([+-]\d{6}|\d{4})(-\d|$)|^(Sun|Mon|Tue|Wed|Thu|Fri|Sat),? /

/** Takes from a context's engine what phones don't have. */
export function limitEngine(context: vm.Context) {
  for (const [owner, names] of Object.entries(MISSING)) {
    const object = vm.runInContext(owner, context)
    for (const name of names.split(' ')) delete object[name]
  }
  const own: typeof globalThis = vm.runInContext('globalThis', context)
  const { parse } = own.Date
  own.Date.parse = text => (READABLE.test(text) ? parse(text) : Number.NaN)
  own.Date = new Proxy(own.Date, {
    construct: (date, parts, self) =>
      Reflect.construct(date, typeof parts[0] === 'string' ? [date.parse(parts[0])] : parts, self),
  })
  own.RegExp = new Proxy(own.RegExp, {
    construct(expression, parts, self) {
      if (parts[1]?.includes('v')) throw new SyntaxError('Invalid RegExp: Invalid flags')
      return Reflect.construct(expression, parts, self)
    },
  })
}
