import { autorun } from 'mobx'
import { expect, test } from 'vitest'
import { NavigationStack } from './NavigationStack'
import type { PageOptions } from './PageOptions'

/** Returns a stack whose view draws every change at once, and a log of its events. */
function open() {
  const stack = new NavigationStack(name => (name === 'Unknown' ? undefined : () => null))
  const heard: string[] = []
  stack.events.on('appeared', ({ componentName }) => heard.push(`+${componentName}`))
  stack.events.on('disappeared', ({ componentName }) => heard.push(`-${componentName}`))
  const settle = async (command: Promise<unknown>) => {
    stack.atRest(stack.screens.at(-1)?.id)
    await command
    return heard.splice(0).join(' ')
  }
  const names = () => stack.screens.map(({ name }) => name).join(' ')
  return { stack, settle, names, root: () => settle(stack.setRoot('root', { name: 'Home' })) }
}

test('screens come into view and leave it, one at a time', async () => {
  const { stack, settle, names, root } = open()
  expect(await root()).toBe('+Home')
  expect(await settle(stack.push('root', { id: 'a', name: 'A' }))).toBe('-Home +A')
  expect(await settle(stack.push('a', { id: 'b', name: 'B' }))).toBe('-A +B')
  expect(await settle(stack.showModal({ id: 'm', name: 'Question' }))).toBe('-B +Question')
  // A screen that is pushed while a modal is open stays below it.
  expect(await settle(stack.push('b', { id: 'c', name: 'C' }))).toBe('')
  expect(names()).toBe('Home A B C Question')
  expect(await settle(stack.dismissModal('m'))).toBe('-Question +C')
  expect(await settle(stack.popTo('a'))).toBe('-C +A')
  expect(await settle(stack.setRoot('root', { name: 'Home' }))).toBe('-A +Home')
})

test('a screen is followed with what it was opened with, and nothing else', async () => {
  const { stack, settle, root } = open()
  const props: unknown[] = []
  stack.events.on('appeared', ({ passProps }) => props.push(passProps))
  await root()
  await settle(stack.push('root', { name: 'A', passProps: { roleId: 7 } }))
  expect(props).toEqual([undefined, { roleId: 7 }])
})

test('a screen comes into view when it is drawn, not when it is asked for', async () => {
  const { stack, settle, root } = open()
  await root()
  const push = stack.push('root', { id: 'a', name: 'A' })
  stack.atRest(stack.screens[0]!.id)
  expect(await settle(push)).toBe('-Home +A')
})

test('what can’t be done is refused; a modal that has gone is not missed', async () => {
  const { stack, root } = open()
  await expect(stack.push('root', { name: 'A' })).rejects.toThrow('no root')
  await root()
  await expect(stack.push('root', { name: 'Unknown' })).rejects.toThrow('no screen Unknown')
  await stack.dismissModal('gone')
  expect(stack.screens).toHaveLength(1)
})

test('going back takes a screen that is still coming, and never the root', async () => {
  const { stack, settle, names, root } = open()
  await root()
  const [home] = stack.screens
  void stack.push(home!.id, { id: 'a', name: 'A' })
  void settle(stack.popTop(home!.id))
  expect(names()).toBe('Home')
  // Commands that change nothing resolve at once.
  expect(await Promise.all([stack.popTop(home!.id), stack.pop(home!.id), stack.pop('a')])).toEqual([
    false,
    false,
    false,
  ])
  expect(names()).toBe('Home')
  await settle(stack.showModal({ id: 'm', name: 'Question' }))
  expect(await settle(stack.pop('m'))).toBe('-Question +Home')
})

test('the back key asks the layer, then the screen, then closes the modal or goes back', async () => {
  const { stack, settle, names, root } = open()
  await root()
  await settle(stack.push('root', { id: 'a', name: 'A' }))
  await settle(stack.showModal({ id: 'm', name: 'Question' }))
  const pressed: string[] = []
  const modal = stack.screen('m')!
  modal.bind({ hardwareBackPress: () => pressed.push('screen') === 2 })
  modal.setLayer('sheet', { content: null, onBack: () => pressed.push('sheet') })
  stack.back()
  modal.removeLayer('sheet')
  stack.back()
  expect(pressed).toEqual(['sheet', 'screen'])
  expect(names()).toBe('Home A Question')
  stack.back()
  expect(names()).toBe('Home A')
  stack.back()
  expect(names()).toBe('Home')
  expect(stack.back()).toBe(false)
})

