// The one place where input from a player or a peer is cleaned.
import { clamp, finiteOr, TAU } from '../core/numbers';
import { isRecord } from '../core/records';
import { REWIND_WINDOW_MS } from './constants';
import type { DuelInput } from './types';

/** Whole turns beyond this are dropped: an enormous angle has no usable sine and overflows a snapshot. */
const GREATEST_AIM = 4 * TAU;

export function blankInput(): DuelInput {
  return {
    mx: 0,
    my: 0,
    aim: null,
    fire: false,
    special: false,
    super: false,
    manualAim: false,
    dash: false,
  };
}

/** A new input with known fields only, every number finite and in its range. */
export function sanitizeInput(raw: unknown): DuelInput {
  if (!isRecord(raw)) return blankInput();
  const input: DuelInput = {
    mx: clamp(finiteOr(raw.mx, 0), -1, 1),
    my: clamp(finiteOr(raw.my, 0), -1, 1),
    aim: isFiniteNumber(raw.aim) ? raw.aim % GREATEST_AIM : null,
    fire: Boolean(raw.fire),
    special: Boolean(raw.special),
    super: Boolean(raw.super),
    manualAim: Boolean(raw.manualAim),
    dash: Boolean(raw.dash),
  };
  if (isFiniteNumber(raw.aimDist)) input.aimDist = clamp(raw.aimDist, 0, 1);
  if (isFiniteNumber(raw.latencyMs)) input.latencyMs = clamp(raw.latencyMs, 0, REWIND_WINDOW_MS);
  if (raw.pass) input.pass = true;
  if (raw.clone) input.clone = true;
  return input;
}

function isFiniteNumber(value: unknown): value is number {
  return Number.isFinite(value);
}
