import type { appPackage as host } from '../../../src/native/host/appPackage'
import { askUser } from '../../phone/askUser'

/** Counts as installed from the official source. Installing another package only shows a message. */
export const appPackage: typeof host = {
  isOfficialChannel: async () => true,
  install: async ({ url, title }) =>
    void askUser({
      title,
      message: `A phone would now load and install ${url}.`,
      answers: [{ text: 'OK', onPress() {} }],
    }),
}
