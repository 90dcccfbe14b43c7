// The design of every species.
import type { SpeciesId } from '../../../src/game/rules/creatures';
import type { Design } from '../kit';
import { aquaserpent } from './aquaserpent';
import { ashblaze } from './ashblaze';
import { ashpanther } from './ashpanther';
import { blazelion } from './blazelion';
import { boltpyrax } from './boltpyrax';
import { boulderawk } from './boulderawk';
import { briarblade } from './briarblade';
import { briarwing } from './briarwing';
import { celestdragon } from './celestdragon';
import { cinderfox } from './cinderfox';
import { cryswolf } from './cryswolf';
import { embergecko } from './embergecko';
import { emberveil } from './emberveil';
import { frostbear } from './frostbear';
import { galestrike } from './galestrike';
import { glacieraptor } from './glacieraptor';
import { gravemoss } from './gravemoss';
import { gravemoth } from './gravemoth';
import { irongrove } from './irongrove';
import { krakling } from './krakling';
import { lavabeast } from './lavabeast';
import { leafmantis } from './leafmantis';
import { magmabull } from './magmabull';
import { mistviper } from './mistviper';
import { mudgolem } from './mudgolem';
import { nightraven } from './nightraven';
import { phantomfang } from './phantomfang';
import { pyroclast } from './pyroclast';
import { rootkin } from './rootkin';
import { scorchtalon } from './scorchtalon';
import { shadowpanther } from './shadowpanther';
import { shockglacer } from './shockglacer';
import { sparkhorn } from './sparkhorn';
import { steamdrake } from './steamdrake';
import { stonegolem } from './stonegolem';
import { swampserpent } from './swampserpent';
import { thornraven } from './thornraven';
import { thornstag } from './thornstag';
import { thornwolf } from './thornwolf';
import { thundermane } from './thundermane';
import { tidewolf } from './tidewolf';
import { torrentdrake } from './torrentdrake';
import { voidgale } from './voidgale';
import { voidwyrm } from './voidwyrm';
import { voltfox } from './voltfox';
import { voltstag } from './voltstag';

/**
 * Lookup from species id to the function that builds it. Nothing is built here: a caller picks an
 * entry and runs it on a creature. The Record type asks for an entry for each SpeciesId, so an id
 * without a design, or a key that is no id, fails the type check. Shorthand keys tie each id to
 * the imported name, so a new species needs its id, its import and its entry under the same
 * spelling. Readonly guards against assignment at compile time only; the object is not frozen.
 */
export const DESIGNS: Readonly<Record<SpeciesId, Design>> = {
  aquaserpent,
  ashblaze,
  ashpanther,
  blazelion,
  boltpyrax,
  boulderawk,
  briarblade,
  briarwing,
  celestdragon,
  cinderfox,
  cryswolf,
  embergecko,
  emberveil,
  frostbear,
  galestrike,
  glacieraptor,
  gravemoss,
  gravemoth,
  irongrove,
  krakling,
  lavabeast,
  leafmantis,
  magmabull,
  mistviper,
  mudgolem,
  nightraven,
  phantomfang,
  pyroclast,
  rootkin,
  scorchtalon,
  shadowpanther,
  shockglacer,
  sparkhorn,
  steamdrake,
  stonegolem,
  swampserpent,
  thornraven,
  thornstag,
  thornwolf,
  thundermane,
  tidewolf,
  torrentdrake,
  voidgale,
  voidwyrm,
  voltfox,
  voltstag,
};
