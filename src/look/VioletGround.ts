/** The theme's violet, as little darker as small white words need to be read. */
export const VioletGround = '#7759FF'
