// The two ends of every attack: the muzzle flash and the hit. Each element's hit has matter of its own.
import { own } from '../../../../game/core/own';
import type { Point } from '../../../../game/sim';
import { anyAngle, between, plusMinus } from '../chance';
import { edgeOfBody, outOfBody } from '../drawn-body';
import type { EffectTools } from '../effect-tools';
import { blowDecal, clearColor, type ElementKit, flatColor, typeKit } from '../kits';
import type { SpriteName } from '../particles/sprites';

export interface Hit {
  x: number;
  y: number;
  type: string;
  big: boolean;
  damage: number;
}

type Matter = (vfx: EffectTools, hit: Hit, kit: ElementKit, count: number, scale: number) => void;

/**
 * A hit is one shape, a star in the element's colour with a white-hot core, and its light on the ground. The star shows low
 * behind the edge of the body that was struck, so that its face stays in sight. All else is small and soon gone.
 */
const CORE = { life: 0.09, size: 30, grown: 1.2, color: flatColor(0xffffff) } as const;
const FLASH = { life: 0.09, size: 58, grown: 1.2, color: undefined } as const;
const FLASH_HEIGHT = 12;
/** From the edge of the body to the middle of the star. */
const CLEAR_OF_THE_BODY = 16;
const SPARKS = { count: 3, inner: 24, width: 9, length: 2.4, life: 0.11, speed: 300 } as const;
/** Pieces leave the body within this angle to either side. */
const OFF_THE_BODY = 1;
const LIGHT_ON_GROUND = { life: 0.2, size: 150, alpha: 0.55 } as const;
/** Whoever is seen within so many of its own widths of a blow was struck by it. */
const STRUCK_WITHIN = 1.8;
const LEAVES_A_MARK_FROM = 20;
const MARK_LASTS = 1.6;
/** Of a mouth: a fighter leans back and lifts its head. */
const MUZZLE_HEIGHT = 80;
const MUZZLES: Readonly<Record<string, SpriteName>> = {
  fire: 'muzzle_04',
  storm: 'spark_01',
  ice: 'star_06',
};

const edge: Point = { x: 0, y: 0 };
/** The side of the body on which the present blow struck. */
let side: number | undefined;

const HIT_MATTER: Readonly<Record<string, Matter>> = {
  fire(vfx, { x, y, big }, { mid, accent, smoke }, count, scale) {
    for (let left = count; left > 0; left--)
      vfx
        .sprite('trace_04', x, y, 28)
        .solid()
        .life(0.32)
        .size(14 * scale, 3)
        .stretch(1.8)
        .tint(accent, mid)
        .alpha(1, 1)
        .toward(away(), between(110, 260))
        .rise(between(130, 260), 700)
        .go();
    // Over snow soot looks like dirt on whatever stands behind it.
    if (big && vfx.ground.chars)
      vfx
        .sprite('smoke_05', x, y, 30)
        .solid()
        .life(0.5)
        .size(26, 50)
        .tint(smoke)
        .alpha(0.22)
        .rise(40)
        .tumble()
        .spin(0.6)
        .go();
  },
  water(vfx, { x, y }, { hot, mid }, count, scale) {
    for (let left = count + 3; left > 0; left--)
      vfx
        .sprite('trace_04', x, y, 30)
        .solid()
        .life(0.34)
        .size(15 * scale, 2)
        .stretch(1.7)
        .tint(hot, mid)
        .alpha(1, 1)
        .toward(away(), between(90, 250))
        .rise(between(160, 320), 800)
        .go();
  },
  nature(vfx, { x, y }, { mid, dark }, count) {
    for (let left = count; left > 0; left--)
      vfx
        .sprite('slash_01', x, y, 30)
        .solid()
        .life(0.42)
        .size(20, 14)
        .tint(mid, dark)
        .toward(away(), between(70, 220))
        .rise(between(120, 240), 320)
        .tumble(6)
        .drag(1.6)
        .go();
  },
  storm(vfx, { x, y }, { mid }, _count, scale) {
    const angle = away();
    const reach = between(45, 75) * scale;
    vfx.boltsAdd
      .span(x, y, FLASH_HEIGHT, x + Math.cos(angle) * reach, y + Math.sin(angle) * reach, between(5, 20))
      .bolt(4.5, 10, mid, 0.13);
  },
  earth(vfx, { x, y }, { mid, dark }, count, scale) {
    for (let left = count; left > 0; left--)
      vfx
        .sprite('dirt_01', x, y, 24)
        .solid()
        .life(0.4)
        .size(between(15, 23), 11)
        .tint(mid, dark)
        .toward(away(), between(90, 290))
        .rise(between(160, 320), 900)
        .tumble(5)
        .go();
    vfx
      .sprite('smoke_05', x, y, 14)
      .solid()
      .life(0.5)
      .size(28, 58 * scale)
      .tint(vfx.ground.raised, vfx.ground.settled)
      .alpha(0.4)
      .tumble()
      .go();
  },
  shadow(vfx, { x, y }, { mid, dark }, _count, scale) {
    vfx
      .sprite('smoke_08', x, y, 30)
      .solid()
      .life(0.32)
      .size(34 * scale, 12)
      .tint(mid, dark)
      .alpha(0.6)
      .toward(away(), 60)
      .rise(40)
      .tumble()
      .go();
    vfx
      .sprite('twirl_02', x, y, 34)
      .life(0.26)
      .size(52 * scale, 26 * scale)
      .tint(mid)
      .tumble()
      .spin(9)
      .go();
  },
  ice(vfx, { x, y }, _kit, count) {
    for (let left = count; left > 0; left--)
      vfx
        .sprite('star_06', x, y, 30)
        .solid()
        .life(0.34)
        .size(24, 4)
        .tint(clearColor(0x1f86ff))
        .alpha(1, 1)
        .toward(away(), between(120, 350))
        .rise(between(100, 240), 560)
        .stretch(1.3)
        .drag(2)
        .go();
  },
};

