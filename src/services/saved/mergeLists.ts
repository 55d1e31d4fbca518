/** Three-way merge: keeps what either phone has added and drops what either has removed. */
export const mergeLists = (
  theirs: readonly string[],
  ours: readonly string[],
  before: readonly string[],
): string[] => [
  ...new Set([
    ...theirs.filter(entry => ours.includes(entry) || !before.includes(entry)),
    ...ours.filter(entry => !before.includes(entry)),
  ]),
]
