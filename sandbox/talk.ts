// Chats with a role in the terminal: node scripts/run.mjs sandbox/talk.ts [address] [language]
import readline from 'node:readline'
import { Phone } from './testing/Phone'

const [address = 'http://localhost:8080', language = 'en-US'] = process.argv.slice(2)
const phone = new Phone(
  { address, fetch, WebSocket: WebSocket as never },
  { language, clientId: 'app:terminal' },
)

phone.onFrame = frame => {
  if (frame.type === 'emoji') console.log(`  * ${frame.emoji}`)
  if (frame.type === 'tts' && frame.text) console.log(`  ${frame.text}`)
  if (frame.type === 'storyboard') console.log(`  [${frame.data?.shortDesc}]`)
  if (frame.type === 'iot') console.log(`  ${JSON.stringify(frame.commands)}`)
}
await phone.start()

process.stdout.write('> ')
for await (const text of readline.createInterface({ input: process.stdin })) {
  if (text.trim()) {
    const ended = phone.next('reply', 'iot')
    phone.say(text)
    await ended
  }
  process.stdout.write('> ')
}
phone.close()
