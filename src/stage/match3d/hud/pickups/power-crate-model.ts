// The power crate at radius 30: a violet chest with a round lid in golden bands, and a large cut gem set in the lid.
import {
  BoxGeometry,
  BufferAttribute,
  BufferGeometry,
  CircleGeometry,
  type Color,
  CylinderGeometry,
  OctahedronGeometry,
  Vector3,
} from 'three';
import { clamp01, lerp, TAU } from '../../../../game/core/numbers';
import { between, mergeAll, type Random } from '../../../kit3d/geometry';
import { facetted, PaintedModel, SIDES } from '../../crates/crate-kit';
import type { Fragment } from '../../crates/debris';

export const POWER_CRATE = { radius: 30, halfWidth: 29, height: 52 } as const;
/** From what looks down to what looks up. Gold is brightest on its shoulders, where it mirrors the sky. All of it is a step
 * calmer than a fighter, who has to win in front of it. */
const PAINT = {
  wood: [0x2a2348, 0x3d3470, 0x503c90, 0x6449a8],
  lid: [0x2a2348, 0x473884, 0x6046a4, 0x7a5cc0, 0x8668cc],
  gold: [0x54381e, 0x805626, 0xac7e30, 0xe0c27c, 0xc9a03a],
} as const;
/** Thinner than a fighter's. */
const INK = 1.1;
/** Toward the ground less of the sky reaches it: up to which height, and what is left of its light at the foot. */
const FOOT_SHADE = { height: 34, left: [0.5, 0.52, 0.68] } as const;
const LID = { from: 28, rise: 23, facets: 8 } as const;
/** One crack runs over the lid and under its gem: across the chest, over how many facets of the lid from its front, half its width. */
const CRACK = [
  [
    [-6.5, 1, 2.3],
    [-11.5, 1.5, 1.8],
    [-6.5, 2, 1.5],
    [-9.5, 2.6, 0.7],
  ],
  [
    [7, 5.4, 0.7],
    [11, 6, 1.5],
    [6, 6.9, 2],
  ],
] as const;
/** Far enough from the wood to be seen, near enough to lie on it. */
const CRACK_RADIUS = 26.4;
/** Wide and flat, since the match's steep camera looks down on it. */
const GEM = { table: 7.5, girdle: 13, height: 7, sides: 8, foot: 52.5 } as const;
/** How many of the facets round its top glint, from which one on, and how much brighter they are than the stone. */
const GLINT = { from: 2, facets: 1, gain: 2.6 } as const;
const SPLINTERS = { count: 10, colours: [0xc8a8ff, 0xffe8b0], life: 0.42 };
const CHIP_LIFE = 0.4;

/** A burst chest: how far its lid has swung back on its hinges, and the dark inside of that lid. */
const OPEN = { turn: -1.45, hinge: [0, LID.from, -27], lining: 0x2a1c50 } as const;

/** A closed one, and one whose lid has burst open. They are made together, since they share most of their parts. */
export function powerCrateGeometries(): Record<'closed' | 'open', BufferGeometry> {
  const box = boxModel().merged(INK);
  const lid = lidModel().merged(INK);
  const openLid = swungBack(mergeAll([lid, liningModel().merged(INK)]));
  return {
    closed: crateOf([box, lid], powerCrateGlowGeometry()),
    open: crateOf([box, openLid], openGlowGeometry()),
  };
}

/** `aShines` is 1 on what glows: it alone takes the colour of its crate. */
function crateOf(frame: BufferGeometry[], glow: BufferGeometry): BufferGeometry {
  const crate = mergeAll([...frame, glow]);
  const { count } = crate.getAttribute('position');
  const glowsFrom = count - glow.getAttribute('position').count;
  shadeFoot(crate, glowsFrom);
  return crate.setAttribute('aShines', new BufferAttribute(new Float32Array(count).fill(1, glowsFrom), 1));
}

function boxModel(): PaintedModel {
  const model = new PaintedModel()
    .box([56, 26, 50], [0, 15.5, 0], PAINT.wood, 3)
    .box([63, 6, 57], [0, LID.from, 0], PAINT.gold, 2.5);
  for (const side of SIDES)
    model
      .part(new BoxGeometry(9, 25, 55), [20 * side, 15, 0], PAINT.gold)
      .box([19, 18, 5], [0, LID.from, 29 * side], PAINT.gold);
  return model;
}

function lidModel(): PaintedModel {
  const model = new PaintedModel()
    .part(vault(58, 26), [0, LID.from, 0], PAINT.lid)
    .part(new CylinderGeometry(15, 18, 6, GEM.sides), [0, GEM.foot - 2.5, 0], PAINT.gold);
  for (const side of SIDES) model.part(vault(9, 29), [20 * side, LID.from, 0], PAINT.gold);
  return model;
}

/** What one sees of the lid's inside. */
function liningModel(): PaintedModel {
  return new PaintedModel()
    .box([60, 3, 54], [0, LID.from, 0], PAINT.gold)
    .part(new BoxGeometry(49, 1, 43), [0, LID.from - 2, 0], OPEN.lining);
}

