import { EventTracker } from '../analytics/EventTracker'
import { PagePathLog } from '../analytics/PagePathLog'
import { PageTimeTracker } from '../analytics/PageTimeTracker'
import { AppConfig } from '../config/AppConfig'
import { background } from '../core/background'
import { storage } from '../native/files/storage'
import { LOGIN_PLAN_CHANNEL } from '../services/account/LoginFlags'
import { appStack } from './appStack'
import { OrientationPolicy } from './OrientationPolicy'
import { PageRegistrar } from './PageRegistrar'
import { PageStackTracker } from './PageStackTracker'
import { Router } from './Router'

/** Informs router, orientation and analytics when a screen or dialog appears or disappears. */
export function followScreens() {
  appStack.events.on('appeared', ({ componentId, componentName, passProps }) => {
    const isModal = PageRegistrar.isModal(componentName)
    const options = PageRegistrar.getPageOptions(componentName)
    // A dialog doesn't change the orientation of the screen beneath it.
    if (!isModal) OrientationPolicy.onPageAppear({ componentId, componentName })
    PageTimeTracker.begin(componentName)
    if (!isModal || options.disableSetCurComId === false) Router.setCurrentNavigator(componentId)
    PageStackTracker.newPageDidAppear(componentId, componentName)
    if (AppConfig.IS_DEBUG) PagePathLog.appendPath(componentId, componentName)
    const { planChannel }: { planChannel?: unknown } = passProps ?? {}
    if (typeof planChannel === 'string' && planChannel)
      background(storage.setItem(LOGIN_PLAN_CHANNEL, planChannel), 'remember the campaign')
    if (!isModal && !options.disableAutoPageEvent) EventTracker.pageEvent(componentName, passProps)
  })
  appStack.events.on('disappeared', ({ componentId, componentName }) => {
    OrientationPolicy.onPageDisappear(componentId)
    if (!PageRegistrar.getPageOptions(componentName).disableAutoPageTimeEvent)
      PageTimeTracker.end(componentName)
  })
}
