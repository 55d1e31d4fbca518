import net from 'node:net'

/** Of a mobile connection: 20 Mbit/s down, and 20 ms each way. */
const BYTES_PER_MS = 2500
const LATENCY = 20

/** Returns a function that passes things on later, but in their order: timers with different delays might change it. */
function delayed<Thing>(pass: (thing: Thing) => void) {
  const onTheWay: Thing[] = []
  return (thing: Thing, delay: number) => {
    onTheWay.push(thing)
    setTimeout(() => pass(onTheWay.shift()!), delay)
  }
}

/**
 * Opens a port that leads to another one like a mobile connection does. Chromium can imitate one, too, but passes the
 * frames of a web socket on at a third of the given speed.
 */
export async function openLine(port: number) {
  /** When everything that was sent so far has been transmitted. */
  let free = 0
  const line = net.createServer(phone => {
    const server = net.connect(port, 'localhost')
    const toPhone = delayed<Buffer>(chunk => phone.write(chunk))
    const toServer = delayed<Buffer>(chunk => server.write(chunk))
    phone.on('data', chunk => toServer(chunk, LATENCY))
    server.on('data', chunk => {
      const now = performance.now()
      free = Math.max(free, now) + chunk.length / BYTES_PER_MS
      toPhone(chunk, free - now + LATENCY)
      // Leaves the line to other connections meanwhile.
      server.pause()
      setTimeout(() => server.resume(), free - now)
    })
    server.on('close', () => setTimeout(() => phone.end(), Math.max(0, free - performance.now()) + LATENCY))
    phone.on('close', () => server.destroy())
    // "close" follows.
    for (const end of [phone, server]) end.on('error', () => {})
  })
  await new Promise<void>(resolve => line.listen(0, 'localhost', resolve))
  return { port: (line.address() as net.AddressInfo).port, close: () => line.close() }
}
