/** Figures for roles made by users: their background, and their pictures if none was uploaded. */
export const FIGURES = {
  woman: { folder: 'woman', color: '#3C3A80' },
  man: { folder: 'man', color: '#27507A' },
  spirit: { folder: 'spirit', color: '#1F4A5C' },
}
