// Documents on top of either database. Nothing here asks who may: that is for the rules.
import { randomBytes } from 'node:crypto';
import { forSamePayer, workFor } from '../guard/payers';
import type { Driver, Sql } from './driver';
import { FILING } from './filing';
import { type Place, pathAt, pathOf, placeOf, type Stored, type StoredKind, type StoredRef } from './kinds';
import { Measures } from './measures';
import {
  IS_ALIVE,
  orderOf,
  type Search,
  topicsOfRow,
  WHEREABOUTS,
  type Whereabouts,
  whereOf,
} from './search';

export interface Row {
  id: string;
  version: string;
  /** The fields as JSON. */
  body: string;
}

/** All that a later write must know of the row that it replaces. */
type KnownRow = Row & Whereabouts & { expires_at: number | null };

const COLUMNS = [
  'kind',
  'version',
  'owner',
  'other',
  'written_at',
  'expires_at',
  'label_a',
  'number_a',
  'label_b',
  'number_b',
  'body',
] as const;
const PUT = `INSERT INTO documents (collection, id, ${COLUMNS.join()}) VALUES (?, ?, ${COLUMNS.map(() => '?').join()})
  ON CONFLICT (collection, id) DO UPDATE SET ${COLUMNS.map((name) => `${name} = excluded.${name}`).join()}`;
const AT_PLACE = 'collection = ? AND id = ?';
const ROW = `SELECT ${WHEREABOUTS}, version, expires_at, body FROM documents WHERE ${AT_PLACE} LIMIT 1`;
const LIMIT = 'LIMIT CAST(? AS INTEGER)';

/** A version is never used twice, not even after a delete, by another process or after a restart. */
const versionPrefix = randomBytes(9).toString('base64url');
let versionCount = 0;

/** The documents as they are at one moment of the clock. What has expired by then is not there. */
export class Reader {
  constructor(
    protected readonly sql: Sql,
    readonly now: number,
    private readonly measures?: Measures,
  ) {}

  async row(ref: StoredRef): Promise<Row | undefined> {
    const row = await this.stored(placeOf(ref));
    return row && (row.expires_at === null || row.expires_at > this.now) ? row : undefined;
  }

  async read<Of extends StoredKind>(ref: StoredRef<Of>): Promise<Stored[Of] | null> {
    const row = await this.row(ref);
    return row ? JSON.parse(row.body) : null;
  }

  async has(ref: StoredRef): Promise<boolean> {
    return (await this.row(ref)) !== undefined;
  }

  rows(search: Search, limit: number): Promise<(Row & Place)[]> {
    const { where, values } = whereOf(search, this.now);
    const statement = `SELECT collection, id, version, body FROM documents WHERE ${where}`;
    return this.sql(`${statement} ORDER BY ${orderOf(search)} ${LIMIT}`, [...values, limit]);
  }

  async find<Of extends StoredKind>(
    search: Search<Of>,
    limit: number,
  ): Promise<(Place & { fields: Stored[Of] })[]> {
    const rows = await this.rows(search, limit);
    return rows.map(({ collection, id, body }) => ({ collection, id, fields: JSON.parse(body) }));
  }

  async count(search: Search): Promise<number> {
    const { where, values } = whereOf(search, this.now);
    const statement = `SELECT count(*) AS found FROM documents WHERE ${where} LIMIT 1`;
    return Number((await this.sql<{ found: number | string }>(statement, values))[0].found);
  }

  /** For a page, which may ask about a list of the whole game. */
  countList(search: Search): Promise<number> {
    const { index } = search;
    return index && this.measures ? this.measures.count({ ...search, index }) : this.count(search);
  }

  /** Also what has expired and waits to be swept. */
  protected async stored({ collection, id }: Place): Promise<KnownRow | undefined> {
    // A step knows what it has written itself.
    return (await this.sql<KnownRow>(ROW, [collection, id], 'untouched'))[0];
  }

  /** No index serves this: it is for the operator. */
  lastWritten(collection: string, limit: number): Promise<Row[]> {
    const statement = `SELECT id, version, body FROM documents WHERE collection = ? AND ${IS_ALIVE}`;
    return this.sql(`${statement} ORDER BY written_at DESC ${LIMIT}`, [collection, this.now, limit]);
  }
}

/**
 * One transaction: all that it writes is stored, or nothing. What it has read it keeps: over a network every answer
 * that must be waited for costs more than the work itself.
 */
export class Step extends Reader {
  private readonly known = new Map<string, Promise<KnownRow | undefined>>();

  constructor(
    sql: Sql,
    now: number,
    private readonly topics: Set<string>,
    private readonly writer: string | null,
  ) {
    super(sql, now);
  }

  /** Asks for all at once, so that reading them later waits for nothing. */
  async load(refs: readonly StoredRef[]): Promise<void> {
    await Promise.all(refs.map((ref) => this.stored(placeOf(ref))));
  }

