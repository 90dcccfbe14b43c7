// Loads GLB files: creatures through the page's cache, one-off files without it. Addresses are root paths of `public/`.
import type { Object3D } from 'three';
import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { assetUrl } from '../../../base/platform/assets';
import { own } from '../../../game/core/own';
import { creatureClipsPlugin } from '../creature-clips';
import { noteToHost } from '../host-modules';
import { type LoadedModel, ModelCache } from './model-cache';

const MIB = 1024 * 1024;
const CACHE_BYTES = { low: 48 * MIB, medium: 96 * MIB, high: 256 * MIB };
const PACKS_WAIT_MS = 3000;

const cache = new ModelCache(CACHE_BYTES.high);
const loader = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder).register(creatureClipsPlugin);
const reported = new Set<string>();
let packsWait: Promise<void> | undefined;

/** Shared by all callers of one address. Rejects on failure; the next call tries again. */
export function loadModel(url: string): Promise<LoadedModel> {
  const known = cache.get(url);
  if (known) return known;
  const loading = fetchModel(url).then((model) => {
    cache.settle(url, model.scene);
    return model;
  });
  cache.set(url, loading);
  loading.catch((error) => {
    cache.fail(url, loading);
    noteLoadFailure(url, error);
  });
  return loading;
}

/** Not cached, and null on any failure: for files whose users have a fallback. */
export function loadGlb(url: string): Promise<LoadedModel | null> {
  return fetchModel(url).catch(() => null);
}

export async function loadModelScene(url: string): Promise<Object3D | null> {
  return (await loadGlb(url))?.scene ?? null;
}

export const retainModel = (url: string): void => cache.retain(url);
export const releaseModel = (url: string): void => cache.release(url);
export const removeModel = (url: string): void => cache.remove(url);
export const sweepModelGpu = (all = false): void => cache.sweepGpu(all);

export function setModelCacheTier(tier: string): void {
  cache.setCap(own(CACHE_BYTES, tier) ?? CACHE_BYTES.high);
}

/** Settles when installed asset packs can serve files, or after three seconds. Never rejects. */
export function packsReady(): Promise<void> {
  packsWait ??= new Promise((resolve) => {
    const timer = setTimeout(resolve, PACKS_WAIT_MS);
    const done = (): void => resolve(clearTimeout(timer));
    Promise.resolve(Reflect.get(globalThis, '__packsReady')).then(done, done);
  });
  return packsWait;
}

/** Tells the console and the host, once for each address. */
export function noteLoadFailure(url: string, error: unknown, note = noteToHost): void {
  if (reported.has(url)) return;
  reported.add(url);
  console.warn('[glb] load failed', url, error);
  note('model', `load failed ${url}`);
}

async function fetchModel(url: string): Promise<LoadedModel> {
  await packsReady();
  const address = assetUrl(url);
  const response = await fetch(address);
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  const bytes = await response.arrayBuffer();
  if (!isGlb(bytes)) throw new Error(`${url}: not a GLB file`);
  const { scene, animations } = await loader.parseAsync(
    bytes,
    address.slice(0, address.lastIndexOf('/') + 1),
  );
  return { scene, clips: animations };
}

function isGlb(bytes: ArrayBuffer): boolean {
  return bytes.byteLength >= 20 && new TextDecoder().decode(bytes.slice(0, 4)) === 'glTF';
}