export function hit(vfx: EffectTools, blow: Hit): void {
  const { type, big } = blow;
  const kit = typeKit(type);
  const { mid } = kit;
  const pieces = vfx.count(big ? 5 : 3);
  const scale = big ? 1.4 : 1;
  vfx.setPriority(true);
  vfx
    .sprite('circle_05', blow.x, blow.y, 1.5)
    .flat()
    .life(LIGHT_ON_GROUND.life)
    .size(LIGHT_ON_GROUND.size * scale)
    .tint(mid)
    .alpha(LIGHT_ON_GROUND.alpha)
    .go();
  const { x, y } = besideTheStruck(vfx, blow);
  hitFlash(vfx, x, y, kit, scale);
  vfx.setPriority(false);
  vfx.litter = true;
  own(HIT_MATTER, type)?.(vfx, { ...blow, x, y }, kit, Math.max(2, pieces), scale);
  vfx.litter = false;
  if (blow.damage >= LEAVES_A_MARK_FROM) vfx.decal(blowDecal(kit), blow.x, blow.y, 24, MARK_LASTS);
}

/** The edge of the body that was struck; the same place where nobody stands. The answer is reused by the next call. */
function besideTheStruck({ state }: EffectTools, blow: Hit): Readonly<Point> {
  let nearest = STRUCK_WITHIN;
  edge.x = blow.x;
  edge.y = blow.y;
  side = undefined;
  for (const fighter of state?.fighters ?? []) {
    const distance = outOfBody(fighter, blow, FLASH_HEIGHT);
    if (distance >= nearest) continue;
    nearest = distance;
    side = edgeOfBody(fighter, blow, FLASH_HEIGHT, edge);
  }
  return edge;
}

/** Off the body that was struck, and so never over its face. */
function away(): number {
  return side === undefined ? anyAngle() : side + plusMinus(OFF_THE_BODY);
}

/** No budget drops it: a hit must always be seen. */
function hitFlash(vfx: EffectTools, x: number, y: number, { mid, accent }: ElementKit, scale: number): void {
  for (let spark = 0; spark < SPARKS.count; spark++) {
    const heading = away();
    vfx
      .sprite('trace_06', x, y, FLASH_HEIGHT)
      .solid()
      .away(heading, SPARKS.inner * scale)
      .life(SPARKS.life)
      .size(SPARKS.width * scale, 0.3 * SPARKS.width * scale)
      .stretch(SPARKS.length)
      .tint(accent, mid)
      .toward(heading, between(0.6, 1) * SPARKS.speed * scale)
      .drag(4)
      .go();
  }
  for (const { life, size, grown, color } of [FLASH, CORE])
    vfx
      .sprite('hit_burst', x, y, FLASH_HEIGHT)
      .away(side ?? 0, side === undefined ? 0 : CLEAR_OF_THE_BODY * scale)
      .life(life * scale)
      .size(size * scale, grown * size * scale)
      .tint(color ?? mid)
      .tumble()
      .go();
}

export function muzzle(vfx: EffectTools, x: number, y: number, angle: number, type: string): void {
  const { hot, mid } = typeKit(type);
  const flash = own(MUZZLES, type) ?? 'muzzle_02';
  // This one mask points right; the others point up.
  const upright = flash === 'muzzle_02' ? Math.PI / 2 : 0;
  vfx.setPriority(true);
  vfx
    .sprite(flash, x, y, MUZZLE_HEIGHT)
    .life(0.08)
    .size(50, 20)
    .tint(hot, mid)
    .point(angle)
    .turn(upright)
    .go();
  for (let left = vfx.count(3); left > 0; left--)
    vfx
      .sprite('trace_06', x, y, MUZZLE_HEIGHT)
      .solid()
      .life(0.18)
      .size(30, 12)
      .tint(mid)
      .toward(angle + plusMinus(0.3), 300)
      .stretch(1.1)
      .drag(4)
      .go();
  vfx.setPriority(false);
}
