// The wind-up: matter of the species' element gathers on the caster while a sigil grows under it.
import { own } from '../../../../game/core/own';
import type { Fighter } from '../../../../game/sim';
import { anyAngle, between } from '../chance';
import type { EffectTools } from '../effect-tools';
import type { KitId } from '../kit-tables';
import type { ElementKit } from '../kits';
import type { Brush } from '../particles/brush';
import type { SpriteName } from '../particles/sprites';

/**
 * The names come from the keys of the table below, so a new row there is at once a valid style for
 * recipes.
 */
export type AnticStyle = keyof typeof STYLES;

interface Style {
  sprite: SpriteName;
  /** The share of the full inward speed, and the speed around the caster. */
  inward: number;
  /**
   * Left out, it counts as 0 and the matter flies straight in.
   */
  around?: number;
  /** How many at a time; a flame is large, and a few say enough. */
  count?: number;
  /**
   * Called once both speeds are set on the brush, and must hand the brush back, since `gather`
   * fires what it returns.
   */
  dress(brush: Brush, kit: ElementKit): Brush;
}

const INWARD_SPEED = 340;
/**
 * `satisfies` checks each row yet keeps the exact keys, which `AnticStyle` needs; a plain
 * `Record<string, Style>` annotation would widen it to string.
 */
const STYLES = {
  flame: { sprite: 'fire_tongue', inward: 0.3, count: 1, dress: lick },
  wisp: { sprite: 'sha_wisp', inward: 0.3, count: 1, dress: lick },
  sparks: {
    sprite: 'trace_04',
    inward: 1,
    dress: (brush, { hot, mid }) => brush.life(0.24).size(14, 6).tint(hot, mid).rise(40).stretch(5),
  },
  shards: {
    sprite: 'star_06',
    inward: 1,
    dress: (brush, { hot, mid }) => brush.life(0.26).size(18, 6).tint(hot, mid).rise(30).stretch(3),
  },
  debris: {
    sprite: 'dirt_01',
    inward: 0.2,
    dress: (brush, { mid, dark }) =>
      brush.height(4).solid().life(0.36).size(18, 12).tint(mid, dark).rise(170, 380).tumble().spin(8),
  },
  leaves: {
    sprite: 'slash_01',
    inward: 0.8,
    around: 160,
    count: 2,
    dress: (brush, { mid, hot }) =>
      brush.solid().life(0.34).size(22, 12).tint(mid, hot).rise(50).tumble().spin(12),
  },
  void: {
    sprite: 'twirl_01',
    inward: 0.9,
    around: 120,
    dress: (brush, { mid, dark }) =>
      brush.life(0.3).size(26, 8).tint(mid, dark).alpha(0.95).rise(30).tumble().spin(12),
  },
  motes: {
    sprite: 'circle_05',
    inward: 1,
    dress: (brush, { hot, mid }) => brush.life(0.28).size(20, 5).tint(hot, mid).rise(40),
  },
} satisfies Record<string, Style>;

/**
 * Partial on purpose of the lookup: a kit without a row here gets 'motes'.
 */
const ANTIC_STYLE_BY_KIT: Readonly<Partial<Record<KitId, AnticStyle>>> = {
  fire: 'flame',
  magma: 'flame',
  ghost: 'wisp',
  ash: 'debris',
  earth: 'debris',
  mud: 'debris',
  iron: 'debris',
  storm: 'sparks',
  gold: 'sparks',
  lime: 'sparks',
  ice: 'shards',
  frost: 'shards',
  nature: 'leaves',
  venom: 'leaves',
  gale: 'leaves',
  shadow: 'void',
  ink: 'void',
};

/** Painted in its own colours. */
function lick(brush: Brush): Brush {
  // The kit is ignored and no tint is set, unlike in the other styles.
  return brush.height(6).solid().life(0.34).size(40, 10).rise(120).drag(0.4);
}

export function gather(
  vfx: EffectTools,
  { x, y }: Fighter,
  size: number,
  kit: ElementKit,
  styleName?: AnticStyle,
): void {
  // A style named by the caller wins over the one for the kit.
  const style: Style = STYLES[styleName ?? own(ANTIC_STYLE_BY_KIT, kit.id) ?? 'motes'];
  // This flag sits on the shared tools, so it has to be lowered again after the loop or later
  // effects would carry it too.
  vfx.litter = true;
  for (let left = vfx.count(style.count ?? 3); left > 0; left--) {
    const angle = anyAngle();
    const brush = vfx.sprite(style.sprite, x, y, between(10, 10 + 0.5 * size)).away(angle, between(90, 160));
    // The negative speed points back along the angle of the start, and the quarter turn adds a
    // swirl. Sparks cover 340 * 0.24, about 82 units, in their life, so from 90 or more out they
    // fade just short of the caster.
    style
      .dress(
        brush.toward(angle, -INWARD_SPEED * style.inward).toward(angle + Math.PI / 2, style.around ?? 0),
        kit,
      )
      .go();
  }
  vfx.litter = false;
}

/** Drawn again and again, it reads as one sigil that grows and turns. `grown` runs from 0 to 1. */
export function sigil(
  vfx: EffectTools,
  { x, y }: Fighter,
  kit: ElementKit,
  rune: SpriteName,
  grown: number,
  turn: number,
): void {
  const size = 120 + 160 * grown;
  // At 60 draws a second about four copies with a life of 0.07 overlap, so a longer life makes the
  // sigil denser as well as slower to fade.
  vfx
    .sprite(rune, x, y, 2)
    .flat()
    .life(0.07)
    .size(size, size + 25)
    .tint(kit.mid)
    .alpha(0.22, 0.11)
    .turn(turn)
    .spin(5)
    .go();
}
