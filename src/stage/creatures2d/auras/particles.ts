// The shapes of an aura's particles: a glyph, the glow around it and its own motion.
import { clamp01 } from '../../../game/core/numbers';
import { fillDisc, stamp } from '../../fx2d/canvas';
import { EXTENTS, type GlyphName, glyphSprite } from './glyphs';
import { BACKING, drawGlow, glowSprite, setOpacity, stroke, traceOval, WHITE } from './strokes';
import type { AuraFrame, Shape } from './types';

interface Particle {
  x: number;
  y: number;
  size: number;
  colour: string;
  /** Factor on the opacity. */
  a: number;
  /**
   * Shifts the phase of a shape's motion, so that neighbours don't flap, swing or flicker in step.
   */
  index: number;
  /** How far a rising bubble has come. */
  progress: number;
}

/**
 * May change the particle it is given: that is the shared `drawn`, which `drawParticle` fills anew
 * on every call. It must not be kept for later.
 */
type Drawer = (frame: AuraFrame, particle: Particle) => void;

/**
 * Applies to all shapes on top of the frame's scale, so the sizes in the recipes are much smaller
 * than what is seen: 0.02 becomes 0.052 before scaling.
 */
const ENLARGED = 2.6;
/**
 * In shares of the climb: a popping bubble spends its last 14 per cent bursting.
 */
const BURSTS_FROM = 0.86;
/**
 * Rounding the wing beat to thirds limits a bat to seven wing positions, from -1 to 1, and so the
 * number of different sprites asked for. A beat of 0.5 becomes 2/3.
 */
const FLAP_LEVELS = 3;
/** In particle sizes: how far above the particle a bell hangs, and how far below that its middle is. */
const BELL = { pivot: 0.8, length: 0.9 };

/** Reused for every particle. */
const drawn: Particle = { x: 0, y: 0, size: 0, colour: WHITE, a: 1, index: 0, progress: 0 };

/**
 * The record type demands a drawer for every `Shape`, so a new shape won't compile until it has
 * one here.
 */
const DRAWERS: Record<Shape, Drawer> = {
  dot(frame, particle) {
    glow(frame, particle, 3, 0.55);
    setOpacity(frame, particle.a);
    fillDisc(frame.pen, particle.colour, particle.x, particle.y, particle.size);
  },
  // The glow sprite itself is the whole particle, so nothing sharp is drawn on top.
  soft(frame, { x, y, size, colour, a }) {
    setOpacity(frame, a);
    stamp(frame.pen, glowSprite(colour), x, y, 2 * size);
  },
  star: glowing('star', 2.6, 0.5),
  ember: glowing('ember', 2.8, 0.6),
  heart: glowing('heart', 2.4, 0.4),
  gem: glowing('gem', 2.6, 0.5),
  leaf: turning('leaf', (t, index) => 0.7 * Math.sin(1.6 * t + 2 * index) + index),
  candy: turning('candy', (t, index) => 2 * t + index),
  holly: turning('holly', (t, index) => 0.4 * Math.sin(1.2 * t + index)),
  flake(frame, particle) {
    glow(frame, particle, 2.2, 0.4);
    drawGlyph(frame, 'flake', particle, 0.8 * frame.t + particle.index);
  },
  // Squashing one axis between 0.45 and 1 while turning makes a flat petal look as if it tumbles
  // through space.
  petal(frame, particle) {
    const tumble = 1.4 * frame.t + 1.3 * particle.index;
    drawGlyph(frame, 'petal', particle, 0.6 * tumble, 0.45 + 0.55 * Math.abs(Math.sin(tumble)));
  },
  bat(frame, particle) {
    const beat = Math.sin((frame.reducedMotion ? 5 : 14) * frame.t + 1.9 * particle.index);
    drawGlyph(frame, 'bat', particle, 0, 1, Math.round(FLAP_LEVELS * beat) / FLAP_LEVELS);
  },
  pumpkin(frame, particle) {
    const { t, reducedMotion } = frame;
    const flicker = reducedMotion
      ? 0.8
      : 0.7 + 0.3 * Math.sin(11 * t + 3 * particle.index) * Math.sin(7.3 * t + particle.index);
    glow(frame, particle, 3.2, 0.5 * flicker, '#ffb347');
    drawGlyph(frame, 'pumpkin', particle);
    // Changes the shared particle after the body is drawn: the face is a second glyph in white,
    // whose opacity follows the flicker while the body stays steady. Doing this earlier would
    // whiten the pumpkin.
    particle.colour = WHITE;
    particle.a *= 0.55 + 0.45 * flicker;
    drawGlyph(frame, 'pumpkinFace', particle);
  },
  lantern(frame, particle) {
    const flicker = frame.reducedMotion ? 0.85 : 0.75 + 0.25 * Math.sin(6 * frame.t + 2.1 * particle.index);
    glow(frame, particle, 3, 0.55 * flicker, '#ffcf70');
    drawGlyph(frame, 'lantern', particle);
  },
  bell(frame, particle) {
    const swing = 0.45 * Math.sin((frame.reducedMotion ? 1.5 : 5) * frame.t + 2 * particle.index);
    glow(frame, particle, 2.4, 0.35);
    // Moves the middle of the bell along an arc around its pivot, so that together with the turn
    // the top seems to hang still. At rest it lies 0.1 sizes below the particle; at the full swing
    // of 0.45 it lies about 0.39 to the side. The glow was drawn before and doesn't swing.
    particle.x -= Math.sin(swing) * BELL.length * particle.size;
    particle.y += (Math.cos(swing) * BELL.length - BELL.pivot) * particle.size;
    drawGlyph(frame, 'bell', particle, swing);
  },
  bubble(frame, particle) {
    particle.a *= 0.95;
    if (particle.progress > BURSTS_FROM) burstBubble(frame, particle);
    else drawGlyph(frame, 'bubble', particle);
  },
};

