// The numbers that several stages of the simulation share. Seconds and world units.
import { exp } from '../core/exact-math';

export const TICK_HZ = 30;
export const FIXED_DT = 1 / TICK_HZ;

export const DASH_DUR = 0.28;
export const DASH_COOLDOWN = 3;
export const SUPER_WINDUP = 0.35;
export const CHARGE_SPEED = 750;
export const CHARGE_RECOVERY = 0.28;
export const DEFAULT_CHARGE_DUR = 0.21;
/** The nearest that a dropped shot lands. */
export const DROP_MIN_REACH = 50;

/** How long a combo string stays open, and grit lasts after a melee action. */
export const MELEE_WINDOW = 0.9;
/** Health stops regenerating for this long after damage or a shot. */
export const REGEN_DELAY = 3;
/** How long a body is lit after a blow. */
export const HIT_FLASH = 0.12;
/** How far back the position history reaches. */
export const REWIND_WINDOW_MS = 400;
/** A body deeper than this in an obstacle counts as stuck. */
export const STUCK_DEPTH = 2;
/** Stands for "long ago" in match times; an infinity would not survive JSON. */
export const NEVER = -9;

/** Share of the knockback velocity that is left after one step. */
export const KNOCKBACK_DECAY = exp(-FIXED_DT / 0.22);
