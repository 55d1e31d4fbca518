/** Keeps "2-5" on one line: an invisible joiner follows the hyphen. */
export const unbroken = (text: string) => text.replace(/(\d)-(?=\d)/g, '$1-\u2060')
