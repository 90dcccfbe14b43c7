// `MVStill`: where 3D is on, creatures are shown by pictures rendered from their models instead of painted art.
import { SPECIES_IDS, STAGE_KEY } from '../../../game/rules/creatures';
import { modelVariantId, hasModel as speciesHasModel } from '../../kit3d/models/catalog';
import { loadStillManifests } from '../../kit3d/models/stills';
import { active, art, chain, ident } from './addresses';
import { drop, load } from './load';

/** Models ship with the game, so their list is the catalogue's and is known from the start. */
const MODEL_IDS: ReadonlySet<string> = new Set(
  SPECIES_IDS.filter(speciesHasModel).flatMap((species) => [
    species,
    ...STAGE_KEY.map((_, stage) => modelVariantId(species, stage)),
  ]),
);

export const MVStill = {
  /** Settles when it is also known which species keep their painted art. */
  models: (): Promise<ReadonlySet<string>> => loadStillManifests().then(() => MODEL_IDS),
  hasModel: (id: string): boolean => MODEL_IDS.has(id),
  chain,
  art,
  ident,
  load,
  drop,
  active,
};
