import type { DrawnView } from './DrawnTree'
import type { OS } from './systemModules'

/** What a browser heeds and a phone's view passes over without a word. */
export function ignoredProps(system: OS, { name, props }: DrawnView): string[] {
  const ignored = {
    // Only views let touches pass; pictures and texts keep them from what is below.
    pointerEvents: system === 'android' && /Image|Text/.test(name),
    textShadowColor: system === 'ios' && !props.textShadowOffset,
  }
  return Object.entries(ignored).flatMap(([prop, isIgnored]) =>
    isIgnored && props[prop] ? `${name}: ${prop}` : [],
  )
}
