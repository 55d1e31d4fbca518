/** Drawn beforehand: who looks most like what was described stands in for a role that people made. */
export const FIGURES = {
  woman: { folder: 'woman', color: '#3C3A80' },
  man: { folder: 'man', color: '#27507A' },
  spirit: { folder: 'spirit', color: '#1F4A5C' },
}
