// What a wall shows of itself while a fighter stands behind it: one even pane in the tones of its stone, with its edge
// drawn. Joints, snow and plants fade away, since half seen they would mix with the floor into a double exposure.
import { type BufferGeometry, Color, type Mesh, type MeshBasicMaterial, Triangle } from 'three';
import { setFields } from '../../../../game/core/records';
import { chaikin, mergeAll, mixHex, type Outline } from '../../../kit3d/geometry';
import { markMaterial, markMesh } from '../../scenery/sprites';
import { bevelCorners } from '../../scenery/stonework/slab-outlines';
import { type Band, banded } from './ground-bands';

/** The mean height and tone of a wall's flat tops, and the tone of its flanks. */
export interface WallTones {
  height: number;
  top: number;
  flank: number;
}

const PANE = { lean: 6, line: 3, rim: 4, lid: 0.36, flank: 0.85, edge: 0.7, light: 0.4, dark: 0.4 };
/** Below it the floor takes on the same tone, or its painting would show. It does so between these depths. */
const FLOOR = { from: 2, until: 20, opacity: 0.8 };
/** Above all that lies on the floor, and below the fighters' rings. */
const ORDER = 2.5;
const UPRIGHT = { top: 0.95, flank: 0.2 };
/**
 * The power of its height by which each counts: high tops cover what lies below them, and the feet of the flanks only
 * hold the dark and the glow of the joints.
 */
const HEIGHT_POWER = { top: 16, flank: 1 };
const LARGEST_HEIGHT = 200;

const face = new Triangle();
const tone = new Color();

/** Weighs every face by its area, so that plants hardly count; those that rise above the wall's `height` don't at all. */
export function tonesOf(geometry: BufferGeometry, height: number): WallTones {
  const { position, normal, color } = geometry.attributes;
  const corners = geometry.index?.array ?? [];
  const sums = {
    top: { tone: new Color(0), weight: 0, height: 0 },
    flank: { tone: new Color(0), weight: 0, height: 0 },
  };
  let measured = -1;
  let area = 0;
  for (let at = 0; at < corners.length; at++) {
    const corner = corners[at];
    const up = normal.getY(corner);
    const part = up > UPRIGHT.top ? 'top' : 'flank';
    if (part === 'flank' && Math.abs(up) > UPRIGHT.flank) continue;
    const y = Math.max(0, position.getY(corner));
    if (y > height + 1) continue;
    const first = at - (at % 3);
    if (first !== measured) {
      measured = first;
      face.setFromAttributeAndIndices(position, corners[first], corners[first + 1], corners[first + 2]);
      area = face.getArea();
    }
    const weight = area * (y / LARGEST_HEIGHT) ** HEIGHT_POWER[part];
    const sum = sums[part];
    sum.tone.add(tone.fromBufferAttribute(color, corner).multiplyScalar(weight));
    sum.weight += weight;
    sum.height += weight * y;
  }
  const { top, flank } = sums;
  return {
    height: top.height / (top.weight || 1),
    top: top.tone.multiplyScalar(1 / (top.weight || 1)).getHex(),
    flank: flank.tone.multiplyScalar(1 / (flank.weight || 1)).getHex(),
  };
}

/** It is not shown yet. */
export function paneOver(
  outline: Outline,
  { height, top, flank }: WallTones,
): Mesh<BufferGeometry, MeshBasicMaterial> {
  const { lean, line, rim } = PANE;
  const inner = lean + line + rim + 1;
  const corners = bevelCorners(chaikin(outline, 1), FLOOR.until);
  const light = mixHex(top, 0xffffff, PANE.light);
  const dark = mixHex(flank, 0, PANE.dark);
  const floor: Band[] = [
    [-FLOOR.until, top, FLOOR.opacity],
    [-FLOOR.from, top, 0],
  ];
  const pane: Band[] = [
    [-inner, top, PANE.lid, height],
    [1 - inner, light, PANE.edge, height],
    [-lean - line, light, PANE.edge, height],
    [-lean - line, dark, PANE.flank, height],
    [-lean, dark, PANE.flank, height],
    [0, dark, PANE.flank],
  ];
  const shape = mergeAll([
    banded(corners, floor, { height: 0.6, filled: true }),
    banded(corners, pane, { filled: true }),
  ]);
  const mesh = markMesh(shape, markMaterial({ vertexColors: true }, 1), ORDER);
  return setFields(mesh, { name: 'pane', visible: false });
}
