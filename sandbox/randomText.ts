/** A token or key that nobody can guess. */
export const randomText = (): string => crypto.randomUUID().replaceAll('-', '')
