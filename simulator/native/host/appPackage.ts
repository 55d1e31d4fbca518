import type { appPackage as host } from '../../../src/native/host/appPackage'
import { askUser } from '../../phone/askUser'

/** The app came from its makers. What its installer would do is told. */
export const appPackage: typeof host = {
  isOfficialChannel: async () => true,
  install: async ({ url, title }) =>
    void askUser({
      title,
      message: `A phone would now load and install ${url}.`,
      answers: [{ text: 'OK', onPress() {} }],
    }),
}
