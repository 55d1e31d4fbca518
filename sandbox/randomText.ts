/** Returns a random token. */
export const randomText = (): string => crypto.randomUUID().replaceAll('-', '')
