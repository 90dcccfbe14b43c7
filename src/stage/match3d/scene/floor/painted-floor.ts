// The painted floor: one picture over the whole arena, graded per map and lit mostly by its own light.
import { Color, MeshLambertMaterial, type Texture, Vector2, Vector3 } from 'three';
import { buildGroundLuma, resetGroundLuma } from '../../../kit3d/ground-luma';
import { loadImage, loadTexture } from '../../../kit3d/page/textures';
import { uploadOnce } from '../../../kit3d/page/upload-once';
import { currentAnisotropy, type QualityTier } from '../../../kit3d/quality/tiers';
import { patchInWorld } from '../../../kit3d/shading/world-patch';
import { buildFloorRelief, buildGroundDetail, type FloorRelief, paintElementZones } from '../../dressing';
import { floorGrade, floorHue, groundImageUrl, PAINTED_FLOOR_MAT, WALL_MATERIALS } from '../../looks';
import { fillTexture } from '../../scenery/textures';
import type { ArenaSite } from '../site';
import { addFloor, FLOOR_DECLARATIONS, floorUniforms } from './floor-plane';
import { sampleObstacleTint } from './obstacle-tint';
import { PAINT_READERS } from './paint-readers';

export interface FloorResult {
  /** Wall colour taken from the plate, for a map without a wall material of its own. */
  paintWall?: Color;
  relief?: FloorRelief;
  /** The floor has its detail layer, and the water may match it. */
  detailed: boolean;
}

/** A floor tint is meant to multiply a texture of about this brightness. */
const PLAIN_GROUND_ALBEDO = 0.4;

/** Shadows are dear to read. The sun's own light, which is worked out later, takes over the one that is read here. */
const READ_SHADOW = /* glsl */ `
float sunlit = getShadowMask();
#define getShadow(map, size, intensity, bias, radius, place) sunlit`;

/** The ground is matt, and gives back a little of the whole sky. */
const SHEEN = 'totalEmissiveRadiance += 0.006;';

// The sun gives only a small part of this floor's light, so its shadows dim the floor's own light too.
const OWN_LIGHT = 'totalEmissiveRadiance += paint * uPL.x * mix(0.66, 1.0, sunlit);';

/** On smooth snow and ice the shadow of a thin tail looks like a hair, and a blurred one like a stain. The sun's light is
 * given back there, and only what is broad and well in the shade stays darker, with an edge as crisp as the painted ones. */
const OWN_LIGHT_ON_SNOW = /* glsl */ `
float shade = 1.0 - sunlit;
vec3 sunlight = directionalLights[0].color * RECIPROCAL_PI * saturate(dot(normal, directionalLights[0].direction));
totalEmissiveRadiance += paint * (uPL.x * (1.0 - 0.24 * smoothstep(0.4, 0.76, shade)) + uPL.y * sunlight * shade);`;

/** At the foot of the border. Snow in the shade is blue, never grey. */
const SHADED_SNOW = 'vec3(0.73, 0.8, 0.95)';

/** Each texel costs a weak phone's whole screen one more look. */
function readerFor(quality: QualityTier, isSnow = false): keyof typeof PAINT_READERS {
  if (quality === 'low') return 'plain';
  if (isSnow) return 'redrawn';
  return quality === 'high' ? 'cubic' : 'plain';
}

export function buildPaintedFloor(site: ArenaSite): FloorResult {
  const plate = site.textures.adopt(zonePainting(site) ?? loadPlate(site));
  // As it is, which spares turning over the largest picture of a match.
  plate.flipY = false;
  const detail = buildGroundDetail(site.mapId, site.quality, site.state, new Set(site.pondWalls.values()));
  const relief = buildFloorRelief(site.mapId, site.quality, site.winter);

  const { dark, light, isSnow } = floorHue(site.mapId);
  const reader = readerFor(site.quality, isSnow);

  const material = patchInWorld(new MeshLambertMaterial(), {
    key: `pf${detail?.key ?? 0}${relief?.key ?? ''}${reader}${isSnow ? 's' : ''}`,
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
      PAINT_READERS[reader],
      detail?.lib,
      relief?.lib,
    ].join('\n'),
    instead: { map_fragment: paintStep(isSnow ? SHADED_SNOW : 'vec3(0.8)', relief?.apply, detail?.apply) },
    after: {
      emissivemap_fragment: [
        READ_SHADOW,
        isSnow ? OWN_LIGHT_ON_SNOW : OWN_LIGHT,
        SHEEN,
        detail?.emis,
        relief?.emis,
      ].join('\n'),
    },
  });
  addFloor(site, material, detail?.segs);

  const paintWall = WALL_MATERIALS[site.mapId]
    ? undefined
    : sampleObstacleTint(plate.image, site.state, site.pondWalls);
  return { paintWall, relief, detailed: detail !== undefined };
}

function paintStep(margin: string, relief = '', detail = ''): string {
  return /* glsl */ `
vec2 mirrored = clamp(1.0 - abs(1.0 - abs(vWorld.xz / uSize)), 0.002, 0.998);
vec3 paint = paintAt(mirrored);
${relief}
float lightness = dot(paint, vec3(0.2126, 0.7152, 0.0722));
paint = mix(vec3(lightness), paint, uFG.y);
paint = max((paint - 0.2) * uFG.z + 0.2, 0.0) * uFG.x * mix(uHue[0], uHue[1], smoothstep(0.45, 0.8, lightness));
${detail}
paint = paint * mix(${margin}, vec3(1.0), smoothstep(0.0, 120.0, toFloorEdge()));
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
