import { expect, test } from 'vitest'
import { isValidEmail, maskEmail } from './emailAddress'

const a = (length: number) => 'a'.repeat(length)

test.each([
  ['upper case and blanks around it', ' Ada.L+chat@Example.COM ', true],
  ['every sign that a name may hold', "`.!#$%&'*+/=?^_{|}~-1@x.y", true],
  ['a name of 64 characters', `${a(64)}@example.com`, true],
  ['a name of 65', `${a(65)}@example.com`, false],
  ['254 characters', `ada@${a(246)}.com`, true],
  ['255 characters', `ada@${a(247)}.com`, false],
  ['no name', '@example.com', false],
  ['a dot in front', '.ada@example.com', false],
  ['a dot behind', 'ada.@example.com', false],
  ['two dots', 'a..da@example.com', false],
  ['a domain without a dot', 'ada@example', false],
  ['a hyphen at the end of a label', 'ada@ex-.com', false],
  ['two at signs', 'ada@ada@example.com', false],
])('an e-mail address: %s', (_case, email, isValid) => expect(isValidEmail(email)).toBe(isValid))

test.each([
  ['Ada@example.com', 'ad***@example.com'],
  ['a@example.com', 'a***@example.com'],
  ['example.com', ''],
  ['@example.com', ''],
  [undefined, ''],
])('%s is shown as "%s"', (email, shown) => expect(maskEmail(email)).toBe(shown))
