// What a fighter that changed form fights with: it stands round it, and closes in as the form runs out.
import { clamp01, lerp, TAU } from '../../../../game/core/numbers';
import type { Fighter } from '../../../../game/sim';
import { ACROSS, SIDES } from '../directions';
import type { EffectTools } from '../effect-tools';
import { typeKit } from '../kits';
import { SCYTHES } from './primitives';

/** A fighter with its ring is about 80 wide. */
const WIDTH = 200;
const RUFF_THORNS = 10;
/** In widths of the form. At the fighter's feet, its body would hide the farther arm. */
const ARMS = { ahead: 0.46, apart: 0.23, thickness: 0.56, slimness: 1.6, shoulderHeight: 54 } as const;
/** How far an arm turns outwards. Below 0 the two cross. */
const REACH = { open: 0.05, crossed: -0.62 } as const;
/** Shares of a second. */
const STRIKE = { opensFor: 0.22, lasts: 0.16 } as const;

export function form(vfx: EffectTools, fighter: Fighter, clock: number): void {
  const width = WIDTH * Math.min(1, 0.5 + fighter.formT);
  if (fighter.sp === 'leafmantis') mantisArms(vfx, fighter, width);
  else thornRuff(vfx, fighter, width, clock);
}

/** Held out from its shoulders towards what it aims at. They snap open as the form begins, and strike every second. */
function mantisArms(vfx: EffectTools, { x, y, aim, formT }: Fighter, width: number): void {
  const untilStrike = formT % 1;
  const opening = 1 - (1 - untilStrike) / STRIKE.opensFor;
  const striking = 1 - untilStrike / STRIKE.lasts;
  const crossed = clamp01(Math.max(opening, striking)) ** 2;
  for (const side of SIDES) {
    const heading = aim + side * lerp(REACH.open, REACH.crossed, crossed);
    vfx
      .sprite(SCYTHES[side], x, y, ARMS.shoulderHeight)
      .flat()
      .solid()
      .away(heading, ARMS.ahead * width)
      .away(heading + side * ACROSS, ARMS.apart * width)
      .size(ARMS.thickness * width)
      .stretch(ARMS.slimness)
      .point(heading)
      .go();
  }
}

/** Thorns that point away from it all round. */
function thornRuff(vfx: EffectTools, fighter: Fighter, width: number, clock: number): void {
  const { hot, mid } = typeKit(fighter.type);
  for (let thorn = 0; thorn < RUFF_THORNS; thorn++) {
    const heading = (thorn / RUFF_THORNS) * TAU + 0.8 * clock;
    const long = thorn % 2 === 0;
    vfx
      .sprite('star_06', fighter.x, fighter.y, 6)
      .flat()
      .solid()
      .away(heading, 0.38 * width)
      .size((long ? 0.46 : 0.34) * width)
      .tint(long ? mid : hot)
      .point(heading)
      .go();
  }
}
