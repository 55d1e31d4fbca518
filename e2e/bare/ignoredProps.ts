import type { DrawnView } from './DrawnTree'
import type { OS } from './systemModules'

/** Returns the properties that React was given for a view; `props` has what is left of them for the phone. */
const givenTo = ({ handle }: DrawnView) =>
  (handle as { stateNode?: { canonical?: { currentProps: Record<string, unknown> } } }).stateNode?.canonical
    ?.currentProps ?? {}

/** Returns what a view asks for that browsers support, but this version of React Native ignores on the phone. */
export function ignoredProps(system: OS, view: DrawnView): string[] {
  const { name, props, children } = view
  const given = givenTo(view)
  const isIOS = system === 'ios'
  const isText = name.endsWith('Text')
  const isGradient = name.endsWith('LinearGradient')
  const leaves = ({ props }: DrawnView) =>
    ['top', 'bottom', 'left', 'right'].some(edge => Number(props[edge]) < 0)
  const ignored = {
    // React Native replaces those that it knows by properties of its own.
    ...Object.fromEntries(Object.keys(given).map(prop => [prop, prop.startsWith('aria-')])),
    // On Android only plain views can let touches through, not pictures and texts.
    pointerEvents: !isIOS && (isText || name.includes('Image')),
    minimumFontScale: isText,
    textShadowColor: isIOS && !props.textShadowOffset,
    // VoiceOver can only change what is "adjustable".
    role: isIOS && props.role === 'slider',
    // iPhones clip a gradient's shadow, and what leaves it.
    boxShadow: isIOS && isGradient,
    // iPhones only report a new height if the field itself has grown.
    onContentSizeChange: isIOS && name.startsWith('RCT') && (props.flex === 1 || props.height !== undefined),
  }
  const asked: Record<string, unknown> = { ...given, ...props }
  return [
    ...Object.entries(ignored).flatMap(([prop, isIgnored]) => (isIgnored && asked[prop] ? [prop] : [])),
    ...(isIOS && isGradient && children.some(leaves) ? ['overflow'] : []),
  ].map(prop => `${name}: ${prop}`)
}
