// The optional parts of the effects. The address cannot change under a page, so it is read once; flags can.
import { funFlags } from '../../../game/core/flags';
import { funoffMentions } from '../../kit3d/switches';

const drawsRefused = funoffMentions('projfx3d');
const contrastRefused = funoffMentions('projcontrast');

/** The species' own shot draws, and the budgeted emitter. */
export function projFxOn(): boolean {
  return !drawsRefused && funFlags.on('projfx3d');
}

/** Dark backings and tinted cores, which keep shots readable on bright ground. */
export function projContrastOn(): boolean {
  return !contrastRefused && funFlags.on('projContrast');
}
