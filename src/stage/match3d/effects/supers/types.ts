// What a super's look is made of: a recipe lists steps, and a step plays one primitive at a point, now or later.
import type { SpeciesId } from '../../../../game/rules/creatures';
import type { EffectTools } from '../effect-tools';
import type { ColorRole, KitId } from '../kit-tables';
import type { ElementKit } from '../kits';
import type { SpriteName } from '../particles/sprites';
import type { AnticStyle } from './anticipation';
import type { ZoneTickName } from './zone-ticks';

export interface CastContext {
  readonly vfx: EffectTools;
  /** Where this step plays, the centre of the cast, and where the caster stood during the wind-up. */
  readonly x: number;
  readonly y: number;
  readonly centreX: number;
  readonly centreY: number;
  readonly fromX: number;
  readonly fromY: number;
  /** Aim, reach and colours. */
  readonly aim: number;
  readonly reach: number;
  readonly kit: ElementKit;
  /** Added to every step's delay: the arming time of a zone that opens. */
  readonly delay: number;
  /** Runs `work` later, fitted like the step that asks. */
  at(delay: number, work: () => void): void;
}

export type Anchor = 'self' | 'from' | 'ahead';

export interface CastStep {
  readonly play: (context: CastContext) => void;
  readonly delay: number;
  readonly at?: Anchor;
}

export interface CastRecipe {
  readonly kit: KitId;
  readonly reach: number;
  /** The radius of the opening flash, for a super that does not hurt all round within `reach`. */
  readonly opener?: number;
  /** One bold shape on the ground as it is cast, for a super whose own parts are small. */
  readonly emblem?: SpriteName;
  /** Its steps stand where the simulation acts as they are; the species' fit would move them off. */
  readonly unfitted?: boolean;
  /** The sigil and the particles of the wind-up. */
  readonly rune?: SpriteName;
  readonly anticipation?: AnticStyle;
  /** Where steps play unless they say otherwise; "ahead" is `distance` along the aim. */
  readonly anchor?: Anchor;
  readonly distance?: number;
  readonly cast: readonly CastStep[];
  /** Where a splashing shot ends. */
  readonly splash?: readonly CastStep[];
  /** The delays of `open` count from the moment the zone is armed, and may be negative. */
  readonly zone?: {
    readonly tick?: ZoneTickName;
    /** A smaller zone is the puddle of a plain attack, and does not open like the super. */
    readonly opensFromRadius?: number;
    readonly open?: readonly CastStep[];
    readonly burst?: readonly CastStep[];
    /** `burst` brings its own light, and the usual opening would only hide it. */
    readonly ownFlash?: boolean;
  };
}

export type RecipeTable = Readonly<Partial<Record<SpeciesId, CastRecipe>>>;

export function step<Options>(
  primitive: (context: CastContext, options?: Options) => void,
  options?: NoInfer<Options>,
  delay = 0,
  at?: Anchor,
): CastStep {
  return { play: (context) => primitive(context, options), delay, at };
}

// As the default of an option, each of these makes that option a colour role.
export const HOT: ColorRole = 'hot';
export const MID: ColorRole = 'mid';
export const DARK: ColorRole = 'dark';
export const ACCENT: ColorRole = 'accent';
export const SMOKE: ColorRole = 'smoke';
