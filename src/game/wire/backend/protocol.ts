// The frames on the socket, as JSON, and the ways in which a request can fail.
import type { CallName } from './calls';
import type { DocumentRef } from './paths';
import type { Provider } from './providers';
import type { Query, Write } from './requests';

/** Raise it when an old page could no longer talk to this server: it is then told to reload. */
export const WIRE_VERSION = 1;
export const SOCKET_PATH = '/backend';
export const MOST_WRITES = 20;
/** Pings bear this number, and so does an answer to the hello that refuses it. Requests count from 1. */
export const NO_REQUEST = 0;
export const MOST_FORMER_TOKENS = 20;

export { PROVIDERS, type Provider } from './providers';
/** Where a provider's pop-up comes back, and the channel on which that page hands its answer to the game. */
export const SIGN_IN_RETURN = { path: '/backend/signed-in', channel: 'mv-sign-in' } as const;

type ErrorCode =
  'permission-denied' | 'not-found' | 'aborted' | 'invalid' | 'too-many' | 'unauthenticated' | 'unavailable';

export class BackendError extends Error {
  constructor(
    readonly code: ErrorCode,
    /** Names a kind, a field or a limit; never a value. */
    readonly detail = '',
  ) {
    super(detail ? `${code}: ${detail}` : code);
  }
}

/** The limit that refuses a place in the ranked queue while another of the account's devices plays a match. */
export const ONE_RANKED_MATCH = 'one ranked match';

export function errorCodeOf(error: unknown): ErrorCode | undefined {
  return error instanceof BackendError ? error.code : undefined;
}

export interface IceServer {
  urls: string | string[];
  username?: string;
  credential?: string;
}

/** The version that a transaction read; null for a document that was not there. */
export interface Expectation {
  ref: DocumentRef;
  version: string | null;
}

export type ReadResult<Fields> = { fields: Fields; version: string } | null;

export type Request =
  | { type: 'ping' }
  | { type: 'read'; ref: DocumentRef }
  | { type: 'list' | 'count'; query: Query }
  | { type: 'watch'; target: DocumentRef | Query }
  | { type: 'unwatch' }
  | { type: 'commit'; writes: readonly Write[]; expect: readonly Expectation[] }
  | { type: 'call'; name: CallName; request: unknown };

export type ClientFrame =
  | {
      type: 'hello';
      version: number;
      token: string | null;
      /** Tried in this order where the token is unknown. */
      formerTokens?: readonly string[];
    }
  | (Request & { n: number });

export interface Welcome {
  type: 'welcome';
  uid: string;
  /** To be used from now on: that of a new account, or the former one that the server knows. */
  token?: string;
  now: number;
  iceServers: IceServer[];
  /** The providers that the account is linked to, and those that the operator has set up. */
  linked: Provider[];
  offered: Provider[];
}

/** What changed in one document of a watch. */
export interface Patch {
  id: string;
  put: Record<string, unknown>;
  drop?: string[];
}

export interface Delivery {
  type: 'delivery';
  n: number;
  /** The patches hold whole documents, and build on nothing. */
  whole: boolean;
  patches: Patch[];
  /** All ids in order; absent when they are the same as before. */
  order?: string[];
}

export type ServerFrame =
  | Welcome
  | Delivery
  | { type: 'outdated' }
  | { type: 'reply'; n: number; result: unknown }
  | { type: 'error'; n: number; code: ErrorCode; detail: string };
