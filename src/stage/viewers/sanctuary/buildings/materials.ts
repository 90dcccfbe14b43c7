// How facilities are drawn: the painted model, its dark outline, and the golden shell of the chosen one.

import { AdditiveBlending, BackSide, DoubleSide, MeshStandardMaterial, ShaderMaterial } from 'three';
import { setFields } from '../../../../game/core/records';
import { after, patchMaterial, type Shader } from '../../../kit3d/shading/patch';
import type { ViewUniforms } from '../shared';

interface BuildingVariant {
  /** Greyed, as nobody works there. */
  dim: boolean;
  /** Whether cloth and grass move in the wind. */
  sway: boolean;
}

/** Low enough that a shining crystal keeps its colour by day. */
const GLOW = { full: '0.45', dim: '0.15' };

const materials = new WeakMap<ViewUniforms, Map<string, MeshStandardMaterial>>();
const inks = new WeakMap<ViewUniforms, ShaderMaterial>();
const selections = new WeakMap<ViewUniforms, ShaderMaterial>();

/** Domes and what stands on them sweep to and fro, so that the player always sees their front. */
const TURN = /* glsl */ `
float turnAngle = aSway > 1.5 ? 0.4 * sin(0.3 * uTime) : 0.0;
mat2 turnAbout = mat2(cos(turnAngle), sin(turnAngle), -sin(turnAngle), cos(turnAngle));`;
const WIND = /* glsl */ `
if (aSway < 1.5) {
  float windPhase = 0.031 * modelMatrix[3].x + 3.0 * position.y;
  transformed.x += aSway * 0.03 * sin(2.2 * uTime + windPhase);
  transformed.z += aSway * 0.02 * sin(1.7 * uTime + 1.3 * windPhase);
}`;
const TURN_NORMAL = `${TURN}\nobjectNormal.xz = turnAbout * objectNormal.xz;`;
const TURN_PLACE = /* glsl */ `
// From far a village of its true size would be a few specks.
transformed *= 1.0 + 0.9 * uOverview;
transformed.xz = turnAbout * transformed.xz;
vUp = normalize(mat3(modelMatrix) * normal).y;
vGlow = aGlow;`;
const SKY_TINT =
  'diffuseColor.rgb *= mix(vec3(0.9, 0.94, 1.07), vec3(1.07, 1.0, 0.9), clamp(0.5 * vUp + 0.5, 0.0, 1.0));';
/** What glows, a warm edge, and light from all of the sky: enough at night to know each building by. */
const emission = (strength: string) => /* glsl */ `
totalEmissiveRadiance += diffuseColor.rgb * vGlow * uGlowK * ${strength} * (0.85 + 0.15 * sin(1.6 * uTime));
vec3 towardCamera = isOrthographic ? vec3(0.0, 0.0, 1.0) : normalize(vViewPosition);
float rim = pow(1.0 - clamp(dot(normal, towardCamera), 0.0, 1.0), 2.6);
totalEmissiveRadiance += diffuseColor.rgb * vec3(1.0, 0.82, 0.6) * rim * 0.2;
vec3 skylight = mix(vec3(0.16, 0.15, 0.13), vec3(0.2, 0.22, 0.32) * (0.75 + 0.25 * vUp), uNight);
totalEmissiveRadiance += diffuseColor.rgb * skylight;`;
/** Near by only: from far a grey village would look faded. */
const GREYED = /* glsl */ `
float grey = dot(gl_FragColor.rgb, vec3(0.3, 0.59, 0.11));
gl_FragColor.rgb = mix(mix(gl_FragColor.rgb, vec3(grey), 0.45) * 0.78, gl_FragColor.rgb, uOverview);`;

/** Shared by all facilities of the same variant, for the life of the page. */
export function buildingMaterial(uniforms: ViewUniforms, variant: BuildingVariant): MeshStandardMaterial {
  const variants = materials.get(uniforms) ?? new Map<string, MeshStandardMaterial>();
  materials.set(uniforms, variants);
  const key = `${variant.dim ? 'd' : ''}${variant.sway ? 's' : ''}`;
  const material = variants.get(key) ?? makeBuildingMaterial(uniforms, variant, key);
  variants.set(key, material);
  return material;
}

function makeBuildingMaterial(
  { uTime, uGlowK, uNight, uOverview }: ViewUniforms,
  { dim, sway }: BuildingVariant,
  key: string,
): MeshStandardMaterial {
  const material = new MeshStandardMaterial({ vertexColors: true, roughness: 0.82, side: DoubleSide });
  patchMaterial(material, `facility|${key}`, (shader: Shader) => {
    setFields(shader.uniforms, { uTime, uGlowK, uNight, uOverview });
    const shared = 'uniform float uTime, uOverview;\nvarying float vUp;\nvarying float vGlow;\n';
    let vertex = after(shader.vertexShader, 'begin_vertex', TURN_PLACE + (sway ? WIND : ''));
    vertex = after(vertex, 'beginnormal_vertex', TURN_NORMAL);
    shader.vertexShader = `${shared}attribute float aGlow;\nattribute float aSway;\n${vertex}`;
    let fragment = after(shader.fragmentShader, 'color_fragment', SKY_TINT);
    fragment = after(fragment, 'emissivemap_fragment', emission(dim ? GLOW.dim : GLOW.full));
    if (dim) fragment = after(fragment, 'opaque_fragment', GREYED);
    shader.fragmentShader = `${shared}uniform float uGlowK;\nuniform float uNight;\n${fragment}`;
  });
  return material;
}

/** Draws the back faces of a geometry blown up along its normals. It turns with the domes. */
function shellMaterial({ uTime }: ViewUniforms, reach: string, color: string): ShaderMaterial {
  return new ShaderMaterial({
    side: BackSide,
    uniforms: { uTime },
    vertexShader: /* glsl */ `
uniform float uTime;
attribute float aSway;
void main() {
  ${TURN}
  vec3 place = position + normal * (${reach});
  place.xz = turnAbout * place.xz;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(place, 1.0);
}`,
    fragmentShader: /* glsl */ `
uniform float uTime;
void main() {
  gl_FragColor = vec4(${color}, 1.0);
}`,
  });
}

export function inkMaterial(uniforms: ViewUniforms): ShaderMaterial {
  const ink = inks.get(uniforms) ?? shellMaterial(uniforms, '0.024', 'vec3(0.16, 0.1, 0.06)');
  inks.set(uniforms, ink);
  return ink;
}

/** Breathes and pulses. */
export function selectionMaterial(uniforms: ViewUniforms): ShaderMaterial {
  const known = selections.get(uniforms);
  if (known) return known;
  const made = shellMaterial(
    uniforms,
    '0.085 + 0.02 * sin(4.0 * uTime)',
    'vec3(1.0, 0.8, 0.3) * (0.65 + 0.35 * sin(4.0 * uTime))',
  );
  setFields(made, { transparent: true, blending: AdditiveBlending, depthWrite: false });
  selections.set(uniforms, made);
  return made;
}
