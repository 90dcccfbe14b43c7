// The ten plain ways to draw a shot in flight, and the mark that tells other fighters' shots from one's own.
import { between, plusMinus } from '../chance';
import { FOE_RED } from '../kits';
import type { SpriteName } from '../particles/sprites';
import type { LookClass } from './look-tables';
import { landingTime, landingY } from './looks';
import type { Shot, ShotDraw } from './shot';

/**
 * Heads in this set turn in place with the clock; the others are pointed along the flight. `head`
 * picks between the two.
 */
const SPIN_HEADS: ReadonlySet<SpriteName> = new Set([
  'star_04',
  'star_06',
  'star_08',
  'spark_01',
  'spark_03',
  'spark_05',
  'twirl_01',
  'magic_01',
  'magic_03',
]);
/** The others' shots are drawn so much larger. */
const FOE_SCALE = 1.2;
/** What lies still has a mark of its own on the ground. */
const STILL_BELOW = 30;
/** A soft pool of light under what flies, over the width of its body. Under a foe's it is red. */
const GROUND_LIGHT = { width: 1.8, least: 2.3, more: 22, ahead: 0.15, own: 0.24, foes: 0.3 } as const;

/**
 * Each entry draws one frame of a shot that is redrawn in every frame, so it may lean on the clock
 * and the age but must not count on an earlier call. The renderer has opened the fit before it
 * comes here, and skips the entry when the species' own draw replaces the body.
 */
export const PLAIN_BODIES: Readonly<Record<LookClass, ShotDraw>> = {
  streak(shot) {
    const { look, radius, kit, speed } = shot;
    // The streak lengthens with speed up to a cap: at 400 it is 34 + 40 = 74 long, and from 1260
    // on it stays at 160, before the look's own length is applied.
    shot.streak(
      Math.min(160, 34 + 0.1 * speed) * look.length,
      (15 + 1.3 * radius) * look.width * emphasis(shot),
      kit.mid,
    );
    head(shot, 3.6 * radius * emphasis(shot));
  },
  beam(shot) {
    const { look, radius, kit, speed } = shot;
    // Longer than `streak` at any speed: 60 + 117 = 177 at a speed of 900, with the cap of 300
    // reached only near 1846.
    shot.streak(
      Math.min(300, 60 + 0.13 * speed) * look.length,
      (10 + 1.3 * radius) * look.width * emphasis(shot),
      kit.mid,
    );
    head(shot, 3.6 * radius * emphasis(shot));
  },
  bolt(shot) {
    const { look, radius, kit } = shot;
    shot.bolt(90 * look.length * look.width, (5 + 0.45 * radius) * look.width * emphasis(shot), 11, kit.mid);
    shot.streak(36, 10 + 1.2 * radius, kit.hot);
    shot
      .sprite(look.head)
      .size(4.3 * radius * emphasis(shot))
      .tint(kit.hot)
      .tumble()
      .go();
  },
  orb(shot) {
    const { look, radius, kit } = shot;
    shot.streak(40, (16 + 1.6 * radius) * look.width, kit.mid);
    shot.glow(7 * radius * look.width, kit.mid, 0.6);
    head(shot, 2.6 * radius * look.width);
    if (look.trail === 'void')
      shot
        .sprite('twirl_01')
        .size(4 * radius)
        .tint(kit.accent)
        .alpha(0.7)
        .turn(9 * shot.clock + shot.id)
        .go();
  },
  comet(shot) {
    const { x, y, height, dx, dy, radius, kit } = shot;
    // Pushed by hand because the streak lies 8 above the shot's height, level with the two sprites
    // below. The game's y goes into the third axis, and height into the second.
    shot.streaks.push(x, height + 8, y, 140 * dx, 0, 140 * dy, 2.2 * radius, kit.mid);
    shot
      .at('flare_01', height + 8)
      .size(5 * radius)
      .tint(kit.hot)
      .go();
    shot
      .at(shot.look.head, height + 8)
      .size(3.2 * radius)
      .tint(kit.accent)
      .alpha(0.8)
      .turn(4 * shot.clock)
      .go();
  },
  wave(shot) {
    const { vfx, look, kit, heading } = shot;
    const radius = shot.radius * look.width;
    // A product, so the wave is faint both while it grows and while it fades.
    const strength = shot.grown(0.2) * shot.fade(0.2);
    shot
      .sprite('circle_05', -0.7 * shot.radius)
      .height(6)
      .flat()
      .size(2.4 * radius)
      .tint(kit.mid)
      .alpha(0.4 * strength)
      .go();
    // The flat disc above is drawn in every frame and has to stay before this return; only the
    // puffs of foam wait for the pulse.
    if (!shot.pulse(0.035)) return;
    for (let left = vfx.count(3); left > 0; left--)
      shot
        .sprite('smoke_05', 0, plusMinus(1.25 * radius))
        .height(between(14, 28))
        .solid()
        .life(0.4)
        .size(0.7 * radius, 1.3 * radius)
        .tint(kit.hot, kit.mid)
        .alpha(0.55)
        .toward(heading, 60)
        .drift(30)
        .rise(between(60, 180))
        .drag(1.5)
        .tumble()
        .go();
  },
  crescent(shot) {
    const reach = crescentReach(shot);
    const alpha = shot.fade(0.13);
    // The dark copy is 1.12 times as large and is drawn first, so it frames the coloured arc that
    // follows.
    if (shot.contrast)
      arc(shot, 1.12 * reach)
        .solid()
        .tint(shot.warning(shot.kit.dark))
        .alpha(0.78 * alpha)
        .go();
    arc(shot, reach)
      .tint(shot.kit.mid)
      .alpha(0.9 * alpha)
      .go();
  },
  ground(shot) {
    const { vfx, projectile, x, y, kit } = shot;
    // An `r` of zero becomes 30 here, whereas `shot.radius` would fall back on 8.
    const radius = (projectile.r || 30) * shot.look.width;
    // A seedmarker throbs between 0.3 and 0.8. Anything else starts at 0.9 and sinks to 0.3 within
    // about 0.17 seconds, then stays there for as long as it lies.
    const alpha =
      projectile.shape === 'seedmarker'
        ? 0.55 + 0.25 * Math.sin(6 * shot.clock)
        : Math.max(0.3, 0.9 - 3.5 * shot.age);
    shot.mark(x, y, radius * (0.5 + 0.9 * shot.grown(0.14)), shot.warning(), alpha);
    // The mark is renewed in each frame; the ring, the flash and the dust belong to the shot's
    // arrival and would pile up if repeated.
    if (!shot.fresh) return;
    shot.ring(0.4 * radius, 2.3 * radius, 0.35, kit.hot);
    shot.groundFlash(5, 1.5 * radius, 0.45, kit.mid, 0.7);
    vfx.dust(x, y, vfx.count(4), 0, 0, 56);
  },
  lob(shot) {
    const { x, y, height, dx, dy, radius, kit } = shot;
    // Without a landing radius the ring takes four times the body: 32 for a radius of 8, and 24
    // instead of 16 for the smallest of 4.
    markLanding(shot, Math.max(24, shot.landingRadius || 4 * radius));
    shot.streaks.push(x, height + 16, y, 34 * dx, 18, 34 * dy, 24 + radius, kit.mid);
    shot
      .at(shot.look.head, height + 16)
      .size(3.2 * radius)
      .tint(kit.hot)
      .go();
    // A dark spot that stays on the ground below the shot, so the gap between the two shows how
    // high it flies.
    shot
      .at('circle_05', 2)
      .flat()
      .solid()
      .size(3 * radius)
      .tint(0x000000)
      .alpha(0.5)
      .go();
  },
  spin(shot) {
    const turn = 22 * shot.clock;
    // Two streaks of opposite length and the same turn make one bar that whirls about the shot's
    // middle.
    shot.streak(34, 14, shot.kit.hot, turn);
    shot.streak(-34, 14, shot.kit.hot, turn);
    shot.glow(5 * shot.radius, shot.kit.mid, 0.5);
  },
};

