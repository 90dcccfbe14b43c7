// The game's door to its backend. No backend is configured in this build: `connectBackend` says so, and
// everything that would use one (error records, usage counts, season dates) then does nothing.

export type DocumentFields = Record<string, unknown>;

export interface Backend {
  /** The fields of a document such as "config/season"; null when it does not exist. */
  read(path: string): Promise<DocumentFields | null>;
  add(collection: string, fields: DocumentFields): Promise<void>;
  merge(path: string, fields: DocumentFields): Promise<void>;
  /** Field values that the backend works out itself. */
  serverTime(): unknown;
  increment(amount: number): unknown;
}

export function backendIsConfigured(): boolean {
  return false;
}

/** Null while no backend is configured. */
export async function connectBackend(): Promise<Backend | null> {
  return null;
}
