// The ground plates as files.

import { entriesOf } from '../../../src/game/core/records';
import { canvasToWebp, type Picture } from '../picture';
import { inWinter, PLACES, type Place, TRAINING_YARD } from './places';
import { paintPlate } from './plate';
import { REGION_PLACES } from './regions';
import { ungraded } from './ungrade';

const WINTER_PLATES = ['canyons', 'mirror', 'bramble', 'rubble', 'oasis'] as const;
const QUALITY = 86;

export const PLATES: Picture[] = [
  ...entriesOf(PLACES).map(([id, place]) => plate(`${id}_ground`, id, place)),
  ...WINTER_PLATES.map((id) => plate(`${id}_winter_ground`, id, inWinter(PLACES[id]))),
  plate('trainyard_baked', 'trainyard', TRAINING_YARD),
  ...REGION_PLACES.map(([id, place]) => ({
    ...plate(id, `region_${id}`, place),
    path: `region-plates/${id}_ground.webp`,
  })),
];

function plate(file: string, id: string, place: Place): Picture {
  // The lakes of the oasis are no walls, so its plate shows them; other ponds are meshes on bare shore.
  return {
    path: `assets/terrain/maps/${file}.webp`,
    make: () => canvasToWebp(ungraded(paintPlate(id, place, id === 'oasis'), id), QUALITY),
  };
}
