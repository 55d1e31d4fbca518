/** Returns a name, or `fallback` if it is missing or made of blanks, which would show nothing. */
export const nameOr = (name: string | null | undefined, fallback: string): string =>
  name?.trim() ? name : fallback
