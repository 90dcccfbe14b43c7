// The eight hats, built to look like their pictures: centred, base at height 0, front toward +z, and for a head
// about one unit wide. The parts of one material are merged, so a hat costs two to four draw calls.

import {
  type BufferGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshStandardMaterial,
  type MeshStandardMaterialParameters,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { pinResource } from '../models/resources';
import { around, ball, hoop, horn, lathe, type Place, pom, ring, spike } from './hat-solids';
import type { HatId } from './hat-tables';

/**
 * One material and the shapes that wear it; they become one mesh, so they need matching attributes
 * to be merged.
 */
type Part = readonly [look: MeshStandardMaterialParameters, ...shapes: BufferGeometry[]];

const RED = { color: 0xe0262f };
const GREEN = { color: 0x35a84a };
const SNOW = { color: 0xfff8ee, roughness: 1 };
/** Nothing is there for a metal to mirror, so gold shines by a light of its own. */
const GOLD = { color: 0xffc62e, roughness: 0.35, emissive: 0xb87400, emissiveIntensity: 0.3 };
const SIDES = [-1, 1];
/** Fur, manes and crests stand proud of the skull, so every hat is worn a little large and high. */
const OVER_FUR = { size: 1.12, lift: 0.05 };

/**
 * Functions rather than finished parts, so that a hat's geometry is built only when that hat is
 * first asked for.
 */
const HATS: Record<HatId, () => Part[]> = {
  santa: () => [
    [
      RED,
      horn(
        [
          [0, 0.02, 0],
          [0, 0.22, 0],
          [-0.05, 0.44, -0.04],
          [-0.24, 0.58, -0.1],
          [-0.44, 0.46, -0.12],
        ],
        0.35,
        0.03,
      ),
    ],
    [SNOW, ...around(13, 0.34, 0.06).map((place) => ball(0.11, place)), ...pom(0.12, [-0.48, 0.38, -0.12])],
  ],
  // The snow bands lie just outside the blue profile so that they don't sink into it: at height
  // .28 the blue is about .375 wide and the band .388.
  beanie: () => [
    [{ color: 0x36a3ee }, lathe('.39 .1, .39 .22, .36 .34, .29 .45, .17 .53, 0 .56')],
    [{ color: 0x2477cc }, ring(0.385, 0.05, 0.07, 1.9)],
    [SNOW, lathe('.398 .22, .388 .28, .37 .33'), lathe('.325 .415, .3 .45'), ...pom(0.15, [0, 0.66, 0])],
  ],
  // The hoop's ends and both pads share the height 0.04, and the ends at 0.42 from the middle run
  // into the pads centred at 0.43.
  earmuffs: () => [
    [{ color: 0xff9fcc, roughness: 1 }, ...SIDES.flatMap((side) => pom(0.17, [0.43 * side, 0.04, 0.03]))],
    [RED, hoop(0.42, 0.036, 0.04, 0.86)],
  ],
  // The half-step turn puts the small gold balls between the red spikes: ten spikes are 36 degrees
  // apart, so the balls are 18 degrees off.
  elf: () => [
    [
      GREEN,
      horn(
        [
          [0, 0.02, 0],
          [0, 0.24, 0],
          [-0.02, 0.48, -0.02],
          [-0.12, 0.7, -0.06],
          [-0.28, 0.72, -0.08],
          [-0.35, 0.62, -0.08],
        ],
        0.34,
        0.012,
      ),
    ],
    [
      RED,
      ring(0.35, 0.045, 0.05, 1.7),
      ...around(10, 0.32, 0.09).map((place) => spike(0.08, 0.16, 4, place)),
    ],
    [
      GOLD,
      ball(0.08, [-0.37, 0.55, -0.08]),
      ...around(10, 0.39, 0.05, 0.5).map((place) => ball(0.022, place)),
    ],
  ],
  // The hoop starts 0.2 below the hat's base and arches to about 0.13 above it, where the holly
  // sits. Leaves and berries of one sprig must be given the same place.
  antlers: () => [
    [{ color: 0xb9793f }, ...SIDES.flatMap(antler)],
    [GREEN, hoop(0.36, 0.034, -0.2, 0.92), ...hollyLeaves([-0.12, 0.17, 0.09])],
    [RED, ball(0.07, [0.12, 0.17, 0.08]), ...hollyBerries([-0.12, 0.17, 0.09])],
  ],
  // The profile runs out to the brim's edge at .51 and back in to .28 before it climbs, which
  // gives the brim an upper and a lower face.
  tophat: () => [
    [
      { color: 0x3a3550, roughness: 0.6 },
      lathe('.26 .02, .46 .02, .51 .06, .47 .08, .28 .07, .275 .3, .32 .62, 0 .62'),
    ],
    [RED, lathe('.29 .07, .295 .14, .288 .22'), ...hollyBerries([0.14, 0.2, 0.27])],
    [
      SNOW,
      lathe('.32 .57, .34 .62, .28 .67, 0 .69'),
      ...around(5, 0.31, 0.57).map((place) => ball(0.04, place, [1, 1.6, 1])),
    ],
    [GREEN, ...hollyLeaves([0.14, 0.2, 0.27])],
  ],
  // Gumdrops and buttons are made first because each row is shared between two materials. Opposite
  // halves go to red and green, and six of each lets the colours alternate all the way round
  // without two equal neighbours.
  ginger: () => {
    const gumdrops = around(6, 0.36, 0.43).map((place) => ball(0.06, place, [1, 1.2, 1]));
    const buttons = around(6, 0.41, 0.12, 0.5).map((place) => ball(0.04, place));
    return [
      [{ color: 0xd48a3e, roughness: 1 }, ring(0.35, 0.055, 0.11, 2.2), ...points(6, 0.35, 0.14, 0.15, 0.3)],
      [SNOW, ring(0.385, 0.024, 0.03), ring(0.385, 0.02, 0.2)],
      [{ ...RED, roughness: 0.3 }, ...gumdrops.filter(isEven), ...buttons.filter(isOdd)],
      [{ ...GREEN, roughness: 0.3 }, ...gumdrops.filter(isOdd), ...buttons.filter(isEven)],
    ];
  },
  // The spike ends at 0.65, inside the star's downward ray, which reaches from 0.72 to 0.47, so
  // the star looks held up.
  northstar: () => [
    [
      GOLD,
      ring(0.38, 0.045, 0.1, 2.4),
      ...points(5, 0.38, 0.14, 0.16, 0.28),
      spike(0.03, 0.55, 5, [0, 0.1, 0]),
    ],
    [
      { color: 0x9fe2ff, roughness: 0.2, emissive: 0x4fb8ff, emissiveIntensity: 0.3 },
      ...around(5, 0.35, 0.14, 0.5).map((place) => spike(0.075, 0.36, 4, place)),
      ...around(5, 0.42, 0.11).map((place) => ball(0.05, place, [1, 1.3, 1])),
      ...around(5, 0.38, 0.43).map((place) => ball(0.04, place)),
    ],
    [{ color: 0xffe680, emissive: 0xffd45a, emissiveIntensity: 0.9 }, ...star(0.72)],
  ],
};

const templates = new Map<HatId, Group>();

/** Shared for the life of the page: clone it before use. */
export function hatTemplate(id: HatId): Group {
  const known = templates.get(id);
  if (known) return known;
  const hat = new Group();
  for (const [look, ...shapes] of HATS[id]()) {
    // The look comes last so that it can replace the default roughness. Both sides are drawn
    // because open profiles and tubes can be seen from inside.
    const material = new MeshStandardMaterial({ roughness: 0.85, side: DoubleSide, ...look });
    const mesh = new Mesh(pinResource(mergeGeometries(shapes)), material);
    hat.add(setFields(mesh, { castShadow: true, receiveShadow: true }));
  }
  // Size and lift belong to the template's root, so whoever places a clone should put it in a
  // parent rather than overwrite these values.
  hat.scale.setScalar(OVER_FUR.size);
  hat.position.y = OVER_FUR.lift;
  templates.set(id, hat);
  return hat;
}

const isEven = (_: unknown, index: number): boolean => index % 2 === 0;
const isOdd = (_: unknown, index: number): boolean => index % 2 === 1;

/** The flat points of a crown, each facing outwards. */
function points(
  count: number,
  radius: number,
  base: number,
  halfWidth: number,
  height: number,
): BufferGeometry[] {
  // The order matters: each spike is flattened while still centred, then pushed out to the radius,
  // then swung round the axis. Flattening after the push would shrink the radius too.
  return Array.from({ length: count }, (_, step) =>
    spike(halfWidth, height, 4, [0, base, 0])
      .scale(1, 1, 0.35)
      .translate(0, 0, radius)
      .rotateY((TAU * step) / count),
  );
}

/** Eight rays, those on the axes longer, and two more so that it is a star from the side too. */
function star(height: number): BufferGeometry[] {
  // A ray stands on the origin, so the turns below swing it about its foot; the whole star is
  // lifted only at the end.
  const ray = (length: number) => spike(0.06, length, 4, [0, 0, 0]);
  // Even steps fall on the axes and get 0.25, the diagonals between them 0.15.
  const flat = Array.from({ length: 8 }, (_, step) => ray(step % 2 ? 0.15 : 0.25).rotateZ((TAU * step) / 8));
  const deep = SIDES.map((side) => ray(0.15).rotateX((side * Math.PI) / 2));
  return [...flat, ...deep].map((shape) => shape.translate(0, height, 0));
}

/**
 * The first branch is the main beam and the others start on it or close to it. Multiplying x by
 * the side mirrors the whole antler.
 */
function antler(side: number): BufferGeometry[] {
  const at = (x: number, y: number): Place => [x * side, y, 0];
  const branches = [
    [at(0.14, 0.1), at(0.25, 0.32), at(0.36, 0.52), at(0.5, 0.72)],
    [at(0.23, 0.28), at(0.13, 0.37), at(0.11, 0.48)],
    [at(0.29, 0.4), at(0.43, 0.39), at(0.53, 0.46)],
    [at(0.36, 0.52), at(0.29, 0.62), at(0.28, 0.74)],
  ];
  // A tube has no end caps, so a ball slightly wider than its tip, 0.038 against 0.036, closes it.
  return branches.flatMap((places) => [
    horn(places, 0.048, 0.036, 6),
    ball(0.038, places[places.length - 1]),
  ]);
}

function hollyLeaves([x, y, z]: Place): BufferGeometry[] {
  // Each leaf is stretched sideways and rolled by its side's sign, so the outer ends of both point
  // up.
  return SIDES.map((side) => ball(0.06, [x + 0.09 * side, y + 0.05, z], [1.7, 0.8, 0.4], 0.5 * side));
}

function hollyBerries([x, y, z]: Place): BufferGeometry[] {
  // The middle berry sits 0.02 below the given height and the outer two 0.02 above it, all a
  // little in front of the leaves.
  return [-1, 0, 1].map((side) =>
    ball(0.034, [x + 0.032 * side, y + 0.04 * (Math.abs(side) - 0.5), z + 0.03]),
  );
}
