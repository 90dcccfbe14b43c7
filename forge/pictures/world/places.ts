// The light and the skyline of each place. Its landmark stands in the middle, where an upright card is cut out.
import type { RegionId } from '../../../src/game/meta/world/regions';
import type { Composition } from '../landscape/composition';
import { REGIONS, type Region } from '../landscape/regions';

type Setting = Pick<Composition, 'sun' | 'rises' | 'lake' | 'far' | 'path'> & {
  light: Region;
  clouds?: number;
};

const { shadowabyss, thunder, moltencore, glacier, dusk } = REGIONS;

export const SETTINGS: Record<RegionId, Setting> = {
  emberwild: {
    light: REGIONS.emberwild,
    sun: [640, 330],
    rises: [120, 60, 0],
    lake: 50,
    clouds: 2,
    path: true,
  },
  tidereef: { light: REGIONS.tidereef, sun: [1040, 110], rises: [70, 0, 0], lake: 130, clouds: 3 },
  verdant: { light: REGIONS.verdant, sun: [650, 90], rises: [200, 210, 190], lake: 0, clouds: 1, path: true },
  thunder: { light: thunder, sun: [1080, 380], rises: [330, 150, 0], lake: 0, clouds: 4 },
  stonepeak: {
    light: REGIONS.stonepeak,
    sun: [600, 120],
    rises: [420, 230, 90],
    lake: 0,
    clouds: 2,
    path: true,
  },
  voidvale: {
    light: {
      ...dusk,
      sky: ['#281c60', '#7848b8', '#f8a8d8'],
      ground: ['#8878c8', '#383078'],
      leaf: ['#c878e0', '#341c68'],
      bloom: '#7df0e0',
    },
    sun: [1060, 300],
    rises: [170, 190, 150],
    lake: 40,
    path: true,
  },
  glacier: { light: glacier, sun: [620, 140], rises: [340, 90, 0], lake: 110, clouds: 2 },
  moltencore: { light: moltencore, sun: [836, 150], rises: [380, 200, 0], lake: 140 },
  shadowabyss: {
    light: { ...shadowabyss, sky: ['#0c0c28', '#282460', '#6858a8'], sun: '#7868c0' },
    sun: [836, 290],
    rises: [300, 240, 130],
    lake: 0,
  },
  celestialrift: {
    light: {
      ...REGIONS.dawn,
      sky: ['#2c2078', '#9868d8', '#ffd0e0'],
      ground: ['#e8d0f8', '#8c70c8'],
      water: '#d8b8f8',
      bloom: '#ffe8a0',
    },
    ...{ sun: [836, 470], rises: [0, 0, 0], lake: 120, clouds: 4 },
    far: [
      { kind: 'isle', x: 630, y: 130, scale: 0.5 },
      { kind: 'isle', x: 1060, y: 400, scale: 0.55 },
    ],
  },
  sunscar: { light: { ...REGIONS.sunscar, ridge: 'soft' }, sun: [836, 240], rises: [130, 110, 50], lake: 0 },
  obsidianspires: {
    light: {
      ...shadowabyss,
      sky: ['#38385c', '#9088b0', '#f8d0b8'],
      ground: ['#787490', '#302c48'],
      bloom: '#d878ff',
    },
    sun: [1030, 350],
    rises: [460, 260, 0],
    lake: 0,
    clouds: 1,
  },
  typhoonreef: {
    light: { ...REGIONS.typhoonreef, sun: '#a8d8d8' },
    sun: [600, 400],
    rises: [190, 0, 0],
    lake: 170,
    clouds: 4,
  },
  ashenwastes: {
    light: {
      ...moltencore,
      sky: ['#484048', '#988078', '#f0a868'],
      far: ['#a89088', '#645860'],
      mid: ['#887870', '#484048'],
      ground: ['#a09488', '#504848'],
      ridge: 'mesa',
      bloom: '#ff5c24',
    },
    ...{ sun: [836, 330], rises: [150, 50, 0], lake: 0, clouds: 1 },
  },
  primaljungle: {
    light: REGIONS.primaljungle,
    sun: [1020, 100],
    rises: [360, 280, 230],
    lake: 0,
    path: true,
  },
  blizzardvault: {
    light: { ...glacier, sky: ['#203868', '#58a0b8', '#d0f0e8'], sun: '#a0f0d8' },
    sun: [1050, 120],
    rises: [420, 260, 170],
    lake: 0,
    clouds: 3,
    path: true,
  },
  dragonthrone: {
    light: {
      ...REGIONS.emberwild,
      sky: ['#501c38', '#d85838', '#ffd868'],
      ridge: 'spire',
      ground: ['#d89840', '#683028'],
    },
    sun: [836, 230],
    rises: [400, 120, 0],
    lake: 0,
    clouds: 2,
    path: true,
  },
  voidsanctum: {
    light: {
      ...shadowabyss,
      sky: ['#100824', '#481c80', '#c058d8'],
      sun: '#b060f0',
      ground: ['#604890', '#201440'],
      water: '#8838d8',
      bloom: '#e8b0ff',
    },
    ...{ sun: [836, 380], rises: [110, 0, 0], lake: 90, path: true },
    far: [{ kind: 'isle', x: 1050, y: 150, scale: 0.42 }],
  },
  stormcolosseum: {
    light: { ...thunder, sky: ['#1c2448', '#50608c', '#e8e0a0'], ridge: 'soft', sun: '#e8e090' },
    sun: [990, 130],
    rises: [160, 80, 60],
    lake: 0,
    clouds: 4,
    path: true,
  },
};
