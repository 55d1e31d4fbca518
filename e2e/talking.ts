import type { Phone } from './browser'

/** Completes the guide of the first start, which asks for a tap on the scene. */
export async function meet({ app }: Phone) {
  await app.getByTestId('home-guide').waitFor()
  await app.getByTestId('scene').click()
  await app.getByTestId('chat-text-entry').waitFor()
}

/** Sends a text message to the role. */
export async function say({ app }: Phone, text: string) {
  const field = app.getByTestId('chat-input')
  if (!(await field.isVisible())) await app.getByTestId('chat-text-entry').click()
  await field.fill(text)
  await field.press('Enter')
}

/** Closes the composer. */
export async function lookUp({ app }: Phone) {
  await app
    .getByTestId('composer')
    .getByLabel('close')
    .click({ position: { x: 195, y: 120 } })
  await app.getByTestId('chat-text-entry').waitFor()
}
