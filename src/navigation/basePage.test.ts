import { action, autorun, observable } from 'mobx'
import { expect, test } from 'vitest'
import { basePage } from './basePage'
import { NavigationStack } from './toolkit/NavigationStack'

class Letter extends basePage {
  readonly words = observable.box('')
  asked = 0
  override leave() {
    this.asked++
  }
  _render = () => null
}
/** Overrides `isGuarded`, so that it can close without asking while it is empty. */
class Draft extends Letter {
  override get isGuarded() {
    return this.words.get() !== ''
  }
}

function open(Page: typeof Letter) {
  const stack = new NavigationStack(() => Page)
  void stack.setRoot('root', { name: 'Home' })
  void stack.push('root', { id: 'letter', name: 'Letter' })
  const page = new Page({ componentId: 'letter' })
  const screen = stack.screen('letter')!
  const guarded: boolean[] = []
  autorun(() => guarded.push(screen.isGuarded))
  screen.bind(page)
  return { stack, page, guarded, isOpen: () => stack.screen('letter') !== undefined }
}

test('a page with a way out of its own is asked, whichever way people leave', () => {
  const { stack, page, guarded, isOpen } = open(Letter)
  expect(guarded).toEqual([false, true])
  page.navigationButtonPressed({ buttonId: 'back' })
  stack.back()
  stack.swipeRefused('letter')
  expect([page.asked, isOpen()]).toEqual([3, true])
})

test('a page that has nothing to lose is simply closed', () => {
  const { stack, page, guarded, isOpen } = open(Draft)
  const write = action((words: string) => page.words.set(words))
  write('Dear')
  stack.back()
  expect([page.asked, isOpen()]).toEqual([1, true])
  write('')
  expect(guarded).toEqual([false, true, false])
  stack.back()
  expect([page.asked, isOpen()]).toEqual([1, false])
})

class List extends basePage<{ heard: string[] }> {
  readonly store = this.attachStore({
    appeared: () => this.props.heard.push('appeared'),
    reappeared: () => this.props.heard.push('reappeared'),
  })
  _render = () => null
}

test('a list that Android has drawn anew beneath another screen hears that it appears again', async () => {
  const stack = new NavigationStack(() => List)
  const draw = () => {
    const heard: string[] = []
    stack.screen('list')!.bind(new List({ componentId: 'list', heard }))
    return heard
  }
  const settle = (change: Promise<unknown>) => {
    stack.atRest(stack.screens.at(-1)!.id)
    return change
  }
  const opened = stack.setRoot('root', { id: 'list', name: 'List' })
  const before = draw()
  await settle(opened)
  await settle(stack.push('root', { id: 'detail', name: 'Detail' }))
  const after = draw()
  await settle(stack.pop('detail'))
  expect([before, after]).toEqual([['appeared'], ['appeared', 'reappeared']])
})

test('a store that a page keeps goes on while Android draws the page anew, and ends when it has closed', async () => {
  const did: string[] = []
  class Shop extends basePage {
    readonly store = this.retainStore(() => ({
      start() {
        did.push('started')
        return () => void did.push('ended')
      },
    }))
    _render = () => null
  }
  const stack = new NavigationStack(() => Shop)
  void stack.setRoot('root', { name: 'Home' })
  void stack.push('root', { id: 'shop', name: 'Shop' })
  const screen = stack.screen('shop')!
  const draw = () => {
    const page = new Shop({ componentId: 'shop', kept: screen.kept })
    page.componentDidMount()
    screen.bind(page)
    return page
  }
  const remove = (page: Shop) => {
    screen.bind(null)
    page.componentWillUnmount()
  }
  const first = draw()
  remove(first)
  const second = draw()
  expect([second.store === first.store, did]).toEqual([true, ['started']])
  // The closing animation still draws it.
  void stack.pop('shop')
  expect(did).toEqual(['started'])
  remove(second)
  expect(did).toEqual(['started', 'ended'])
})