/** It leads the shot a little. Beside its owner it is faint, since nobody has to look for it there. */
export function lightGround(shot: Shot): void {
  const { onItsOwn, own, radius, kit } = shot;
  if (onItsOwn === 0 || shot.speed < STILL_BELOW) return;
  // The renderer calls this before it opens the fit, so the flight's fit is multiplied in by hand.
  // Without a draw that tells its body's width this is 0, and the radius decides: 2.3 * 8 + 22 =
  // 40.4, times 1.8 gives a pool of about 73.
  const body = (shot.draws?.body?.(shot) ?? 0) * shot.flightFit;
  const size = Math.max(GROUND_LIGHT.least * radius + GROUND_LIGHT.more, body) * GROUND_LIGHT.width;
  shot
    .sprite('circle_05', GROUND_LIGHT.ahead * size)
    .height(2)
    .flat()
    .size(size)
    .tint(own ? kit.mid : FOE_RED)
    .alpha((own ? GROUND_LIGHT.own : GROUND_LIGHT.foes) * onItsOwn)
    .go();
}

/** The ring closes on the landing place while the shot falls. */
export function markLanding(shot: Shot, radius: number): void {
  const { projectile, age } = shot;
  const time = landingTime(projectile);
  // A negative time means that there is no landing to mark.
  if (time < 0) return;
  // Share of the flight already done. At an age of 0.3 with 0.9 left it is 0.25, which puts the
  // ring at 1.225 times its radius. The floor of 0.05 avoids 0 / 0 for a new shot that lands at
  // once.
  const progress = age / Math.max(0.05, age + time);
  shot.mark(
    projectile.x + projectile.vx * time,
    landingY(projectile, time),
    radius * (1.3 - 0.3 * progress),
    shot.warning(),
    shot.own ? 0.3 + 0.35 * progress : 0.4 + 0.45 * progress,
  );
}

/**
 * Grows during the first moments: a radius of 8 starts at 63.6, and reaches 89.6 once `grown`
 * gives 1.
 */
export function crescentReach(shot: Shot): number {
  return 38 + 3.2 * shot.radius + 26 * shot.grown(0.1);
}

/**
 * Hands back an unfinished brush: the caller adds tint and alpha and must end with `go()`.
 */
function arc(shot: Shot, reach: number) {
  const { aspect } = shot.look;
  return shot
    .sprite('slash_02')
    .height(shot.height - 4)
    .flat()
    .size(1.8 * reach * aspect)
    .stretch(1 / aspect)
    .point(shot.heading);
}

function emphasis({ own }: Shot): number {
  return own ? 1 : FOE_SCALE;
}

function head(shot: Shot, size: number): void {
  const brush = shot.sprite(shot.look.head).size(size).tint(shot.kit.hot);
  (SPIN_HEADS.has(shot.look.head) ? brush.turn(5 * shot.clock + shot.id) : brush.point(shot.heading)).go();
}
