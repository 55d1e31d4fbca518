import { observable, runInAction } from 'mobx'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DAY } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { type PushPermissionResult, PushService } from '../../../services/PushService'
import { ApiClient } from '../../../services/requests/ApiClient'
import { ChatScreenModel } from '../ChatScreenModel'
import { PushPrompt } from './PushPrompt'

beforeEach(() => {
  // Noon, so that no test runs past midnight.
  vi.useFakeTimers({ now: new Date(2026, 5, 1, 12) })
  UserCenter.didLogin({ userId: 1 }, 'token')
})
afterEach(() => UserCenter.logout())

/** A signed-in user with a role; `status` is the system's permission for notifications. */
function meet(status: string) {
  const model = Object.assign(new ChatScreenModel(), {
    currentRoleId: 7,
    roleList: [{ roleId: 7, characterNo: 'C7' }],
  })
  const round = observable({ hasUserSpoken: true, ttsReplyEnded: true })
  const scene = observable({ isFree: true })
  vi.spyOn(PushService, 'checkPermissionStatus').mockResolvedValue(status as never)
  vi.spyOn(PushService, 'openSettings').mockReturnValue(undefined)
  const told = vi.spyOn(PushService, 'notifyUserAccountToken').mockResolvedValue()
  vi.spyOn(ApiClient, 'query').mockResolvedValue({
    code: 200,
    data: { pushAskTitle: 'May I write?' },
  } as never)
  const home = {
    model,
    round,
    device: { toySn: 'VAPP1' },
    get isSceneFree() {
      return scene.isFree
    },
  }
  return { model, round, scene, told, prompt: new PushPrompt(home as never) }
}

test('a role asks in its own words, and once a day', async () => {
  const { prompt } = meet('denied')
  await prompt.checkAndShowPushPermissionOnStoryboard()
  expect(prompt).toMatchObject({ showPushPermissionModal: true, pushAskTitle: 'May I write?' })
  prompt.onClosePushPermissionModal()
  await prompt.checkAndShowPushPermissionOnStoryboard()
  expect(prompt.showPushPermissionModal).toBe(false)
  vi.advanceTimersByTime(DAY)
  await prompt.checkAndShowPushPermissionOnStoryboard()
  expect(prompt.showPushPermissionModal).toBe(true)
})

test('a question leaves with the role that asked', async () => {
  const { model, prompt } = meet('denied')
  await prompt.checkAndShowPushPermissionOnStoryboard()
  model.currentRoleId = 8
  await prompt.checkAndShowPushPermissionOnStoryboard()
  expect(prompt.showPushPermissionModal).toBe(false)
})

test('a role that has only greeted doesn’t ask; it does once it has answered, and nothing lies over it any more', async () => {
  const { round, scene, prompt } = meet('denied')
  round.hasUserSpoken = false
  void prompt.checkAndShowPushPermissionOnStoryboard()
  const isAskedAfter = async (change: () => void) => {
    runInAction(change)
    await vi.advanceTimersByTimeAsync(0)
    return prompt.showPushPermissionModal
  }
  expect(await isAskedAfter(() => {})).toBe(false)
  expect(await isAskedAfter(() => Object.assign(round, { hasUserSpoken: true, ttsReplyEnded: false }))).toBe(
    false,
  )
  scene.isFree = false
  expect(await isAskedAfter(() => (round.ttsReplyEnded = true))).toBe(false)
  expect(await isAskedAfter(() => (scene.isFree = true))).toBe(true)
})

test('two scenes that come together make the role ask once', async () => {
  const { prompt } = meet('denied')
  const answers: (() => void)[] = []
  vi.spyOn(ApiClient, 'query').mockImplementation(
    () => new Promise(resolve => void answers.push(() => resolve({ code: 200 }))),
  )
  const scenes = [1, 2].map(() => prompt.checkAndShowPushPermissionOnStoryboard())
  await vi.advanceTimersByTimeAsync(0)
  let shown = 0
  for (const [at, scene] of scenes.entries()) {
    answers[at]!()
    await scene
    if (prompt.showPushPermissionModal) shown += 1
    prompt.onClosePushPermissionModal()
  }
  expect(shown).toBe(1)
})

test('after “not now” the question of a scene that came meanwhile doesn’t follow', async () => {
  const { round, scene, prompt } = meet('denied')
  const change = async (act: () => void) => {
    runInAction(act)
    await vi.advanceTimersByTimeAsync(0)
  }
  await change(() => (round.ttsReplyEnded = false))
  await prompt.checkAndShowPushPermissionOnStoryboard()
  let answer = () => {}
  vi.spyOn(ApiClient, 'query').mockImplementation(
    () => new Promise(resolve => (answer = () => resolve({ code: 200 }))),
  )
  void prompt.checkAndShowPushPermissionOnStoryboard()
  await change(() => {})
  await change(() => (round.ttsReplyEnded = true))
  expect(prompt.showPushPermissionModal).toBe(true)
  scene.isFree = false
  await change(answer)
  await change(() => {
    prompt.onClosePushPermissionModal()
    scene.isFree = true
  })
  expect(prompt.showPushPermissionModal).toBe(false)
})

test('who allows notifications already is not asked', async () => {
  const { told, prompt } = meet('granted')
  await prompt.checkAndShowPushPermissionOnStoryboard()
  expect(prompt.showPushPermissionModal).toBe(false)
  expect(told).toHaveBeenCalledWith(true)
})

test.each<[string, Partial<PushPermissionResult>, 'showPushAcceptAlert' | 'showPushRejectAlert' | undefined]>(
  [
    ['allowed', { granted: true, status: 'granted' }, 'showPushAcceptAlert'],
    ['an iPhone says no', { status: 'blocked' }, 'showPushRejectAlert'],
    ['the system no longer asks', { shouldPromptSettings: true, status: null }, 'showPushRejectAlert'],
  ],
)('an answer is taken up: %s', async (_case, answer, alert) => {
  const { prompt } = meet('denied')
  vi.spyOn(PushService, 'requestPushPermissionDetailed').mockResolvedValue({
    granted: false,
    shouldOpenSettings: false,
    shouldPromptSettings: false,
    status: null,
    ...answer,
  })
  await prompt.onConfirmPushPermissionModal()
  const shown = (['showPushAcceptAlert', 'showPushRejectAlert'] as const).filter(name => prompt[name])
  expect(shown).toEqual(alert ? [alert] : [])
})

test('permission given in the settings is noticed on the way back, once', async () => {
  const { prompt } = meet('granted')
  await prompt.foreground()
  expect(prompt.showPushAcceptAlert).toBe(false)
  prompt.onPushRejectAlertConfirm()
  await prompt.foreground()
  expect(prompt.showPushAcceptAlert).toBe(true)
})
