// What the shots of several fire species share.
import { between } from '../../../chance';
import { elementKit, type Tone } from '../../../kits';
import type { Brush } from '../../../particles/brush';
import type { ProjectileFx, Shot, ShotDraw } from '../../shot';

/**
 * The starting colour of each drip, and of the shade behind a molten body.
 */
export const MOLTEN = 0xff5a14;
const FLAME = 0xffa630;
export const CINDER = 0x2a1410;
export const ASH = 0x8c8884;
export const DARK_ASH = 0x3a3634;
/** Brighter than its tint, so that the dark rim of the mask turns yellow and not brown. */
export const WHITE_HOT = elementKit('fire').hot.clone().multiplyScalar(1.6);

/**
 * Spawns one spark without any interval check, so callers must space their calls. It shrinks to
 * 1.5 whatever the radius, and spread is halved for the jitter, so it reads as a full width.
 */
export function emberSpark(shot: Shot, spread: number, scale: number): void {
  shot
    .sprite('spark_05')
    .jitter(spread / 2)
    .life(between(0.55, 0.85))
    .size(1.2 * shot.radius * scale, 1.5)
    .tint(shot.kit.hot, shot.kit.mid)
    .drift(15)
    .rise(between(50, 120))
    .drag(0.7)
    .tumble()
    .go();
}

export function sparking(interval: number, spread: number, scale: number): ShotDraw {
  return (shot) => {
    // The scale is doubled here but not in emberSpark itself: passing 0.6 spawns sparks at 1.2,
    // which start at 14.4 for radius 10. Direct callers of emberSpark get the scale they ask for.
    if (shot.every(interval)) emberSpark(shot, spread, 2 * scale);
  };
}

/**
 * Leaves one drop just below the shot that darkens and shrinks to a third. It has no interval of
 * its own, so each caller must check one first.
 */
export function moltenDrip(shot: Shot): void {
  const { radius } = shot;
  shot
    .at('circle_05', shot.height - 4)
    .jitter(radius / 2)
    .life(0.5)
    .size(2.4 * radius, 0.8 * radius)
    .tint(MOLTEN, shot.kit.dark)
    .drift(15)
    .rise(between(10, 50), 900)
    .go();
}

/** A flame whose round end leads. */
export function flame(
  shot: Shot,
  angle: number,
  distance: number,
  heading: number,
  size: number,
  color: Tone,
): void {
  // Place and direction are separate: angle and distance say where the flame sits, heading where
  // it points. It is sent off here, while fireTongue hands back its brush so that the caller can
  // adjust it and must call go.
  shot
    .sprite('flame_05')
    .away(angle, distance)
    .size(size)
    .tint(color)
    .alpha(0.95)
    .toward(heading, 1)
    .stretch(1.9)
    .go();
}

/** A clean drop of fire whose round end leads, `turn` off the shot's heading. */
export function fireTongue(
  shot: Shot,
  size: number,
  { ahead = 0, across = 0, turn = 0, stretch = 1 } = {},
): Brush {
  return shot
    .sprite('flame_05', ahead, across)
    .solid()
    .size(size)
    .stretch(stretch)
    .tint(FLAME)
    .point(shot.heading + Math.PI + turn);
}

/**
 * The body size is radii times the shot's radius but never below least. Pulse is the share by
 * which it swells, drips the interval between drops, and splash gives the impact size.
 */
interface Molten {
  least: number;
  radii: number;
  pulse: number;
  drips: number;
  splash(shot: Shot): number;
  /** With a heart of black rock. Without its flames it would be lost on dark ground. */
  crust?: boolean;
}

export function molten({ least, radii, pulse, drips, splash, crust }: Molten): ProjectileFx {
  return {
    replace: true,
    // Uses the same minimum as the draw but leaves out the pulse, so the value does not wobble.
    // With a crust, a least of 24 and radii of 4, radius 5 gives 69.6 and radius 10 gives 116.
    body: ({ radius }) => (crust ? 2.9 : 2.3) * Math.max(least, radii * radius),
    draw(shot) {
      const { kit, clock } = shot;
      // The pulse multiplies the size after the minimum is applied, so a small shot at its minimum
      // still throbs.
      const size = Math.max(least, radii * shot.radius) * (1 + pulse * shot.wave(24));
      shot.shade(3 * size, MOLTEN, 0.8);
      shot
        .sprite('fire_burst')
        .solid()
        .size((crust ? 2.9 : 2.2) * size)
        .turn(2.3 * shot.id - 12 * clock)
        .go();
      // The rock is drawn after the flames and is smaller, 1.6 against 2.9 sizes, so fire shows
      // around its rim. It also turns at a quarter of their speed.
      if (crust)
        shot
          .sprite('fire_scorch')
          .solid()
          .size(1.6 * size)
          .turn(2.3 * shot.id - 3 * clock)
          .go();
      shot
        .sprite('flare_01')
        .size(0.9 * size)
        .tint(kit.hot)
        .alpha(0.9)
        .turn(3 * clock)
        .go();
    },
    trail(shot) {
      if (shot.every(drips)) moltenDrip(shot);
    },
    // The splash size is worked out at the moment of impact, from the shot as it is then.
    impact: (shot) => moltenSplash(shot, splash(shot)),
  };
}

/**
 * Every part of the splash scales with size: at 30 the scorch spreads from 78 to 84 while the
 * drops shrink from 18 to 6. The scorch takes its angle from the shot's x, so marks in different
 * places are turned differently without a random draw.
 */
function moltenSplash(shot: Shot, size: number): void {
  const { kit } = shot;
  shot.groundFlash(0.3 * size, size, 0.28, kit.mid);
  shot
    .at('fire_scorch', 2)
    .flat()
    .solid()
    .life(0.9)
    .size(2.6 * size, 2.8 * size)
    .alpha(0.95)
    .turn(shot.x)
    .go();
  for (let left = shot.vfx.count(6); left > 0; left--)
    shot
      .at('circle_05', 14)
      .life(0.5)
      .size(0.6 * size, 0.2 * size)
      .tint(kit.hot, kit.mid)
      .outward(between(90, 240))
      .rise(between(100, 240), 800)
      .go();
}
