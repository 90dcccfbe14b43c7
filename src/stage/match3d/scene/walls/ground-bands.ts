// Marks on the floor that follow an outline: the soft shadow at a wall's foot, and the warning of a closing gate.

import { BufferAttribute, BufferGeometry, type Mesh, ShapeUtils, Vector2 } from 'three';
import type { LookId } from '../../../../game/arenas/ids';
import { setFields } from '../../../../game/core/records';
import { chaikin, hexColor, mergeAll, type Outline } from '../../../kit3d/geometry';
import { floorHue } from '../../looks';
import { markMaterial, markMesh } from '../../scenery/sprites';
import { bevelCorners, chamfered, inset } from '../../scenery/stonework/slab-outlines';

/**
 * One line around the outline, `out` units outside it and `rise` above the others. Colour and opacity blend from each
 * line to the next, outward.
 */
export type Band = readonly [out: number, colour: number, opacity: number, rise?: number];

interface BandStyle {
  height?: number;
  /** Cuts the corners by so much. */
  chamfer?: number;
  /** Closes the innermost line. */
  filled?: boolean;
}

/** On snow the shade is blue: a dark one would be soot. */
const SHADE = { usual: 0x140c24, snow: 0x2c3488 };
const INK = 0x1a0b22;
const ALARM = { bright: 0xffb02c, deep: 0xf0401c };
const contactShadow = (shade: number): readonly Band[] => [
  [-6, shade, 0.5],
  [9, shade, 0.24],
  [30, shade, 0],
];
const WARNING: readonly Band[] = [
  [-30, ALARM.deep, 0.42],
  [-9, ALARM.deep, 0.75],
  [-8, ALARM.bright, 1],
  [4, ALARM.bright, 1],
  [5, INK, 1],
  [12, INK, 1],
  [14, INK, 0],
];

/** One mesh under all the footprints. */
export function contactShadows(footprints: readonly Outline[], mapId: LookId): Mesh {
  const bands = contactShadow(floorHue(mapId).isSnow ? SHADE.snow : SHADE.usual);
  const shadows = footprints.map((poly) => banded(chaikin(bevelCorners(poly, 6), 1), bands, { height: 0.6 }));
  return markMesh(mergeAll(shadows), bandMaterial());
}

export function warningMark(poly: Outline) {
  const mark = banded(bevelCorners(poly, 34), WARNING, { height: 1.4, chamfer: 14, filled: true });
  return setFields(markMesh(mark, bandMaterial()), { renderOrder: 2, visible: false });
}

function bandMaterial() {
  return markMaterial({ vertexColors: true }, 1);
}

/** From the innermost line outward. */
export function banded(
  corners: Outline,
  bands: readonly Band[],
  { height = 0, chamfer = 0, filled }: BandStyle,
): BufferGeometry {
  const loops = bands.map(([out]) =>
    chamfer ? chamfered(inset(corners, -out), chamfer) : inset(corners, -out),
  );
  const count = loops[0].length;
  const lid = loops[0].map(({ x, y }) => new Vector2(x, y));
  const index = filled ? ShapeUtils.triangulateShape(lid, []).flat().reverse() : [];
  for (let inner = 0; inner < (bands.length - 1) * count; inner++) {
    const next = inner % count === count - 1 ? inner + 1 - count : inner + 1;
    index.push(inner, next, next + count, inner, next + count, inner + count);
  }
  const positions = new Float32Array(3 * bands.length * count);
  const colours = new Float32Array(4 * bands.length * count);
  let corner = 0;
  for (const [line, [, colour, opacity, rise = 0]] of bands.entries()) {
    const { r, g, b } = hexColor(colour);
    for (const { x, y } of loops[line]) {
      positions.set([x, height + rise, y], 3 * corner);
      colours.set([r, g, b, opacity], 4 * corner++);
    }
  }
  return new BufferGeometry()
    .setAttribute('position', new BufferAttribute(positions, 3))
    .setAttribute('color', new BufferAttribute(colours, 4))
    .setIndex(index);
}
