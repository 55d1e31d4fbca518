// Globals of phones that the app uses, and that neither the language's types nor React Native's contain.
declare const performance: { now(): number }
declare function atob(text: string): string
declare function btoa(bytes: string): string
declare class TextEncoder {
  encode(text: string): Uint8Array<ArrayBuffer>
}
declare class TextDecoder {
  constructor(encoding?: 'utf-8', options?: { fatal?: boolean; ignoreBOM?: boolean })
  decode(bytes: ArrayBuffer | ArrayBufferView): string
}
interface WebSocket {
  binaryType: string
}
