/** Tells a restart by the app from a reload by the developer. */
export let isRestarting = false

export const restart = () => {
  isRestarting = true
  location.reload()
}
