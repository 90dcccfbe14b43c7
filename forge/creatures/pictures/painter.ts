// Paints a posed creature without a browser. It reads the viewer's light rig and follows the standard material's
// sums and the neutral tone mapping, so that a live model laid over its still does not change colour.
import sharp, { type Sharp } from 'sharp';
import { type Camera, Color, Scene, Vector3 } from 'three';
import { clamp01 } from '../../../src/game/core/numbers';
import { STILL_EXPOSURE, type StillFraming, stillLightRig } from '../../../src/stage/kit3d/still-light';
import { ROUGHNESS } from '../bake/levels';
import { rasterise, signedArea } from '../bake/raster';
import type { Posed, PosedVertex } from './subject';

export interface View {
  readonly camera: Camera;
  readonly framing: StillFraming;
  readonly mirrored?: boolean;
}

/**
 * The scene is there just to receive the lamps; the painter reads their values and does not render
 * it.
 */
const RIG = stillLightRig(new Scene());
/**
 * Lamps count as infinitely far away: the position serves as a direction, the same for all
 * corners.
 */
const LAMPS = [RIG.key, RIG.fill, RIG.rim].map((lamp) => ({
  way: lamp.position.clone().normalize(),
  color: lamp.color.clone().multiplyScalar(lamp.intensity),
}));
const REFLECTANCE = 0.04;
const TONE = { knee: 0.76, bleach: 0.15 };

/** Where a point lies in the picture, as fractions of its side from the top left. */
export function inPicture(point: Vector3, { camera, framing, mirrored }: View): { x: number; y: number } {
  const seen = point.clone().project(camera);
  // Mirroring follows the framing, so the offset flips too: a point at 0 with `ox` 0.2 lands at
  // 0.6, or at 0.4 when mirrored.
  const x = seen.x * framing.s + framing.ox;
  return { x: ((mirrored ? -x : x) + 1) / 2, y: (1 - (seen.y * framing.s + framing.oy)) / 2 };
}

/** A square picture with hard edges: paint it larger than needed and scale it down. */
export function paint({ vertices, triangles }: Posed, view: View, size: number): Sharp {
  const points = new Float32Array(vertices.length * 3);
  const colors = new Float32Array(vertices.length * 3);
  for (const [index, corner] of vertices.entries()) {
    // Left unmirrored here because the flip happens when pixels are written; doing both would
    // cancel out.
    const { x, y } = inPicture(corner.at, { ...view, mirrored: false });
    // Depths crowd near 1 in a perspective view. Stretching 0.98 to 1 into 0 to 20 before storing
    // keeps differences that 32-bit floats would blur.
    points.set([x * size, y * size, corner.at.clone().project(view.camera).z * 1000 - 980], index * 3);
    // `toneMapped` changes its argument, hence the clone for unlit corners.
    toneMapped(corner.lit ? lit(corner, view.camera) : corner.color.clone())
      .convertLinearToSRGB()
      .multiplyScalar(255)
      .toArray(colors, index * 3);
  }
  const { triangle } = rasterise(points, triangles, size);
  const pixels = new Uint8ClampedArray(size * size * 4);
  for (let index = 0; index < triangle.length; index++) {
    // Negative means that nothing covers the pixel, which stays transparent. Other values are the
    // offset of a triangle's first corner in `triangles`.
    if (triangle[index] < 0) continue;
    const a = triangles[triangle[index]] * 3;
    const b = triangles[triangle[index] + 1] * 3;
    const c = triangles[triangle[index] + 2] * 3;
    const column = index % size;
    const y = (index - column) / size + 0.5;
    const area = signedArea(points, a, b, points[c], points[c + 1]);
    // A corner's weight is the area opposite it over the whole area, taken at the pixel's centre.
    // The signs cancel, so either winding works.
    const ofA = signedArea(points, b, c, column + 0.5, y) / area;
    const ofB = signedArea(points, c, a, column + 0.5, y) / area;
    // Swaps columns within the row: at size 4, index 5 (column 1) goes to 6 (column 2).
    const pixel = (view.mirrored ? index + size - 1 - 2 * column : index) * 4;
    for (let channel = 0; channel < 3; channel++)
      pixels[pixel + channel] =
        colors[a + channel] * ofA + colors[b + channel] * ofB + colors[c + channel] * (1 - ofA - ofB);
    pixels[pixel + 3] = 255;
  }
  return sharp(pixels, { raw: { width: size, height: size, channels: 4 } });
}

function lit({ at, normal, color }: PosedVertex, camera: Camera): Color {
  const toEye = camera.position.clone().sub(at).normalize();
  // Maps the normal's height from -1 to 1 onto 0 to 1: ground colour below, sky colour above.
  const sky = RIG.hemi.groundColor.clone().lerp(RIG.hemi.color, normal.y / 2 + 0.5);
  const total = sky.multiply(color).multiplyScalar(RIG.hemi.intensity / Math.PI);
  for (const lamp of LAMPS) {
    // Lamps behind the surface are clamped to 0 and add nothing.
    const facing = clamp01(normal.dot(lamp.way));
    const reflected = color
      .clone()
      .multiplyScalar(1 / Math.PI)
      .addScalar(sheen(normal, toEye, lamp.way));
    total.add(reflected.multiply(lamp.color).multiplyScalar(facing));
  }
  return total;
}

/** The microfacet highlight of a rough non-metal. */
function sheen(normal: Vector3, toEye: Vector3, toLamp: Vector3): number {
  const half = new Vector3().addVectors(toEye, toLamp).normalize();
  const [lamp, eye, peak] = [toLamp, toEye, half].map((way) => clamp01(normal.dot(way)));
  // The GGX formulas below use alpha squared, and alpha is the roughness squared, hence the fourth
  // power.
  const rough = ROUGHNESS ** 4;
  const spread = rough / (Math.PI * (peak * peak * (rough - 1) + 1) ** 2);
  // The floor avoids a division by zero when lamp and eye both lie at or below the horizon.
  const seen =
    0.5 /
    Math.max(
      1e-6,
      lamp * Math.sqrt(rough + (1 - rough) * eye * eye) + eye * Math.sqrt(rough + (1 - rough) * lamp * lamp),
    );
  // Schlick's approximation: reflectance rises from 0.04 face on to 1 at grazing angles.
  return spread * seen * (REFLECTANCE + (1 - REFLECTANCE) * (1 - clamp01(toEye.dot(half))) ** 5);
}

function toneMapped(color: Color): Color {
  color.multiplyScalar(STILL_EXPOSURE);
  const least = Math.min(color.r, color.g, color.b);
  // Both branches meet at 0.08, where either leaves 0.04; below that the curve eases down to 0
  // without a step.
  color.addScalar(least < 0.08 ? 6.25 * least * least - least : -0.04);
  const peak = Math.max(color.r, color.g, color.b);
  if (peak < TONE.knee) return color;
  const room = 1 - TONE.knee;
  // Starts at the knee without a jump and nears 1 without reaching it: a peak of 0.76 stays 0.76,
  // and 1 becomes 0.88.
  const pressed = 1 - (room * room) / (peak + room - TONE.knee);
  // Scaling keeps the hue; the blend then pales it the more, the more was pressed away, about 2
  // percent for a peak of 1.
  return color
    .multiplyScalar(pressed / peak)
    .lerp(new Color(pressed, pressed, pressed), 1 - 1 / (TONE.bleach * (peak - pressed) + 1));
}
