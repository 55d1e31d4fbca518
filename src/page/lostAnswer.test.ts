import { expect, onTestFinished, test } from 'vitest'
import { EditorStory } from '../../sandbox/testing/EditorStory'
import { phoneLine } from '../../sandbox/testing/phoneLine'
import { world } from '../../sandbox/world/world'
import { MINUTE, SECOND } from '../core/time'
import { MomentPushSettings } from '../services/MomentPushSettings'
import { ReplyTypes } from '../services/roles/replyConfigs'
import { ScheduleType } from '../services/schedule/ScheduleConfig'
import { MomentSettingVM } from './moments/settings/MomentSettingVM'
import { RoleSettingNewVM } from './role/settings/RoleSettingNewVM'
import { HomeStyleSettingVM } from './settings/HomeStyleSettingVM'

const [FOX] = world.roles
const fox = { roleId: FOX!.id, characterNo: FOX!.characterNo }

interface Setting {
  path: string
  read(): unknown
  change(): unknown
}

async function open<Page extends { start(): () => void }>(story: EditorStory, page: Page) {
  onTestFinished(page.start())
  await story.pass(SECOND)
  return page
}

const settings: Record<string, (story: EditorStory) => Promise<Setting>> = {
  async 'the form of moments'(story) {
    const { presentation } = await open(story, new MomentSettingVM(fox.roleId))
    return {
      path: '/api/userRoleSchedule/updateScheduleConfig',
      read: () => presentation.choice,
      change: () => presentation.choose(ScheduleType.VIDEO, 15),
    }
  },
  async 'how often a role posts'(story) {
    story.sandbox.moments.posting(story.user, FOX!).dynamicUntil = Date.now() + 100 * MINUTE
    const { frequency } = await open(story, new MomentSettingVM(fox.roleId))
    return {
      path: '/api/user/toggleStoryCard',
      read: () => frequency.isDynamic,
      change: () => frequency.choose(!frequency.isDynamic),
    }
  },
  async 'text in brackets'(story) {
    const { reply } = await open(story, new RoleSettingNewVM(fox))
    return {
      path: '/api/user/replySettings',
      read: () => reply.replyType,
      change: () => reply.choose({ replyType: ReplyTypes.EXCLUDE }),
    }
  },
  async 'the language of a role'(story) {
    const { languages } = await open(story, new RoleSettingNewVM(fox))
    return {
      path: '/api/user/replySettings',
      read: () => languages.text.value,
      change() {
        languages.onLanguagePress('text')
        return languages.onLanguageOptionPress('ja-JP')
      },
    }
  },
  async 'the schedule on the home screen'(story) {
    const page = await open(story, new HomeStyleSettingVM())
    return {
      path: '/api/dcc/updateScheduleOverview',
      read: () => page.overview.value,
      change: () => page.setShowSchedule(!page.overview.value),
    }
  },
  async 'news of moments'(story) {
    const push = await open(story, new MomentPushSettings())
    await push.refresh()
    return {
      path: '/api/user/updateMomentPushSettings',
      read: () => push.isOn,
      change: () => push.toggle(!push.isOn),
    }
  },
}

test.each(Object.entries(settings))(
  '%s goes back to what it was only if the server refuses the new value',
  async (_name, begin) => {
    const story = await EditorStory.begin({ world })
    const { path, read, change } = await begin(story)
    const { sandbox, toasts, pass } = story
    const before = read()
    toasts.length = 0
    sandbox.trouble.refuse(path, 4000)
    void change()
    await pass(5 * SECOND)
    expect([read(), toasts.length]).toEqual([before, 1])
    toasts.length = 0
    sandbox.trouble.nextRequest(path, 'unanswered')
    void change()
    await pass(5 * SECOND)
    expect(read()).not.toEqual(before)
    expect(toasts.filter(text => /fail|restored/i.test(text))).toEqual([])
  },
)

test.each(Object.entries(settings))(
  'who loses the line while they choose sees what the server has, as soon as the phone is online: %s',
  async (_name, begin) => {
    const story = await EditorStory.begin({ world })
    const line = phoneLine()
    const { path, read, change } = await begin(story)
    const before = read()
    line.breakAt(path, SECOND)
    void change()
    await story.pass(20 * SECOND)
    line.restore()
    await story.pass(5 * SECOND)
    expect(read()).not.toEqual(before)
  },
)
