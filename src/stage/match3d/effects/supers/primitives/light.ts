// Primitives of light: the opening of every cast, shock rings, columns, rays and sigils.
import { clamp, TAU } from '../../../../../game/core/numbers';
import { colorMix } from '../../../../kit3d/geometry/colors';
import { reduceMotionOn } from '../../../../kit3d/switches';
import { anyAngle, between, plusMinus, withinDisc } from '../../chance';
import type { ColorRole } from '../../kit-tables';
import { kitSprites, type Tone, WHITE } from '../../kits';
import type { SpriteName } from '../../particles/sprites';
import { type CastContext, HOT, MID } from '../types';

/**
 * What `pillars` hands on to each `raisePillar`. The place travels in the context instead.
 */
interface Pillar {
  height: number;
  radius: number;
  life: number;
  color: ColorRole;
  sprite: SpriteName;
}

/**
 * Caps the flash and the shock rings, however large the reach of a super is.
 */
const WIDEST_FLASH = 190;
/**
 * One row for each stage. `drama` clamps to the length of this table, so a further row becomes a
 * further level, with one more pulse and one more star.
 */
const DRAMA = [
  { streaks: 7, motes: 10 },
  { streaks: 8, motes: 14 },
  { streaks: 10, motes: 18 },
] as const;
/**
 * Caps instead of a scaling: a count below the cap is drawn in full.
 */
const MOST_PILLARS = { low: 6, otherwise: 24 } as const;

/** One heading for each of `aims`, counted from the aim; without aims, `count` all round. */
export function headings(
  { vfx, aim }: CastContext,
  count: number,
  aims: readonly number[],
  scatter: number,
): number[] {
  // With aims, `count` and `scatter` are ignored and nothing is thinned out, since each heading
  // means something. An aim of 1 and turns of -0.3, 0 and 0.3 give 0.7, 1 and 1.3.
  if (aims.length > 0) return aims.map((turn) => aim + turn);
  // All round, the headings start from angle 0, not from the aim.
  const drawn = vfx.count(count);
  return Array.from({ length: drawn }, (_, index) => (index / drawn) * TAU + between(0, scatter));
}

/**
 * Opens every cast and every burst of a zone. Its painted ring ends at the radius, so it shows what was hit. Where a
 * super has an emblem, that is its one shape, and the flash is light only.
 */
export function flash(context: CastContext, { reach = context.reach, hasBurst = true } = {}): void {
  const { vfx, x, y, kit } = context;
  // A reach of 300 is cut to 190, which makes the outer ring end at 209 and the inner one at 133.
  const radius = Math.min(reach, WIDEST_FLASH);
  const size = radius / vfx.sizeFactor;
  const pale = colorMix(kit.mid, WHITE, 0.6);
  vfx.ring(x, y, 10, 1.1 * radius, 0.5, kit.mid, 0.9);
  vfx.ring(x, y, 6, 0.7 * radius, 0.35, kit.hot, 0.8);
  // An undefined tone is the sign to leave out the painted ring here and the painted burst in
  // `dazzle`. The light and the marks on the ground remain.
  markGround(context, size, hasBurst ? pale : undefined);
  // With reduced motion the pop, burst, star and flare are dropped, while the rings and ground
  // marks still show where the cast landed.
  if (!reduceMotionOn()) dazzle(context, size, hasBurst ? pale : undefined);
}