test('a back key reaches what lies below a dialog that is on its way out, and only that', async () => {
  const { stack, settle, names, root } = open()
  await root()
  await settle(stack.push('root', { id: 'a', name: 'A' }))
  await settle(stack.push('a', { id: 'b', name: 'B' }))
  const pressed: string[] = []
  const layer = (name: string, isLeaving = false) => ({
    content: null,
    onBack: () => pressed.push(name),
    isLeaving,
  })
  const screen = stack.screen('b')!
  screen.setLayer('sheet', layer('sheet'))
  screen.setLayer('dialog', layer('dialog', true))
  stack.back()
  expect(pressed).toEqual(['sheet'])
  screen.removeLayer('sheet')
  stack.back()
  expect(names()).toBe('Home A')

  // A dialog that is a screen of its own removes that screen by itself.
  const options: PageOptions = { modalPresentationStyle: 'overCurrentContext' }
  await settle(stack.showModal({ id: 'm', name: 'Question', options }))
  stack.screen('m')!.setLayer('card', layer('card', true))
  stack.back()
  expect(names()).toBe('Home Question')
  expect(pressed).toEqual(['sheet'])
})

test('a dialog keeps the status bar of the screen below and lies as that does, a screen has its own', async () => {
  const { stack, settle, root } = open()
  await root()
  const [home] = stack.screens
  home!.merge({ statusBar: { visible: false }, layout: { orientation: ['landscape'] } })
  const options: PageOptions = {
    modalPresentationStyle: 'overCurrentContext',
    layout: { orientation: ['portrait'] },
  }
  await settle(stack.showModal({ id: 'm', name: 'Question', options }))
  expect(stack.statusBar).toEqual({ visible: false })
  expect(stack.orientationOf(stack.screen('m')!)).toEqual(['landscape'])
  stack.mergeOptions('m', { statusBar: { style: 'dark' } })
  expect(stack.statusBar).toEqual({ style: 'dark' })
  await settle(stack.dismissModal('m'))
  await settle(stack.push('root', { name: 'A' }))
  expect(stack.statusBar).toBeUndefined()
})

test('options of the push go before the class’s own, and these before the defaults', async () => {
  const asked = (props: { url: string }): PageOptions => ({
    topBar: { title: { text: props.url, color: 'red' } },
  })
  const stack = new NavigationStack(() => Object.assign(() => null, { options: asked as never }))
  stack.setDefaultOptions({
    topBar: { visible: false, title: { color: 'white' } },
    statusBar: { style: 'light' },
  })
  void stack.setRoot('root', {
    id: 'web',
    name: 'Web',
    passProps: { url: 'x' },
    options: { topBar: { visible: true } },
  })
  stack.mergeOptions('web', { topBar: { title: { text: 'Loaded' } } })
  expect(stack.screen('web')!.options).toEqual({
    topBar: { visible: true, title: { text: 'Loaded', color: 'red' } },
    statusBar: { style: 'light' },
  })
})

test('on the way back people are asked wherever something would be lost, until they stay', async () => {
  const { stack, names, root } = open()
  await root()
  autorun(() => void Promise.resolve(stack.screens.at(-1)?.id).then(stack.atRest))
  const asked: string[] = []
  const write = async (id: string, answer: boolean | Promise<boolean>) => {
    await stack.push('root', { id, name: id })
    const leaveGuard = {
      isGuarded: true,
      async mayLeave() {
        asked.push(`${id} of ${names()}`)
        leaveGuard.isGuarded = !(await answer)
        return answer
      },
    }
    stack.screen(id)!.bind({ leaveGuard })
  }
  await write('novel', true)
  await write('letter', false)
  await stack.push('root', { id: 'a', name: 'A' })
  await write('poem', true)
  await stack.push('root', { id: 'b', name: 'B' })
  const home = stack.rootOf('b')!
  expect(await stack.mayReturnTo('novel')).toBe(false)
  expect(asked.splice(0)).toEqual(['poem of Home novel letter A poem', 'letter of Home novel letter'])

  // A screen that closes by itself has nothing left to ask.
  await write('note', new Promise(() => {}))
  await stack.pop('letter')
  const answer = stack.mayReturnTo(home)
  await stack.pop('note')
  expect(await answer).toBe(true)
  expect(asked.at(-1)).toBe('novel of Home novel')
})
