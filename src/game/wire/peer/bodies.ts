// The snapshot bodies that both ends have. Guests say which was the last to reach them, and the host tells the next
// one as changes to it. So a lost packet costs no more than itself.
import { finiteOr } from '../../core/numbers';
import { type ByteReader, type Bytes, ByteWriter } from './bytes';
import { applyPatch, makePatch } from './patches';

/** A second of them. Whoever has heard of none for so long gets the next one whole. */
const MOST_KEPT = 32;
const NOTHING = new Uint8Array();

const writer = new ByteWriter();

/** Bodies by their numbers, which count up from 1. */
class KeptBodies {
  last = 0;
  private readonly byNumber = new Map<number, Uint8Array>();

  keep(number: number, body: Uint8Array): void {
    this.last = number;
    this.byNumber.set(number, body);
    for (const old of this.byNumber.keys()) if (this.byNumber.size > MOST_KEPT) this.byNumber.delete(old);
  }

  get(number: number): Uint8Array | undefined {
    return this.byNumber.get(number);
  }
}

export class SentBodies {
  /** The numbers go on through a restart, so that no guest takes one match for another. */
  private readonly kept = new KeptBodies();
  current: Bytes = NOTHING;
  /** To the current body, by the number of the one that they change. */
  private readonly changes = new Map<number, Bytes>();

  /** Adding the current one again changes nothing. */
  add(body: Bytes): void {
    if (body === this.current) return;
    this.current = body;
    this.changes.clear();
    this.kept.keep(this.kept.last + 1, body);
  }

  /** For a guest that has heard that one: both numbers and the patch. Equal for all who have heard the same. */
  changesSince(heard: number): Bytes {
    const earlier = this.kept.get(heard);
    const from = earlier ? heard : 0;
    const known = this.changes.get(from);
    if (known) return known;
    writer.restart();
    writer.u32(this.kept.last);
    writer.u32(from);
    const changes = writer.finish(makePatch(earlier ?? NOTHING, this.current));
    this.changes.set(from, changes);
    return changes;
  }
}

/** A guest's batch of inputs ends in it. 0 from one that takes only whole snapshots. */
export function heardBodyOf(batch: readonly unknown[]): number {
  return finiteOr(batch.at(-1), 0);
}

export class HeardBodies {
  private readonly kept = new KeptBodies();

  /** What to tell the host. 0 until it has sent changes. */
  get last(): number {
    return this.kept.last;
  }

  /** Throws for changes to a body that isn't here. */
  take(changes: ByteReader): Uint8Array {
    const [number, from] = [changes.u32(), changes.u32()];
    const earlier = from === 0 ? NOTHING : this.kept.get(from);
    if (!earlier) throw new RangeError('the earlier snapshot is missing');
    const body = applyPatch(earlier, changes);
    this.kept.keep(number, body);
    return body;
  }
}