/** With the tone in which its painted ring ends. */
function markGround({ vfx, x, y, kit }: CastContext, size: number, pale: Tone | undefined): void {
  const { ring, mark } = kitSprites(kit.id);
  vfx
    .sprite('circle_05', x, y, 1.2)
    .flat()
    .life(0.9)
    .size(1.1 * size, 1.7 * size)
    .tint(kit.mid, kit.dark)
    .alpha(0.5)
    .go();
  vfx.decal(kit.decal, x, y, 0.5 * size, 8);
  // A scorch mark appears only on ground that chars. Every other kit's mark is drawn anywhere, and
  // its 4 seconds outlast the rest of the flash.
  if (mark !== 'fire_scorch' || vfx.ground.chars)
    vfx
      .sprite(mark, x, y, 1)
      .flat()
      .solid()
      .life(4)
      .size(1.1 * size, 1.15 * size)
      .alpha(0.45)
      .tumble()
      .go();
  // Everything above is drawn for each flash, so the ring must stay last, behind this return.
  if (pale === undefined) return;
  vfx
    .sprite(ring, x, y, 2.6)
    .flat()
    .life(0.55)
    .size(0.9 * size, 2.4 * size)
    .tint(WHITE, pale)
    .alpha(0.95)
    .tumble()
    .go();
}

/** With the tone in which its painted burst ends. */
function dazzle({ vfx, x, y, kit }: CastContext, size: number, pale: Tone | undefined): void {
  const { burst } = kitSprites(kit.id);
  vfx.supers.pop(x, y, kit.mid);
  // Only the burst depends on the tone. The pop before it and the star and flare after it belong
  // to every `dazzle`.
  if (pale !== undefined)
    vfx
      .sprite(burst, x, y, 46)
      .life(0.34)
      .size(0.7 * size, 1.7 * size)
      .tint(WHITE, pale)
      .tumble(1)
      .go();
  vfx
    .sprite('star_08', x, y, 60)
    .life(0.2)
    .size(0.6 * size, 1.5 * size)
    .tint(kit.hot, kit.mid)
    .tumble()
    .go();
  vfx
    .sprite('flare_01', x, y, 50)
    .life(0.3)
    .size(0.8 * size, 2.4 * size)
    .tint(kit.hot, kit.mid)
    .go();
}

/** The part of every cast that grows with the caster's stage. It is faint, or all supers would look alike. */
export function drama({ vfx, x, y, kit, at }: CastContext, { stage = 0, reach = 1 } = {}): void {
  // Any number is accepted: 1.9 counts as 1, -1 as 0 and 7 as 2, so the table is never read
  // outside its rows.
  const level = clamp(Math.trunc(stage), 0, DRAMA.length - 1);
  const calm = reduceMotionOn();
  // Reduced motion takes away the streaks here and the stars at the end, but leaves the pulses and
  // motes.
  const streaks = calm ? 0 : vfx.count(DRAMA[level].streaks);
  for (let index = 0; index < streaks; index++) {
    const angle = (index / streaks) * TAU + plusMinus(0.1);
    vfx
      .sprite('trace_06', x, y, 26)
      .away(angle, 60)
      .life(between(0.18, 0.3))
      .size(between(60, 84), 30)
      .tint(kit.mid)
      .alpha(0.9)
      .toward(angle, between(400, 1150))
      .stretch(1.2)
      .drag(3.2)
      .go();
  }
  // Later pulses are smaller, slower and fainter. The fourth, at the highest level, starts at 0.27
  // seconds, ends at 330 × 0.46, about 152, and has an opacity of 0.07. `reach` is a plain factor
  // here, not a distance as in the context.
  for (let pulse = 0; pulse < 2 + level; pulse++)
    at(0.09 * pulse, () =>
      vfx.ring(x, y, 20, 330 * reach * (1 - 0.18 * pulse), 0.3 + 0.04 * pulse, kit.mid, 0.16 - 0.03 * pulse),
    );
  // The motes wait at least 0.14 seconds, so they follow the first streaks instead of mixing with
  // them.
  for (let left = vfx.count(DRAMA[level].motes); left > 0; left--)
    at(between(0.14, 0.39), () =>
      vfx
        .sprite('circle_05', x, y, between(12, 82))
        .away(anyAngle(), withinDisc(520 * reach))
        .life(between(1, 1.6))
        .size(12, 6)
        .tint(kit.hot, kit.mid)
        .alpha(0.85)
        .rise(between(18, 50))
        .drag(0.4)
        .go(),
    );
  // Level 0 has no star, level 1 has one, and level 2 adds a larger one that spins the other way.
  for (let star = 0; star < level && !calm; star++)
    vfx
      .sprite(star === 0 ? 'star_04' : 'spark_02', x, y, 70)
      .life(0.35)
      .size(150 * reach, (340 + 60 * star) * reach)
      .tint(star === 0 ? kit.hot : kit.mid, kit.mid)
      .alpha(0.8)
      .spin(star === 0 ? 2.2 : -2.2)
      .go();
}

