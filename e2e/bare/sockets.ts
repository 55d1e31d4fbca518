import { WebSocket } from 'ws'
import type { Scope } from '../../src/core/Scope'
import { moduleWith, type OS } from './systemModules'

/** React Native's native module for sockets. They are closed with `life`. */
export function sockets(system: OS, life: Scope, emit: (event: string, payload: object) => void): object {
  const open = new Map<number, WebSocket>()
  return moduleWith({
    connect(url: string, _protocols: unknown, _options: unknown, id: number) {
      const socket = new WebSocket(url)
      open.set(id, socket)
      socket.on('open', () => emit('websocketOpen', { id }))
      socket.on('message', (data: Buffer, isBinary) => {
        const [type, encoding] = isBinary ? (['binary', 'base64'] as const) : (['text', 'utf8'] as const)
        emit('websocketMessage', { id, type, data: data.toString(encoding) })
      })
      socket.on('error', ({ message }) => emit('websocketFailed', { id, message }))
      socket.on('close', code => emit('websocketClosed', { id, code }))
      life.own(() => {
        // The end of the test must not count as a lost connection.
        socket.removeAllListeners().on('error', () => {})
        socket.terminate()
      })
    },
    send: (text: string, id: number) => open.get(id)?.send(text),
    close(_code: number, _reason: string, id: number) {
      const socket = open.get(id)
      // Android knows a socket only once it is open.
      if (system === 'ios' || socket?.readyState !== WebSocket.CONNECTING) socket?.close()
    },
  })
}
