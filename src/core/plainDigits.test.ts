import { expect, test } from 'vitest'
import { plainDigits } from './plainDigits'

test.each([
  ['Arabic', '٠١٢٣٤٥٦٧٨٩', '0123456789'],
  ['Persian', '۰۱۲۳۴۵۶۷۸۹', '0123456789'],
  ['Hindi', '०१२३४५६७८९', '0123456789'],
  ['full-width', '１３８', '138'],
  ['bold', '𝟎𝟗𝟘𝟡', '0909'],
  ['phone book', '\u202A+86 138\u202C', '+86 138'],
])('%s digits', (_script, typed, digits) => expect(plainDigits(typed)).toBe(digits))
