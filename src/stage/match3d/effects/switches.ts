// The optional parts of the effects.
import { funFlags } from '../../../game/core/flags';

/** The species' own shot draws, and the budgeted emitter. */
export function projFxOn(): boolean {
  return funFlags.on('projfx3d');
}

/** Dark backings and tinted cores, which keep shots readable on bright ground. */
export function projContrastOn(): boolean {
  return funFlags.on('projContrast');
}
