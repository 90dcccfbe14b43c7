// Parsed models by address, within a byte budget. Users clone a model and hold a reference while the clone lives.
import type { AnimationClip, Object3D } from 'three';
import { attempt } from '../../../game/core/report';
import {
  disposeScene,
  pinResource,
  type Resource,
  sceneBytes,
  sceneResources,
  unpinResource,
} from './resources';

export interface LoadedModel {
  readonly scene: Object3D;
  readonly clips: readonly AnimationClip[];
}

interface Entry {
  readonly promise: Promise<LoadedModel>;
  bytes: number;
  lastUse: number;
  refs: number;
  done: boolean;
  resources: Resource[];
  /** Retained since the last sweep. */
  used: boolean;
  pinned: boolean;
}

/** A released model stays at least this long. */
const GRACE_MS = 20_000;

export class ModelCache {
  private readonly entries = new Map<string, Entry>();

  constructor(
    private cap: number,
    private readonly graceMs = GRACE_MS,
    private readonly now: () => number = () => Date.now(),
    private readonly disposer: (model: LoadedModel) => void = (model) => disposeScene(model.scene),
  ) {}

  get(url: string): Promise<LoadedModel> | undefined {
    return this.touch(url)?.promise;
  }

  set(url: string, promise: Promise<LoadedModel>): void {
    this.entries.set(url, {
      promise,
      bytes: 0,
      lastUse: this.now(),
      refs: 0,
      done: false,
      resources: [],
      used: false,
      pinned: false,
    });
  }

  fail(url: string, promise: Promise<LoadedModel>): void {
    if (this.entries.get(url)?.promise === promise) this.entries.delete(url);
  }

  settle(url: string, scene: Object3D): void {
    const entry = this.touch(url);
    if (!entry) return;
    entry.bytes = sceneBytes(scene);
    entry.resources = sceneResources(scene);
    entry.done = true;
    pin(entry, entry.pinned);
    this.trim();
  }

  retain(url: string): void {
    const entry = this.touch(url);
    if (!entry) return;
    entry.refs++;
    entry.used = true;
    pin(entry, true);
  }

  release(url: string): void {
    const entry = this.entries.get(url);
    if (entry) entry.refs = Math.max(0, entry.refs - 1);
    this.trim();
  }

  setCap(bytes: number): void {
    this.cap = bytes;
    this.trim();
  }

  total(): number {
    return [...this.entries.values()].reduce((sum, entry) => sum + entry.bytes, 0);
  }

  has(url: string): boolean {
    return this.entries.has(url);
  }

  keys(): string[] {
    return [...this.entries.keys()];
  }

  remove(url: string): void {
    const entry = this.entries.get(url);
    if (!entry) return;
    this.entries.delete(url);
    pin(entry, false);
    // A load that fails is reported by the loader and leaves nothing to free.
    entry.promise.then(
      (model) => attempt('models.dispose', () => this.disposer(model)),
      () => {},
    );
  }

  /** Unpins the models that nobody used since the last sweep, or all of them. */
  sweepGpu(all = false): void {
    for (const entry of this.entries.values()) {
      if (all || (!entry.used && entry.refs === 0)) pin(entry, false);
      entry.used = entry.refs > 0 && !all;
    }
  }

  isPinned(url: string): boolean {
    return this.entries.get(url)?.pinned ?? false;
  }

  /** Evicts the oldest unused models until the budget holds; models in use or in their grace time may keep it exceeded. */
  trim(): void {
    if (this.total() <= this.cap) return;
    const now = this.now();
    const unused = [...this.entries].filter(
      ([, entry]) => entry.done && entry.refs === 0 && now - entry.lastUse >= this.graceMs,
    );
    for (const [url] of unused.sort(([, a], [, b]) => a.lastUse - b.lastUse)) {
      if (this.total() > this.cap) this.remove(url);
    }
  }

  private touch(url: string): Entry | undefined {
    const entry = this.entries.get(url);
    if (entry) entry.lastUse = this.now();
    return entry;
  }
}

function pin(entry: Entry, on: boolean): void {
  entry.pinned = on;
  for (const resource of entry.resources) (on ? pinResource : unpinResource)(resource);
}
