/** Whose place a role gets that people made, and who stands in for it where no picture was handed in. */
export const FIGURES = {
  woman: { folder: 'woman', color: '#3C3A80' },
  man: { folder: 'man', color: '#27507A' },
  spirit: { folder: 'spirit', color: '#1F4A5C' },
}
