import { expect, test } from 'vitest'
import { appStack } from '../navigation/appStack'
import { PageRegistrar } from '../navigation/PageRegistrar'
import { permissionDialogs } from './permissionDialogs'

const purpose = { icon: 'pmsTakePhoto', title: '相机', description: '', refusal: '' } as const

test('an answer that comes before the banner is there leaves none behind', async () => {
  const drawn = () => appStack.screens.map(({ name }) => name)
  const nothing = () => null
  const code = Promise.withResolvers<typeof nothing>()
  PageRegistrar.register({ Home: () => nothing }, { PrivacyTopDialog: () => code.promise })
  await PageRegistrar.load('Home')
  const home = appStack.setRoot('root', { id: 'home', name: 'Home' })
  appStack.atRest('home')
  await home

  const close = permissionDialogs.showPurpose(purpose)
  close()
  code.resolve(nothing)
  await expect.poll(drawn).toEqual(['Home', 'PrivacyTopDialog'])
  appStack.atRest('PrivacyTopDialog')
  await expect.poll(drawn).toEqual(['Home'])
})
