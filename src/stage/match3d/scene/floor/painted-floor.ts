// The painted floor: one picture over the whole arena, graded per map and lit mostly by its own light.
import { Color, MeshStandardMaterial, type Texture, Vector2, Vector3 } from 'three';
import { buildGroundLuma, resetGroundLuma } from '../../../kit3d/ground-luma';
import { loadImage, loadTexture } from '../../../kit3d/page/textures';
import { uploadOnce } from '../../../kit3d/page/upload-once';
import { currentAnisotropy } from '../../../kit3d/quality/tiers';
import { patchInWorld } from '../../../kit3d/shading/world-patch';
import { buildFloorRelief, buildGroundDetail, type FloorRelief, paintElementZones } from '../../dressing';
import { floorGrade, floorHue, groundImageUrl, PAINTED_FLOOR_MAT, WALL_MATERIALS } from '../../looks';
import { fillTexture } from '../../scenery/textures';
import type { ArenaSite } from '../site';
import { addFloor, FLOOR_DECLARATIONS, floorUniforms } from './floor-plane';
import { sampleObstacleTint } from './obstacle-tint';

export interface FloorResult {
  /** Wall colour taken from the plate, for a map without a wall material of its own. */
  paintWall?: Color;
  relief?: FloorRelief;
  /** The floor has its detail layer, and the water may match it. */
  detailed: boolean;
}

/** A floor tint is meant to multiply a texture of about this brightness. */
const PLAIN_GROUND_ALBEDO = 0.4;

// The sun gives only a small part of this floor's light, so its shadows dim the floor's own light too.
const OWN_LIGHT = 'totalEmissiveRadiance += paint * uPL.x * mix(0.66, 1.0, getShadowMask());';

/** On smooth snow and ice the shadow of a thin tail looks like a hair. The sun's light is given back there, and only
 * what is broad and fully in the shade stays darker. */
const OWN_LIGHT_ON_SNOW = /* glsl */ `
float shade = 1.0 - getShadowMask();
vec3 sunlight = directionalLights[0].color * RECIPROCAL_PI * saturate(dot(normal, directionalLights[0].direction));
totalEmissiveRadiance += paint * (uPL.x * (1.0 - 0.26 * shade * shade * shade) + uPL.y * sunlight * shade);`;

/** One texel of the picture covers several pixels of a phone. Read along a cubic curve (Catmull-Rom, without its corners),
 * the painted edges stay crisp and get no steps. */
const CRISP_PAINT = /* glsl */ `
vec3 paintAt(vec2 uv) {
  vec2 size = vec2(textureSize(uPaint, 0));
  vec2 at = uv * size;
  vec2 centre = floor(at - 0.5) + 0.5;
  vec2 f = at - centre;
  vec2 before = f * (-0.5 + f * (1.0 - 0.5 * f));
  vec2 after = f * f * (-0.5 + 0.5 * f);
  vec2 between = 1.0 - before - after;
  vec2 next = f * (0.5 + f * (2.0 - 1.5 * f));
  vec2 low = (centre - 1.0) / size, middle = (centre + next / between) / size, high = (centre + 2.0) / size;
  vec4 sum = vec4(texture2D(uPaint, middle).rgb, 1.0) * between.x * between.y;
  sum += vec4(texture2D(uPaint, vec2(low.x, middle.y)).rgb, 1.0) * before.x * between.y;
  sum += vec4(texture2D(uPaint, vec2(high.x, middle.y)).rgb, 1.0) * after.x * between.y;
  sum += vec4(texture2D(uPaint, vec2(middle.x, low.y)).rgb, 1.0) * between.x * before.y;
  sum += vec4(texture2D(uPaint, vec2(middle.x, high.y)).rgb, 1.0) * between.x * after.y;
  return max(sum.rgb / sum.a, 0.0);
}`;
const PLAIN_PAINT = 'vec3 paintAt(vec2 uv) { return texture2D(uPaint, uv).rgb; }';