export function glow({ vfx, x, y, kit }: CastContext, { color = MID, strength = 0.9 } = {}): void {
  vfx.supers.pop(x, y, kit[color], strength);
}

export function shock(
  { vfx, x, y, reach, kit, at }: CastContext,
  { pulses = 3, color = MID, gap = 0.12, reachShare = 1.25 } = {},
): void {
  // The cap comes before the share, so the widest ring can pass it: 190 × 1.25 = 237.5.
  const widest = Math.min(reach, WIDEST_FLASH) * reachShare;
  at(0, () =>
    vfx
      .sprite('circle_01', x, y, 2)
      .flat()
      .life(0.45)
      .size(20, (2.1 * widest) / vfx.sizeFactor)
      .tint(kit[color])
      .alpha(0.55)
      .go(),
  );
  // Each ring is 15 percent of the widest smaller and 0.2 fainter than the one before. The fifth
  // still has an opacity of 0.1, and a sixth would fall below zero, so keep `pulses` to five.
  for (let pulse = 0; pulse < pulses; pulse++)
    at(pulse * gap, () =>
      vfx.ring(x, y, 8, widest * (1 - 0.15 * pulse), 0.55, kit[color], 0.9 - 0.2 * pulse),
    );
}

export function pillars(
  context: CastContext,
  {
    count = 9,
    ringShare = 0.9,
    height = 240,
    radius = 26,
    color = MID,
    turn = 0,
    stagger = 0.028,
    life = 0.7,
    sprite = 'flame_05' as SpriteName,
  } = {},
): void {
  const { vfx, x, y, reach, at } = context;
  // The cap is applied before the circle is divided, so fewer pillars still stand evenly. With a
  // `countFactor` below 0.6 the usual nine become six.
  const drawn = Math.min(count, vfx.countFactor < 0.6 ? MOST_PILLARS.low : MOST_PILLARS.otherwise);
  for (let index = 0; index < drawn; index++) {
    // The shift of up to 0.2 radians is less than the gap of 0.26 between 24 pillars, so they keep
    // their order and rise one after another round the circle.
    const angle = (index / drawn) * TAU + between(0, 0.2) + turn;
    const footX = x + Math.cos(angle) * ringShare * reach;
    const footY = y + Math.sin(angle) * ringShare * reach;
    // Each pillar gets a copy of the context with its own foot, because the shared one still holds
    // the middle.
    at(stagger * index, () =>
      raisePillar({ ...context, x: footX, y: footY }, { height, radius, life, color, sprite }),
    );
  }
}

function raisePillar({ vfx, x, y, kit }: CastContext, { height, radius, life, color, sprite }: Pillar): void {
  const burns = kit.id === 'fire' || kit.id === 'magma';
  // The height varies by 15 percent either way, so 240 becomes 204 to 276. The flame tongue below
  // goes by the unvaried height.
  vfx.pillar(x, y, height * between(0.85, 1.15), radius, life, kit[color]);
  if (burns)
    vfx
      .sprite('fire_tongue', x, y, 0.2 * height)
      .life(0.9 * life)
      .size(0.22 * height, 0.38 * height)
      .tint(WHITE, kit.mid)
      .turn(plusMinus(0.1))
      .rise(0.2 * height)
      .go();
  vfx
    .sprite('flare_01', x, y, 30)
    .life(0.3)
    .size(3.4 * radius, 1.2 * radius)
    .tint(kit.hot, kit[color])
    .go();
  // Two flames for every pillar, whatever the detail: the number of pillars has already been
  // limited.
  for (let left = 2; left > 0; left--)
    vfx
      .sprite(sprite, x, y, 20)
      .jitter(6)
      .life(0.5)
      .size(1.3 * radius, 0.5 * radius)
      .tint(kit.hot, kit.dark)
      .alpha(0.9)
      .rise(between(220, 360))
      .stretch(1.8)
      .drag(1.2)
      .go();
}

