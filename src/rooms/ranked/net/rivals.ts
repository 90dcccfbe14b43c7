// Who searches as well, as far as this page has heard, and whom of them to ask first.
import { type Backend, type Fields, type Found, query } from '../../../base/backend';
import { times } from '../../../game/core/numbers';
import { report } from '../../../game/core/report';
import { QUERIES } from '../../../game/wire/backend/queries';
import { bandOf, RANKED_BAND, RANKED_QUEUE_MS } from '../../../game/wire/backend/sizes';
import { isPassing } from './place';

type Entry = Fields<'rankedQueue'>;

const REACH_GROWS_EVERY_MS = 5000;
/** In bands. */
const WATCHED_REACH = 1;

export class Rivals {
  /** The newest of each band that is watched, and of the whole queue. */
  private readonly newest = new Map<number | undefined, readonly Found<'rankedQueue'>[]>();
  /** Whoever has been among them. A flood of others may have pushed them out again at once. */
  private readonly seen = new Map<string, Entry>();
  /** How often the server has refused each. Those who are never to be had must not be in the way of the others. */
  private readonly refusals = new Map<string, number>();
  private reachLooked = WATCHED_REACH;

  constructor(private readonly rp: number) {}

  /**
   * In the whole queue the newest crowd out the others. Among its neighbours a player still finds somebody. Returns its
   * end.
   */
  watch(backend: Backend): () => void {
    this.reachLooked = WATCHED_REACH;
    const ownBand = bandOf(this.rp);
    const bands = new Set([undefined, ownBand, ownBand + 1, Math.max(0, ownBand - 1)]);
    const ends = [...bands].map((band) =>
      backend.watchList(query('rankedQueue', { band }), ({ rows }) => {
        this.newest.set(band, rows);
        this.note(rows);
      }),
    );
    return () => {
      for (const end of ends) end();
    };
  }

  /** The likeliest first. The longer the player has waited, the farther away they may be. */
  async likeliest(backend: Backend, waitedMs: number): Promise<string[]> {
    const reach = Math.min(RANKED_BAND.farthest, WATCHED_REACH + Math.floor(waitedMs / REACH_GROWS_EVERY_MS));
    this.note(await this.lookFarther(backend, reach));
    for (const [uid, entry] of this.seen) if (!isSearching(entry, backend)) this.seen.delete(uid);
    const timesRefused = ({ uid }: Entry) => this.refusals.get(uid) ?? 0;
    const farness = ({ rp }: Entry) => Math.abs(rp - this.rp);
    return [...this.seen.values()]
      .filter((other) => Math.abs(bandOf(other.rp) - bandOf(this.rp)) <= reach)
      .sort((one, other) => timesRefused(one) - timesRefused(other) || farness(one) - farness(other))
      .map(({ uid }) => uid);
  }

  /** How many search at the moment, to be shown. */
  count(backend: Backend): { others: number; isCapped: boolean } {
    const shown = [...this.newest.values()].flat().filter(({ fields }) => isSearching(fields, backend));
    const isCapped = (this.newest.get(undefined)?.length ?? 0) >= QUERIES.rankedQueue.most;
    return { others: new Set(shown.map(({ id }) => id)).size, isCapped };
  }

  /** Who plays by now, or has left. */
  forget(uid: string): void {
    this.seen.delete(uid);
  }

  noteRefusal(uid: string): void {
    this.refusals.set(uid, (this.refusals.get(uid) ?? 0) + 1);
  }

  private note(rows: readonly Found<'rankedQueue'>[]): void {
    for (const { fields } of rows) this.seen.set(fields.uid, fields);
  }

  /** One look at each band is enough: of two who are within each other's reach, the later finds the earlier. */
  private async lookFarther(backend: Backend, reach: number): Promise<Found<'rankedQueue'>[]> {
    const ownBand = bandOf(this.rp);
    const distances = times(reach - this.reachLooked, (index) => this.reachLooked + 1 + index);
    const bands = distances.flatMap((distance) => [ownBand + distance, ownBand - distance]);
    const lists = bands
      .filter((band) => band >= 0)
      .map((band) => backend.list(query('rankedQueue', { band })));
    try {
      const found = (await Promise.all(lists)).flat();
      this.reachLooked = reach;
      return found;
    } catch (error) {
      if (!isPassing(error)) report('ranked.queue.look', error);
      return [];
    }
  }
}

function isSearching({ uid, status, queuedAt }: Entry, backend: Backend): boolean {
  const isFresh = queuedAt > backend.serverNow() - RANKED_QUEUE_MS;
  return uid !== backend.uid && status === 'searching' && isFresh;
}
