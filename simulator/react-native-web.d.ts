// react-native-web has no types of its own; it offers what React Native does, one file an export.
declare module 'react-native-web' {
  export * from 'react-native'
}
declare module 'react-native-web/dist/exports/*' {
  const original: unknown
  export default original
}
declare module 'react-native-web/dist/modules/ImageLoader' {
  /** Of the pictures in the browser's memory. */
  export const ImageUriCache: { add(uri: string): void; remove(uri: string): void }
}
