// What glitters on a shot: one of the effect masks in the shot's colour, laid out in one of five ways.

export interface Sparkle {
  /** Sprites on turning spokes or close around the shot; one that pulses, stands upright or just glows. */
  form: 'spokes' | 'orbit' | 'pulse' | 'streak' | 'static';
  /**
   * Names a picture under assets/vfx/varnel, which the tests look for on disk. It is tinted with
   * the shot's colour, or white where the shot has none, and nothing of the sparkle is drawn until
   * it is there. Shots may share a mask, as solarorbit and blaze do with flare_01; the form, size
   * and speed then set them apart.
   */
  mask: string;
  /** Of the shot's diameter. */
  size: number;
  /**
   * Read only for spokes and orbit, and 1 where it is left out; the other forms show a single
   * sprite. The drawing caps it at 4 and spaces the sprites by the capped number: spinedive asks
   * for 8 and shows 4, a quarter turn apart, while the 3 of frostclaw stand a third of a turn
   * apart. Going above 4 here changes nothing on the canvas.
   */
  count?: number;
  /** Radians a second. */
  speed?: number;
  /** One for an epic shot and two for a legendary one. */
  stars?: 1 | 2;
}

// biome-ignore format: a line a shot
export const SPARKLES: Readonly<Record<string, Sparkle>> = {
  spinedive: { form: 'spokes', mask: 'trace_02', size: 0.85, count: 8, speed: 3.5, stars: 1 },
  frostclaw: { form: 'spokes', mask: 'trace_05', size: 1, count: 3, speed: 5 },
  thornvolley: { form: 'spokes', mask: 'trace_04', size: 0.8, count: 6, speed: 5.5 },
  howl: { form: 'spokes', mask: 'trace_06', size: 0.85, count: 5, speed: 6, stars: 1 },
  thunder: { form: 'spokes', mask: 'trace_01', size: 1, count: 4, speed: 7, stars: 1 },
  rift: { form: 'spokes', mask: 'magic_03', size: 0.55, count: 3, speed: 3.2, stars: 2 },
  voidlance: { form: 'spokes', mask: 'magic_02', size: 0.75, count: 6, speed: 4, stars: 2 },
  clawslash: { form: 'spokes', mask: 'scratch_01', size: 1.05, count: 3, speed: 2 },
  wingblade: { form: 'spokes', mask: 'trace_07', size: 1.15, count: 2, speed: 4, stars: 1 },
  vine: { form: 'spokes', mask: 'twirl_03', size: 0.6, count: 3, speed: 2.5 },
  spit: { form: 'spokes', mask: 'trace_05', size: 0.9, count: 1, speed: 8 },
  drop: { form: 'spokes', mask: 'dirt_02', size: 0.85, count: 1, speed: 6 },
  magma: { form: 'spokes', mask: 'scorch_01', size: 1.6, count: 1, speed: 3.5, stars: 1 },
  fork: { form: 'spokes', mask: 'spark_05', size: 0.85, count: 2 },
  bounce: { form: 'spokes', mask: 'spark_06', size: 1, count: 1, speed: 14 },
  icebolt: { form: 'spokes', mask: 'trace_03', size: 0.75, count: 3, speed: 9, stars: 1 },
  torrent: { form: 'orbit', mask: 'circle_02', size: 0.75, count: 3, speed: 8, stars: 1 },
  surge: { form: 'orbit', mask: 'spark_04', size: 0.9, count: 2, speed: 12, stars: 1 },
  windblade: { form: 'orbit', mask: 'trace_03', size: 0.75, count: 4, speed: 7, stars: 1 },
  solarorbit: { form: 'orbit', mask: 'flare_01', size: 0.9, count: 2, speed: 6, stars: 1 },
  stalk: { form: 'pulse', mask: 'smoke_06', size: 1.4, speed: 12, stars: 1 },
  blaze: { form: 'pulse', mask: 'flare_01', size: 1.8, speed: 10 },
  veil: { form: 'pulse', mask: 'flame_02', size: 1.5, speed: 4 },
  phantom: { form: 'pulse', mask: 'magic_04', size: 1.4, speed: 10 },
  spore: { form: 'pulse', mask: 'smoke_04', size: 1.7, speed: 7, stars: 1 },
  puff: { form: 'pulse', mask: 'smoke_09', size: 1.9, speed: 6 },
  burst: { form: 'pulse', mask: 'flame_06', size: 1.5, speed: 9, stars: 1 },
  dive: { form: 'streak', mask: 'flame_04', size: 1, stars: 1 },
  lunge: { form: 'streak', mask: 'light_03', size: 1.3 },
  pierce: { form: 'streak', mask: 'trace_07', size: 0.9, stars: 1 },
  embers: { form: 'static', mask: 'fire_01', size: 1.5 },
  stomp: { form: 'static', mask: 'scorch_02', size: 1.7, stars: 1 },
  ashblast: { form: 'static', mask: 'smoke_05', size: 1.9 },
  dust: { form: 'static', mask: 'smoke_07', size: 1.8, stars: 1 },
  lob: { form: 'static', mask: 'dirt_02', size: 1 },
  swampshot: { form: 'static', mask: 'smoke_03', size: 1.6, stars: 1 },
  wave: { form: 'static', mask: 'light_01', size: 1.4 },
  root: { form: 'static', mask: 'dirt_01', size: 1.5 },
  seed: { form: 'static', mask: 'dirt_03', size: 0.8 },
  feather: { form: 'static', mask: 'twirl_01', size: 1.1 },
  bolt: { form: 'static', mask: 'spark_02', size: 1.4 },
  slash: { form: 'static', mask: 'slash_02', size: 1.2, stars: 1 },
  meteor: { form: 'static', mask: 'fire_02', size: 1.5, stars: 2 },
  basicMeteor: { form: 'static', mask: 'fire_02', size: 1.3 },
  heavy: { form: 'static', mask: 'dirt_01', size: 1.1 },
  blade: { form: 'static', mask: 'slash_01', size: 1 },
  ink: { form: 'static', mask: 'smoke_02', size: 2, stars: 1 },
  twin: { form: 'static', mask: 'fire_01', size: 1.2 },
};

/**
 * For shapes without a drawing of their own, looked up by element; an element that is not listed
 * gets no sparkle. All are static, so they need neither count nor speed, and none has stars. The
 * size is tempered when drawn: fire at radius 10 gets a half width of 10 * 1.6 * 0.72 = 11.52, and
 * at stage 2 the growth of 1 + 0.35 * 2 = 1.7 makes that about 19.6.
 */
export const ELEMENT_SPARKLES: Readonly<Record<string, Sparkle>> = {
  fire: { form: 'static', mask: 'flame_03', size: 1.6 },
  water: { form: 'static', mask: 'light_01', size: 1.5 },
  nature: { form: 'static', mask: 'twirl_03', size: 1.4 },
  storm: { form: 'static', mask: 'spark_03', size: 1.5 },
  earth: { form: 'static', mask: 'dirt_02', size: 1.6 },
  shadow: { form: 'static', mask: 'magic_01', size: 1.5 },
  ice: { form: 'static', mask: 'light_03', size: 1.5 },
};
