/** Only tells a list how it refreshes; the list itself is pulled (see `ScrollView`). */
export default function RefreshControl() {
  return null
}
