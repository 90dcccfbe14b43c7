// How Embergecko's shots fly and end.
import type { DrawSet } from '../../shot';
import { molten } from './parts';

export const EMBERGECKO_DRAWS: DrawSet = {
  'embergecko:puff': molten({
    least: 34,
    radii: 3.4,
    pulse: 0.14,
    drips: 0.05,
    // The splash is held at 30 for small shots and grows from there: radius 5 gives 30, radius 10
    // gives 32.
    splash: ({ radius }) => Math.max(30, 3.2 * radius),
  }),
  'embergecko:super': molten({
    least: 30,
    radii: 3.4,
    pulse: 0.18,
    drips: 0.06,
    // No floor here, so the splash shrinks with the radius.
    splash: ({ radius }) => 3 * radius,
  }),
};
