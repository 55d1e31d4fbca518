const PART = String.raw`(?:\p{Extended_Pictographic}|\p{RI}{2})\uFE0F?[\u{1F3FB}-\u{1F3FF}]?[\u{E0020}-\u{E007F}]*`

/** Matches each emoji as a whole, also families, flags and keycaps, which consist of several characters. */
const EMOJI = new RegExp(
  String.raw`[#*\d]\uFE0F?\u20E3|${PART}(?:\u200D${PART})*|[\u{1F3FB}-\u{1F3FF}]|\p{RI}`,
  'gu',
)

export const TextCheckUtil = {
  removeEmojis: (text: string): string => text.replace(EMOJI, ''),
}
