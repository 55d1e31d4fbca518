import { world } from '../../sandbox/world/world'

/**
 * Returns a world in which the only role has a single line, so that all replies are the same: one sentence, or the
 * role's longest line.
 */
export function telling(length: 'one sentence' | 'much') {
  const role = world.roles[0]!
  // No gestures in brackets: their text comes before the first sound.
  const lines = role.lines.filter(({ text: { en } }) => !/[()]/.test(en.join()))
  const sizeOf = ({ text: { en } }: (typeof lines)[number]) => en.join(' ').length
  const line =
    length === 'much'
      ? lines.toSorted((a, b) => sizeOf(b) - sizeOf(a))[0]
      : lines.find(({ text }) => text.en.length === 1)
  if (!line) throw new Error(`${role.name.en} has no line of ${length}`)
  return { ...world, roles: [{ ...role, lines: [line] }] }
}
