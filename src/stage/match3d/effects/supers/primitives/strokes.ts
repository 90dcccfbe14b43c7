// Primitives with a direction: sprays, waves, the path of a dash, wings and blades.
import { lerp, TAU } from '../../../../../game/core/numbers';
import { between, plusMinus } from '../../chance';
import { ACROSS, SIDES } from '../../directions';
import type { ColorRole } from '../../kit-tables';
import { kitSprites, WHITE } from '../../kits';
import type { SpriteName } from '../../particles/sprites';
import { ACCENT, type CastContext, DARK, HOT, MID } from '../types';

/** The mantis blade for each side of a heading. */
export const SCYTHES = { [-1]: 'nat_scythe_right', 1: 'nat_scythe_left' } as const;

/**
 * Throws sprites along the aim, at most `spread` radians to either side. `shines` is passed on
 * inverted to `solid`, and `life` is a factor on a random 0.4 to 0.8 seconds rather than a length
 * of time.
 */
export function spray(
  { vfx, x, y, aim, kit }: CastContext,
  {
    count = 30,
    spread = 0.55,
    color = HOT,
    endColor = MID,
    shines = true,
    speed = [380, 760] as readonly [number, number],
    lift = 50,
    life = 1,
    size = 30,
    endSize = 100,
    alpha = 0.8,
    sprite = 'smoke_05' as SpriteName,
    drag = 1.6,
  } = {},
): void {
  // Life, size, heading and speed are drawn anew for each sprite, which keeps the spray from
  // moving as one block.
  for (let left = vfx.count(count); left > 0; left--)
    vfx
      .sprite(sprite, x, y, 30)
      .solid(!shines)
      .away(aim, 30)
      .life(between(0.4, 0.8) * life)
      .size(size * between(0.7, 1), endSize * between(0.6, 0.9))
      .tint(kit[color], kit[endColor])
      .alpha(alpha)
      .toward(aim + plusMinus(spread), between(...speed))
      .rise(between(0, lift))
      .drag(drag)
      .tumble(3)
      .go();
}

/** A wave that breaks along the aim. */
export function crest(context: CastContext, { count = 16, width = 220, speed = 420 } = {}): void {
  const { vfx, x, y, aim, kit, at } = context;
  // Counted once, so that both rows of the wave have the same number of columns and line up.
  const columns = vfx.count(count);
  breaker(context, columns, width, speed);
  at(0.12, () => breaker(context, columns, width, speed));
  // The curls start at 0.8 of the speed and the breakers at 1.1, so at the default 420 they set
  // off at 336 against 462.
  for (const delay of [0, 0.1, 0.2])
    at(delay, () =>
      vfx
        .sprite('water_curl', x, y, 0.1 * width)
        .solid()
        .away(aim, 40)
        .life(0.75)
        .size(0.5 * width, 1.1 * width)
        .tint(WHITE, kit.hot)
        .toward(aim, 0.8 * speed)
        .point(aim)
        .drag(1.1)
        .go(),
    );
}

function breaker({ vfx, x, y, aim, kit }: CastContext, columns: number, width: number, speed: number): void {
  for (let column = 0; column < columns; column++) {
    // A single column stands in the middle, since the formula would divide by zero. Sixteen
    // columns over a width of 220 run from -110 to 110, about 14.7 apart.
    const across = columns === 1 ? 0 : (column / (columns - 1) - 0.5) * width;
    vfx
      .sprite('trace_04', x, y, 30)
      .away(aim, 44)
      .away(aim + ACROSS, across)
      .life(0.45)
      .size(14, 6)
      .tint(kit.hot, kit.mid)
      .toward(aim, 1.1 * speed)
      .rise(between(180, 330), 500)
      .stretch(3)
      .drag(2)
      .go();
  }
}

