// Loads the catalogue's models, once for the page, and makes the materials to draw them with.
import type { Color, MeshStandardMaterial, Object3D } from 'three';
import { loadModelScene } from '../../models/model-loader';
import { meshesIn } from '../../models/resources';
import { after, type Shader } from '../../shading/patch';
import { addDucking } from '../ducking';
import type { PropRecord } from './catalog-table';
import { propRecord } from './fitting';
import { flattenMesh, type LoadedProp } from './flatten';

interface PropMaterialOptions {
  /** In place of the record's. */
  glow?: number;
  /** A grey level. */
  tone?: number;
  tint?: Color;
  /** Reads the instanced attribute `aFade`. */
  fade?: boolean;
}

type SceneLoader = (url: string) => Promise<Object3D | null>;

const GLOW = /* glsl */ `
float brightest = max(diffuseColor.r, max(diffuseColor.g, diffuseColor.b));
float saturation = (brightest - min(diffuseColor.r, min(diffuseColor.g, diffuseColor.b))) / max(brightest, 1e-5);
totalEmissiveRadiance += diffuseColor.rgb * uGlow * smoothstep(0.62, 0.92, brightest) * smoothstep(0.2, 0.55, saturation);`;

const loads = new Map<string, Promise<LoadedProp | undefined>>();

export function propModelPath(key: string): string {
  return `/models/props3/${key}.glb`;
}

/** Nothing on any failure, and the next request tries again. */
export function loadProp3(key: string, load: SceneLoader = loadModelScene): Promise<LoadedProp | undefined> {
  if (!propRecord(key)) return Promise.resolve(undefined);
  const loading = loads.get(key) ?? firstMeshOf(key, load);
  loads.set(key, loading);
  return loading;
}

/** A new material, which the caller owns. With a glow, only bright and saturated colours shine. */
export function propMaterial(
  prop: LoadedProp,
  record: Pick<PropRecord, 'glow'>,
  { glow = record.glow, tone = 1, tint, fade = false }: PropMaterialOptions = {},
): MeshStandardMaterial {
  const material = prop.mat.clone();
  material.color.setScalar(tone);
  if (tint) material.color.multiply(tint);
  material.customProgramCacheKey = () => `prop|${fade ? 'f' : ''}${glow > 0 ? 'g' : ''}`;
  material.onBeforeCompile = (shader) => {
    if (fade) addDucking(shader);
    if (glow > 0) addGlow(shader, glow);
  };
  return material;
}

async function firstMeshOf(key: string, load: SceneLoader): Promise<LoadedProp | undefined> {
  const prop = await Promise.resolve(propModelPath(key))
    .then(load)
    .then((scene) => (scene ? meshesIn(scene).slice(0, 1).map(flattenMesh).at(0) : undefined))
    .catch(() => undefined);
  if (!prop) loads.delete(key);
  return prop;
}

function addGlow(shader: Shader, glow: number): void {
  shader.uniforms.uGlow = { value: glow };
  shader.fragmentShader = `uniform float uGlow;\n${after(shader.fragmentShader, 'emissivemap_fragment', GLOW)}`;
}
