import type * as phone from '../../../src/native/host/hostMessages'

// The simulator has no native host app that could send messages or links.
export const onHostMessage: typeof phone.onHostMessage = () => () => {}
export const onHostLink: typeof phone.onHostLink = () => () => {}
