// The living arena: a stone path that winds across the commons, and autumn leaves.
import { BufferGeometry, CatmullRomCurve3, Float32BufferAttribute, NoColorSpace, Vector3 } from 'three';
import { markMaterial, markMesh } from '../../scenery/sprites';
import { paintedTexture } from '../../scenery/textures';
import type { ModeDressing } from './prop-yard';

/** As shares of the arena's width and depth. */
const PATH_POINTS = [
  [0.4, -0.02],
  [0.44, 0.16],
  [0.5, 0.34],
  [0.58, 0.5],
  [0.6, 0.66],
  [0.55, 0.82],
  [0.5, 1.02],
];
/**
 * `halfWidth` is measured to either side of the middle line, and `repeatLength` is the stretch of
 * path that one copy of the picture covers.
 */
const PATH = {
  steps: 60,
  halfWidth: 92,
  height: 0.85,
  repeatLength: 300,
  picture: '/assets/terrain/duel/stonepeak.webp',
};
/** Leaves stand twice, so that they make half of it. */
const CLUTTER = ['clutter_leaves', 'clutter_leaves', 'clutter_grass', 'clutter_flower_desert'];

export const dressLivingArena: ModeDressing = (yard) => {
  const { state, textures } = yard.site;
  // The alpha map fades the path's long edges into the ground; without it the ribbon would end in
  // hard lines.
  const material = markMaterial(
    { map: textures.repeating(PATH.picture), alphaMap: fadingEdges(), opacity: 0.9, color: 0xd8cfc0 },
    2,
  );
  yard.group.add(markMesh(pathRibbon(state.W, state.H), material));
  yard.scatter({ names: CLUTTER, count: 70, area: yard.inset(80), tint: 0xf0c890 });
  return undefined;
};

function pathRibbon(W: number, H: number): BufferGeometry {
  const controls = PATH_POINTS.map(([x, z]) => new Vector3(x * W, PATH.height, z * H));
  // Gives 61 points for 60 steps. The first and last controls lie 2% of the depth outside the
  // arena, so the ends of the ribbon fall beyond the floor's edges.
  const points = new CatmullRomCurve3(controls, false, 'catmullrom').getPoints(PATH.steps);
  const positions: number[] = [];
  const uvs: number[] = [];
  const index: number[] = [];
  let length = 0;
  points.forEach((point, step) => {
    const before = points[Math.max(0, step - 1)];
    // The direction comes from the neighbours on both sides, which keeps the bends smooth. At the
    // two ends the index is clamped, and the point itself stands in for the missing neighbour.
    const heading = points[Math.min(PATH.steps, step + 1)].clone().sub(before).normalize();
    // A quarter turn within the ground plane. All controls share one height, so the heading has no
    // vertical part to lose.
    const sideways = new Vector3(-heading.z, 0, heading.x).multiplyScalar(PATH.halfWidth);
    // The curve's points aren't evenly spaced, so the real distance is summed to keep the stones
    // from stretching. At step 0 the point is compared with itself and adds 0.
    length += point.distanceTo(before);
    positions.push(...point.clone().add(sideways), ...point.clone().sub(sideways));
    // Across the path u runs from 0 to 1, as the fade needs; along it v grows by 1 every 300
    // units.
    uvs.push(0, length / PATH.repeatLength, 1, length / PATH.repeatLength);
    const left = 2 * step;
    // Two triangles join this pair of corners to the previous one: step 1 gives 0, 2, 1 and 1, 2,
    // 3. This winding faces up; reversed, it would be culled from above on a one-sided material.
    if (step > 0) index.push(left - 2, left, left - 1, left - 1, left, left + 1);
  });
  return new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(positions, 3))
    .setAttribute('uv', new Float32BufferAttribute(uvs, 2))
    .setIndex(index);
}

/** An alpha map is read by its green channel, so the fade goes to black. */
function fadingEdges() {
  // The picture doesn't change along its height, so v may run past 1 without a seam. Across a
  // ribbon 184 wide, each fade of 0.18 takes about 33.
  const texture = paintedTexture(64, 4, (context) => {
    const gradient = context.createLinearGradient(0, 0, 64, 0);
    gradient.addColorStop(0, '#000');
    gradient.addColorStop(0.18, '#fff');
    gradient.addColorStop(0.82, '#fff');
    gradient.addColorStop(1, '#000');
    context.fillStyle = gradient;
    context.fillRect(0, 0, 64, 4);
  });
  // The greys are amounts, not colours, and decoding them as sRGB would bend the fade.
  texture.colorSpace = NoColorSpace;
  return texture;
}
