const isDigit = (code: number) => /\p{Nd}/u.test(String.fromCodePoint(code))

/** Each script has its digits in a row, from 0 to 9. */
function plainDigit(digit: string): string {
  const code = digit.codePointAt(0)!
  let zero = code
  while (isDigit(zero - 1)) zero--
  return String((code - zero) % 10)
}

/** Turns the digits of all scripts into 0 to 9, and drops invisible marks, which phone books add to numbers. */
export const plainDigits = (text: string): string =>
  text.replace(/\p{Cf}/gu, '').replace(/(?!\d)\p{Nd}/gu, plainDigit)
