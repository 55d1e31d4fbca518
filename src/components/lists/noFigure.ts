/** Stands where a figure will be: nobody has told it yet, and 0 would be untrue. */
export const NO_FIGURE = '–'
