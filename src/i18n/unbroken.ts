/** Keeps "2-5" on one line: an invisible joiner follows the hyphen. */
export const unbroken = (text: string) => text.replace(/(\d)-(?=\d)/g, '$1-\u2060')

/** Keeps a short phrase together, between whose Chinese characters any line may end. */
export const untorn = (phrase: string) => phrase.replace(/[\u4e00-\u9fff](?=.)/g, '$&\u2060')
