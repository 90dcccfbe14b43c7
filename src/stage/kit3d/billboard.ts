// The one material of all flat art in 3D: a plane that faces the camera sideways and leans partly toward it.
// Scenery is blended for its soft edges; a creature's picture fades by dither, and so needs no sorting.

import {
  Color,
  type ColorRepresentation,
  DoubleSide,
  ShaderMaterial,
  type Texture,
  UniformsLib,
  UniformsUtils,
  Vector2,
  Vector3,
  Vector4,
} from 'three';
import { withFields } from '../../game/core/records';

/**
 * Only `tex` must be given, and even that may be null until a picture is there; the other defaults
 * stand in `spriteUniforms`.
 */
interface SpriteOptions {
  tex: Texture | null;
  /** 0 stands upright, 1 faces the camera fully. */
  lean?: number;
  tint?: ColorRepresentation;
  alphaTest?: number;
  /** Shrinks to a tuft as the per-instance attribute `aFade` falls from 1 to 0. */
  fade?: boolean;
  /** Blends its outline into the ground. For scenery, which stands still and needs no sorting. */
  softEdge?: boolean;
}

type SpriteUniforms = ReturnType<typeof spriteUniforms>;
export type SpriteMaterial = ShaderMaterial & { uniforms: SpriteUniforms };

/** Values of `uRimMode`. */
export const SPRITE_EDGE = { plain: 0, dark: 1, adaptive: 3, none: 4 } as const;

export function makeSpriteMaterial(options: SpriteOptions): SpriteMaterial {
  // The library leaves out a define whose value is false, which is why the shaders can ask with
  // `#ifdef`. A single pass keeps blended, double-sided planes from being drawn twice.
  const material = new ShaderMaterial({
    defines: { USE_FADE: Boolean(options.fade), SOFT_EDGE: Boolean(options.softEdge) },
    transparent: Boolean(options.softEdge),
    forceSinglePass: true,
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    side: DoubleSide,
    fog: true,
  });
  // `fog: true` makes the library write the scene's fog into these uniforms, so they must exist.
  // They are cloned because the library's own objects would be shared by all materials.
  const uniforms = { ...UniformsUtils.clone(UniformsLib.fog), ...spriteUniforms(options) };
  return withFields(material, { uniforms });
}

/**
 * Each call makes new value objects, so tinting or flashing one material leaves the others alone.
 * The texture itself is shared.
 */
function spriteUniforms({ tex, lean = 0.65, tint = 0xffffff, alphaTest = 0.45 }: SpriteOptions) {
  // Typed by hand, as a bare null would not let a texture be assigned later. The shader reads the
  // normal map only while `uLitK` is above 0, so set the map first.
  const uNormal: { value: Texture | null } = { value: null };
  return {
    map: { value: tex },
    uLean: { value: lean },
    uTint: { value: new Color(tint) },
    uAlphaTest: { value: alphaTest },
    uFlash: { value: 0 },
    uFlashCol: { value: new Color(0xffffff) },
    uAlpha: { value: 1 },
    uTime: { value: 0 },
    uSway: { value: 0 },
    uMirror: { value: 1 },
    uShear: { value: 0 },
    /** The share of the picture's height that lies below the point it stands on. */
    uFoot: { value: 0 },
    uNormal,
    uLightV: { value: new Vector3(0.3, 0.7, 0.65) },
    uLitK: { value: 0 },
    uLightCol: { value: new Color(0xffffff) },
    /** Colour and strength of the silhouette edge. */
    uRim: { value: new Vector4(1, 1, 1, 0) },
    uRimMode: { value: 0 },
    /** Coverage and brightness of the adaptive edge. */
    uRimAdapt: { value: new Vector2(1, 1) },
    uLift: { value: 0 },
    uRelief: { value: 1 },
  };
}

/**
 * Only the place and the lengths of the x and y axes are taken from the matrices; any rotation is
 * ignored, since the plane is spanned by the camera's right and a mix of world up and camera up.
 * Sway and shear grow with `position.y`, so the base at 0 stays put, and the sway's phase depends
 * on the place, so neighbours do not move in step. Fading shrinks by the square: an `aFade` of 0.5
 * gives 0.3 + 0.7 * 0.25 = 0.475 of the size.
 */