/** Streaks that race over the ground. */
export function rays(
  context: CastContext,
  {
    count = 12,
    length = 1.1 * context.reach,
    width = 14,
    color = HOT,
    endColor = MID,
    aims = [] as readonly number[],
    start = 0.12 * context.reach,
    sprite = 'trace_04' as SpriteName,
    life = 0.45,
    shines = true,
  } = {},
): void {
  const { vfx, x, y, kit } = context;
  // The length is kept in sprite units because `stretch` below divides it by the starting width.
  // For a length of 220 and a factor of 1 that is 121 / 22.4, a stretch of about 5.4.
  const streakLength = (0.55 * length) / vfx.sizeFactor;
  // Given `aims`, there is one streak for each and `count` no longer matters.
  for (const angle of headings(context, count, aims, 0.12))
    vfx
      .sprite(sprite, x, y, 2)
      .flat()
      .solid(!shines)
      .away(angle, start + 0.2 * length)
      .life(life)
      .size(1.6 * width, 0.8 * width)
      .tint(kit[color], kit[endColor])
      .alpha(0.95)
      .toward(angle, 1.7 * length)
      .point(angle)
      .stretch(streakLength / (1.6 * width))
      .drag(2.4)
      .go();
}

export function runes(
  { vfx, x, y, reach, kit }: CastContext,
  { reachShare = 1.2, sprite = 'magic_01' as SpriteName, life = 1, spin = 2.2 } = {},
): void {
  const size = reachShare * reach;
  vfx
    .sprite(sprite, x, y, 3)
    .flat()
    .life(life)
    .size(0.8 * size, 1.1 * size)
    .tint(kit.mid, kit.accent)
    .alpha(0.9)
    .tumble()
    .spin(spin)
    .go();
  // The light turns against the rune at 0.7 of its speed and goes out first, after 0.8 of its
  // life.
  vfx
    .sprite('light_03', x, y, 3.5)
    .flat()
    .life(0.8 * life)
    .size(0.6 * size, 1.3 * size)
    .tint(kit.hot, kit.mid)
    .alpha(0.5)
    .spin(-0.7 * spin)
    .go();
}

export function hex({ vfx, x, y, reach, kit }: CastContext, { reachShare = 1.5 } = {}): void {
  const size = reachShare * reach;
  vfx
    .sprite('window_04', x, y, 2)
    .flat()
    .life(1.4)
    .size(0.6 * size, 1.05 * size)
    .tint(kit.hot, kit.mid)
    .alpha(0.85)
    .turn(0.3)
    .go();
  // A second, fainter window lies just above the first, half a radian further round, so the edges
  // cross. It is smaller and goes 0.3 seconds earlier.
  vfx
    .sprite('window_04', x, y, 2.5)
    .flat()
    .life(1.1)
    .size(0.5 * size, 0.95 * size)
    .tint(kit.mid)
    .alpha(0.5)
    .turn(0.8)
    .go();
}

export function dome({ vfx, x, y, reach, kit }: CastContext, { reachShare = 0.9, color = MID } = {}): void {
  const size = reachShare * reach;
  vfx
    .sprite('circle_01', x, y, 36)
    .life(0.5)
    .size(size, 1.4 * size)
    .tint(kit.hot, kit[color])
    .alpha(0.55)
    .go();
  // The ring starts at half the size and ends slightly beyond it: a reach of 200 gives a size of
  // 180 and a ring from 90 to 189.
  vfx.ring(x, y, 0.5 * size, 1.05 * size, 0.5, kit[color], 0.9);
}

