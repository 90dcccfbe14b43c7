// Which shots have pictures, named by shape and element, and how they move.

export const PAINTED_STILLS = [
  'antler-nature',
  'ball-earth',
  'ball-ice',
  'ball-nature',
  'blade-nature',
  'boomerang-fire',
  'clawslash-nature',
  'drop-earth',
  'feather-shadow',
  'frostclaw-water',
  'howl-storm',
  'ink-water',
  'jet-water',
  'lob-earth',
  'pellet-earth',
  'seedline-earth',
  'seedmarker-earth',
  'slash-fire',
  'slash-ice',
  'spinedive-shadow',
  'spit-shadow',
  'stomp-fire',
  'thornline1-earth',
  'thornline2-earth',
  'thornvolley-nature',
  'vine-earth',
  'wingblade-nature',
] as const;

export const PAINTED_LOOPS = [
  'ashblast-shadow',
  'ball-fire',
  'ball-shadow',
  'ball-storm',
  'ball-water',
  'blaze-fire',
  'bolt-storm',
  'burst-fire',
  'chainbolt-storm',
  'dive-fire',
  'dust-shadow',
  'icebolt-storm',
  'magma-fire',
  'meteor-storm',
  'phantom-shadow',
  'pierce-storm',
  'puff-fire',
  'rift-shadow',
  'spore-earth',
  'stalk-shadow',
  'surge-storm',
  'swampshot-water',
  'swipe3-fire',
  'swipe-fire',
  'thunder-storm',
  'tidewave-water',
  'torrent-water',
  'twin-fire',
  'veil-shadow',
  'voidlance-shadow',
  'wave-water',
  'windblade-storm',
] as const;

export const LOOP_FRAMES = 6;

export type PaintedShot = (typeof PAINTED_STILLS)[number] | (typeof PAINTED_LOOPS)[number];

/** Where a shot's pictures go, in their own pixels. */
export interface PicturePlace {
  width: number;
  height: number;
  /** The middle of the shot. */
  x: number;
  y: number;
  /** Pixels for one radius of the shot. */
  scale: number;
}

/** Radians a second, by shape. */
export const SPINS: Readonly<Record<string, number>> = {
  boomerang: 16,
  ball: 1.6,
  blade: 12,
  howl: 6,
  spinedive: 3.5,
  rift: 2.5,
  torrent: 4,
  voidlance: 5,
};

/** How some stills come alive. */
export const MOTIONS: Readonly<Record<string, 'flicker' | 'wobble'>> = {
  boomerang: 'flicker',
  pellet: 'flicker',
  ink: 'wobble',
  jet: 'wobble',
  lob: 'wobble',
  spit: 'wobble',
};
