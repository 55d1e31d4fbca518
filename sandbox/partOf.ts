/** Returns a response with the whole file, or with the requested range. */
export function partOf(
  request: Request,
  headers: Headers,
  size: number,
  read: (from: number, to: number) => Uint8Array<ArrayBuffer>,
): Response {
  headers.set('accept-ranges', 'bytes')
  // Several ranges at once, or another unit, don't match and get the whole file.
  const [, first, last] = request.headers.get('range')?.match(/^bytes=(\d*)-(\d*)$/) ?? []
  const isPart = Boolean(first || last)
  // Without a first position, the last one is a length: "bytes=-200" of 1000 bytes starts at 800.
  const from = first ? Number(first) : isPart ? Math.max(0, size - Number(last)) : 0
  const to = first && last ? Math.min(Number(last), size - 1) : size - 1
  if (isPart && from > to) {
    headers.set('content-range', `bytes */${size}`)
    return new Response(null, { status: 416, headers })
  }
  if (isPart) headers.set('content-range', `bytes ${from}-${to}/${size}`)
  headers.set('content-length', String(to - from + 1))
  // `to` is inclusive as in the header, but `read` gets an exclusive end.
  const bytes = request.method === 'HEAD' ? null : read(from, to + 1)
  return new Response(bytes, { status: isPart ? 206 : 200, headers })
}
