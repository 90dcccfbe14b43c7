// One bot's thinking in one step. Every draw comes from the heist's own stream, and only once its conditions hold.
import { clamp01 } from '../../../../core/numbers';
import type { DuelInput, Fighter, HeistFighter, HeistJob } from '../../../types';
import type { HeistMatch } from '../match';

export interface BotTurn {
  match: HeistMatch;
  bot: Fighter;
  record: HeistFighter;
  job: HeistJob;
  target: Fighter | null;
  carrying: boolean;
  /** The input being built. */
  input: DuelInput;
}

export function draw({ api, heist }: HeistMatch): number {
  return api.rng(heist);
}

/** Lifts small chances more than large ones. */
export function ease(chance: number): number {
  const rest = 1 - clamp01(chance);
  return 1 - rest * rest;
}

/** A number that grows with the bot's skill. */
export function bySkill(bot: Fighter, { base, perSkill }: { base: number; perSkill: number }): number {
  return base + perSkill * bot._botSkill;
}
