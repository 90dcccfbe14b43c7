// Where the storm and the fighters come among all that is blended. Scenery and water come before the storm and
// darken in it; warnings on the floor, fighters and attacks come after it.

export const STORM_ORDER = 2.9;
/** The fighters' lines and bodies take the range from here to 5, the nearer ones the later places. */
export const FIGHTER_ORDER = 4.5;
