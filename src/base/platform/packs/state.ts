// One pack manager's record: what it was given to work with, and what it holds.
import { report } from '../../../game/core/report';
import type { NativeBackgroundAssets } from '../native-bridge';
import type { FileTable } from './container';
import type { NetPolicy } from './net-policy';
import type { PackStore } from './pack-store';

export interface PackEntry {
  /** Only ever compared. */
  version: unknown;
  bytes: number;
  sha256: string;
  file: string;
  /** Creature packs have the kind "creature", a species, an epoch such as "cr2" and maybe a texture size. */
  kind?: string;
  sp?: string;
  epoch?: string;
  tex?: string;
  /** What an auxiliary pack holds, such as "props". */
  set?: string;
}

export type PackEntries = Record<string, PackEntry>;

export interface PackIndex {
  schema: 1;
  packs: PackEntries;
}

export interface StoredPack {
  version: unknown;
  bytes: number;
  blob: Blob;
  bundled?: boolean;
}

interface InstalledPack extends StoredPack {
  table: FileTable;
  /** Path key -> the object address made for it. */
  urls: Map<string, string>;
}

export interface PackSettings {
  base: string;
  bundledBase: string;
  store: PackStore | undefined;
  fetch(address: string, options?: RequestInit): Promise<Response>;
  flagOn(): boolean;
  creatureFlag(): boolean;
  tex(): 'phone' | 'tablet';
  now(): number;
  /** The longest a download may go without data. */
  idleMs: number;
  retryDelayMs: number;
  hashTimeoutMs: number;
  net?: Pick<NetPolicy, 'gate' | 'defer'>;
  bgAssets?: NativeBackgroundAssets;
  fileSrc?(address: string): string;
}

export interface PackState extends PackSettings {
  /** In the order of installation. */
  installed: Map<string, InstalledPack>;
  /** Path key -> the pack that serves it. */
  lookup: Map<string, InstalledPack>;
  loaded?: { index: PackIndex; from: 'server' | 'store' | 'bundle'; triedAt: number };
  bundled: PackEntries;
  bundledLoad?: Promise<void>;
  bundledSeeding?: Promise<string[]>;
  downloads: Map<string, Promise<string>>;
}

export class PackError extends Error {
  constructor(
    message: string,
    readonly code?: 'net-deferred' | 'stalled' | 'network' | 'server',
    readonly reason?: string,
  ) {
    super(message);
  }
}

export function isEnabled(state: PackState): boolean {
  return Boolean(state.base && state.store) && state.flagOn();
}

export function wasDeferred(error: unknown): boolean {
  return error instanceof PackError && error.code === 'net-deferred';
}

export function addressIn(base: string, file: string): string {
  return base.endsWith('/') ? base + file : `${base}/${file}`;
}

/** For steps whose failure must not stop the work: reports it and gives `undefined`. */
export function orReport<Result>(
  tag: string,
  work: Promise<Result> | undefined,
): Promise<Result | undefined> {
  return Promise.resolve(work).catch((error) => void report(tag, error));
}
