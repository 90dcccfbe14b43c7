// One glowing mushroom: a flared, bent stem, maybe a veil, a wavy cap with gills, and bright spots.
import { type BufferGeometry, SphereGeometry } from 'three';
import { smoothstep, times } from '../../../../../game/core/numbers';
import {
  type ColorRule,
  colorMix,
  deform,
  type FormationPart,
  hexColor,
  shaded,
  vnoise3,
} from '../../../../kit3d/geometry';
import type { Triple } from '../../../looks';
import { finish, type Level, polar, ringOf, skin, squat, xf } from '../shaping';
import { bakeAO } from './glow-piece';

export interface MushroomForm {
  at: Triple;
  /**
   * Below 30 the cap counts as small and gets fewer sides and rings, even at the high level.
   */
  capR: number;
  stemH: number;
  capH: number;
  /** How far the rim hangs down. */
  drop: number;
  /**
   * Index into `PALETTES`, 0 to 3; any other value throws as soon as a colour is read.
   */
  pal: number;
  wave?: number;
  spots?: number;
  veil?: boolean;
}

/** A form with its random choices made. */
interface Mushroom extends MushroomForm {
  /**
   * Shifts the noise under the stem and cap, so that two mushrooms of equal size get different
   * lumps.
   */
  offset: number;
  bend: number;
  stemR: number;
  wave: number;
  /** Small, or at the low level. */
  coarse: boolean;
  sides: number;
}

/**
 * Stem and veil give plain radii, but the cap gives fractions of `capR`, which `capShape`
 * multiplies out.
 */
type Profile = readonly (readonly [radius: number, height: number])[];

const PALETTES = [
  { top: 0x6f3fd0, rim: 0x33c9e8, stem: 0xb7b3f0, spot: 0xa8f6ff },
  { top: 0x1f9aa8, rim: 0x7af0d0, stem: 0x9fd0e8, spot: 0xd8ff9a },
  { top: 0xb53fbf, rim: 0xff8ae6, stem: 0xd9b8f0, spot: 0xffe0fa },
  { top: 0x4f4fe0, rim: 0xb05af0, stem: 0xaab0f4, spot: 0xa8f6ff },
];
const SHADOW = 0x1a1250;
const SMALL_CAP = 30;
const FACES_DOWN = -0.35;

export function mushroomParts(level: Level, form: MushroomForm): FormationPart[] {
  const small = form.capR < SMALL_CAP;
  // The fields draw from the stream in this order, so reordering them changes the look. A given
  // `wave` saves one draw and shifts the later ones; so does the number of spots for whatever is
  // built next with this level.
  const mushroom: Mushroom = {
    ...form,
    offset: level.rng() * 50,
    bend: level.plusMinus(0.1 * form.capR),
    stemR: form.capR * level.between(0.17, 0.23),
    wave: form.wave ?? 3 + Math.floor(3 * level.rng()),
    coarse: small || level.low,
    sides: small ? level.byLevel(10, 7) : level.byLevel(20, 10),
  };
  const [x, y, z] = form.at;
  const mottle = level.rng() * 30;
  const crown = [
    cap(level, mushroom, mottle),
    ...times(form.spots ?? (mushroom.coarse ? 3 : 7), (index) => spot(level, mushroom, mottle, index)),
  ];
  // Bend grows with the square of height, so the veil at 0.78 of the stem sits 0.6 of the bend
  // aside (0.78² ≈ 0.61). The cap takes the full bend, and starts at 0.96 so that the open stem
  // ends inside it.
  return [
    xf(stem(mushroom), { at: form.at }),
    ...(form.veil && !level.low
      ? [xf(veil(mushroom), { at: [x + 0.6 * mushroom.bend, y + 0.78 * form.stemH, z] })]
      : []),
    ...crown.map((part) => xf(part, { at: [x + mushroom.bend, y + 0.96 * form.stemH, z] })),
  ];
}

function stem({ stemR, stemH, bend, offset, coarse, pal }: Mushroom): FormationPart {
  // The radius runs from 1.8 `stemR` at the foot to 0.78 at the top.
  const profile: Profile = [0, 0.12, 0.4, 0.75, 1].map((up) => [
    stemR * (1 + 0.8 * (1 - up) ** 3 - 0.22 * up),
    up * stemH,
  ]);
  const shape = deform(lathe(profile, coarse ? 7 : 10), (vertex) => {
    const { x, y, z } = vertex;
    const swell = 1 + 0.12 * (vnoise3(0.2 * x + offset, 0.07 * y, 0.2 * z) - 0.5);
    vertex.set(x * swell + bend * (y / stemH) ** 2, y, z * swell);
  });
  const part = finish(
    shape,
    (_x, y) => shaded(PALETTES[pal].stem, 0.7 + (0.34 * y) / stemH),
    60,
    (_x, y) => 0.1 * smoothstep(0.5, 1, y / stemH),
  );
  return bakeAO(part, 0.35 * stemH, 0.5, SHADOW);
}

function veil({ stemR, stemH }: Mushroom): FormationPart {
  const profile: Profile = [
    [2.3 * stemR, -0.2 * stemH],
    [2.5 * stemR, -0.16 * stemH],
    [1.9 * stemR, -0.06 * stemH],
    [stemR, 0],
  ];
  return finish(
    lathe(profile, 10),
    () => hexColor(0xe0d8f8),
    60,
    () => 0.08,
  );
}

