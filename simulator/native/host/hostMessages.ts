import type * as phone from '../../../src/native/host/hostMessages'

// There is no host app around the simulator.
export const onHostMessage: typeof phone.onHostMessage = () => () => {}
export const onHostLink: typeof phone.onHostLink = () => () => {}