/** From where the caster wound up to where it is now, whatever the step's anchor. */
export function trail(
  context: CastContext,
  { width = 40, count = 12, color = MID, life = 0.55, twin = false } = {},
): void {
  const { vfx, fromX, fromY, centreX, centreY, kit } = context;
  // The heading comes from the path covered and not from the aim. If both points are the same,
  // atan2 gives 0.
  const heading = Math.atan2(centreY - fromY, centreX - fromX);
  layPath(context, heading, width, color, life);
  const drawn = vfx.count(count);
  // The loop includes both ends, so a drawn count of 12 lays 13 points, from the start (share 0)
  // to the present place (share 1).
  for (let index = 0; index <= drawn; index++) {
    const share = index / drawn;
    // The two strands of a twin trail swing to opposite sides by the same amount. Nine radians are
    // almost one and a half waves, so they meet at the start and again at about 0.35 and 0.7 of
    // the path. At a width of 40 they part by up to 36 each.
    const weave = twin ? Math.sin(9 * share) * 0.9 * width : 0;
    // Sparks and bursts leave out the side and so follow the first strand. Without `twin` the
    // weave is 0 and everything lies on the straight path.
    const onStrand = (sprite: SpriteName, z: number, side = 1) =>
      vfx
        .sprite(sprite, lerp(fromX, centreX, share), lerp(fromY, centreY, share), z)
        .away(heading + ACROSS, side * weave);
    // Points nearer the present place live longer, from 0.35 up to 0.6 seconds, so the trail fades
    // from its old end.
    for (const side of twin ? SIDES : [1])
      onStrand('circle_05', 28, side)
        .life(0.35 + 0.25 * share)
        .size(1.3 * width, 0.3 * width)
        .tint(kit.hot, kit[color])
        .alpha(0.65)
        .go();
    if (index % 2 === 0)
      onStrand('spark_05', 20)
        .life(0.5)
        .size(11, 3)
        .tint(kit.hot, kit[color])
        .drift(40)
        .rise(between(40, 120))
        .drag(1)
        .tumble()
        .go();
    // Points 1, 4, 7 and 10 of a default trail, which leaves the very first point without a burst.
    if (index % 3 === 1)
      onStrand(kitSprites(kit.id).burst, 30)
        .life(0.4 + 0.2 * share)
        .size(0.8 * width, 1.5 * width)
        .tint(WHITE, kit[color])
        .alpha(0.85)
        .tumble(2)
        .go();
  }
}

function layPath(
  { vfx, fromX, fromY, centreX, centreY, kit }: CastContext,
  heading: number,
  width: number,
  color: ColorRole,
  life: number,
): void {
  // Divided by sizeFactor so that the length is in the same unscaled units as the sprite sizes it
  // is compared with below.
  const length = Math.hypot(centreX - fromX, centreY - fromY) / vfx.sizeFactor;
  // Both bands are centred halfway along the path and turned to its heading, so one stretched
  // sprite can reach from end to end.
  const path = (z: number) =>
    vfx
      .sprite('trace_04', (fromX + centreX) / 2, (fromY + centreY) / 2, z)
      .flat()
      .point(heading);
  // Each band divides the length by its own starting width. For a length of 300 and a width of 40
  // that is 96 * 3.125 here and 40 * 7.5 below, 300 both times. Change a width and its stretch
  // together.
  path(3)
    .life(1.3 * life)
    .size(2.4 * width, 2 * width)
    .tint(kit[color], kit.dark)
    .alpha(0.6)
    .stretch(length / (2.4 * width))
    .go();
  path(3)
    .life(life)
    .size(width, 0.8 * width)
    .tint(kit.hot, kit[color])
    .alpha(0.95)
    .stretch(length / width)
    .go();
}

/** Each wing is a fan of long feathers that opens sideways. */
export function wings(
  { vfx, x, y, aim, reach, kit }: CastContext,
  { span = 1, color = MID, feather = 'flame_05' as SpriteName } = {},
): void {
  const wingspan = span * reach;
  for (const side of SIDES) {
    for (let quill = 0; quill < 5; quill++) {
      // The headings run from 2.5 radians off the aim, well to the rear, to 1.3, slightly ahead of
      // sideways. The length grows from 0.55 to 1.07 of the wingspan at the same time, so the
      // foremost feather is the longest.
      const heading = aim + side * (2.5 - 0.3 * quill);
      const length = wingspan * (0.55 + 0.13 * quill);
      vfx
        .sprite(feather, x, y, 50)
        .away(heading, 0.45 * length)
        .life(0.7)
        .size(0.2 * length, 0.36 * length)
        .tint(kit[color])
        .toward(heading, 1.6 * length)
        .stretch(2.4)
        .drag(4)
        .go();
    }
    // Small loose feathers fly off to the same side. Only their number goes through vfx.count: the
    // five long ones that form the wing stay complete.
    for (let left = vfx.count(8); left > 0; left--)
      vfx
        .sprite(feather, x, y, 60)
        .life(0.6)
        .size(20, 6)
        .tint(kit.hot, kit[color])
        .toward(aim + side * (ACROSS + plusMinus(0.5)), between(220, 420))
        .rise(between(0, 80))
        .stretch(2)
        .drag(1.8)
        .go();
  }
}

