// The material of built walls, and the snow that every wall-like material takes on in winter.

import { Color, type Material, MeshStandardMaterial, Vector2 } from 'three';
import { funFlags } from '../../../../game/core/flags';
import { glslFloat, patchInWorld } from '../../../kit3d/shading/world-patch';
import { arenaGrade, SNOW_TINT, WALL_MATERIALS, wallTint } from '../../looks';
import type { ArenaSite } from '../site';

/** Makes a new material each time, since every wall fades alone. */
export type WallMaterialMaker = () => MeshStandardMaterial;

/**
 * Pulls the texture towards its average first, then darkens it by height: 0.42 at the floor,
 * uWallGrade.x from 95 units up. Halfway, at 47.5, a grade of 1 gives 0.71. The foot also turns
 * slightly green, and uWallGrade.y sets the saturation last, where 0 is grey and 1 changes
 * nothing.
 */
const WALL_SHADING = /* glsl */ `
diffuseColor.rgb = mix(diffuseColor.rgb, uAverage * 1.1, uFlat);
float rise = clamp(vWorld.y / 95.0, 0.0, 1.0);
diffuseColor.rgb *= mix(0.42, uWallGrade.x, smoothstep(0.0, 1.0, rise));
diffuseColor.rgb *= mix(vec3(1.0), vec3(0.75, 0.95, 0.7), 0.25 * (1.0 - rise));
diffuseColor.rgb = mix(vec3(dot(diffuseColor.rgb, vec3(0.299, 0.587, 0.114))), diffuseColor.rgb, uWallGrade.y);`;

/**
 * Keeps just over half of the stone's brightness as a bluish grey, and the rest in its own colour.
 */
const FROST = /* glsl */ `
diffuseColor.rgb = mix(diffuseColor.rgb, dot(diffuseColor.rgb, vec3(0.299, 0.587, 0.114)) * vec3(0.86, 0.95, 1.14), 0.55);`;

/**
 * Multiplying from the left by the view matrix turns the normal back into world space, so y means
 * upward whatever the camera does. Snow gathers from 0.5 and is full at 0.88; the cap of 0.92 lets
 * some stone through.
 */
const SNOW = /* glsl */ `
float snowUp = smoothstep(0.5, 0.88, (vec4(normal, 0.0) * viewMatrix).y);
float snowCover = clamp(${glslFloat(SNOW_TINT.base)} + ${glslFloat(SNOW_TINT.top)} * snowUp, 0.0, 0.92);
diffuseColor.rgb = mix(diffuseColor.rgb, vec3(${SNOW_TINT.color.map(glslFloat).join(', ')}), snowCover);`;

export function wallMaterialMaker(
  { look, mapId, painted, textures }: ArenaSite,
  paintWall?: Color,
): WallMaterialMaker {
  const row = painted ? WALL_MATERIALS[mapId] : undefined;
  const rowTint = row && wallTint(row);
  const grade = arenaGrade(look.id);
  const relief = row || paintWall ? 0.8 : 1.4;
  // One set goes to all materials of this maker. The row of a painted map wins over paintWall;
  // with neither, uFlat is 0 and the black average has no effect.
  const uniforms = {
    uAverage: { value: rowTint?.avg ?? paintWall?.clone().multiplyScalar(0.2) ?? new Color(0) },
    uFlat: { value: row?.flat ?? (paintWall ? 0.4 : 0) },
    uWallGrade: { value: new Vector2(grade.wallTop, grade.groundSat) },
  };
  return () => {
    const material = new MeshStandardMaterial({
      ...textures.tiled(look.wall, [1 / look.wallTile, 1 / look.wallTile]),
      color: new Color(rowTint?.tint ?? paintWall ?? look.wallTint).multiplyScalar(grade.wallK),
      roughness: row?.rough ?? 1,
      metalness: 0,
      normalScale: new Vector2(relief, relief),
      emissive: new Color(row?.emisCol ?? 0).multiplyScalar(row?.emis ?? 0),
    });
    return patchInWorld(material, {
      key: 'wall',
      uniforms,
      head: 'uniform vec3 uAverage;\nuniform float uFlat;\nuniform vec2 uWallGrade;',
      after: { map_fragment: WALL_SHADING },
    });
  };
}

/** Leaves a material alone that has snow already. */
export function winterTint<Tinted extends Material>({ winter, mapId }: ArenaSite, material: Tinted): Tinted {
  // The mark keeps a second call from laying snow twice. crownWithKit drops the result, so the
  // material itself has to be changed.
  if (!(winter || mapId === 'santa') || material.userData.rockSnow) return material;
  material.userData.rockSnow = true;
  const frosted = funFlags.on('rockFinish3d');
  // Needs the normal after its map is applied. Frost comes before snow in the text, so that snow
  // covers it, and each mix has its own key because the shaders differ.
  return patchInWorld(material, {
    key: frosted ? '|frost|snow' : '|snow',
    after: { normal_fragment_maps: (frosted ? FROST : '') + SNOW },
  });
}
