/** Placeholder of a number that hasn't loaded: 0 would be wrong. */
export const NO_FIGURE = '–'
