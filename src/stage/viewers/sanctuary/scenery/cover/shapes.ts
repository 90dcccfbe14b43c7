// The three smallest things on the ground. A unit is about their height; they sway more towards their tips.
import {
  type BufferGeometry,
  CircleGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { TAU } from '../../../../../game/core/numbers';
import { deform } from '../../../../kit3d/geometry';
import { type Colourer, MeshBuilder } from '../../../../kit3d/props/mesh/mesh-builder';
import { seededRng } from '../../../../kit3d/props/mesh/prop-random';
import { placed, point } from '../../../../kit3d/props/mesh/space';
import { finishPiece } from '../pieces/build-piece';

/**
 * Models a grass tuft, a flower and a pebble from fixed seeds, so they look the same on each run.
 * Each is gathered in a MeshBuilder, then swaying sets how far its vertices move, finishes the
 * geometry and bends its normals upwards. The results are built at the first call of coverShapes
 * and shared from then on.
 */
const SEEDS = { tuft: 11, flower: 5 };
const SWAY = { tuft: 3, flower: 1.5 };
const BLADES = 12;
/**
 * The white tip leaves the instance's colour as it is, while the darker foot shades it towards the
 * ground.
 */
const BLADE = { foot: new Color(0xa4b490), tip: new Color(0xffffff) };
const FLOWER = { leaf: new Color(0x3f7a2c), petal: new Color(0xffffff), heart: new Color(0xffc83a) };

interface CoverShapes {
  tuft: BufferGeometry;
  flower: BufferGeometry;
  pebble: BufferGeometry;
}

let shapes: CoverShapes | undefined;

/** Made once for the page. White parts take the colour of each instance. */
export function coverShapes(): CoverShapes {
  // All callers get the same geometries, so none may alter or dispose of them while another still
  // draws them.
  shapes ??= { tuft: tuft(), flower: flower(), pebble: pebble() };
  return shapes;
}

function tuft(): BufferGeometry {
  const builder = new MeshBuilder();
  const rng = seededRng(SEEDS.tuft);
  for (let index = 0; index < BLADES; index++) {
    const angle = (index / BLADES) * TAU + rng() * 0.5;
    // Blades 0, 4 and 8 are the tall ones and lean out further, from 0.3 up to 0.6.
    const isTall = index % 4 === 0;
    const lean = (isTall ? 0.3 : 0.1) + rng() * 0.3 * (index % 3 === 0 ? 0.4 : 1);
    const height = isTall ? 0.95 + rng() * 0.3 : 0.55 + rng() * 0.4;
    const half = 0.1 + rng() * 0.05;
    const out = 0.04 + rng() * 0.08;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    // The two feet of a blade lie across its direction, half a width to each side.
    const foot = (side: number) => ({
      at: point(cos * out - sin * half * side, 0, sin * out + cos * half * side),
      colour: BLADE.foot,
    });
    builder.triF(foot(1), foot(-1), { at: point(cos * lean, height, sin * lean), colour: BLADE.tip });
  }
  return swaying(builder, SWAY.tuft);
}

function flower(): BufferGeometry {
  const builder = new MeshBuilder();
  const rng = seededRng(SEEDS.flower);
  const leaf: Colourer = ({ p }, colour) => {
    // Darker near the ground: 0.8 of the leaf colour at height 0, the full colour at 0.4.
    colour.copy(FLOWER.leaf).multiplyScalar(0.8 + 0.5 * p.y);
    return 0;
  };
  for (let index = 0; index < 5; index++) {
    const angle = (index / 5) * TAU + rng();
    const at = [Math.cos(angle) * 0.17, 0.12, Math.sin(angle) * 0.17] as const;
    const place = placed(at, [1, angle + TAU / 4, 0]);
    builder.add(new ConeGeometry(0.07, 0.34, 3, 1, true), place, leaf, { flat: true });
  }
  for (let index = 0; index < 3; index++) {
    const angle = rng.angle();
    const out = rng() * 0.22;
    const height = 0.4 + rng() * 0.4;
    const tilt = (rng() - 0.5) * 0.5;
    const [x, z] = [Math.cos(angle) * out, Math.sin(angle) * out];
    const stem = new CylinderGeometry(0.014, 0.02, height, 3, 1, true);
    // A cylinder is centred on its origin, so it is raised by half its height to stand on the
    // ground.
    builder.add(stem, placed([x, height / 2, z]), leaf);
    // A circle faces +z when made; the quarter turn makes it look up.
    const petals = new CircleGeometry(0.17, 5).rotateX(-TAU / 4);
    const head = placed([x, height, z], [tilt, rng() * 6, 0]);
    builder.add(petals, head, ({ p }, colour) => {
      // The rim is 0.17 from the centre, and a tilt of at most 0.25 brings it no nearer than about
      // 0.16, so only the middle takes the heart's colour.
      colour.copy(Math.hypot(p.x - x, p.z - z) < 0.06 ? FLOWER.heart : FLOWER.petal);
      return 0.08;
    });
  }
  return swaying(builder, SWAY.flower);
}

function pebble(): BufferGeometry {
  const builder = new MeshBuilder();
  const bump = (a: number, b: number, c: number) => 0.85 + 0.3 * fbm3(3 * a + 3, 3 * b, 3 * c, 3, 2);
  const stone = deform(new SphereGeometry(0.5, 8, 4), (vertex) => {
    const { x, y, z } = vertex;
    // Everything below the middle is pressed flat to height 0, which leaves a dome with a level
    // base. The swapped coordinates give each axis its own bumps.
    vertex.set(x * bump(y, z, x), Math.max(0, y) * bump(z, x, y) * 0.85, z * bump(x, y, z));
  });
  builder.add(stone, undefined, ({ n }, colour) => {
    colour.setScalar(0.75 + 0.3 * Math.max(0, n.y));
    return 0;
  });
  return swaying(builder, 0);
}

function swaying(builder: MeshBuilder, factor: number): BufferGeometry {
  const { P: places, S: sways } = builder;
  // Replaces the sway of all vertices, so it has to follow the last part added and precede
  // finishPiece. Places hold three numbers per vertex and sways one. A tuft's tip at height 0.95
  // gets 2.85, its foot 0; the pebble's factor of 0 keeps it still.
  for (let vertex = 0; vertex < sways.length; vertex++)
    sways[vertex] = Math.max(0, places[3 * vertex + 1]) * factor;
  return lightenedFromAbove(finishPiece(builder));
}

/** Blades and petals take the light of the ground they stand on; by their own faces they would look black. */
function lightenedFromAbove(shape: BufferGeometry): BufferGeometry {
  const normals = shape.getAttribute('normal');
  const normal = new Vector3();
  for (let vertex = 0; vertex < normals.count; vertex++) {
    normal.fromBufferAttribute(normals, vertex).multiplyScalar(0.35);
    // Even a face that looks down ends up lit from above. A sideways normal (1, 0, 0) becomes
    // (0.35, 1, 0), which is about (0.33, 0.94, 0) at unit length.
    normal.y = Math.abs(normal.y) + 1;
    normal.normalize();
    normals.setXYZ(vertex, normal.x, normal.y, normal.z);
  }
  return shape;
}