/** What is in it shines out. */
function openGlowGeometry(): BufferGeometry {
  const hoard = new PaintedModel().part(new BoxGeometry(50, 1, 44), [0, LID.from + 3, 0], 0xb0b0b0);
  for (const [x, z, size] of [
    [-13, 4, 10],
    [11, -7, 12],
    [9, 12, 8],
  ])
    hoard.painted(facetted(new OctahedronGeometry(size).scale(1, 0.8, 1)).translate(x, LID.from + 5, z));
  return hoard.merged();
}

function swungBack(lid: BufferGeometry): BufferGeometry {
  const [x, y, z] = OPEN.hinge;
  return lid.translate(-x, -y, -z).rotateX(OPEN.turn).translate(x, y, z);
}

function shadeFoot(crate: BufferGeometry, corners: number): void {
  const places = crate.getAttribute('position').array;
  const colours = crate.getAttribute('color').array;
  for (let at = 0; at < 3 * corners; at += 3) {
    const lit = clamp01(places[at + 1] / FOOT_SHADE.height);
    for (let channel = 0; channel < 3; channel++)
      colours[at + channel] *= lerp(FOOT_SHADE.left[channel], 1, lit);
  }
}

export function lidCrackGeometry(): BufferGeometry {
  const corners = CRACK.flatMap((run) =>
    run.slice(1).flatMap(([x, along, half], index) => {
      const [fromX, fromAlong, fromHalf] = run[index];
      const [left, right] = [onLid(fromX - fromHalf, fromAlong), onLid(fromX + fromHalf, fromAlong)];
      const [farLeft, farRight] = [onLid(x - half, along), onLid(x + half, along)];
      return [left, right, farRight, left, farRight, farLeft];
    }),
  );
  return new BufferGeometry().setFromPoints(corners);
}

/** The lid is no true round, and what lies on it follows its facets. */
function onLid(x: number, along: number): Vector3 {
  const facet = Math.min(LID.facets - 1, Math.floor(along));
  const [from, to] = [facet, facet + 1].map((edge) => {
    const angle = (Math.PI * edge) / LID.facets;
    const height = (LID.rise / 26) * CRACK_RADIUS * Math.sin(angle);
    return new Vector3(x, LID.from + height, CRACK_RADIUS * Math.cos(angle));
  });
  return from.lerp(to, along - facet);
}

/** Half a barrel, which lies along the chest. */
function vault(length: number, radius: number): BufferGeometry {
  return new CylinderGeometry(radius, radius, length, LID.facets, 1, false, 0, Math.PI)
    .rotateZ(Math.PI / 2)
    .scale(1, LID.rise / 26, 1);
}

/** White, so that each crate gives it its own colour: the gap under the lid, its gem, and a lock at the front and the back. */
function powerCrateGlowGeometry(): BufferGeometry {
  const model = new PaintedModel().box([59, 2, 52.8], [0, 31.6, 0], 0xffffff).painted(cutGem());
  for (const side of SIDES)
    model.painted(facetted(new OctahedronGeometry(6).scale(1, 1, 0.4)).translate(0, LID.from, 32 * side));
  return model.merged(INK);
}

function cutGem(): BufferGeometry {
  const { table, girdle, height, sides, foot } = GEM;
  const top = facetted(new CircleGeometry(table, sides).rotateX(-Math.PI / 2).translate(0, height / 2, 0));
  const shades = top.attributes.color.array;
  for (let at = 9 * GLINT.from; at < 9 * (GLINT.from + GLINT.facets); at++) shades[at] *= GLINT.gain;
  const crown = facetted(new CylinderGeometry(table, girdle, height, sides, 1, true));
  return mergeAll([top, crown]).translate(0, foot + height / 2, 0);
}

export function powerCrateFragments(): Fragment[] {
  const { halfWidth, height } = POWER_CRATE;
  return Array.from({ length: SPLINTERS.count }, (_, index): Fragment => {
    const angle = (TAU * index) / SPLINTERS.count;
    return {
      at: [
        0.7 * halfWidth * Math.cos(angle),
        (index % 2 ? 0.9 : 0.5) * height,
        0.7 * halfWidth * Math.sin(angle),
      ],
      size: [16 - 2 * (index % 3), 5, 9],
      force: 1,
      colour: SPLINTERS.colours[index % 2],
      life: SPLINTERS.life,
    };
  });
}

export function crystalChips(chance: Random, colour: Color): Fragment[] {
  return Array.from({ length: 9 }, () => {
    const angle = TAU * chance();
    const edge = between(chance, 4, 8);
    return {
      at: [8 * Math.cos(angle), POWER_CRATE.height / 2, 8 * Math.sin(angle)],
      size: [edge, edge, edge],
      force: 1.5,
      colour,
      life: CHIP_LIFE,
    };
  });
}
