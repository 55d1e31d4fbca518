import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Sandbox, start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import { BarePhone } from './bare/BarePhone'
import type { DrawnView } from './bare/DrawnTree'
import type { OS } from './bare/systemModules'
import { phonesScript } from './phonesScript'

let sandbox: Sandbox
beforeAll(async () => {
  sandbox = await start({ world, port: 0, pace: 0.1 })
})
afterAll(() => sandbox.stop())

/** The property that hides a view with all its content from VoiceOver or TalkBack. */
const isHidden = (system: OS, { props }: DrawnView) =>
  system === 'ios'
    ? props.accessibilityElementsHidden === true
    : props.importantForAccessibility === 'no-hide-descendants'

/** Returns which of these views VoiceOver or TalkBack can reach. */
function heard(system: OS, views: DrawnView[], ids: string[]) {
  const hidden = new Set<DrawnView>()
  for (const view of views)
    if (hidden.has(view) || isHidden(system, view)) for (const child of view.children) hidden.add(child)
  return ids.filter(id => views.some(view => view.props.testID === id && !hidden.has(view)))
}

const PLACES = ['login', 'global-login-continue', 'PrivacyAgreementModal']

test.each(['ios', 'android'] as const)(
  'on %s only what lies on top is heard, and each error once',
  async system => {
    const phone = new BarePhone(phonesScript(system, sandbox), system)
    const { tree, faults, announced } = phone
    const hear = (...ids: string[]) => expect.poll(() => heard(system, tree.views, PLACES)).toEqual(ids)
    const covers = () => new Map(tree.views.map(view => [view.tag, isHidden(system, view)]))
    const invalid = 'Enter a valid email address.'
    const news = () => announced.splice(0)
    /** Buttons of both dialogs lie in the same place: a second tap at once wouldn't count. */
    const press = async (id: string) => {
      await phone.pause(400)
      await phone.press(id)
    }
    try {
      await phone.shown('home-guide')
      await phone.press('scene')
      await phone.shown('login')
      await hear('login')
      const before = covers()

      sandbox.trouble.hangsUp = true
      sandbox.trouble.drop()
      await press('login')
      await hear('global-login-continue')
      expect(news()).toEqual(['Welcome to Sorvik'])
      // A view that the system left out until it hides something would take all views beneath it to another parent.
      const changed = tree.views.filter(view => before.get(view.tag) === !isHidden(system, view))
      expect(changed.map(({ props }) => props.collapsable)).toEqual([false])

      tree.send('global-login-email', 'topChange', { text: 'nobody', eventCount: 1 })
      await press('global-login-continue')
      await hear('PrivacyAgreementModal')
      expect(news()).toEqual(['User Agreement and Privacy Policy'])
      await press('dialog-confirm')
      await hear('global-login-continue')
      await expect.poll(news).toEqual([invalid])
      await press('global-login-continue')
      await expect.poll(news).toEqual([invalid])

      // What has changed beneath is announced on the return, and never again.
      await phone.shown('offline')
      expect(announced).toEqual([])
      await press('global-login-close')
      await hear('login')
      await expect.poll(news).toEqual([tree.textOf('offline')])
      await expect.poll(() => tree.find('LoginModal')).toBeUndefined()
      await press('login')
      await hear('global-login-continue')
      // VoiceOver touches the middle of a view that doesn't handle this: something that lies over the backdrop.
      if (system === 'ios') tree.send('sheet-backdrop', 'topAccessibilityTap')
      else await press('sheet-backdrop')
      await hear('login')
      expect(news()).toHaveLength(1)
      expect(faults).toEqual([])
    } finally {
      sandbox.trouble.hangsUp = false
      phone.end()
    }
  },
)
