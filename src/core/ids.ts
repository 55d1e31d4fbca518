/** The servers send the same id as a number or as text: compare ids with `sameId`. */
export type Id = number | string

/**
 * The role that settings or answers belong to. The server may name another role than the link that opened the
 * screen.
 */
export interface OfRole {
  readonly roleId: Id
}

export const sameId = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

/** Turns "7" into 7, so that both are the same key; leaves ids that aren't numbers alone. */
export const numericId = (id: Id): Id => (id === '' || Number.isNaN(Number(id)) ? id : Number(id))
