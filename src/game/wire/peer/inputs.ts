// A guest's input as six small numbers. Every message repeats the last few, so a lost one costs nothing.
import { clamp, finiteOr, TAU } from '../../core/numbers';
import type { DuelInput } from '../../sim';

export type PackedInput = [seq: number, mx: number, my: number, aim: number, buttons: number, reach: number];
export type NumberedInput = DuelInput & { seq: number };

const INPUT_REDUNDANCY = 6;

const STEPS = { stick: 100, aim: 65_535, reach: 255 };
const BUTTON = { fire: 1, special: 2, super: 4, manualAim: 8, dash: 16, pass: 32 };
/** The acknowledgement has 32 bits. */
const LAST_SEQUENCE_NUMBER = 2 ** 32 - 1;

export function packInput(seq: number, input: DuelInput): PackedInput {
  const stick = (axis: number) => Math.round(clamp(finiteOr(axis, 0), -1, 1) * STEPS.stick) || 0;
  const turn = (((finiteOr(input.aim, 0) % TAU) + TAU) % TAU) / TAU;
  const buttons =
    (input.fire ? BUTTON.fire : 0) |
    (input.special ? BUTTON.special : 0) |
    (input.super ? BUTTON.super : 0) |
    (input.manualAim ? BUTTON.manualAim : 0) |
    (input.dash ? BUTTON.dash : 0) |
    (input.pass ? BUTTON.pass : 0);
  const reach = Math.round(clamp(finiteOr(input.aimDist, 1), 0, 1) * STEPS.reach);
  return [seq, stick(input.mx), stick(input.my), Math.round(turn * STEPS.aim), buttons, reach];
}

/** Whatever the numbers are, the input is one that a player could have given. */
export function unpackInput([seq, mx, my, aim, bits, reach]: readonly unknown[]): NumberedInput {
  const stick = (axis: unknown) => clamp(finiteOr(axis, 0) / STEPS.stick, -1, 1);
  const isDown = (button: number) => (finiteOr(bits, 0) & button) !== 0;
  const input: NumberedInput = {
    seq: Math.floor(clamp(finiteOr(seq, 0), 0, LAST_SEQUENCE_NUMBER)),
    mx: stick(mx),
    my: stick(my),
    aim: clamp(finiteOr(aim, 0) / STEPS.aim, 0, 1) * TAU,
    fire: isDown(BUTTON.fire),
    special: isDown(BUTTON.special),
    super: isDown(BUTTON.super),
    manualAim: isDown(BUTTON.manualAim),
    dash: isDown(BUTTON.dash),
    aimDist: clamp(finiteOr(reach, STEPS.reach) / STEPS.reach, 0, 1),
  };
  if (isDown(BUTTON.pass)) input.pass = true;
  return input;
}

/** `history` is oldest first, a batch newest first. */
export function packInputBatch(history: readonly NumberedInput[]): PackedInput[] {
  return history
    .slice(-INPUT_REDUNDANCY)
    .map((input) => packInput(input.seq, input))
    .reverse();
}

export function unpackInputBatch(batch: readonly unknown[]): NumberedInput[] {
  return batch.slice(0, INPUT_REDUNDANCY).filter(Array.isArray).map(unpackInput);
}

/** A press counts in one step only; the sticks stay as they are. */
export function withoutPresses(input: DuelInput): DuelInput {
  return { ...input, fire: false, special: false, super: false, dash: false, pass: false };
}