export function buildPaintedFloor(site: ArenaSite): FloorResult {
  const plate = site.textures.adopt(zonePainting(site) ?? loadPlate(site));
  // As it is, which spares turning over the largest picture of a match.
  plate.flipY = false;
  const detail = buildGroundDetail(site.mapId, site.quality, site.state, new Set(site.pondWalls.values()));
  const relief = buildFloorRelief(site.mapId, site.quality, site.winter);

  const isCrisp = site.quality === 'high';
  const { dark, light, isSnow } = floorHue(site.mapId);

  const material = patchInWorld(new MeshStandardMaterial({ roughness: 1, metalness: 0 }), {
    key: `pf${detail?.key ?? 0}${relief?.key ?? ''}${isCrisp ? 'c' : ''}${isSnow ? 's' : ''}`,
    uniforms: {
      ...floorUniforms(site),
      ...detail?.uniforms,
      ...relief?.uniforms,
      uPaint: { value: plate },
      uPL: { value: new Vector2(PAINTED_FLOOR_MAT.emis, PAINTED_FLOOR_MAT.diff) },
      uFG: { value: new Vector3(...floorGrade(site.mapId, site.quality)) },
      uHue: { value: [new Vector3(...dark), new Vector3(...light)] },
    },
    vertexHead: detail?.head,
    vertex: detail?.vert,
    head: [
      '#include <shadowmask_pars_fragment>',
      FLOOR_DECLARATIONS,
      'uniform sampler2D uPaint;\nuniform vec2 uPL;\nuniform vec3 uFG, uHue[2];',
      isCrisp ? CRISP_PAINT : PLAIN_PAINT,
      detail?.lib,
      relief?.lib,
    ].join('\n'),
    instead: { map_fragment: paintStep(relief?.apply, detail?.apply) },
    after: {
      emissivemap_fragment: [isSnow ? OWN_LIGHT_ON_SNOW : OWN_LIGHT, detail?.emis, relief?.emis].join('\n'),
    },
  });
  addFloor(site, material, detail?.segs);

  const paintWall = WALL_MATERIALS[site.mapId]
    ? undefined
    : sampleObstacleTint(plate.image, site.state, site.pondWalls);
  return { paintWall, relief, detailed: detail !== undefined };
}

function paintStep(relief = '', detail = ''): string {
  return /* glsl */ `
vec2 mirrored = clamp(1.0 - abs(1.0 - abs(vWorld.xz / uSize)), 0.002, 0.998);
vec3 paint = paintAt(mirrored);
${relief}
float lightness = dot(paint, vec3(0.2126, 0.7152, 0.0722));
paint = mix(vec3(lightness), paint, uFG.y);
paint = max((paint - 0.2) * uFG.z + 0.2, 0.0) * uFG.x * mix(uHue[0], uHue[1], smoothstep(0.45, 0.8, lightness));
${detail}
paint = paint * mix(0.8, 1.0, smoothstep(0.0, 120.0, toFloorEdge()));
diffuseColor.rgb = paint * uPL.y;`;
}

function zonePainting({ kind, state: { elemZones, W, H }, quality }: ArenaSite): Texture | undefined {
  if (kind !== 'elementwar' || !elemZones?.length) return undefined;
  const readLuma = (canvas: HTMLCanvasElement) => buildGroundLuma(canvas, W, H);
  const { texture, canvas } = paintElementZones({ elemZones, W, H }, quality, readLuma);
  texture.anisotropy = currentAnisotropy();
  readLuma(canvas);
  return texture;
}

function loadPlate({ kind, mapId, look, state, group }: ArenaSite): Texture {
  resetGroundLuma();
  const plateFailed = () =>
    fillTexture(plate, new Color(look.floorTint).multiplyScalar(PLAIN_GROUND_ALBEDO).getStyle());
  const url = groundImageUrl(mapId, kind);
  const plate = loadTexture(url, true, undefined, plateFailed, ({ image }) => {
    if (group.parent) buildGroundLuma(image, state.W, state.H);
  });
  uploadOnce(plate, () => loadImage(url));
  return plate;
}
