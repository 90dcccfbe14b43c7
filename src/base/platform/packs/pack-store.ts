// An object database as a store of keys and values. The app page and its frames share that of the packs.
import { isRecord } from '../../../game/core/records';

export interface PackStore {
  get(key: string): Promise<unknown>;
  put(key: string, value: unknown): Promise<unknown>;
  del(key: string): Promise<unknown>;
  keys(): Promise<unknown[]>;
}

/** Keys that begin like this are never packs. */
export const NOT_A_PACK = '__';
export const INDEX_KEY = '__index';
export const PART_PREFIX = '__part:';
export const META_PREFIX = '__meta:';

const OBJECT_STORE = 'kv';
const LOST_CONNECTION: unknown[] = ['InvalidStateError', 'UnknownError'];

/** "strict" waits for the disk itself, and outlasts a phone whose battery falls out. */
export function idbStore(databaseName: string, durability: IDBTransactionDurability = 'default'): PackStore {
  let connection: Promise<IDBDatabase> | undefined;
  const forget = () => {
    connection = undefined;
  };

  async function run<Result>(
    mode: IDBTransactionMode,
    ask: (store: IDBObjectStore) => IDBRequest<Result>,
    mayRetry = true,
  ): Promise<Result> {
    try {
      connection ??= open(databaseName, forget);
      return await transact((await connection).transaction(OBJECT_STORE, mode, { durability }), ask);
    } catch (error) {
      if (!mayRetry || !isRecord(error) || !LOST_CONNECTION.includes(error.name)) throw error;
      forget();
      return run(mode, ask, false);
    }
  }

  return {
    get: (key) => run('readonly', (store) => store.get(key)),
    put: (key, value) => run('readwrite', (store) => store.put(value, key)),
    del: (key) => run('readwrite', (store) => store.delete(key)),
    keys: () => run('readonly', (store) => store.getAllKeys()),
  };
}

function open(name: string, onGone: () => void): Promise<IDBDatabase> {
  const request = indexedDB.open(name, 1);
  return new Promise((resolve, reject) => {
    request.onupgradeneeded = () => request.result.createObjectStore(OBJECT_STORE);
    request.onerror = () => {
      onGone();
      reject(request.error);
    };
    request.onsuccess = () => {
      const database = request.result;
      database.onclose = onGone;
      database.onversionchange = () => {
        database.close();
        onGone();
      };
      resolve(database);
    };
  });
}

function transact<Result>(
  transaction: IDBTransaction,
  ask: (store: IDBObjectStore) => IDBRequest<Result>,
): Promise<Result> {
  return new Promise((resolve, reject) => {
    const request = ask(transaction.objectStore(OBJECT_STORE));
    // At once, or a page that ends in this moment takes it along.
    transaction.commit?.();
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error);
  });
}
