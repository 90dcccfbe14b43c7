/** The tile that a place's ground is made of: under those who walk there, and under those who meet to fight. */
export const groundArt = (placeId: string): string => `assets/terrain/ground/${placeId}.webp`;
