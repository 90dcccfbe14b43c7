// What a species' super and special look like on a 2D canvas.
import { reducedMotion } from '../../../base/ui/feel/motion';
import { type FlagName, funFlags } from '../../../game/core/flags';
import type { SpeciesId } from '../../../game/rules/creatures';
import { CLASSICS } from '../classics';
import { fireDrama } from '../drama';
import type { Point } from '../engine';
import { SUPER_KITS } from '../player';
import { type EffectHost, runningEffects } from '../player/host';
import { playClassic } from '../player/play-classic';
import { type PlayOptions, playSuper } from '../player/play-super';
import { specialRecipe } from '../specials';
import { SUPERS } from '../supers';
import { SPECIES_SCALE } from './species-scale';

export { artReady, loadArt } from '../engine';
export { type EffectCanvas, layGround, openCanvas } from './canvas';

export type Move = 'super' | 'special';
type Generation = 'painted' | 'classic';

export interface MoveOptions extends PlayOptions {
  /** The painted one is usual; the classic one steps in when it can't be drawn. */
  generation?: Generation;
  hasDrama?: boolean;
  /** The player asked to see just this, so it plays whatever the settings and however much is going on. */
  isShowcase?: boolean;
}

/** What each kind asks of the moment: its flag, and fewer moves than this in sight. */
const CONDITIONS = {
  super: { flag: 'superVfx', crowd: 3 },
  special: { flag: 'specialVfx', crowd: 5 },
} as const satisfies Record<Move, { flag: FlagName; crowd: number }>;

/** False when it isn't welcome now or nothing could be drawn. */
export function playMove(
  host: EffectHost,
  move: Move,
  sp: SpeciesId,
  at: Readonly<Point>,
  options: MoveOptions = {},
): boolean {
  if (!options.isShowcase && !isWelcome(move)) return false;
  const played =
    move === 'super' ? playSpeciesSuper(host, sp, at, options) : playSpecial(host, sp, at, options);
  const kit = SUPERS[sp]?.kit;
  if (played && kit && options.hasDrama !== false)
    fireDrama(host, {
      caster: at,
      kit: SUPER_KITS[kit],
      isLight: move === 'special',
      parent: options.parent,
      stage: options.stage,
      hold: options.hold,
      seed: options.seed,
    });
  return played;
}

function isWelcome(move: Move): boolean {
  const { flag, crowd } = CONDITIONS[move];
  const inSight = [...runningEffects()].filter(({ isDrama }) => !isDrama).length;
  return funFlags.on(flag) && !reducedMotion() && inSight < crowd;
}

function playSpeciesSuper(
  host: EffectHost,
  sp: SpeciesId,
  at: Readonly<Point>,
  options: MoveOptions,
): boolean {
  const painted = options.generation !== 'classic' && funFlags.on('superVfx2') && SUPERS[sp];
  if (painted && playSuper(host, painted, at, { scale: SPECIES_SCALE[sp], ...options })) return true;
  const classic = CLASSICS[sp];
  return classic !== undefined && playClassic(host, classic, at, options);
}

function playSpecial(host: EffectHost, sp: SpeciesId, at: Readonly<Point>, options: MoveOptions): boolean {
  const recipe = specialRecipe(sp);
  return recipe !== undefined && playSuper(host, recipe, at, options);
}
