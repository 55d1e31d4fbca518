/** Renders nothing: `ScrollView` reads the props and draws the spinner. */
export default function RefreshControl() {
  return null
}