export function quills(
  context: CastContext,
  {
    count = 14,
    length = 1.2 * context.reach,
    color = DARK,
    tip = ACCENT,
    aims = [] as readonly number[],
    sprite = 'trace_06' as SpriteName,
    width = 15,
    shines = false,
  } = {},
): void {
  const { vfx, x, y, aim, kit } = context;
  const drawn = vfx.count(count);
  for (let quill = 0; quill < drawn; quill++) {
    // Given aims are offsets from the caster's aim and are used in turn, so 14 quills over three
    // aims give 5, 5 and 4. Without aims the quills fill a whole circle that starts at angle 0,
    // whatever the aim.
    const heading =
      aims.length > 0
        ? aim + aims[quill % aims.length] + plusMinus(0.15)
        : (quill / drawn) * TAU + between(0, 0.2);
    vfx
      .sprite(sprite, x, y, 28)
      .solid(!shines)
      .life(0.5)
      .size(1.5 * width, width)
      .tint(kit[tip], kit[color])
      .toward(heading, length * between(1.6, 2.4))
      .rise(between(0, 40))
      .stretch(3)
      .drag(2.3)
      .go();
  }
}

export function petals(
  { vfx, x, y, aim, kit, at }: CastContext,
  {
    count = 30,
    color = MID,
    endColor = ACCENT,
    spread = Math.PI,
    size = 22,
    sprite = 'slash_01' as SpriteName,
  } = {},
): void {
  // Each petal waits up to 0.35 seconds, so they come loose one by one. The default spread of half
  // a turn to either side covers every direction.
  for (let left = vfx.count(count); left > 0; left--)
    at(between(0, 0.35), () => {
      // `litter` is state shared by everything that draws through this vfx. It is set inside the
      // delayed call, because by then the loop has long ended, and cleared right after `go` so
      // that it covers this sprite alone.
      vfx.litter = true;
      vfx
        .sprite(sprite, x, y, 34)
        .solid()
        .life(between(0.8, 1.3))
        .size(size, 0.8 * size)
        .tint(kit[color], kit[endColor])
        .toward(aim + plusMinus(spread), between(120, 380))
        .rise(between(40, 200), 120)
        .drag(1.5)
        .tumble(10)
        .go();
      vfx.litter = false;
    });
}

export function claw(
  { vfx, x, y, aim, reach, kit, at }: CastContext,
  { color = ACCENT, turn = -0.5 } = {},
): void {
  vfx
    .sprite('scratch_01', x, y, 44)
    .life(0.4)
    .size(1.5 * reach, 1.7 * reach)
    .tint(kit.hot, kit[color])
    .point(aim)
    .turn(turn)
    .go();
  // Turned by 0.2 where the scratch has -0.5 by default, so the two marks lie at an angle to each
  // other.
  vfx
    .sprite('slash_03', x, y, 44)
    .life(0.3)
    .size(1.8 * reach, 1.9 * reach)
    .tint(kit[color])
    .alpha(0.8)
    .point(aim)
    .turn(0.2)
    .go();
  for (const delay of [0, 0.05, 0.1])
    at(delay, () =>
      vfx
        .sprite('trace_04', x, y, 40)
        .jitter(14)
        .life(0.22)
        .size(12, 6)
        .tint(kit.hot, kit[color])
        .toward(aim, 360)
        .stretch(6)
        .drag(3)
        .go(),
    );
}

/** Two mantis blades on the ground. They swing by `swing` from `turn`, and part by `parts` of their length. */
export function scythes(
  { vfx, x, y, aim, reach }: CastContext,
  { size = 1, grows = 1.3, turn = 1.1, swing = -1.6, parts = -0.3, life = 0.55 } = {},
): void {
  const length = size * reach;
  // Everything sideways is multiplied by `side`, which makes the second blade a mirror image of
  // the first. Spin and drift are divided by the life, so a longer life slows the blades without
  // widening the swing. With the defaults a blade turns from 1.1 to -0.5 radians, and its offset
  // of 0.45 lengths shrinks by 0.3: a negative `parts` brings the blades together.
  for (const side of SIDES)
    vfx
      .sprite(SCYTHES[side], x, y, 6)
      .flat()
      .solid()
      .away(aim, 0.3 * length)
      .away(aim + side * ACROSS, 0.45 * length)
      .life(life)
      .size(length, grows * length)
      .point(aim)
      .turn(side * turn)
      .spin((side * swing) / life)
      .toward(aim + side * ACROSS, (parts * length) / life)
      .go();
}
