// What a wall shows of itself while a fighter stands behind it: one even pane in the tones of its stone, with its edge
// drawn. Joints, snow and plants fade away, since half seen they would mix with the floor into a double exposure.
import { BufferAttribute, BufferGeometry, Color, Mesh, type MeshBasicMaterial, Triangle } from 'three';
import { chaikin, mergeAll, mixHex, type Outline } from '../../../kit3d/geometry';
import { markMaterial } from '../../scenery/sprites';
import { bevelCorners } from '../../scenery/stonework/slab-outlines';
import { type Band, banded } from './ground-bands';

/** The mean height and tone of a wall's flat tops, and the tone of its flanks. */
interface WallTones {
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

/** Most walls of a match never hide a fighter, so each pane is shaped when it is first shown. */
export class Pane extends Mesh<BufferGeometry, MeshBasicMaterial> {
  override readonly name = 'pane';
  override visible = false;
  override renderOrder = ORDER;
  private isShaped = false;

  /** Over the wall with this ground outline, shape and height. */
  constructor(
    private readonly outline: Outline,
    private readonly wall: BufferGeometry,
    private readonly height: number,
  ) {
    super(unshaped(), markMaterial({ vertexColors: true }, 1));
  }

  /** 0 hides it. */
  show(opacity: number): void {
    this.visible = opacity > 0;
    this.material.opacity = opacity;
    if (!this.visible || this.isShaped) return;
    this.isShaped = true;
    this.geometry.dispose();
    this.geometry = paneShape(this.outline, tonesOf(this.wall, this.height));
  }
}

/** With the attributes of a pane, so that the program for it is compiled at the start. */
function unshaped(): BufferGeometry {
  return new BufferGeometry()
    .setAttribute('position', new BufferAttribute(new Float32Array(3), 3))
    .setAttribute('color', new BufferAttribute(new Float32Array(4), 4));
}

/** Weighs every face by its area, so that plants hardly count; those that rise above the wall's `height` don't at all. */
function tonesOf(geometry: BufferGeometry, height: number): WallTones {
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

function paneShape(outline: Outline, { height, top, flank }: WallTones): BufferGeometry {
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
  return mergeAll([
    banded(corners, floor, { height: 0.6, filled: true }),
    banded(corners, pane, { filled: true }),
  ]);
}
