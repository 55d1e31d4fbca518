/** The theme’s violet, as little darker as small words on white, or white ones on it, need to be read. */
export const VioletGround = '#7759FF'