function cap(level: Level, mushroom: Mushroom, mottle: number): FormationPart {
  const { capR, capH, drop, sides, pal } = mushroom;
  const outAt = (x: number, z: number) => Math.hypot(x, z) / capR;
  const color: ColorRule = (x, y, z, ny) => {
    // With 10 or 20 sides the cosine flips between 1 and -1 from corner to corner, so the gill
    // stripes (mix 0.65 and 0.3) follow the folds made in `capShape`.
    if (ny < FACES_DOWN)
      return colorMix(
        0x3a1f6a,
        0xe08af0,
        0.3 + 0.175 * (1 + Math.cos((sides / 2) * Math.atan2(z, x))),
      ).multiplyScalar(0.9);
    const towardRim = 0.9 * smoothstep(0.55, 1.02, outAt(x, z)) + 0.25 * (1 - Math.max(0, ny));
    return colorMix(PALETTES[pal].top, PALETTES[pal].rim, towardRim).multiplyScalar(
      0.8 + 0.34 * vnoise3(0.06 * x + mottle, 0.06 * y, 0.06 * z),
    );
  };
  const part = finish(capShape(level, mushroom), color, level.byLevel(60, 70), (x, _y, z, ny) =>
    ny < FACES_DOWN ? 0.3 : 0.4 * smoothstep(0.88, 1, outAt(x, z)),
  );
  return bakeAO(part, 0.5 * capH + drop, 0.62, SHADOW);
}

/** From the stem out along the gills, around the lip and up to the crown. */
function capShape(level: Level, mushroom: Mushroom): BufferGeometry {
  const { capR, capH, drop, stemR, coarse, sides, offset, wave } = mushroom;
  const gills: Profile = coarse
    ? [[0.45, -0.1 * drop]]
    : [
        [0.35, -0.08 * drop],
        [0.65, -0.4 * drop],
      ];
  // Radii must grow up to the lip. The first is 0.2 to 0.28, as `stemR` is at most 0.23 `capR`,
  // and so stays inside the first gill ring.
  const underside: Profile = [[(1.2 * stemR) / capR, -0.1 * capH], ...gills, [0.9, -0.78 * drop]];
  // A full cap has 12 rings of 20 sides, or 440 triangles; a coarse one of 10 sides has 8 rings
  // and 140.
  const outs = coarse ? [0.97, 0.75, 0.4, 0] : [1, 0.97, 0.86, 0.68, 0.45, 0.22, 0];
  const top: Profile = [
    [1.07, -1.15 * drop],
    ...outs.map((out) => [out, domeHeight(mushroom, out)] as const),
  ];
  const rings = [...underside, ...top].map(([out, height], ring) =>
    ringOf(sides, (angle): Triple => {
      // The least radius keeps the crown ring, where `out` is 0, from collapsing into triangles
      // without area.
      const [x, y, z] = polar(angle, Math.max(0.001, out * capR), height);
      const lump = vnoise3(0.03 * x + offset, 0.03 * y, 0.03 * z) - 0.5;
      // The fourth power keeps the waves near the rim: up to 9% there, but under 0.4% at 0.45 of
      // the radius.
      const flare = (1 + 0.09 * Math.sin(angle * (wave + 7)) * out ** 4) * (1 + 0.1 * lump);
      // Neighbouring corners get opposite signs, which pleats the underside; on top the pleats
      // fade toward the crown and are left out at the low level.
      const fold = capR * Math.cos((angle * sides) / 2);
      const lifted =
        ring < underside.length
          ? y - 0.025 * fold * out
          : y * (1 + 0.25 * lump) + level.byLevel(0.022, 0) * fold * out ** 3;
      return [x * flare, lifted, z * flare];
    }),
  );
  return skin(rings);
}

function spot(level: Level, mushroom: Mushroom, mottle: number, index: number): FormationPart {
  const { capR, coarse, pal } = mushroom;
  const angle = level.angle();
  // The square root keeps spots from crowding at the crown; they end at 0.8 of the radius, short
  // of the rim.
  const out = 0.12 + 0.68 * Math.sqrt(level.rng());
  const size = capR * level.between(0.05, 0.12);
  const [east, , south] = polar(angle, 30 * out);
  const height =
    domeHeight(mushroom, out) * (1 + 0.25 * (vnoise3(east + mottle, 0, south) - 0.5)) - 0.1 * size;
  const color = colorMix(PALETTES[pal].spot, PALETTES[pal].rim, index % 3 === 0 ? 0 : 0.5);
  const dot = finish(
    coarse ? new SphereGeometry(1, 5, 2) : new SphereGeometry(1, 7, 3),
    () => color,
    80,
    () => 1,
  );
  return xf(dot, { at: polar(angle, out * capR, height), scale: squat(size, 0.45) });
}

/**
 * Gives `capH` at the crown and `-drop` at the rim: with 20 and 10, `out` 0.5 gives about 15.8.
 * The clamp matters beyond the rim, where a negative base with a fractional power would be NaN.
 */
function domeHeight({ capH, drop }: MushroomForm, out: number): number {
  return capH * Math.max(0, 1 - out * out) ** 0.75 - drop * out ** 5;
}

/**
 * Open at both ends. The profile must run upward, or the faces of `skin` would look inward.
 */
function lathe(profile: Profile, sides: number): BufferGeometry {
  return skin(profile.map(([radius, height]) => ringOf(sides, (angle) => polar(angle, radius, height))));
}
