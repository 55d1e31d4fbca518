/** The digits of what was typed or pasted. */
export const extraNumber = (text = ''): string => text.replace(/\D/g, '')
