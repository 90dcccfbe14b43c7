// The one material family of procedural props: wind, pulsing glow, and ducking for each instance.

import { BackSide, DoubleSide, type IUniform, MeshStandardMaterial, ShaderMaterial } from 'three';
import { setFields } from '../../../game/core/records';
import { after } from '../shading/patch';
import { addDucking } from './ducking';

interface ProcMaterialOptions {
  /** In seconds. */
  uTime: IUniform<number>;
  fade?: boolean;
  sway?: boolean;
  /** A strength, or a uniform that follows the hour: the same one for all materials of a clock. */
  glow?: number | IUniform<number>;
  /** Round shapes get dark edges, as if drawn. */
  drawn?: boolean;
  /** Blades and petals take the same light on both sides. */
  thin?: boolean;
}

const VARYINGS = 'uniform float uTime;\nvarying float vGlow;\nvarying float vPhase;';
const ORIGIN = /* glsl */ `
#ifdef USE_INSTANCING
  vec3 origin = instanceMatrix[3].xyz;
#else
  vec3 origin = modelMatrix[3].xyz;
#endif
vPhase = origin.x * 0.0173 + origin.z * 0.0231;
vGlow = aGlow;`;
const SWAY = /* glsl */ `
float windPhase = origin.x * 0.031 + origin.z * 0.043 + position.x * 2.1 + position.z * 1.7;
float gust = sin(1.1 * uTime + windPhase) + 0.45 * sin(2.3 * uTime + 1.7 * windPhase + 3.0 * position.y);
transformed += aSway * vec3(0.028 * gust, -0.004 * abs(gust), 0.02 * sin(0.9 * uTime + 1.3 * windPhase + 1.7));`;
const GLOW =
  'totalEmissiveRadiance += diffuseColor.rgb * vGlow * uGlowK * (0.82 + 0.18 * sin(1.3 * uTime + 6.0 * vPhase));';
const THIN = 'normal *= faceDirection;';
const DRAWN = /* glsl */ `
float facing = abs(isOrthographic ? normal.z : dot(normal, normalize(vViewPosition)));
diffuseColor.rgb *= mix(vec3(0.34, 0.3, 0.42), vec3(1.0), smoothstep(0.08, 0.46, facing));`;

/** The reach, in world units, grows with the root of the prop's scale: the buildings' own width on a tree, finer on a pebble. */
const INK = { reach: '0.198', colour: 'vec3(0.16, 0.1, 0.06)' };
const inks = new WeakMap<IUniform<number>, Map<boolean, ShaderMaterial>>();
const materials = new WeakMap<IUniform<number>, Map<string, MeshStandardMaterial>>();

/** The same options and clock give the same material. */
export function procPropMaterial(options: ProcMaterialOptions): MeshStandardMaterial {
  const { uTime, fade = false, sway = true, glow = 1.6, drawn = false, thin = false } = options;
  const ofClock = materials.get(uTime) ?? new Map<string, MeshStandardMaterial>();
  materials.set(uTime, ofClock);
  const key = `${fade}|${sway}|${typeof glow === 'number' ? glow : 'shared'}|${drawn}|${thin}`;
  const material = ofClock.get(key) ?? makeMaterial({ uTime, fade, sway, glow, drawn, thin });
  ofClock.set(key, material);
  return material;
}

/** The dark outline of instanced props, drawn from their `inkShell`. Wider on large ones, but less than they are larger. */
export function propInkMaterial(uTime: IUniform<number>, sway: boolean): ShaderMaterial {
  const ofClock = inks.get(uTime) ?? new Map<boolean, ShaderMaterial>();
  inks.set(uTime, ofClock);
  const known = ofClock.get(sway);
  if (known) return known;
  const made = new ShaderMaterial({
    side: BackSide,
    uniforms: { uTime },
    vertexShader: /* glsl */ `
uniform float uTime;
attribute float aSway;
void main() {
  vec3 origin = instanceMatrix[3].xyz;
  vec3 transformed = position;
  ${sway ? SWAY : ''}
  transformed += normal * ${INK.reach} * inversesqrt(length(instanceMatrix[0].xyz));
  gl_Position = projectionMatrix * modelViewMatrix * instanceMatrix * vec4(transformed, 1.0);
}`,
    fragmentShader: `void main() { gl_FragColor = vec4(${INK.colour}, 1.0); }`,
  });
  ofClock.set(sway, made);
  return made;
}

function makeMaterial({
  uTime,
  fade,
  sway,
  glow,
  drawn,
  thin,
}: Required<ProcMaterialOptions>): MeshStandardMaterial {
  const material = new MeshStandardMaterial({ vertexColors: true, roughness: 0.85, side: DoubleSide });
  const key = Object.entries({ f: fade, s: sway, d: drawn, t: thin }).map(([letter, isOn]) =>
    isOn ? letter : '',
  );
  material.customProgramCacheKey = () => `proc|${key.join('')}`;
  material.onBeforeCompile = (shader) => {
    setFields(shader.uniforms, { uTime, uGlowK: typeof glow === 'number' ? { value: glow } : glow });
    const vertex = after(shader.vertexShader, 'begin_vertex', ORIGIN + (sway ? SWAY : ''));
    shader.vertexShader = `attribute float aGlow;\nattribute float aSway;\n${VARYINGS}\n${vertex}`;
    let fragment = after(shader.fragmentShader, 'emissivemap_fragment', GLOW);
    if (thin) fragment = after(fragment, 'normal_fragment_maps', THIN);
    if (drawn) fragment = after(fragment, 'normal_fragment_maps', DRAWN);
    shader.fragmentShader = `uniform float uGlowK;\n${VARYINGS}\n${fragment}`;
    if (fade) addDucking(shader);
  };
  return material;
}
