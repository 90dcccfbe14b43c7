// The pictures of the collection, the nursery and the Prism Forge, by their path under public/.
import { paintLandscape } from '../landscape';
import { CAVERN_PICTURES } from './cavern';
import { EGG_PICTURES } from './eggs';
import { FLASH_PICTURES } from './flashes';
import { HABITAT_SCENES } from './habitats';
import { NEST_PICTURES } from './nest';
import { ORNAMENT_PICTURES } from './ornaments';

const DRAWN = {
  ...EGG_PICTURES,
  ...NEST_PICTURES,
  ...ORNAMENT_PICTURES,
  ...CAVERN_PICTURES,
  ...FLASH_PICTURES,
};

export const COLLECTION_PICTURES = [
  ...Object.entries(DRAWN).map(([path, paint]) => ({ path, paint, quality: 86 })),
  ...Object.entries(HABITAT_SCENES).map(([path, plan]) => ({
    path,
    paint: () => paintLandscape(plan),
    isLandscape: true,
    quality: 74,
  })),
];
