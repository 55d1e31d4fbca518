/** The app itself wants to begin anew. */
export let isRestarting = false

export const restart = () => {
  isRestarting = true
  location.reload()
}
