import type { onHostMessage as onPhone } from '../../src/native/hostMessages'

/** There is no host app around the simulator. */
export const onHostMessage: typeof onPhone = () => () => {}
