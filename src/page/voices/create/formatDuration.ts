const two = (number: number) => String(number).padStart(2, '0')

/** Formats seconds as "03:05". */
export function formatDuration(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds))
  return `${two(Math.floor(whole / 60))}:${two(whole % 60)}`
}
