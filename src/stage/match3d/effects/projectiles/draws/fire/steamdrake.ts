// How Steamdrake's shots fly and end.
import { between, random } from '../../../chance';
import type { DrawSet, ProjectileFx, Shot, ShotDraw } from '../../shot';
import { fireTongue, WHITE_HOT } from './parts';

/** Warmer than snow and stone. */
const STEAM = 0xffe2ca;
/**
 * The darker side of the steam: the shade behind a jet, and the tone that falling droplets fade
 * to.
 */
const STEAM_SHADE = 0xc89a7c;
/** The jet from its end to its head: how far behind the shot each puff lies, and its size. */
const JET_PUFFS = [
  [54, 16],
  [38, 22],
  [20, 28],
] as const;
/** The scalding head, which shows where it hits. */
const JET_HEAT = { width: 46, stretch: 1.25, heart: 0.5, heartAhead: 0.14 } as const;

export const STEAMDRAKE_DRAWS: DrawSet = {
  'steamdrake:twin': {
    replace: true,
    draw(shot) {
      // The puffs run from the farthest and smallest to the nearest and largest. Adding the
      // distance to the id turns each one differently, yet by the same angle in every frame, so
      // they do not flicker.
      for (const [behind, size] of JET_PUFFS)
        shot
          .sprite('smoke_05', -behind)
          .solid()
          .size(size)
          .tint(STEAM)
          .alpha(0.62)
          .turn(shot.id + behind)
          .go();
      const { width, stretch, heart, heartAhead } = JET_HEAT;
      fireTongue(shot, width, { ahead: 6, stretch }).go();
      // The white heart is half as wide as the head and sits a little further forward: width 23,
      // and 12.44 ahead instead of 6. Tint is set again on the brush that fireTongue returns,
      // before go draws it.
      fireTongue(shot, heart * width, { ahead: 6 + heartAhead * width, stretch })
        .tint(WHITE_HOT)
        .unlined()
        .go();
    },
    trail(shot) {
      // Loose steam starts 60 behind the shot, just past the last puff of the jet at 54.
      if (shot.every(0.1))
        shot
          .sprite('smoke_05', -60)
          .solid()
          .life(0.2)
          .size(16, 8)
          .tint(STEAM)
          .alpha(0.4)
          .toward(shot.heading, -30)
          .rise(between(20, 40))
          .tumble()
          .go();
    },
    impact: (shot) => steamBurst(shot, 0.7),
  },
  'steamdrake:jet': steam((shot) => steamJet(shot, 0.8), 0.08, 0.8),
  'steamdrake:super': steam((shot) => steamJet(shot, 1.5), 0.08, 1.1),
  'steamdrake:tidewave': steam(steamSurge, 0.07, 1.2),
};

/**
 * Builds the shared trail and impact around a given body. The scale here sets only the puffs and
 * the burst; the jets pass their own scale to steamJet, which is why the super has 1.5 there and
 * 1.1 here.
 */
function steam(draw: ShotDraw, interval: number, scale: number): ProjectileFx {
  return {
    replace: true,
    draw,
    trail(shot) {
      const { radius } = shot;
      // Nothing is spawned between intervals, and the droplet below depends on this check too.
      if (!shot.every(interval)) return;
      shot
        .sprite('smoke_05')
        .solid()
        .life(0.3)
        .size(1.8 * radius * scale, 3 * radius * scale)
        .tint(STEAM)
        .alpha(0.4)
        .toward(shot.heading, -20)
        .drift(12)
        .rise(between(40, 80))
        .tumble(0.5)
        .go();
      // For rich shots about half of the puffs also drop a bead of water. Its size follows the
      // radius alone and not the scale.
      if (shot.rich && random() < 0.5)
        shot
          .sprite('circle_05')
          .life(0.45)
          .size(0.7 * radius, 0.3 * radius)
          .tint(STEAM, STEAM_SHADE)
          .alpha(0.9)
          .drift(20)
          .rise(20, 800)
          .go();
    },
    impact: (shot) => steamBurst(shot, scale),
  };
}

function steamJet(shot: Shot, scale: number): void {
  const { radius } = shot;
  // Swings around 0.8 by up to 0.2 for a wave between -1 and 1. Streak width and glow share it and
  // so throb together, while the shade stays steady behind them.
  const pulse = 0.8 + 0.2 * shot.wave(50);
  shot.streak(70 * scale, (10 + 1.4 * radius) * pulse, STEAM);
  shot.shade(6 * radius * scale, STEAM_SHADE, 0.45);
  shot.glow(4.2 * radius * scale * pulse, shot.kit.accent, 0.9);
}

function steamSurge(shot: Shot): void {
  // The cloud, glow and crest all derive from this one size, which stays at 60 until the radius
  // passes 13.3.
  const size = Math.max(60, 4.5 * shot.radius);
  shot
    .sprite('smoke_a')
    .solid()
    .size(2.4 * size)
    .tint(STEAM)
    .alpha(0.7)
    .turn(0.4 * shot.clock + shot.id)
    .go();
  // The glow breathes while the cloud keeps its size and only turns slowly.
  shot.glow(1.5 * size * (0.85 + 0.15 * shot.wave(40)), STEAM, 0.55);
  shot
    .sprite('slash_03', 0.4 * size)
    .size(2.6 * size)
    .tint(STEAM)
    .alpha(0.8)
    .point(shot.heading)
    .go();
}

/**
 * Scale widens the puffs and the flash but not their number: at 0.7 a puff shrinks from 18.2 to
 * 9.8 and the flash grows to 21.
 */
function steamBurst(shot: Shot, scale: number): void {
  for (let left = shot.vfx.count(2); left > 0; left--)
    shot
      .at('smoke_05', 20)
      .solid()
      .jitter(6)
      .life(0.3)
      .size(26 * scale, 14 * scale)
      .tint(STEAM)
      .alpha(0.4)
      .rise(50)
      .tumble()
      .go();
  shot.groundFlash(4, 30 * scale, 0.25, STEAM, 0.6);
}
