// Grows the obstacles' props at run time, in three variants a kind, and in slices between which frames are drawn.

import { type BufferGeometry, type IUniform, type Material, Vector4 } from 'three';
import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import type { Obstacle } from '../../../game/meta/world/field';
import { procProp, procPropMaterial, retainProcProp } from '../../kit3d/props';
import { fitPropSize, MAX_PROP_HEIGHT } from '../../kit3d/props/catalog';
import type { PropForm } from '../../kit3d/props/themes';
import { after, patchMaterial } from '../../kit3d/shading/patch';
import { grownFormOf, lookOf } from './prop-looks';

/** One mesh, and the obstacles that it stands for. */
export interface GrownGroup {
  geometry: BufferGeometry;
  material: Material;
  /**
   * A place's index becomes its instance index in the mesh. `scale` multiplies the geometry's own
   * units, and `yaw` is in radians about the upright axis.
   */
  places: { obstacle: Obstacle; scale: number; yaw: number }[];
}

/**
 * The work for one mesh: all obstacles of one kind that drew the same variant. An order is only
 * made together with its first obstacle, so `obstacles` is never empty.
 */
interface Order {
  kind: string;
  form: PropForm;
  variant: number;
  obstacles: Obstacle[];
}

const VARIANTS = 3;
/**
 * Checked between orders only. One long `grow` is not interrupted, so a slice can run over.
 */
const SLICE_MS = 12;
/**
 * Blends from the grey of the same luminance (alpha 0) to the full colour (alpha 1), then
 * multiplies by the tint.
 */
const TINT =
  'diffuseColor.rgb = mix(vec3(dot(diffuseColor.rgb, vec3(0.2126, 0.7152, 0.0722))), diffuseColor.rgb, uTint.a) * uTint.rgb;';

/** After a failure the rest of that kind is left to the caller. */
export async function growProps(
  obstacles: readonly Obstacle[],
  regionId: string,
  uTime: IUniform<number>,
  place: (group: GrownGroup) => void,
): Promise<void> {
  const failedKinds = new Set<string>();
  // Makes the first check below succeed, so a pause comes before the first prop is grown too.
  let sliceBegan = Number.NEGATIVE_INFINITY;
  for (const order of ordersFor(obstacles, regionId)) {
    // Variants of the kind that were placed before the failure stay. Only the later ones are
    // skipped.
    if (failedKinds.has(order.kind)) continue;
    if (performance.now() - sliceBegan >= SLICE_MS) {
      // A timer resolves in a later task, which lets the browser draw; an already resolved promise
      // would not. With orders of 5 ms each, three are grown (begun at 0, 5 and 10 ms) and the
      // pause comes at 15.
      await new Promise((resolve) => setTimeout(resolve));
      sliceBegan = performance.now();
    }
    const group = attempt('explore.grow', () => grow(order, regionId, uTime));
    if (group) place(group);
    else failedKinds.add(order.kind);
  }
}

function ordersFor(obstacles: readonly Obstacle[], regionId: string): Order[] {
  const orders = new Map<string, Order>();
  for (const obstacle of obstacles) {
    const { kind, x, y } = obstacle;
    const form = grownFormOf(kind, regionId);
    if (!form) continue;
    // Taken from the region and the place, so an obstacle keeps its variant from one visit to the
    // next.
    const variant = (propHash(regionId, x, y) >>> 9) % VARIANTS;
    const order = orders.get(`${kind}|${variant}`) ?? { kind, form, variant, obstacles: [] };
    order.obstacles.push(obstacle);
    orders.set(`${kind}|${variant}`, order);
  }
  return [...orders.values()];
}

function grow(
  { kind, form, variant, obstacles }: Order,
  regionId: string,
  uTime: IUniform<number>,
): GrownGroup {
  // Kinds whose remainders differ never share a seed: remainder 10 gives 30, 31 and 32 for its
  // three variants, and 11 starts at 33.
  const prop = procProp(form.kind, form.theme, (propHash(kind) % 997) * VARIANTS + variant, levelOfDetail());
  // For as long as the page lives.
  retainProcProp(prop);
  const places = obstacles.map((obstacle) => {
    // The kind is hashed in as well, so turn and size do not simply follow the variant. Both come
    // from this one number: `turn` from its remainder, the size from its higher bits.
    const lot = propHash(regionId + kind, obstacle.x, obstacle.y);
    const turn = (lot % 100_003) / 100_003;
    // The last factor varies the fitted size from 0.94 to just under 1.06.
    const scale =
      fitPropSize(prop, obstacle.r, 1.1, MAX_PROP_HEIGHT) * (0.94 + (0.12 * ((lot >>> 7) % 100)) / 100);
    // A prop that may face any way gets a full turn. Others stay within 0.6 radians either side of
    // the front.
    return { obstacle, scale, yaw: prop.yawFree ? turn * TAU : (turn - 0.5) * 1.2 };
  });
  return { geometry: prop.geo, material: tintedMaterial(kind, uTime), places };
}

function tintedMaterial(kind: string, uTime: IUniform<number>): Material {
  const { tint, saturation = 1, glow } = lookOf(kind);
  const base = procPropMaterial({ uTime, glow });
  const { onBeforeCompile, customProgramCacheKey } = base;
  // In three.js `clone` does not carry these two hooks over. Without them the copy would lose the
  // shader changes that the base material makes through them.
  const material = setFields(base.clone(), { onBeforeCompile, customProgramCacheKey });
  patchMaterial(material, 'x', (shader) => {
    // The saturation travels as the fourth component, which TINT reads as `uTint.a`.
    shader.uniforms.uTint = { value: new Vector4(...tint, saturation) };
    shader.fragmentShader = `uniform vec4 uTint;\n${after(shader.fragmentShader, 'color_fragment', TINT)}`;
  });
  return material;
}

/** 0 is the finest. */
function levelOfDetail(): number {
  const query = new URLSearchParams(location.search);
  const asked = ['0', '1', '2'].indexOf(query.get('lod') ?? '');
  const byQuality = ['high', 'medium', 'low'].indexOf(query.get('q') ?? '');
  // An explicit `lod` wins over `q`: `?lod=2&q=high` gives 2. Absent or unknown values give -1 and
  // are passed over, and with neither the level is 1.
  return [asked, byQuality].find((level) => level >= 0) ?? 1;
}

/** The same name at the same place always gives the same number. */
function propHash(text: string, x = 0, y = 0): number {
  const units = Array.from(text, (letter) => letter.charCodeAt(0));
  let hash = 2_166_136_261;
  // Places are rounded first, so 9.8 and 10.2 count as the same. `Math.imul` keeps 32-bit products
  // exact, where a plain `*` would lose low bits.
  for (const word of [...units, Math.imul(Math.round(x), 73_856_093), Math.imul(Math.round(y), 19_349_663)]) {
    hash = Math.imul(hash ^ word, 16_777_619);
  }
  hash = Math.imul(hash ^ (hash >>> 16), 2_246_822_507);
  hash = Math.imul(hash ^ (hash >>> 13), 3_266_489_909);
  // The shift by 0 makes the result unsigned. A negative hash would give negative remainders, and
  // with them negative seeds and turns.
  return (hash ^ (hash >>> 16)) >>> 0;
}
