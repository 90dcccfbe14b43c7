// Signs in every rule plug-in. A match turns one on by naming it in its `rules` option.
import { registerRule } from '../plugins/registry';
import { bushWiggle } from './bush-wiggle';
import { heist } from './heist';
import { livingArena } from './living-arena';
import { mapFeatures } from './map-features';
import { mutation } from './mutation';
import { noWin } from './no-win';
import { placement } from './placement';
import { santa } from './santa';
import { statMods } from './stat-mods';
import { crates, dummies } from './targets';
import { timed } from './timed';
import { tutorial } from './tutorial';

export { EGG_PLACES } from './heist/tuning';
export { gatesWanted } from './map-features/gates';
export { MUTATIONS } from './mutation/mutations';
export { pickSanta } from './santa';

// Importing this module has a side effect: these calls run once and hand over the rule objects
// under string keys. The key, not the name of the constant, is what match options use, as in
// `rules: { heist: true }`, so changing a key breaks options that name it. The re-exports above
// give other code one entry point to a few tables and helpers.
registerRule('statMods', statMods);
registerRule('placement', placement);
registerRule('santa', santa);
registerRule('noWin', noWin);
registerRule('dummies', dummies);
registerRule('crates', crates);
registerRule('tutorial', tutorial);
registerRule('mutation', mutation);
registerRule('heist', heist);
registerRule('timed', timed);
registerRule('bushWiggle', bushWiggle);
registerRule('livingArena', livingArena);
registerRule('mapFeatures', mapFeatures);
