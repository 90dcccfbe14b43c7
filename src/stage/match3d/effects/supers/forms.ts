// What a fighter that changed form fights with: it stands round it, and closes in as the form runs out.
import { TAU } from '../../../../game/core/numbers';
import type { DuelState, Fighter } from '../../../../game/sim';
import type { EffectTools } from '../effect-tools';
import { typeKit } from '../kits';
import { mantisClaws } from './mantis';

/** A fighter with its ring is about 80 wide. */
const WIDTH = 200;
const RUFF_THORNS = 10;

export function form(vfx: EffectTools, state: DuelState, fighter: Fighter, clock: number): void {
  const width = WIDTH * Math.min(1, 0.5 + fighter.formT);
  if (fighter.sp === 'leafmantis') mantisClaws(vfx, state, fighter, width, clock);
  else thornRuff(vfx, fighter, width, clock);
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
