// The headings, counted from the aim, in which the simulation fans out a super's shots.

export const FAN_OF_FIVE = [-0.56, -0.28, 0, 0.28, 0.56];
export const FAN_OF_THREE = [-0.35, 0, 0.35];
export const NARROW_FAN = [-0.12, 0, 0.12];
