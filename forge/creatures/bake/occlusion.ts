// Soft shadows baked into the colours: how much of the sky each vertex sees past the rest of the creature.
import { smoothstep } from '../../../src/game/core/numbers';
import { type Rgb, shade } from '../sculpt/color';
import { type Mesh, reshape } from '../sculpt/mesh';
import { axesOn } from '../sculpt/pieces';
import { dot, everyWay, length, mix, step, sub, type V3 } from '../sculpt/vector';
import { rasterise } from './raster';

const WAYS = everyWay(48);
const PIXELS = 160;
/** What lies farther off than this hardly shades. */
const RANGE = 2.2;
const STRENGTH = 1.2;
const SKYLIGHT = { color: [0.86, 0.86, 1], haze: 0.12, gain: 0.22 } as const;

export function occluded(mesh: Mesh): Mesh {
  // Half the height on the upright axis. All views turn about this point, so one pixel size serves
  // them all.
  const middle: V3 = [0, Math.max(...mesh.vertices.map(({ at }) => at[1])) / 2, 0];
  // The farthest vertex lands 160 / 2.02, about 79 pixels, from the centre at 80, so the mesh fits
  // the picture from any side.
  const pixel = (2.02 * Math.max(...mesh.vertices.map(({ at }) => length(sub(at, middle))))) / PIXELS;
  const hidden = new Float32Array(mesh.vertices.length);
  const whole = new Float32Array(mesh.vertices.length);
  const points = new Float32Array(mesh.vertices.length * 3);
  for (const way of WAYS) {
    const [right, up] = axesOn(way);
    const seen = (at: V3): V3 => {
      const offset = sub(at, middle);
      // Depth grows away from `way`, so the nearest surface has the least.
      return [
        PIXELS / 2 + dot(offset, right) / pixel,
        PIXELS / 2 - dot(offset, up) / pixel,
        -dot(offset, way),
      ];
    };
    for (const [index, { at }] of mesh.vertices.entries()) points.set(seen(at), index * 3);
    const { depth } = rasterise(points, mesh.triangles, PIXELS);
    for (const [index, { at, normal }] of mesh.vertices.entries()) {
      // Light from straight above counts 1.8, from straight below 0.6. Ways behind the surface are
      // skipped.
      const weight = dot(normal, way) * (1.2 + 0.6 * way[1]);
      if (weight <= 0) continue;
      // Starting 1.3 pixels off the surface keeps a vertex from being shaded by its own triangles.
      const [x, y, far] = seen(step(at, normal, pixel * 1.3));
      const gap = far - (depth[Math.floor(y) * PIXELS + Math.floor(x)] ?? Infinity);
      // An empty pixel is infinitely far, so it adds no shade. Beyond a gap of 1.1 the shade
      // weakens, down to 40% from 3.3 on.
      hidden[index] +=
        weight * smoothstep(0, pixel * 2, gap) * (1 - 0.6 * smoothstep(RANGE / 2, RANGE * 1.5, gap));
      whole[index] += weight;
    }
  }
  let index = 0;
  return reshape(mesh, ({ color, glow, normal }) => {
    // Relies on `reshape` visiting the vertices in list order. The index moves on before the glow
    // branch returns, so glowing vertices count too.
    const dark = hidden[index] / (whole[index++] || 1);
    if (glow) return { color: shade(color, 1 - dark * 0.3) };
    return { color: shade(skylit(color, normal[1] * (1 - dark)), 1 - dark * STRENGTH) };
  });
}

/** Dark coats catch the sky on top, so that they keep their shape on dark ground. */
function skylit(color: Rgb, upwards: number): Rgb {
  // Full at a brightness of 0.15 or less, half at 0.35, gone from 0.55.
  const darkness = 1 - smoothstep(0.15, 0.55, 0.3 * color[0] + 0.55 * color[1] + 0.15 * color[2]);
  const lifted = step(mix(color, SKYLIGHT.color, SKYLIGHT.haze), color, SKYLIGHT.gain);
  return mix(color, lifted, darkness * smoothstep(-0.4, 0.8, upwards));
}
