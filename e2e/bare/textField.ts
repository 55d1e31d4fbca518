/** A native text field. It knows what the user has typed before the script does. */
export function textField(text = '') {
  let eventCount = 0
  return {
    get text() {
      return text
    },
    /** Adds letters at the end, and returns what the script will hear. */
    type(letters: string) {
      text += letters
      eventCount += 1
      return { text, eventCount }
    },
    run(command: string, [known, wanted]: unknown[]) {
      // A script that doesn't know the latest key would overwrite it.
      if (command === 'setTextAndSelection' && known === eventCount && typeof wanted === 'string')
        text = wanted
    },
  }
}