export function lance(
  { vfx, x, y, aim, kit }: CastContext,
  { length = 600, width = 30, color = MID } = {},
): void {
  // A sprite stretches both ways from its middle, so it is set half a length ahead to begin at the
  // caster. The stretch is the length over the starting width: 600 / 90, about 6.7, at a factor of
  // 1.
  vfx
    .sprite('trace_01', x, y, 30)
    .flat()
    .away(aim, length / 2)
    .life(0.5)
    .size(3 * width, width)
    .tint(kit.hot, kit[color])
    .point(aim)
    .stretch(length / (3 * width * vfx.sizeFactor))
    .go();
  const count = vfx.count(10);
  // The beads run from the caster towards the tip, and those further out live longer, 0.4 to 0.58
  // seconds for ten, so the beam dies away outward.
  for (let index = 0; index < count; index++)
    vfx
      .sprite('circle_05', x, y, 28)
      .away(aim, (index / count) * length)
      .life(0.4 + 0.02 * index)
      .size(1.4 * width, 0.3 * width)
      .tint(kit.hot, kit[color])
      .alpha(0.7)
      .go();
}

/** A doorway of darkness that draws light in. */
export function rift(context: CastContext, { seconds = 1.1, reach = context.reach, spin = 2.5 } = {}): void {
  const { vfx, x, y, kit } = context;
  const size = reach / vfx.sizeFactor;
  vfx
    .sprite('circle_05', x, y, 1.4)
    .flat()
    .life(seconds)
    .size(1.4 * size, 2 * size)
    .tint(kit.mid, kit.dark)
    .alpha(0.55)
    .go();
  // The hole is solid and has a fixed near-black color instead of one from the kit, so it stays
  // dark for every element. It lies above the glow and below the vortex and rim.
  vfx
    .sprite('circle_05', x, y, 2)
    .flat()
    .solid()
    .life(seconds)
    .size(size, 2.4 * size)
    .tint(0x050008)
    .alpha(0.95, 0.3)
    .go();
  vfx
    .sprite('sha_vortex', x, y, 2.5)
    .flat()
    .life(seconds)
    .size(0.8 * size, 1.8 * size)
    .spin(2 * spin)
    .go();
  vfx
    .sprite('circle_03', x, y, 3)
    .flat()
    .life(seconds)
    .size(0.7 * size, 2.1 * size)
    .tint(kit.accent, kit.mid)
    .spin(spin)
    .go();
  vfx
    .sprite('flare_01', x, y, 40)
    .life(0.5)
    .size(0.3 * size, 1.6 * size)
    .tint(kit.hot, kit.accent)
    .go();
  // The reach is passed on separately because the option may differ from the one in the context.
  drawLightIn(context, reach, seconds);
}

function drawLightIn(context: CastContext, reach: number, seconds: number): void {
  const { vfx, x, y, kit, at } = context;
  for (let left = vfx.count(16); left > 0; left--) {
    const angle = anyAngle();
    // Starts are spread over the first 0.8 of the rift's life, so the last streaks may outlive it
    // a little: at 1.1 seconds they can start at 0.88 and last until 1.48.
    at(between(0, 0.8 * seconds), () => {
      // The negative push sends the streak back along its own heading. In 0.6 seconds it covers at
      // most 1.08 of the reach, and it began at 1.2, so it goes out just before the middle.
      vfx
        .sprite('trace_04', x, y, 18)
        .away(angle, 1.2 * reach)
        .life(0.6)
        .size(14, 2)
        .tint(kit.hot, kit.accent)
        .toward(angle, -1.8 * reach)
        .stretch(6)
        .drag(0.4)
        .go();
      // The twirl starts 2 radians round from the streak and is pushed 2.2 radians off its own
      // heading, more than a right angle, so it curls inward while passing the middle sideways.
      vfx
        .sprite('twirl_01', x, y, 10)
        .away(angle + 2, context.reach)
        .life(0.45)
        .size(0.25 * reach, 0.1 * reach)
        .tint(kit.hot, kit.accent)
        .toward(angle + 4.2, 2.4 * context.reach)
        .drag(1.4)
        .tumble(6)
        .go();
    });
  }
}
