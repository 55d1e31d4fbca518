// react-native-web has no types of its own. It exports the same as React Native, each from a file of its own.
// These files are private, so package.json names an exact version.
declare module 'react-native-web' {
  export * from 'react-native'
}
declare module 'react-native-web/dist/exports/*' {
  const original: unknown
  export default original
}
declare module 'react-native-web/dist/modules/ImageLoader' {
  /** Addresses of the pictures that the browser has loaded. */
  export const ImageUriCache: { add(uri: string): void; remove(uri: string): void }
}
declare module 'react-native-web/dist/vendor/react-native/Animated/nodes/AnimatedProps' {
  /** Properties of an animated view, some of them animated values. */
  export default class AnimatedProps {
    _animatedView: HTMLElement
    __getAnimatedValue(): { style: object }
    /** Called when a value has changed. */
    update(): void
  }
}