  protected override stored(place: Place): Promise<KnownRow | undefined> {
    const path = pathAt(place);
    const row = this.known.get(path) ?? super.stored(place);
    this.known.set(path, row);
    return row;
  }

  /** Tells its size in bytes. */
  async put<Of extends StoredKind>(ref: StoredRef<Of>, fields: Stored[Of]): Promise<number> {
    const { kind, ids } = ref;
    const { accounts, lifeMs, showsExpiry, index } = FILING[kind];
    const place = placeOf(ref);
    const written = { ids, fields, writer: this.writer, now: this.now };
    const [owner = null, other = null] = accounts?.(written) ?? [];
    const { a: [label_a, number_a] = [null, null], b: [label_b, number_b] = [null, null] } =
      index?.(written) ?? {};
    const expires_at = lifeMs ? this.now + lifeMs : null;
    const body = JSON.stringify(showsExpiry ? { ...fields, expireAt: expires_at } : fields);
    const version = versionPrefix + (++versionCount).toString(36);
    const indexed = { label_a, number_a, label_b, number_b };
    const row = { ...place, kind, version, owner, other, written_at: this.now, expires_at, ...indexed, body };

    // It may be leaving the results that it was in.
    const before = index && this.stored(place);
    await this.sql(PUT, [place.collection, place.id, ...COLUMNS.map((column) => row[column])]);
    this.known.set(pathAt(place), Promise.resolve(row));
    this.tell(row, await before);
    return Buffer.byteLength(body);
  }

  delete(ref: StoredRef): Promise<void> {
    return this.deleteAt(placeOf(ref));
  }

  async deleteAt(place: Place): Promise<void> {
    const before = this.stored(place);
    await this.sql(`DELETE FROM documents WHERE ${AT_PLACE}`, [place.collection, place.id]);
    this.known.set(pathAt(place), Promise.resolve(undefined));
    this.tell(await before);
  }

  /** Leaves the account only its `most` last written documents of a kind. */
  async trim(kind: StoredKind, owner: string, most: number): Promise<void> {
    const count = await this.count({ kind, owner });
    if (count <= most) return;
    const oldestFirst = `owner = ? AND kind = ? AND ${IS_ALIVE} ORDER BY written_at ${LIMIT}`;
    for (const row of await this.announce(oldestFirst, [owner, kind, this.now, count - most]))
      await this.deleteAt(row);
  }

  /** All that the account owns, and all that names it, but for the `spared` kinds. Tells how many it found. */
  async deleteAllOf(uid: string, spared: readonly StoredKind[]): Promise<number> {
    let found = 0;
    for (const column of ['owner', 'other']) {
      const where = `${column} = ? AND kind NOT IN (${spared.map(() => '?').join()})`;
      found += (await this.announce(where, [uid, ...spared])).length;
      await this.sql(`DELETE FROM documents WHERE ${where}`, [uid, ...spared]);
    }
    this.known.clear();
    return found;
  }

  /** Tells how many it found. One that another process renews meanwhile stays. */
  async deleteExpired(limit: number): Promise<number> {
    const rows = await this.announce(`expires_at <= ? ${LIMIT}`, [this.now, limit]);
    for (const { collection, id } of rows) {
      await this.sql(`DELETE FROM documents WHERE ${AT_PLACE} AND expires_at <= ?`, [
        collection,
        id,
        this.now,
      ]);
    }
    return rows.length;
  }

  /** Notes the topics of the rows that are about to change. */
  private async announce(where: string, values: (string | number)[]): Promise<Whereabouts[]> {
    const rows = await this.sql<Whereabouts>(`SELECT ${WHEREABOUTS} FROM documents WHERE ${where}`, values);
    this.tell(...rows);
    return rows;
  }

  private tell(...rows: (Whereabouts | undefined)[]): void {
    for (const row of rows) for (const topic of row ? topicsOfRow(row) : []) this.topics.add(topic);
  }
}

export class Store {
  private readonly measures: Measures;

  constructor(
    readonly driver: Driver,
    readonly now: () => number,
  ) {
    this.measures = new Measures(driver.sql, now);
  }

  reader(): Reader {
    return new Reader(this.driver.sql, this.now(), this.measures);
  }

  /** `locks` are the documents that nobody else may change meanwhile. The writer's account is always one. */
  step<Result>(
    writer: string | null,
    locks: readonly StoredRef[],
    work: (step: Step) => Promise<Result>,
  ): Promise<Result> {
    const paths = locks.map(pathOf);
    if (writer) paths.push(pathOf({ kind: 'account', ids: [writer] }));
    // Many share one transaction of the database, whoever has begun it.
    const ownWork = forSamePayer(work);
    return workFor(undefined, () =>
      this.driver.transaction(paths, (sql, topics) => ownWork(new Step(sql, this.now(), topics, writer))),
    );
  }
}