const VERTEX = /* glsl */ `
uniform float uLean, uTime, uSway, uMirror, uShear, uFoot;
varying vec2 vUv;
varying vec3 vShade;
#ifdef USE_FADE
  attribute float aFade;
#endif
#include <fog_pars_vertex>

void main() {
  vUv = vec2(uMirror < 0.0 ? 1.0 - uv.x : uv.x, uv.y);
  mat4 placement = modelMatrix;
  #ifdef USE_INSTANCING
    placement = modelMatrix * instanceMatrix;
  #endif
  vShade = vec3(1.0);
  #ifdef USE_INSTANCING_COLOR
    vShade = instanceColor;
  #endif

  vec3 centre = placement[3].xyz;
  vec2 size = vec2(length(placement[0].xyz), length(placement[1].xyz));
  #ifdef USE_FADE
    size *= mix(0.3, 1.0, aFade * aFade);
  #endif
  vec3 right = vec3(viewMatrix[0][0], viewMatrix[1][0], viewMatrix[2][0]);
  vec3 cameraUp = vec3(viewMatrix[0][1], viewMatrix[1][1], viewMatrix[2][1]);
  vec3 up = normalize(mix(vec3(0.0, 1.0, 0.0), cameraUp, uLean));
  float sway = uSway * sin(1.7 * uTime + 0.013 * centre.x + 0.011 * centre.z) * position.y;
  float sideways = position.x * size.x + (0.06 * sway + uShear * position.y) * size.y;

  vec4 mvPosition = viewMatrix * vec4(centre + right * sideways + up * (position.y - uFoot) * size.y, 1.0);
  gl_Position = projectionMatrix * mvPosition;
  #include <fog_vertex>
}`;

/**
 * A texel below `uAlphaTest` is drawn only if a neighbour within about 1.4 screen pixels passes
 * the test; that makes the outline, which gets no fog. Fading drops pixels by a fixed screen
 * pattern, so a `uAlpha` of 0.5 keeps about half of them. A mirrored picture also needs the x of
 * its normals turned, or light would fall from the wrong side. With SOFT_EDGE and a threshold of
 * 0.45, a texel alpha of 0.725 is written as 0.5, and outline texels get 0.
 */
const FRAGMENT = /* glsl */ `
uniform sampler2D map, uNormal;
uniform vec3 uTint, uFlashCol, uLightV, uLightCol;
uniform vec4 uRim;
uniform vec2 uRimAdapt;
uniform float uAlphaTest, uFlash, uAlpha, uMirror, uLitK, uRimMode, uLift, uRelief;
varying vec2 vUv;
varying vec3 vShade;
#include <fog_pars_fragment>

float alphaPair(vec2 offset) {
  return max(texture2D(map, vUv + offset).a, texture2D(map, vUv - offset).a);
}

vec3 edgeColor(vec2 reach, float dither) {
  if (uRim.a <= 0.0 || uRimMode > 3.5) discard;
  float straight = max(alphaPair(vec2(reach.x, 0.0)), alphaPair(vec2(0.0, reach.y)));
  float diagonal = max(alphaPair(reach * 0.7), alphaPair(reach * vec2(0.7, -0.7)));
  if (max(straight, diagonal) < uAlphaTest) discard;
  vec3 edge = uRim.rgb;
  if (uRimMode > 2.5) {
    if (uRimAdapt.x * uRim.a < dither) discard;
    edge = mix(edge * 0.1, edge, uRimAdapt.y);
  } else if (uRimMode > 0.5 && uRimMode < 1.5) {
    edge *= 0.1;
  }
  return edge * uRim.a;
}

vec3 bodyColor(vec3 texel) {
  vec3 color = texel * uTint * mix(0.74, 1.0, smoothstep(0.0, 0.32, vUv.y)) * vShade;
  if (uLift > 0.0) color = pow(max(color, 0.0), vec3(1.0 - uLift));
  if (uLitK > 0.0) {
    vec3 n = texture2D(uNormal, vUv).xyz * 2.0 - 1.0;
    if (uMirror < 0.0) n.x = -n.x;
    n = normalize(vec3(n.xy * uRelief, n.z));
    float facing = max(dot(n, normalize(uLightV)), 0.0);
    float grazing = 1.0 - max(n.z, 0.0);
    vec3 lit = vec3(0.42 + 0.95 * facing) + uLightCol * 0.175 * grazing * grazing;
    color *= mix(vec3(1.0), lit, uLitK);
  }
  return color;
}

void main() {
  vec4 texel = texture2D(map, vUv);
  vec2 reach = 1.4 * fwidth(vUv);
  // Kept above 0, so that a fade of 0 leaves no pixel behind.
  float dither = max(0.001, fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))));
  if (uAlpha < dither) discard;

  bool onEdge = texel.a < uAlphaTest;
  vec3 color;
  if (onEdge) color = edgeColor(reach, dither);
  else color = bodyColor(texel.rgb);
  gl_FragColor = vec4(mix(color, uFlashCol, uFlash), 1.0);
  #ifdef SOFT_EDGE
    gl_FragColor.a = smoothstep(uAlphaTest, 1.0, texel.a);
  #endif
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
  if (!onEdge) {
    #include <fog_fragment>
  }
}`;
