// Small bursts of particles that several layers of the interface use.
import { Color } from 'three';
import type { DuelEventOf, Point } from '../../../../game/sim';
import type { SpriteName, VfxSystem } from '../../effects';
import { between, plusMinus, random } from '../../effects/chance';

/**
 * Twelve full hues, 30 degrees apart. They are built once at load, so a burst creates no colours
 * of its own.
 */
const HUES = Array.from({ length: 12 }, (_, hue) => new Color().setHSL(hue / 12, 1, 0.6));
/**
 * Distances in arena units: `stem` runs ahead along the attack's angle, `wall` runs sideways at
 * `wallAt` ahead.
 */
const THORNS = {
  wood: 0x6b4a2b,
  leaf: 0x7dbb4a,
  wallAt: 150,
  stem: [45, 100, 155, 210],
  wall: [-92, -46, 0, 46, 92],
} as const;

export function sparks(
  vfx: VfxSystem,
  { x, y }: Point,
  count: number,
  colour: number,
  speed: number,
  sprite: SpriteName = 'spark_05',
): void {
  // `vfx.count` turns the wished number into the one to draw, and it is asked once for each burst.
  for (let left = vfx.count(count); left > 0; left--)
    vfx
      .sprite(sprite, x, y, 26)
      .outward(speed * between(0.4, 1.2))
      .rise(between(80, 280), 520)
      .life(0.45)
      .size(14, 3)
      .tint(colour)
      .tumble()
      .go();
}

export function rainbow(vfx: VfxSystem, { x, y }: Point, count: number, speed: number): void {
  for (let left = vfx.count(count); left > 0; left--) {
    // Each star draws its own hue, so one burst mixes colours and may repeat some.
    const hue = HUES[Math.floor(random() * HUES.length)];
    vfx
      .sprite('star_04', x, y, 28)
      .outward(speed)
      .rise(between(60, 180))
      .life(0.5)
      .size(16, 3)
      .tint(hue)
      .tumble()
      .drag(2)
      .go();
  }
}

interface Flare {
  height: number;
  life: number;
  /** Its size at first and at last. */
  from: number;
  to: number;
  colour: number;
  /**
   * Left out, it falls back to `colour`, and the flare keeps one colour for its whole life.
   */
  endColour?: number;
}

export function flare(
  vfx: VfxSystem,
  { x, y }: Point,
  { height, life, from, to, colour, endColour = colour }: Flare,
): void {
  vfx.sprite('flare_01', x, y, height).life(life).size(from, to).tint(colour, endColour).alpha(0.9).go();
}

/** The attacks whose launch has a picture of its own. */
export function launchFlourish(
  vfx: VfxSystem,
  { k, n, a: angle, x, y }: DuelEventOf<'fire'>,
  colour: number,
): void {
  // Only the third blow of a combo gets a ring, centred 44 ahead of the launch: at angle 0 that is
  // x + 44 and the same y.
  if (k === 'combo' && n === 3) {
    vfx.ring(x + 44 * Math.cos(angle), y + 44 * Math.sin(angle), 16, 58, 0.22, colour, 0.85);
  } else if (k === 'wave') {
    // The wave keeps this fixed blue whatever `colour` the caller passes.
    vfx.ring(x, y, 22, 72, 0.3, 0x7dd3fc, 0.85);
  } else if (k === 'thornwall') {
    thornwall(vfx, x, y, angle);
  } else if (k === 'charge') {
    // The negative distances turn the smoke around: it starts behind the fighter and streams back,
    // against the direction of the charge.
    for (let left = vfx.count(8); left > 0; left--)
      vfx
        .sprite('smoke_05', x, y, 6)
        .away(angle, -18)
        .jitter(10)
        .toward(angle, -110)
        .drift(45)
        .rise(between(30, 80))
        .life(0.5)
        .size(30, 60)
        .tint(vfx.ground.raised, vfx.ground.settled)
        .alpha(0.5)
        .solid()
        .tumble()
        .go();
  } else if (k === 'shotgun') {
    // Each spark picks its own direction up to 0.45 radians to either side of the aim, which makes
    // the cone.
    for (let left = vfx.count(7); left > 0; left--)
      vfx
        .sprite('spark_05', x, y, 26)
        .away(angle, 34)
        .toward(angle + plusMinus(0.45), 220)
        .life(0.18)
        .size(10, 3)
        .tint(0xc8a878)
        .drag(3)
        .go();
  }
}

function thornwall(vfx: VfxSystem, x: number, y: number, angle: number): void {
  const [dx, dy] = [Math.cos(angle), Math.sin(angle)];
  const sprout = (ahead: number, aside: number) => {
    // Turns ahead and aside into arena coordinates with the unit vector of the angle and its
    // perpendicular. At angle 0, 150 ahead and 46 aside is x + 150, y + 46; at a right angle it is
    // x - 46, y + 150.
    const [rootX, rootY] = [x + dx * ahead - dy * aside, y + dy * ahead + dx * aside];
    // The first particle of a root starts wood-coloured and the others leaf-coloured; all of them
    // end as wood.
    for (let leaf = 0; leaf < vfx.count(2); leaf++)
      vfx
        .sprite('star_06', rootX, rootY, 4)
        .jitter(8)
        .rise(between(150, 240))
        .drift(12)
        .life(0.5)
        .size(14, 6)
        .tint(leaf === 0 ? THORNS.wood : THORNS.leaf, THORNS.wood)
        .tumble()
        .go();
    vfx.dust(rootX, rootY, vfx.count(2), 0, 0, 40);
  };
  // Four roots along the stem and five across it make nine sprouts. The stem runs on to 210, past
  // the wall at 150.
  for (const ahead of THORNS.stem) sprout(ahead, 0);
  for (const aside of THORNS.wall) sprout(THORNS.wallAt, aside);
  vfx.ring(x + dx * THORNS.wallAt, y + dy * THORNS.wallAt, 30, 120, 0.35, THORNS.leaf, 0.7);
}
