import { expect, test } from 'vitest'
import { openChat } from '../testing/openChat'

test('the last words are shown to go on from, but never over others', async () => {
  const { chat, server } = await openChat()
  const open = async (...outputs: string[]) => {
    server.answers.page = () => ({ resultList: outputs.map(output => ({ output })) })
    await chat.lastWords.restoreLastRoleMessage()
    return chat.model.messageText
  }
  expect(await open(' ', 'See you!')).toBe('See you!')
  expect(await open('Older')).toBe('See you!')
})
