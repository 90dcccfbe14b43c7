// The textured floor: tiled ground, broken up by a turned second sample, large noise and dirt on worn places.
import { Color, MeshStandardMaterial, Vector2 } from 'three';
import { resetGroundLuma } from '../../../kit3d/ground-luma';
import { patchInWorld } from '../../../kit3d/shading/world-patch';
import { floorDistanceMask, scatterDecals, tileNoiseTexture } from '../../dressing';
import { arenaGrade } from '../../looks';
import type { ArenaSite } from '../site';
import { addFloor, FLOOR_DECLARATIONS, floorUniforms } from './floor-plane';
import type { FloorResult } from './painted-floor';

const WEAR_NOISE_OFFSET = 3.7;

/**
 * The shared declarations come first because the ground step uses uSize and toFloorEdge. In
 * saturated, an amount of 0 gives grey, 1 changes nothing, and more than 1 strengthens the colour.
 */
const DECLARATIONS = /* glsl */ `${FLOOR_DECLARATIONS}
uniform sampler2D uWear, uDirt, uMacro;
uniform vec3 uDirtTint;
uniform vec2 uGrd;

vec3 saturated(vec3 color, float amount) {
  return mix(vec3(dot(color, vec3(0.299, 0.587, 0.114))), color, amount);
}`;

/**
 * Takes the place of the usual map step, so it must read the map itself and multiply by the
 * material's colour, which diffuseColor still holds. Broad noise picks between the plain tiling
 * and a copy turned by about 35 degrees. Dirt gathers where wear is high and the ground dark: wear
 * 0.8 with middling noise and brightness gives 0.88, past the upper limit, so dirt takes its full
 * 0.85 share.
 */
const GROUND_STEP = /* glsl */ `
vec2 turnedUv = 0.43 * (mat2(0.82, -0.57, 0.57, 0.82) * vMapUv) + vec2(0.31, 0.17);
float broad = texture2D(uMacro, vWorld.xz * 0.00055).r;
float patchy = texture2D(uMacro, vWorld.xz * 0.0019 + 0.37).r;
vec3 ground = mix(texture2D(map, vMapUv).rgb, texture2D(map, turnedUv).rgb, smoothstep(0.38, 0.62, broad));

vec2 wear = texture2D(uWear, vWorld.xz / uSize).rg;
vec3 dirt = texture2D(uDirt, vMapUv * 1.31 + vec2(0.13, 0.57)).rgb * uDirtTint;
float raised = (ground.r + ground.g + ground.b) * 0.33;
ground = mix(ground, dirt * 1.35, 0.85 * smoothstep(0.3, 0.85, 1.1 * wear.r + 0.5 * (patchy - 0.5) + 0.6 * (0.5 - raised)));
ground = saturated(ground * mix(0.78, 1.18, patchy) * mix(0.9, 1.1, broad), 0.78);

ground = saturated(diffuseColor.rgb * ground, uGrd.x) * uGrd.y;
ground *= mix(0.62, 1.0, smoothstep(0.0, 150.0, toFloorEdge())) * mix(1.0, 0.7, wear.g * wear.g);
diffuseColor.rgb = ground;`;

export function buildTexturedFloor(site: ArenaSite): FloorResult {
  const { look, state, textures } = site;
  // Unlike the painted floor, this one builds no ground luma afterwards.
  resetGroundLuma();
  const grade = arenaGrade(look.id);
  // The pair is the arena's size counted in tiles: 3000 units with a floorTile of 300 make 10. The
  // ground step reads vMapUv, which three.js declares only for a material with a map.
  const material = new MeshStandardMaterial({
    ...textures.tiled(look.floor, [state.W / look.floorTile, state.H / look.floorTile]),
    color: look.floorTint,
    roughness: 1,
    metalness: 0,
    normalScale: new Vector2(1.2, 1.2),
  });
  // One fixed key is enough because the shader text is the same on every map and only uniform
  // values differ. Text that varied would need its own key, as on the painted floor.
  patchInWorld(material, {
    key: 'textured-floor',
    uniforms: {
      ...floorUniforms(site),
      uWear: { value: textures.adopt(floorDistanceMask(state, look, WEAR_NOISE_OFFSET)) },
      uMacro: { value: textures.adopt(tileNoiseTexture()) },
      uDirt: { value: textures.diffuse(look.floor2) },
      uDirtTint: { value: new Color(look.floor2Tint) },
      uGrd: { value: new Vector2(grade.groundSat, grade.groundK) },
    },
    head: DECLARATIONS,
    instead: { map_fragment: GROUND_STEP },
  });
  addFloor(site, material);
  scatterDecals(site.group, state, site.mapId, site.quality);
  return { detailed: false };
}
