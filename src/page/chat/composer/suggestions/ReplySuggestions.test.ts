import { expect, test, vi } from 'vitest'
import { openChat, passTime } from '../../testing/openChat'

/** Opens a chat for which the server suggests these texts. */
async function openPanel(texts = ['Yes.', 'Why?']) {
  const home = await openChat()
  const ask = vi.fn(({ conversationId }) => ({
    conversationId,
    suggestions: texts.map(content => ({ content })),
  }))
  home.server.answers.chatReplySuggestion = ask
  const { suggestions } = home.chat
  await home.say('hello')
  const load = () => suggestions.load(suggestions.contextKey)
  await load()
  return { ...home, say: home.say, ask, suggestions, load }
}

test('suggestions stand until the user says something', async () => {
  const { ask, suggestions, load, server, chat, say } = await openPanel()
  expect(suggestions).toMatchObject({ items: ['Yes.', 'Why?'], loading: false, error: false })
  // A new session or reply doesn't replace the suggestions.
  server.greet()
  await load()
  expect(ask).toHaveBeenCalledTimes(1)
  await say('go on')
  expect(chat.suggestions.waitingForReplySuggestion).toBe(true)
  await load()
  expect(ask).toHaveBeenCalledTimes(2)
  await passTime(30_000)
  expect(chat.suggestions.waitingForReplySuggestion).toBe(false)
})

test('suggestions don’t wait for the answer to spoken words that a lost connection has taken along', async () => {
  const { chat, server } = await openChat()
  chat.thinking.dispatched({ contentType: 'audio', buttonType: 2 })
  expect(chat.suggestions.waitingForReplySuggestion).toBe(true)
  server.drop()
  expect(chat.suggestions.waitingForReplySuggestion).toBe(false)
})

test('a restart finds the suggestions again', async () => {
  const first = await openPanel(['Still here?'])
  first.chat.end()
  const home = await openChat()
  await home.chat.suggestions.load(home.chat.suggestions.contextKey)
  expect(home.chat.suggestions.items).toEqual(['Still here?'])
})

test.each([
  { name: 'blank', answer: { suggestions: [{ content: ' ' }] } },
  { name: 'for another talk', answer: { conversationId: 'other', suggestions: [{ content: 'Yes.' }] } },
  { name: 'none', answer: { suggestions: [] } },
])('suggestions that are no use are a failure: $name', async ({ answer }) => {
  const { suggestions, load, server, say } = await openPanel()
  await say('go on')
  server.answers.chatReplySuggestion = ({ conversationId }) => ({ conversationId, ...answer })
  await load()
  expect(suggestions).toMatchObject({ items: [], loading: false, error: true })
})
