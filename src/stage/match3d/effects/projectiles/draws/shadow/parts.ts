// What the shots of several shadow species share.
import { elementPalette } from '../../../kits';
import type { Shot } from '../../shot';
import { type Burst, scatter, underTrail } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';

export const SHADOW = elementPalette('shadow');
/**
 * Limits for a projectile's timers; ashpanther compares splitT with the split entry.
 */
export const FLASHES_BEFORE = { launch: 0.14, split: 0.18 } as const;

/** The light heart of what would be dark on dark ground. */
export const MOONLIGHT = 0xf2e6ff;

const FEATHERS: Burst = {
  sprite: 'slash_01',
  from: PALETTE.night,
  to: PALETTE.nightRim,
  speed: 140,
  life: 0.45,
  size: 24,
  solid: true,
  gravity: 300,
  lift: 40,
  spin: 8,
};
/**
 * Used as it stands by ashpanther and spread into emberveil's sparks, so edits reach both.
 */
export const EMBERS: Burst = {
  sprite: 'spark_05',
  from: PALETTE.ember,
  to: PALETTE.ash,
  speed: 75,
  life: 0.7,
  size: 12,
  gravity: -40,
  spin: 6,
};

/**
 * Draws from back to front: the dark trail, the main streak, then two wings at the head. Callers
 * choose the colours and base length, and each stage adds 12 to that length.
 */
export function raven(shot: Shot, main: number, dark: number, baseLength: number): void {
  const { radius, heading, stage } = shot;
  const length = baseLength + 12 * stage;
  underTrail(shot, length, 12 + radius, dark, 0.95);
  shot.streak(length, 8 + 1.4 * radius, main);
  shot
    .sprite('slash_01', -radius)
    .size(8 * radius)
    .tint(main)
    .point(heading)
    .go();
  // Same place and heading as the wing before it but little more than half the size, so the main
  // colour remains as a rim. It has to come second.
  shot
    .sprite('slash_01', -radius)
    .size(4.6 * radius)
    .tint(MOONLIGHT)
    .point(heading)
    .go();
  // The feathers take their size from the length, and last 0.05 longer per stage.
  if (shot.ageStep(0.03))
    shot
      .sprite('trace_04', -10)
      .solid()
      .life(0.3 + 0.05 * stage)
      .size(0.3 * length, 0.2 * length)
      .tint(dark, main)
      .alpha(0.7)
      .toward(heading, 8)
      .stretch(3)
      .go();
}

export function ravenImpact(shot: Shot): void {
  shot
    .at('circle_05', 22)
    .solid()
    .life(0.4)
    .size(3 * shot.radius, 8 * shot.radius)
    .tint(PALETTE.night)
    .alpha(0.9)
    .go();
  shot.groundFlash(4, 26 + 3 * shot.radius, 0.3, PALETTE.nightRim);
  scatter(shot, 3, FEATHERS);
}
