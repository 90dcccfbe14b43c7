// The kinds of eye. A species picks one, gives it colours and may bend any measure.

export interface EyeStyle {
  /** Half width and half height. */
  readonly wide: number;
  readonly tall: number;
  /** 0 is an oval, 1 has pointed corners. */
  readonly almond: number;
  /** Share of the height that the upper and the lower lid cover. */
  readonly top: number;
  readonly bottom: number;
  /** Slope of the upper lid: positive is fierce, negative is mild. */
  readonly slant: number;
  /** Degrees by which the outer corner is lifted. */
  readonly tilt: number;
  /** Radius of the iris in half widths, and of the pupil in iris radii. */
  readonly irisSize: number;
  readonly pupilSize: number;
  readonly pupil: keyof typeof PUPILS;
  /** Weight of the line round the eye, and length of its flick at the outer corner. */
  readonly lash: number;
  readonly flick: number;
  readonly glint: number;
}

/** Radius of a pupil in each direction. */
export const PUPILS = {
  round: () => 1,
  slit: (x: number, y: number) => 1 / Math.hypot(x / 0.4, y / 1.4),
  bar: (x: number, y: number) => 1 / Math.hypot(x / 1.25, y / 0.52),
  diamond: (x: number, y: number) => 1 / (Math.abs(x) / 0.8 + Math.abs(y) / 1.4),
  star: (x: number, y: number) => 1.35 / (Math.abs(x) ** 0.65 + Math.abs(y) ** 0.65) ** (1 / 0.65),
};

const ROUND: EyeStyle = {
  wide: 0.3,
  tall: 0.37,
  almond: 0,
  top: 0,
  bottom: 0,
  slant: 0,
  tilt: 0,
  irisSize: 0.98,
  pupilSize: 0.6,
  pupil: 'round',
  lash: 0.052,
  flick: 0,
  glint: 1,
};

export const EYE_STYLES = {
  round: ROUND,
  keen: {
    ...ROUND,
    wide: 0.31,
    tall: 0.35,
    top: 0.12,
    slant: 0.22,
    bottom: 0.05,
    irisSize: 0.9,
    flick: 0.06,
  },
  fierce: {
    ...ROUND,
    wide: 0.33,
    tall: 0.33,
    top: 0.27,
    slant: 0.42,
    irisSize: 0.7,
    pupilSize: 0.5,
    lash: 0.06,
    flick: 0.08,
    glint: 0.7,
  },
  feline: {
    ...ROUND,
    wide: 0.35,
    tall: 0.31,
    almond: 0.4,
    tilt: 16,
    irisSize: 1.05,
    pupilSize: 0.5,
    pupil: 'slit',
    flick: 0.13,
    glint: 0.8,
  },
  sly: {
    ...ROUND,
    wide: 0.34,
    tall: 0.32,
    almond: 0.25,
    top: 0.28,
    slant: 0.06,
    tilt: 10,
    irisSize: 0.78,
    lash: 0.06,
    flick: 0.12,
    glint: 0.7,
  },
  sleepy: { ...ROUND, wide: 0.3, tall: 0.32, top: 0.42, slant: -0.1, irisSize: 0.82, glint: 0.7 },
  doe: {
    ...ROUND,
    wide: 0.29,
    tall: 0.36,
    almond: 0.1,
    top: 0.04,
    slant: -0.12,
    irisSize: 0.98,
    pupilSize: 0.66,
    lash: 0.055,
    flick: 0.14,
  },
  merry: { ...ROUND, wide: 0.28, tall: 0.38, bottom: 0.2, irisSize: 0.92 },
  staring: { ...ROUND, wide: 0.33, tall: 0.33, irisSize: 1.15, pupilSize: 0.42, lash: 0.035 },
  bead: { ...ROUND, wide: 0.16, tall: 0.21, irisSize: 1.4, pupilSize: 0.62, lash: 0.015, glint: 1.25 },
  glowing: {
    ...ROUND,
    wide: 0.27,
    tall: 0.3,
    almond: 0.2,
    irisSize: 1.6,
    pupilSize: 0.25,
    lash: 0.05,
    glint: 0,
  },
  compound: { ...ROUND, wide: 0.36, tall: 0.46, tilt: -18, irisSize: 1.4, pupilSize: 0.3, lash: 0.02 },
} as const satisfies Record<string, EyeStyle>;
