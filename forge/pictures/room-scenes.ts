// Behind the friendly rooms, and the four little landscapes that tell their cards apart.
import { standing, TARGET, tent } from './foregrounds';
import type { Composition, Landmark } from './landscape/composition';
import type { RegionName } from './landscape/regions';

/** A fairground by a lake, where trainers meet. */
export const ROOM_BACKDROPS: Record<string, Composition> = {
  'assets/ui/rooms/landscape-bg.webp': {
    region: 'dawn',
    seed: 412,
    sun: [420, 260],
    valleyX: 500,
    drop: 10,
    rises: [320, 180, 120],
    lake: 150,
    clouds: [
      [160, 160, 80],
      [900, 130, 100],
      [1480, 210, 120],
    ],
    far: [{ kind: 'isle', x: 760, y: 280, scale: 0.7 }],
    afloat: [{ kind: 'arch', x: 1180, y: 580, scale: 0.8 }],
    near: [
      { kind: 'stall', x: 1180, y: 680, scale: 0.6, colour: '#3aa8f0' },
      ...standing(tent('#58a8f0'), [820, 680, 0.6]),
      ...standing(tent('#f4553f'), [210, 850, 1.4]),
      ...standing(TARGET, [1500, 850, 1.2]),
    ],
    foreground: [
      [-20, 1010, 230],
      [1700, 1020, 240],
    ],
    path: true,
    dim: 0.2,
  },
};

/**
 * Holds only what tells one card from another: a region and a landmark without its x.
 * ROOM_THUMBNAILS fills in the rest; the key becomes the file name and the row's position sets the
 * seed, so map-1-jungle gets 420 and map-4-seaside 423. Renaming a key thus moves the picture to
 * another path, and reordering rows changes the seeds they are painted with. The x of 420 is added
 * there after the spread, the same for each card, and the type refuses a row that tries to bring
 * its own.
 */
const THUMBNAILS: Record<string, [RegionName, Omit<Landmark, 'x'>]> = {
  'map-1-jungle': ['primaljungle', { kind: 'falls', y: 640, scale: 1.7 }],
  'map-2-crystal': ['glacier', { kind: 'shards', y: 660, scale: 1.6 }],
  'map-3-coastal': ['sunscar', { kind: 'arch', y: 660, scale: 1.7 }],
  'map-4-seaside': ['tidereef', { kind: 'isle', y: 420, scale: 1.9 }],
};

/** The host's creature stands in the middle, so each landmark stands aside. */
export const ROOM_THUMBNAILS: Record<string, Composition> = Object.fromEntries(
  Object.entries(THUMBNAILS).map(([name, [region, landmark]], index) => [
    `assets/ui/rooms/${name}.webp`,
    {
      region,
      seed: 420 + index,
      sun: [1250, 240],
      valleyX: 900,
      drop: 30,
      rises: [300, 170, 90],
      lake: 170,
      clouds: [[1100, 200, 130]],
      afloat: [{ ...landmark, x: 420 }],
      foreground: [],
    },
  ]),
);
