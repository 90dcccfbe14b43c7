// How Lavabeast's shots fly and end.
import type { DrawSet } from '../../shot';
import { molten } from './parts';

/**
 * The splashes here ignore the shot and return fixed sizes. The body does follow the radius once
 * past its minimum: a pellet stays at 24 up to radius 6, then grows by 4 per unit.
 */
export const LAVABEAST_DRAWS: DrawSet = {
  'lavabeast:pellet': molten({ least: 24, radii: 4, pulse: 0.1, drips: 0.05, splash: () => 22, crust: true }),
  'lavabeast:heavy': molten({
    least: 48,
    radii: 5.5,
    pulse: 0.12,
    drips: 0.04,
    splash: () => 44,
    crust: true,
  }),
  'lavabeast:burst': molten({
    least: 26,
    radii: 4.2,
    pulse: 0.1,
    drips: 0.05,
    splash: () => 24,
    crust: true,
  }),
};
