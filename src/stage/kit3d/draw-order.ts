// Where the storm and the fighters come among all that is blended. Scenery and water come before the storm and
// darken in it; warnings on the floor, fighters and attacks come after it.

export const STORM_ORDER = 2.9;
/**
 * The fighters' lines and bodies take the range from here on, up to a half more, the nearer ones the later places. Dust
 * and smoke come before them: they would eat into the lines, which leave no depth. Light comes after them.
 */
export const FIGHTER_ORDER = 6.2;
/** After all puffs, flames and flashes: whatever happens, the player sees the own fighter whole. */
export const OWN_FIGHTER_ORDER = 8.4;
