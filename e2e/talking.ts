import type { Phone } from './browser'

/** A newcomer meets the first role, and touches the screen as the guide says. */
export async function meet({ app }: Phone) {
  await app.getByTestId('home-guide').waitFor()
  await app.getByTestId('scene').click()
  await app.getByTestId('chat-text-entry').waitFor()
}

/** Writes to the role. */
export async function say({ app }: Phone, text: string) {
  const field = app.getByTestId('chat-input')
  if (!(await field.isVisible())) await app.getByTestId('chat-text-entry').click()
  await field.fill(text)
  await field.press('Enter')
}

/** Puts the composer away: the role has the whole screen again. */
export async function lookUp({ app }: Phone) {
  await app
    .getByTestId('composer')
    .getByLabel('close')
    .click({ position: { x: 195, y: 120 } })
  await app.getByTestId('chat-text-entry').waitFor()
}
