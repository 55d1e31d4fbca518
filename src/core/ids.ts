/** The servers send the same id as a number or as text: compare ids with `sameId`. */
export type Id = number | string

/** Whose settings or answers something is about. The role may turn out to be another one than a link has said. */
export interface OfRole {
  readonly roleId: Id
}

export const sameId = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

/** Kept as a number, so that 7 and "7" are one thing; what is no number stays. */
export const numericId = (id: Id): Id => (id === '' || Number.isNaN(Number(id)) ? id : Number(id))
