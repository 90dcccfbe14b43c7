// The big moments that are the same for every species: a knock-out, a celebration, the breath before a super.
import { typeColor } from '../../../kit3d/element-colors';
import { colorMix } from '../../../kit3d/geometry/colors';
import { countAcc } from '../../../kit3d/rates';
import { anyAngle, between } from '../chance';
import type { EffectTools } from '../effect-tools';
import { blowDecal, kitSprites, type Tone, typeKit, WHITE } from '../kits';

/**
 * firstFrame is the upper bound, in seconds, of the test that starts the closing ring.
 */
const WINDUP = { sparksPerSecond: 60, firstFrame: 0.02 } as const;

/**
 * Layers a flash, two rings, a lasting mark and flat and upright shapes at one point, then sparks
 * and smoke. Nearly every extent is a multiple of size, so one number fits the burst to the
 * fighter.
 */
export function death(vfx: EffectTools, x: number, y: number, type: string, size: number): void {
  const kit = typeKit(type);
  const { burst, ring } = kitSprites(kit.id);
  const color = typeColor(type);
  const light = colorMix(color, WHITE, 0.7);
  vfx
    .sprite('flare_01', x, y, 0.4 * size)
    .life(0.35)
    .size(1.2 * size, 3 * size)
    .tint(light, color)
    .go();
  // The coloured ring runs ahead of the pale one: at size 100 it reaches 230 in 0.5 seconds, the
  // other 140 in 0.35.
  vfx.ring(x, y, 12, 2.3 * size, 0.5, color, 0.9);
  vfx.ring(x, y, 6, 1.4 * size, 0.35, light, 0.8);
  vfx.decal(blowDecal(kit), x, y, 0.95 * size, 6);
  vfx
    .sprite('circle_03', x, y, 1.5)
    .flat()
    .life(0.7)
    .size(0.5 * size, 4.2 * size)
    .tint(color)
    .alpha(0.9)
    .go();
  vfx
    .sprite(burst, x, y, 0.5 * size)
    .life(0.5)
    .size(1.5 * size, 4.4 * size)
    .tint(WHITE, color)
    .tumble()
    .spin(1.2)
    .go();
  vfx
    .sprite(ring, x, y, 2)
    .flat()
    .life(0.9)
    .size(1.2 * size, 4.8 * size)
    .tint(WHITE, color)
    .alpha(0.8)
    .go();
  sparksAndSmoke(vfx, x, y, size, light, color);
}

function sparksAndSmoke(
  vfx: EffectTools,
  x: number,
  y: number,
  size: number,
  light: Tone,
  color: Tone,
): void {
  for (let spark = 0; spark < vfx.count(30); spark++) {
    // Odd sparks are stretched traces and even ones stars, which keeps the mix even at whatever
    // count the quality allows.
    const streak = spark % 2 === 1;
    vfx
      .sprite(streak ? 'trace_04' : 'star_04', x, y, 0.4 * size)
      .life(between(0.5, 1.1))
      .size(between(14, 26), 3)
      .tint(light, color)
      .outward(between(120, 560))
      .rise(between(120, 540), 520)
      .stretch(streak ? 5 : 0)
      .drag(2.2)
      .tumble(5)
      .go();
  }
  // Counting down asks for the quality-scaled count once, where the spark loop asks before each
  // pass.
  for (let left = vfx.count(7); left > 0; left--)
    vfx
      .sprite('smoke_08', x, y, 0.2 * size)
      .solid()
      .life(0.9)
      .size(0.7 * size, 1.6 * size)
      .tint(vfx.ground.raised, vfx.ground.settled)
      .alpha(0.7)
      .outward(80)
      .rise(between(40, 100))
      .drag(1.6)
      .tumble(0.5)
      .go();
}

export function superBurst(
  vfx: EffectTools,
  x: number,
  y: number,
  type: string,
  size: 'usual' | 'large' = 'usual',
): void {
  const color = typeColor(type);
  const light = colorMix(color, WHITE, 0.65);
  const isLarge = size === 'large';
  // The rings, scorch and flare scale with this. The outer ring ends at 230 for the usual size and
  // 322 for the large one; spark count and speeds stay the same.
  const reach = isLarge ? 280 : 200;
  vfx.ring(x, y, 10, 1.15 * reach, 0.7, color, 1);
  vfx.ring(x, y, 6, 0.8 * reach, 0.5, light, 0.9);
  vfx.pillar(x, y, 380, isLarge ? 40 : 30, 0.6, color);
  vfx.scorch(x, y, 0.7 * reach, 9);
  vfx
    .sprite('flare_01', x, y, 50)
    .life(0.45)
    .size(0.6 * reach, 2.1 * reach)
    .tint(light, color)
    .go();
  // Every third spark, from the first on, is a star.
  for (let spark = 0; spark < vfx.count(50); spark++)
    vfx
      .sprite(spark % 3 === 0 ? 'star_04' : 'spark_05', x, y, 20)
      .life(between(0.6, 1.4))
      .size(between(24, 54), 4)
      .tint(light, color)
      .outward(between(200, 840))
      .rise(between(80, 540), 380)
      .drag(1.8)
      .tumble(4)
      .go();
}

/**
 * Call each frame of the windup. Sparks start 90 units out and fly inward: 260 a second for 0.3
 * seconds is at most 78 units, so they die just short of the centre.
 */
export function windup(
  vfx: EffectTools,
  x: number,
  y: number,
  type: string,
  elapsed: number,
  dt: number,
): void {
  // Written as a negation so that NaN is turned away along with zero and negative steps.
  if (!(dt > 0)) return;
  const color = typeColor(type);
  // The carry passes from frame to frame, so the rate holds when a frame owes less than a whole
  // spark. It lives on vfx, so all windups drawn through the same one share it.
  const due = countAcc(vfx.windupCarry, WINDUP.sparksPerSecond, dt);
  vfx.windupCarry = due.acc;
  for (let left = due.n; left > 0; left--) {
    const angle = anyAngle();
    vfx
      .sprite('spark_05', x, y, 30)
      .away(angle, 90)
      .life(0.3)
      .size(16, 4)
      .tint(color)
      .toward(angle, -260)
      .rise(40)
      .drag(0.5)
      .go();
  }
  // Meant to hold for one frame. At dt 0.016 the limit is 0.008, so elapsed 0 passes and the next
  // frame's 0.016 does not. A first call whose elapsed already includes dt gets no ring. The ring
  // shrinks, from 130 to 20.
  if (elapsed < Math.min(WINDUP.firstFrame, 0.5 * dt)) vfx.ring(x, y, 130, 20, 0.35, color, 0.9);
}
