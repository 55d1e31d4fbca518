import type { DrawnView } from './DrawnTree'
import type { OS } from './systemModules'

/** Returns the view's properties that browsers support, but the phone ignores. */
export function ignoredProps(system: OS, { name, props }: DrawnView): string[] {
  const ignored = {
    // On Android only plain views can let touches through, not pictures and texts.
    pointerEvents: system === 'android' && /Image|Text/.test(name),
    textShadowColor: system === 'ios' && !props.textShadowOffset,
  }
  return Object.entries(ignored).flatMap(([prop, isIgnored]) =>
    isIgnored && props[prop] ? `${name}: ${prop}` : [],
  )
}
