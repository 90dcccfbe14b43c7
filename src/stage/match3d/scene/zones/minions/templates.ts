// Loaded minion models, shared by everything on the page that shows them, and freed with their last user.
// Nothing waits for a load: a layer draws its fallback and asks again in the next frame.
import { Box3, Matrix4, type Object3D, Vector3 } from 'three';
import { own } from '../../../../../game/core/own';
import type { SpeciesId } from '../../../../../game/rules/creatures';
import { noteToHost } from '../../../../kit3d/host-modules';
import type { LoadedModel } from '../../../../kit3d/models/model-cache';
import { loadGlb } from '../../../../kit3d/models/model-loader';
import { disposeScene, skinnedMeshesIn } from '../../../../kit3d/models/resources';
import type { QualityTier } from '../../../../kit3d/quality/tiers';
import { minions3dOn, posts3dOn } from '../../../../kit3d/switches';
import { MINION_MODEL_BASE, MINION_SPECIES, minionVariant } from './kinds';

export type MinionLoader = (url: string) => Promise<LoadedModel | null | undefined>;

export interface MinionTemplate extends LoadedModel {
  /** Stands the scene on the origin, one unit tall. */
  readonly toUnit: Matrix4;
}

interface Entry {
  loading?: Promise<void>;
  template?: MinionTemplate;
  failedAt: number;
}

const RETRY_MS = 90_000;

const entries = new Map<string, Entry>();
let users = 0;

export function requestMinionTemplate(url: string, load: MinionLoader = loadGlb): MinionTemplate | undefined {
  const entry = entries.get(url) ?? { failedAt: Number.NEGATIVE_INFINITY };
  entries.set(url, entry);
  if (!entry.template && Date.now() - entry.failedAt >= RETRY_MS) entry.loading ??= fill(entry, url, load);
  return entry.template;
}

/** Returns the release, which counts once however often it is called. */
export function retainMinionTemplates(): () => void {
  let held = true;
  users++;
  return () => {
    if (!held) return;
    held = false;
    if (--users > 0) return;
    for (const scene of minionTemplates()) disposeScene(scene);
    entries.clear();
  };
}

/** The scenes of all that have arrived. */
export function minionTemplates(): Object3D[] {
  return [...entries.values()].flatMap(({ template }) => template?.scene ?? []);
}

/** Loads what the supers of these species can summon. Never fails; the outcome goes to the 3D fallback log. */
export async function preloadMinionModels(
  species: readonly SpeciesId[],
  tier: QualityTier,
  load: MinionLoader = loadGlb,
): Promise<void> {
  if (tier === 'low') {
    noteToHost('minions', `models off: ${tier} tier draws the blobs`);
    return;
  }
  const urls = [...new Set(species.flatMap(summonedUrl))];
  if (urls.length === 0) return;
  for (const url of urls) requestMinionTemplate(url, load);
  await Promise.all(urls.map((url) => entries.get(url)?.loading));
  const missing = urls.filter((url) => !entries.get(url)?.template);
  const names = (list: string[]): string => list.map((url) => url.slice(MINION_MODEL_BASE.length)).join(', ');
  if (missing.length === 0) noteToHost('minions', `models ready: ${names(urls)}`);
  else
    noteToHost(
      'minions',
      `blobs kept, no model file: ${names(missing)} (minions pack not installed or file failed)`,
    );
}

function summonedUrl(species: SpeciesId): string | never[] {
  const [kind, key] = own(MINION_SPECIES, species) ?? [];
  if (!kind || !(kind === 'post' ? posts3dOn() : minions3dOn())) return [];
  return minionVariant(kind, key)?.url ?? [];
}

async function fill(entry: Entry, url: string, load: MinionLoader): Promise<void> {
  const template = await Promise.resolve(url)
    .then(load)
    .then((model) => (model ? makeTemplate(model) : undefined))
    .catch(() => undefined); // counts as a missing file, which the preload notes
  entry.loading = undefined;
  if (!template) entry.failedAt = Date.now();
  else if (entries.get(url) === entry) entry.template = template;
  else disposeScene(template.scene);
}

function makeTemplate(model: LoadedModel): MinionTemplate | undefined {
  model.scene.updateMatrixWorld(true);
  const bounds = new Box3().setFromObject(model.scene, true);
  const height = bounds.getSize(new Vector3()).y;
  if (!(height > 0.0001 && Number.isFinite(height))) return undefined;
  // Each copy takes it over. Without it, every new minion would have all its vertices moved by their bones to find it.
  for (const mesh of skinnedMeshesIn(model.scene)) mesh.computeBoundingSphere();
  const foot = bounds.getCenter(new Vector3()).setY(bounds.min.y);
  const toUnit = new Matrix4()
    .makeScale(1 / height, 1 / height, 1 / height)
    .setPosition(foot.divideScalar(-height));
  return { ...model, toUnit };
}
