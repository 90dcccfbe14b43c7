// The ground plates as files.

import type { Canvas } from '@napi-rs/canvas';
import sharp from 'sharp';
import { entriesOf } from '../../../src/game/core/records';
import { PLATE_SIZES } from '../../../src/stage/match3d/looks/map-tables';
import { canvasToWebp, type Picture } from '../picture';
import { ELEMENT_PLACES } from './elements';
import { inWinter, PLACES, type Place, TRAINING_YARD } from './places';
import { paintPlate } from './plate';
import { REGION_PLACES } from './regions';
import { ungraded } from './ungrade';

const WINTER_PLATES = ['canyons', 'mirror', 'bramble', 'rubble', 'oasis'] as const;
const QUALITY = 86;
/** Five of them fill the widest floor. */
const ELEMENT_WIDTH = PLATE_SIZES.high / 5;

export const PLATES: Picture[] = [
  ...entriesOf(PLACES).map(([id, place]) => plate(`${id}_ground`, id, place)),
  ...WINTER_PLATES.map((id) => plate(`${id}_winter_ground`, id, inWinter(PLACES[id]))),
  plate('trainyard_baked', 'trainyard', TRAINING_YARD),
  ...REGION_PLACES.map(([id, place]) => ({
    ...plate(id, `region_${id}`, place),
    path: `region-plates/${id}_ground.webp`,
  })),
  ...ELEMENT_PLACES.map(([element, place]) => ({
    path: `assets/terrain/maps/element_${element}_ground.webp`,
    make: () =>
      canvasToWebp(ungraded(paintPlate(element, place, { widest: ELEMENT_WIDTH }), 'coliseum'), QUALITY),
  })),
];

/** The mutation is fought under the hollow's light. */
const LIT_LIKE: Record<string, string> = { mutation: 'hollow' };

function plate(file: string, id: string, place: Place): Picture {
  return {
    path: `assets/terrain/maps/${file}.webp`,
    make: () => {
      // The lakes of the oasis are no walls, so its plate shows them; other ponds are meshes on bare shore.
      const painted = paintPlate(id, place, { withWater: id === 'oasis' });
      const canvas = ungraded(painted, LIT_LIKE[id] ?? id);
      const isFlat = place.look.material.surface === 'powder';
      return isFlat ? flatTonesToWebp(canvas) : canvasToWebp(canvas, QUALITY);
    },
  };
}

/** Powder snow has nothing that would hide the bleeding colours of a photo's compression, and its few flat tones are small
 * without it. Fewer shades than these would leave steps in the faint edges. */
function flatTonesToWebp(canvas: Canvas): Promise<Uint8Array> {
  return sharp(canvas.toBuffer('image/png'))
    .removeAlpha()
    .webp({ nearLossless: true, quality: 60, effort: 6 })
    .toBuffer();
}
