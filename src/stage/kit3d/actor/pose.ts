// What an actor's owner tells it in every frame. Shares run from 0 to 1.

export interface ActorPose {
  dt: number;
  /** Seconds since the owner's start. */
  t: number;
  /** Seconds since it came into view, when that is not the owner's start. */
  shownFor?: number;
  /** Ground speed in units a second, and the same as a share. */
  speed: number;
  mv: number;
  /** Stride phase in radians, for models without a skeleton. */
  phase: number;
  lunge: number;
  hit: number;
  flash: number;
  dead: number;
  dash: number;
  victory: number;
  defeat: number;
  windup: number;
  dizzy: number;
  /** Speed along the facing, negative when backing away. */
  fwd?: number;
  /** The scale the owner draws the actor at. */
  fit?: number;
  /** Radians by which the head is lifted towards a camera above. */
  headLift?: number;
  /** Radians to its left. */
  headTurn?: number;
}

export function restingPose(): ActorPose {
  return {
    dt: 0,
    t: 0,
    speed: 0,
    mv: 0,
    phase: 0,
    lunge: 0,
    hit: 0,
    flash: 0,
    dead: 0,
    dash: 0,
    victory: 0,
    defeat: 0,
    windup: 0,
    dizzy: 0,
  };
}
