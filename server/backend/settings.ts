// The backend's settings, from the environment. None is needed; a bad one is answered with one plain sentence.
import { accessSync, constants, existsSync } from 'node:fs';
import { join, resolve } from 'node:path';
import type { Provider } from '../../src/game/wire/backend/protocol';
import { ROOT } from '../paths';
import { USUAL_PLAYERS_PER_ADDRESS } from './limits';

export interface ProviderSettings {
  issuer: string;
  /** The first is the browser's; the others are those of phone shells. Without one the provider is not offered. */
  clientIds: string[];
}

export interface BackendSettings {
  /** Null keeps everything in memory. */
  dataFolder: string | null;
  databaseUrl: string;
  iceUrls: string[];
  turnSecret: string;
  providers: Record<Provider, ProviderSettings>;
  /** How many proxies of the operator's stand in front of the server. */
  trustedProxies: number;
  /** What the limits of an address are made for. */
  playersPerAddress: number;
}

export type Environment = Record<string, string | undefined>;

const SETTINGS_FILE = join(ROOT, '.env');

const ICE_URL = /^(stuns?|turns?):[\w.:[\]-]+(\?transport=(udp|tcp))?$/;
const ISSUER = /^(https:\/\/[\w.-]+|http:\/\/(localhost|127\.0\.0\.1))(:\d+)?(\/[\w./-]*)?$/;

/** The service and the operator's commands have the same settings by it. Whatever is set already holds. */
export function readSettingsFile(): void {
  if (!existsSync(SETTINGS_FILE)) return;
  // Node says of a file that this user may not read that there is none.
  accessSync(SETTINGS_FILE, constants.R_OK);
  process.loadEnvFile(SETTINGS_FILE);
}

export function readBackendSettings(environment: Environment): BackendSettings {
  const { DATA_DIR, DATABASE_URL = '', ICE_URLS, TURN_SECRET = '', TRUST_PROXY } = environment;
  const playersPerAddress = environment.PLAYERS_PER_ADDRESS || String(USUAL_PLAYERS_PER_ADDRESS);
  const iceUrls = listOf(ICE_URLS);
  demand(
    !DATABASE_URL || (/^postgres(ql)?:\/\//.test(DATABASE_URL) && URL.canParse(DATABASE_URL)),
    'DATABASE_URL must look like postgres://user:password@host/database.',
  );
  demand(
    iceUrls.every((url) => ICE_URL.test(url)),
    'ICE_URLS must be addresses like turn:example.org:3478, with commas between them.',
  );
  demand(
    iceUrls.some(isTurnUrl) === Boolean(TURN_SECRET),
    'A TURN server needs both a turn: address in ICE_URLS and its TURN_SECRET.',
  );
  demand(
    /^\d?$/.test(TRUST_PROXY ?? ''),
    'TRUST_PROXY must be the number of proxies in front of the server, such as 1.',
  );
  demand(/^[1-9]\d{0,4}$/.test(playersPerAddress), 'PLAYERS_PER_ADDRESS must be a whole number up to 99999.');
  return {
    dataFolder: DATA_DIR ? resolve(DATA_DIR) : join(ROOT, 'data'),
    databaseUrl: DATABASE_URL,
    iceUrls,
    turnSecret: TURN_SECRET,
    providers: {
      apple: readProvider(environment, 'APPLE', 'https://appleid.apple.com'),
      google: readProvider(environment, 'GOOGLE', 'https://accounts.google.com'),
    },
    trustedProxies: Number(TRUST_PROXY || 0),
    playersPerAddress: Number(playersPerAddress),
  };
}

/** For tests and tools: a backend that leaves nothing behind. */
export function throwawaySettings(environment: Environment = {}): BackendSettings {
  return { ...readBackendSettings(environment), ...(!environment.DATA_DIR && { dataFolder: null }) };
}

export function isTurnUrl(url: string): boolean {
  return url.startsWith('turn');
}

export function demand(holds: boolean, sentence: string): void {
  if (!holds) throw new Error(sentence);
}

function readProvider(environment: Environment, name: string, usualIssuer: string): ProviderSettings {
  const issuer = environment[`${name}_ISSUER`] || usualIssuer;
  const clientIds = listOf(environment[`${name}_CLIENT_IDS`]);
  demand(ISSUER.test(issuer), `${name}_ISSUER must be an https address.`);
  demand(
    clientIds.every((id) => /^\S+$/.test(id)),
    `${name}_CLIENT_IDS must be client ids with commas between them.`,
  );
  return { issuer, clientIds };
}

function listOf(setting = ''): string[] {
  return setting
    .split(',')
    .map((entry) => entry.trim())
    .filter(Boolean);
}
