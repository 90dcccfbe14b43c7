// The colours of each picture, which are those of the species' shot in 3D, and what moves in it.
import type { PaintedShot } from '../../src/stage/fx2d/shots/painted-table';
import { ELEMENT_KITS, type KitId } from '../../src/stage/match3d/effects/kit-tables';

export interface Design {
  tones: Tones;
  /** It has no drawing of its own and borrows that one. */
  form?: string;
  /** Seconds until the drawing looks nearly as at the start. */
  period?: number;
  /** Lays a drawing that stands upright along its way. */
  turn?: number;
  /** It turns, or stands on the ground, or brings its own. */
  hasNoTrail?: boolean;
  /** Its glitter would hang beside it. */
  hasNoSparkle?: boolean;
  /** The drawing has colours of its own, but this species has others. */
  isRecoloured?: boolean;
}

/** The rim, the body and the glitter. */
type Tones = readonly [dark: number, mid: number, hot: number];

const LYING = Math.PI / 2;

function kit(name: KitId, hot: 'hot' | 'accent' = 'hot'): Tones {
  const colours = ELEMENT_KITS[name];
  return [colours.dark, colours.mid, colours[hot]];
}

export const DESIGNS: Record<PaintedShot, Design> = {
  'antler-nature': { tones: kit('nature') },
  'ball-earth': { tones: kit('earth'), hasNoTrail: true },
  'ball-ice': { tones: kit('ice'), hasNoTrail: true },
  'ball-nature': { tones: kit('nature'), hasNoTrail: true },
  'blade-nature': { tones: kit('nature'), hasNoTrail: true },
  'boomerang-fire': { tones: kit('fire'), hasNoTrail: true },
  'clawslash-nature': { tones: kit('lime') },
  'drop-earth': { tones: kit('earth'), hasNoSparkle: true },
  'feather-shadow': { tones: kit('shadow'), turn: LYING },
  'frostclaw-water': { tones: kit('ice') },
  'howl-storm': { tones: kit('frost'), hasNoTrail: true },
  'ink-water': { tones: kit('ink'), hasNoSparkle: true },
  'jet-water': { tones: kit('water'), hasNoTrail: true },
  'lob-earth': { tones: kit('mud') },
  'pellet-earth': { tones: kit('earth') },
  'seedline-earth': { tones: kit('nature'), form: 'seed', turn: -LYING, hasNoSparkle: true },
  'seedmarker-earth': { tones: kit('nature'), hasNoTrail: true },
  'slash-fire': { tones: kit('fire') },
  'slash-ice': { tones: kit('ice') },
  'spinedive-shadow': { tones: kit('nature'), hasNoTrail: true },
  'spit-shadow': { tones: kit('venom'), turn: LYING, hasNoSparkle: true },
  'stomp-fire': { tones: kit('magma') },
  'thornline1-earth': { tones: kit('nature'), hasNoTrail: true },
  'thornline2-earth': { tones: kit('nature'), hasNoTrail: true },
  'thornvolley-nature': { tones: kit('lime') },
  'vine-earth': { tones: kit('iron') },
  'wingblade-nature': { tones: kit('nature'), hasNoSparkle: true },
  'ashblast-shadow': { tones: [0x2a2624, 0x5a5450, 0xff8a3a] },
  'ball-fire': { tones: kit('fire'), hasNoTrail: true, period: 0.233 },
  'ball-shadow': { tones: kit('shadow'), hasNoTrail: true, period: 0.698 },
  'ball-storm': { tones: kit('storm'), hasNoTrail: true, period: 0.095 },
  'ball-water': { tones: kit('water'), hasNoTrail: true, hasNoSparkle: true },
  'blaze-fire': { tones: kit('fire'), period: 0.628 },
  'bolt-storm': { tones: kit('astral'), turn: LYING },
  'burst-fire': { tones: kit('magma'), period: 2.094 },
  'chainbolt-storm': { tones: kit('storm'), hasNoTrail: true, period: 0.157 },
  'dive-fire': { tones: kit('fire'), period: 0.15 },
  'dust-shadow': { tones: kit('shadow', 'accent') },
  'icebolt-storm': { tones: kit('frost'), period: 0.14 },
  'magma-fire': { tones: kit('magma'), period: 1.795, hasNoSparkle: true },
  'meteor-storm': { tones: kit('gold'), period: 1.571 },
  'phantom-shadow': { tones: [0x0c5a48, 0x3fe0b0, 0xe6fff0], period: 0.628, turn: LYING, isRecoloured: true },
  'pierce-storm': { tones: kit('gold'), turn: LYING },
  'puff-fire': { tones: kit('fire'), period: 1.396 },
  'rift-shadow': { tones: kit('ink'), hasNoTrail: true, period: 0.327 },
  'spore-earth': { tones: kit('nature'), period: 0.898 },
  'stalk-shadow': { tones: kit('shadow'), period: 0.698 },
  'surge-storm': { tones: kit('storm'), period: 0.262 },
  'swampshot-water': { tones: kit('lime') },
  'swipe3-fire': { tones: kit('fire') },
  'swipe-fire': { tones: kit('fire') },
  'thunder-storm': { tones: kit('storm'), period: 0.224 },
  'tidewave-water': { tones: kit('water'), hasNoTrail: true, period: 0.698 },
  'torrent-water': { tones: kit('water'), hasNoTrail: true, period: 0.262 },
  'twin-fire': { tones: kit('steam'), turn: LYING },
  'veil-shadow': { tones: kit('shadow', 'accent'), period: 1.571 },
  'voidlance-shadow': { tones: kit('shadow'), hasNoTrail: true, period: 0.785 },
  'wave-water': { tones: kit('water') },
  'windblade-storm': { tones: [0x2c6a58, 0xa8f0d8, 0xffffff], period: 0.224 },
};

/** For the cores of shots that have no picture, and for those of whole elements. */
export const CORE_DESIGNS: Readonly<Record<string, Design>> = {
  lunge: { tones: kit('water'), turn: LYING },
  fork: { tones: kit('nature'), turn: LYING },
  bounce: { tones: kit('storm'), isRecoloured: true },
  heavy: { tones: kit('earth') },
  embers: { tones: kit('fire') },
  solarorbit: { tones: kit('gold') },
  water: { tones: kit('water') },
  ice: { tones: kit('ice') },
};
