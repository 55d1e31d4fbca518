/** Keeps "2-5" on one line: an invisible joiner follows the hyphen. */
export const unbroken = (text: string) => text.replace(/(\d)-(?=\d)/g, '$1-\u2060')

/** Keeps a short phrase on one line: otherwise a line may end between any two Chinese characters. */
export const untorn = (phrase: string) => phrase.replace(/[\u4e00-\u9fff](?=.)/g, '$&\u2060')
