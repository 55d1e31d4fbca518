import { world } from '../../sandbox/world/world'

/** A world whose only role knows one line, so that every reply is the same: one sentence, or the longest there is. */
export function telling(length: 'one sentence' | 'much') {
  const role = world.roles[0]!
  // Without gestures in brackets: those come before the voice.
  const lines = role.lines.filter(({ text: { en } }) => !/[()]/.test(en.join()))
  const sizeOf = ({ text: { en } }: (typeof lines)[number]) => en.join(' ').length
  const line =
    length === 'much'
      ? lines.toSorted((a, b) => sizeOf(b) - sizeOf(a))[0]
      : lines.find(({ text }) => text.en.length === 1)
  if (!line) throw new Error(`${role.name.en} has no line of ${length}`)
  return { ...world, roles: [{ ...role, lines: [line] }] }
}
