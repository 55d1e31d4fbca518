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
declare module 'react-native-web/dist/vendor/react-native/Animated/nodes/AnimatedProps' {
  /** What an animated view gets, with the values that move. */
  export default class AnimatedProps {
    _animatedView: HTMLElement
    __getAnimatedValue(): { style: object }
    /** A value has changed. */
    update(): void
  }
}
