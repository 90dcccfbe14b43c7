// The rings, runes and lights of a special. Each gives back a function that poses it for one moment.
import { sizeTo, TAU } from '../engine';
import {
  type Beat,
  bell,
  during,
  easeOut,
  fade,
  IMPACT,
  progress,
  type SuperContext,
  smooth,
} from '../player';
import type { Deed } from './summary';

const SPARKLES = 6;

/**
 * Makes every sprite at once and hands back only the posing functions, which the recipe runs in
 * turn for each moment. The first four come with any special; the others answer to what the deed
 * holds, and several can join in one effect.
 */
export function specialRings(context: SuperContext, deed: Deed, hurtsFoes: boolean): Beat[] {
  const { own, foe } = deed;
  const beats = [flash(context), shockRing(context), kitRing(context), rune(context)];
  // Plain damage counts too, so a special that hurts without leaving a shown status still gets the
  // foe ring.
  if (hurtsFoes || deed.damages) beats.push(foeRing(context));
  if (foe.shrunkT) beats.push(closingRing(context));
  if (own.revealBushT) beats.push(searchingRing(context));
  if (own.buffT || own.buff) beats.push(strengthFlare(context));
  if (own.invincibleT || own.damageReductionT) beats.push(shield(context));
  return beats;
}

/**
 * Grows from half its size to the whole while it fades. With a reach of 100 that is 115 to 230
 * within 0.22 seconds.
 */
function flash({ kit, reach, sprite }: SuperContext): Beat {
  const glow = sprite('glow', 'top');
  glow.tint = kit.hot;
  return (time) => {
    const share = progress(time, IMPACT, IMPACT + 0.22);
    sizeTo(glow, 2.3 * reach * (0.5 + 0.5 * easeOut(share)));
    glow.alpha = during(share, 0.34 * (1 - smooth(share)));
  };
}

function shockRing({ kit, reach, sprite }: SuperContext): Beat {
  const ring = sprite('shock_ring');
  ring.tint = kit.mid;
  return (time) => {
    const share = progress(time, IMPACT, IMPACT + 0.5);
    sizeTo(ring, 2.2 * reach * (0.15 + 0.85 * easeOut(share)));
    ring.alpha = during(share, 0.7 * (1 - share));
  };
}

function kitRing({ kit, reach, sprite }: SuperContext): Beat {
  const ring = sprite(kit.ring);
  // White as a tint leaves a frame in its own colours, so a kit without a ringTint shows its ring
  // as painted.
  ring.tint = kit.ringTint ?? 0xffffff;
  return (time) => {
    const opening = progress(time, IMPACT, IMPACT + 0.3);
    sizeTo(ring, 1.9 * reach * (0.4 + 0.6 * easeOut(opening)));
    ring.rotation = 0.7 * time;
    // The opening has to be checked because fade only takes care of the end; without it the ring
    // would show before the impact. Fading starts at 0.35, just after the ring is fully open at
    // 0.3.
    ring.alpha = opening > 0 ? 0.85 * fade(time, IMPACT + 0.35, IMPACT + 0.9) : 0;
  };
}

function rune({ kit, reach, sprite }: SuperContext): Beat {
  const sign = sprite(kit.rune);
  sign.tint = kit.runeTint ?? 0xffffff;
  return (time) => {
    const share = progress(time, IMPACT, IMPACT + 1);
    // The size runs on a shorter clock of its own, so the rune is full grown after 0.3 seconds
    // while its alpha swells and sinks over a whole second.
    sizeTo(sign, 1.7 * reach * (0.55 + 0.45 * easeOut(progress(time, IMPACT, IMPACT + 0.3))));
    sign.rotation = -1.2 * time;
    sign.alpha = during(share, 0.6 * bell(share));
  };
}

function foeRing({ kit, reach, sprite }: SuperContext): Beat {
  const ring = sprite(kit.ring);
  ring.tint = kit.mid;
  return (time) => {
    sizeTo(ring, 2 * reach);
    ring.rotation = -0.5 * time;
    // Swings between 0.7 and 1, about two and a half times a second, so the ring throbs without
    // going dark.
    const pulse = 0.85 + 0.15 * Math.sin(16 * time);
    ring.alpha = time > IMPACT ? 0.55 * fade(time, IMPACT + 0.4, IMPACT + 0.95) * pulse : 0;
  };
}

/** Closes in on what it makes small. */
function closingRing({ reach, sprite }: SuperContext): Beat {
  const ring = sprite('shock_ring');
  return (time) => {
    const share = progress(time, IMPACT + 0.05, IMPACT + 0.5);
    // Runs against the other rings, shrinking from 2.8 to 0.5 times the reach. With a reach of 100
    // it goes from 280 down to 50, and its alpha climbs on the way, so it is brightest when
    // tightest.
    sizeTo(ring, reach * (2.8 - 2.3 * easeOut(share)));
    ring.alpha = during(share, 0.7 * share);
  };
}

function searchingRing({ kit, reach, sprite }: SuperContext): Beat {
  const ring = sprite('shock_ring');
  ring.tint = kit.hot;
  return (time) => {
    const share = progress(time, IMPACT + 0.12, IMPACT + 0.8);
    // Starts from nothing, a little after the impact, and ends wider than any other ring here, at
    // 3.1 times the reach.
    sizeTo(ring, 3.1 * reach * easeOut(share));
    ring.alpha = during(share, 0.55 * (1 - share));
  };
}

function strengthFlare({ kit, reach, sprite }: SuperContext): Beat {
  const flare = sprite('flare');
  flare.tint = kit.hot;
  return (time) => {
    const share = progress(time, IMPACT, IMPACT + 0.7);
    sizeTo(flare, 2.1 * reach * (0.5 + 0.5 * easeOut(share)));
    flare.rotation = 1.6 * time;
    flare.alpha = during(share, 0.75 * bell(share));
  };
}

/**
 * Invincibility and reduced damage share this look. Glow, ring and sparkles all follow one share
 * of a second, so they end together.
 */
function shield({ kit, reach, sprite }: SuperContext): Beat {
  const glow = sprite('glow');
  const ring = sprite('shock_ring');
  const sparkles = Array.from({ length: SPARKLES }, () => sprite('ice_sparkle'));
  glow.tint = kit.mid;
  for (const lit of [ring, ...sparkles]) lit.tint = kit.hot;
  return (time) => {
    const share = progress(time, IMPACT, IMPACT + 1);
    sizeTo(glow, 2 * reach);
    const pulse = 0.85 + 0.15 * Math.sin(14 * time);
    // The factor 6 brings the glow to full strength after a sixth of the second; from 0.6 on it
    // fades out, with the pulse laid over both.
    glow.alpha = during(share, 0.32 * Math.min(1, 6 * share) * fade(share, 0.6, 1) * pulse);
    sizeTo(ring, 1.8 * reach * (0.5 + 0.5 * easeOut(progress(time, IMPACT, IMPACT + 0.35))));
    ring.alpha = during(share, 0.8 * fade(share, 0.5, 1));
    for (const [index, sparkle] of sparkles.entries()) {
      // Six sparkles stand 60 degrees apart and circle at 2.4 radians a second. The path is a
      // little lower than wide, 0.7 against 0.8 of the reach.
      const angle = (index / SPARKLES) * TAU + 2.4 * time;
      sparkle.position.set(Math.cos(angle) * 0.8 * reach, Math.sin(angle) * 0.7 * reach);
      sizeTo(sparkle, 26);
      sparkle.rotation = 3 * time;
      sparkle.alpha = during(share, bell(share));
    }
  };
}