export function drawParticle(
  frame: AuraFrame,
  shape: Shape,
  x: number,
  y: number,
  size: number,
  colour: string,
  a: number,
  index = 0,
  progress = 0,
): void {
  drawn.x = x;
  drawn.y = y;
  // The drawers work with this enlarged size, so the factors for reach and offset there are
  // multiples of it.
  drawn.size = size * ENLARGED * frame.scale;
  drawn.colour = colour;
  drawn.a = clamp01(a);
  drawn.index = index;
  drawn.progress = progress;
  // Lays a backing glow under the shape, so it has to come before the drawer. Soft particles and
  // bubbles go without.
  if (shape !== 'soft' && shape !== 'bubble') glow(frame, drawn, 2, 0.42, BACKING);
  DRAWERS[shape](frame, drawn);
}

function glowing(name: GlyphName, reach: number, strength: number): Drawer {
  return (frame, particle) => {
    glow(frame, particle, reach, strength);
    drawGlyph(frame, name, particle);
  };
}

/**
 * Makes a drawer for glyphs that turn but have no coloured glow of their own; `turnAt` gives the
 * angle in radians from the time and the index.
 */
function turning(name: GlyphName, turnAt: (t: number, index: number) => number): Drawer {
  return (frame, particle) => drawGlyph(frame, name, particle, turnAt(frame.t, particle.index));
}

function glow(
  frame: AuraFrame,
  particle: Particle,
  reach: number,
  strength: number,
  colour = particle.colour,
): void {
  // Multiplying by the particle's opacity lets the glow fade along with its glyph.
  drawGlow(frame, colour, particle.x, particle.y, reach * particle.size, strength * particle.a);
}

function drawGlyph(
  frame: AuraFrame,
  name: GlyphName,
  { x, y, size, colour, a }: Particle,
  turn = 0,
  squash = 1,
  variant = 0,
): void {
  setOpacity(frame, a);
  stamp(frame.pen, glyphSprite(name, colour, variant), x, y, size * EXTENTS[name], turn, squash);
}

function burstBubble(frame: AuraFrame, { x, y, size, colour, index, progress }: Particle): void {
  // Stretches the last part of the climb to 0 to 1. At a progress of 0.93 it is 0.5: the ring has
  // 1.4 times the bubble's size and half its opacity, and the droplets are 1.8 sizes out.
  const burst = (progress - BURSTS_FROM) / (1 - BURSTS_FROM);
  const radius = size * (1 + 0.8 * burst);
  const flown = 1.2 * size * (1 + burst);
  traceOval(frame, x, y, radius, radius);
  stroke(frame, colour, Math.max(0.7, 0.16 * size), 1 - burst);
  for (let droplet = 0; droplet < 4; droplet++) {
    // Four droplets a quarter turn apart; the index turns the cross, so bubbles don't all burst
    // alike.
    const angle = index + (droplet * Math.PI) / 2;
    fillDisc(frame.pen, colour, x + Math.cos(angle) * flown, y + Math.sin(angle) * flown, 0.16 * size);
  }
}
