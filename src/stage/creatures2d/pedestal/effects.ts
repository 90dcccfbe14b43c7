// The puff of sparkles and the sleep glyphs of a canvas pedestal.

import { assetUrl } from '../../../base/platform/assets';
import { cachedImage } from '../../../base/ui/art/image-cache';
import { easeOutQuad } from '../../../game/core/easing';
import { TAU } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { setFields } from '../../../game/core/records';
import { TYPES } from '../../../game/rules/creatures';
import {
  fillDisc,
  INK,
  isLoaded,
  radialSprite,
  type Sprite,
  spriteCache,
  stamp,
  withStops,
} from '../../fx2d/canvas';
import type { PedestalItem, PuffParticle } from './stands';

/**
 * Draws a pedestal's passing extras, sparkles and sleep glyphs, in shares of the art square's
 * side. spawnPuff fills item.puff once, and drawPuffs works each particle out from its age, so
 * skipped frames do not change its path; the list is emptied when the last one is spent. The
 * glyphs store nothing and follow from the time since the reaction began. Glow dots and the sleep
 * letter come from one shared sprite cache.
 */
const SPARKLE_KINDS = ['fire', 'water', 'nature', 'storm', 'earth', 'shadow'] as const;

const PLAIN_COLOUR = '#ffd27a';
const PUFF_PARTICLES = 12;
const SPRITE_SIDE = 64;
/**
 * In seconds, except for the count and the tilt. Three glyphs 0.55 apart fill the cycle of 1.65
 * exactly, so they keep an even distance when they start over.
 */
const SLEEP = { glyphs: 3, from: 0.6, apart: 0.55, cycle: 1.65, tilt: -0.18 };

const keptSprite = spriteCache();

export function typeColourOf(type: string): string {
  return own(TYPES, type)?.color ?? PLAIN_COLOUR;
}

function sparklePath(type: string): string {
  // Ice borrows the water sparkle, and a type without a picture of its own gets the storm one.
  const kind = SPARKLE_KINDS.find((known) => known === type) ?? (type === 'ice' ? 'water' : 'storm');
  return `assets/vfx/sparkle-${kind}.webp`;
}

export function spawnPuff(item: PedestalItem, now: number): void {
  const upTo = (most: number) => Math.random() * most;
  // Cleared first, or each later drawing would start the puff anew.
  item.puffAt = 0;
  item.puff = Array.from({ length: PUFF_PARTICLES }, (_, index): PuffParticle => {
    // Twelve particles stand 30 degrees apart, each turned on by up to 0.4 radians, so the ring is
    // full but uneven.
    const angle = (index / PUFF_PARTICLES) * TAU + upTo(0.4);
    const speed = 0.55 + upTo(0.45);
    // Places and speeds are shares of the side. The ring is flattened, and the -0.25 sends it
    // upwards, since y grows downwards.
    return {
      x: Math.cos(angle) * 0.2,
      y: Math.sin(angle) * 0.12,
      vx: Math.cos(angle) * speed,
      vy: Math.sin(angle) * speed * 0.7 - 0.25,
      bornAt: now + upTo(60),
      life: 460 + upTo(280),
      size: 0.1 + upTo(0.08),
      spin: upTo(TAU),
    };
  });
}

export function drawPuffs(
  item: PedestalItem,
  now: number,
  centreX: number,
  centreY: number,
  side: number,
): void {
  const { pen, type } = item;
  const sparkle = cachedImage(assetUrl(sparklePath(type)));
  let anyAlive = false;
  pen.save();
  pen.globalCompositeOperation = 'lighter';
  for (const particle of item.puff) {
    const ageMs = now - particle.bornAt;
    const spent = ageMs / particle.life;
    // A particle that is not born yet has a negative share and counts as alive, so the list is not
    // emptied before it shows.
    anyAlive ||= spent < 1;
    if (spent < 0 || spent >= 1) continue;
    const flown = easeOutQuad(spent);
    const x = centreX + (particle.x + particle.vx * flown * 0.45) * side;
    const y = centreY + (particle.y + particle.vy * flown * 0.5 - (0.08 * ageMs) / 1000) * side;
    // Grows from 0.6 to 1.2 of its size at about 36% of its life, is back at 0.6 by 71% and stays
    // there.
    const size = particle.size * side * (0.6 + 0.6 * Math.sin(Math.PI * Math.min(1, 1.4 * spent)));
    pen.globalAlpha = (1 - spent) * 0.95;
    stamp(pen, glowDot(type), x, y, size / 2);
    // Until the sparkle's picture has loaded, a small disc in the type's colour stands in for it.
    if (isLoaded(sparkle)) stamp(pen, sparkle, x, y, 0.7 * size, particle.spin + 2 * spent);
    else fillDisc(pen, typeColourOf(type), x, y, 0.25 * size);
  }
  pen.restore();
  if (!anyAlive) item.puff = [];
}

export function drawSleepGlyphs(
  item: PedestalItem,
  now: number,
  centreX: number,
  top: number,
  side: number,
  nap: number,
): void {
  const { pen } = item;
  // Without a start time this is -0.6, so no glyph is drawn.
  const asleep = (now - (item.reactT0 ?? now)) / 1000 - SLEEP.from;
  pen.save();
  // Later glyphs start later, so the loop can stop at the first one that is not due.
  for (let index = 0; index < SLEEP.glyphs && asleep >= SLEEP.apart * index; index++) {
    const risen = ((asleep - SLEEP.apart * index) % SLEEP.cycle) / SLEEP.cycle;
    const x = centreX + side * (0.1 + 0.2 * risen + 0.015 * Math.sin(5 * risen + index));
    const y = top + side * (0.36 - 0.34 * risen);
    // Clear at both ends of the rise, which hides the jump from the top back to the start.
    pen.globalAlpha = Math.sin(Math.PI * risen) * nap;
    stamp(pen, sleepGlyph(), x, y, 1.8 * side * (0.022 + 0.04 * risen), SLEEP.tilt);
  }
  pen.restore();
}

function glowDot(type: string): Sprite {
  const colour = typeColourOf(type);
  // Kept by colour, so types that share a colour share one dot.
  return keptSprite(colour, SPRITE_SIDE, (pen) =>
    radialSprite(pen, 0, [
      [0, 'rgba(255,255,255,.95)'],
      [0.25, colour],
      [1, `${colour}00`],
    ]),
  );
}

function sleepGlyph(): Sprite {
  return keptSprite('sleep', SPRITE_SIDE, (pen) => {
    const stroke = (path: string, style: string | CanvasGradient, width: number) => {
      setFields(pen, { strokeStyle: style, lineWidth: width, lineCap: 'round', lineJoin: 'round' });
      pen.stroke(new Path2D(path));
    };
    const letter = 'M14 14H50L16 50H50';
    const face = withStops(pen.createLinearGradient(14, 10, 50, 54), [
      [0, '#ffffff'],
      [0.45, '#cfe2ff'],
      [1, '#7f9ee0'],
    ]);
    // The order makes the outline: ink 17 wide under a face 11 wide leaves a rim of 3 on each
    // side, and the highlight goes on top.
    stroke(letter, INK, 17);
    stroke(letter, face, 11);
    stroke('M17 11.5H46', 'rgba(255,255,255,.9)', 3);
  });
}
