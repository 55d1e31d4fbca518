export const textShadowRadius = (points: number): number => points
