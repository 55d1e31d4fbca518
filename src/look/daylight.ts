/** Pages that stay light in the dark app. */
export const DAYLIGHT = {
  ground: { style: { backgroundColor: '#F7F8FC' } },
  bar: { titleColor: '#191C32', backIconColor: '#191C32' },
}
