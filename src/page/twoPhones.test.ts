import { expect, test } from 'vitest'
import { EditorStory } from '../../sandbox/testing/EditorStory'
import { begunRole, dressedRole } from '../../sandbox/testing/madeRole'
import { MINUTE } from '../core/time'
import { UserCenter } from '../services/account/UserCenter'

/** A page that is open on one of two phones. */
interface Page {
  /** Everything that both phones can change, as the page shows it. */
  read(): unknown
  /** Adds `name` to what the page shows, or buys what it still offers. */
  goOn(name: string): unknown
  /** Leaves the page like the back button. */
  leave(): unknown
  /** The page sells one thing, once. */
  isSoldOnce?: boolean
}

/** All pages that save or sell something. The second phone opens them with the same servers and user. */
const pages: Record<string, (phone: EditorStory) => Promise<Page>> = {
  'a role in the making, simple form': phone => roleEditor(phone, 'quick', 'roleSetting'),
  'a role in the making, four steps': phone => roleEditor(phone, 'expert', 'authorNote'),
  async 'outfits of a published role'(phone) {
    phone.user.works ??= [dressedRole()]
    const [role] = phone.user.works
    const { outfits, publishing, appeared } = await phone.edit(role!)
    return {
      read: () => outfits.selectedClothIds,
      async goOn(clothNo) {
        role!.outfits.push({ ...role!.outfits[0]!, clothNo, tag: 1 })
        appeared()
        await phone.pass()
      },
      leave: publishing.publishExpert,
    }
  },
  async 'a picture for a role’s page'(phone) {
    phone.user.works ??= [begunRole('expert')]
    const [role] = phone.user.works
    const { detailImages } = await phone.edit(role!)
    return {
      read: () => detailImages.isDone('portrait'),
      async goOn() {
        if (!detailImages.isDone('portrait')) await detailImages.onConfirmGenerateDetailImage('portrait')
        await phone.pass()
      },
      leave: phone.close,
      isSoldOnce: true,
    }
  },
}

async function roleEditor(phone: EditorStory, mode: 'quick' | 'expert', key: string): Promise<Page> {
  phone.user.works ??= [begunRole(mode)]
  const { model, alert } = await phone.open({ characterNo: phone.user.works[0]!.characterNo })
  const read = () => model.answers[key] ?? ''
  return {
    read,
    goOn: name => model.answer(key, `${read()} ${name}`),
    async leave() {
      void phone.leave()
      alert.onAlertConfirm()
      await phone.pass()
    },
  }
}

test.each(Object.keys(pages))('changed on another phone, gone on here: %s', async name => {
  const story = await EditorStory.begin()
  const open = pages[name]!
  const here = await open(story)
  const there = await open(story.another())
  await there.goOn('tablet')
  await there.leave()
  // Drafts stay on their phone.
  UserCenter.waitingWords.clear()
  await story.away(MINUTE)
  expect(here.read()).toEqual(there.read())
  const { diamonds } = story.user
  await here.goOn('phone')
  if (here.isSoldOnce) return expect(story.user.diamonds).toBe(diamonds)
  await here.leave()
  const held = (await open(story.another())).read()
  expect(held).toEqual(here.read())
  expect(JSON.stringify(held)).toMatch(/tablet.*phone/)
})
