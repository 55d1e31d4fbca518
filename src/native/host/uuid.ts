import { uuid as expoUuid } from 'expo'

/** A random version 4 UUID in lower case. */
export const uuid = (): string => expoUuid.v4().toLowerCase()
