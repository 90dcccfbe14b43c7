// A snapshot as bytes: a header for one receiver, then a body that is the same for all. Whoever can take them gets
// only the changes to a body that has already arrived, about an eighth of the size.
import { isMapId } from '../../arenas/ids';
import { finiteOr } from '../../core/numbers';
import { isRecord } from '../../core/records';
import type { NetSnapshot } from '../remote-view';
import { HeardBodies, type SentBodies } from './bodies';
import { ByteReader, type Bytes, ByteWriter } from './bytes';
import { type Capabilities, hasCap } from './capabilities';
import { addExtras, extrasOf } from './snapshot-extras';
import {
  type OwnBlock,
  readFighter,
  readOwnBlock,
  readProjectile,
  writeFighter,
  writeOwnBlock,
  writeProjectile,
} from './snapshot-rows';

export interface SnapshotPacket {
  /** The receiver's latest input that the host has applied. */
  ack: number;
  own: OwnBlock | null;
  s: NetSnapshot;
}

/** What an end must know of its guest to speak to it briefly. */
export interface Receiver {
  caps: Capabilities;
  /** The number of the last body that has reached it; 0 for none. */
  heardBody: number;
}

const MAGIC = { whole: 182, changes: 183 };
const MOST_RECORDS = 255;
const FLAG = { over: 1, duos: 2 };

const writer = new ByteWriter();

export function packSnap(snapshot: NetSnapshot, ack = 0, own: OwnBlock | null = null): Bytes {
  return packSnapFor(packSnapShared(snapshot), ack, own);
}

function packSnapFor(shared: Uint8Array, ack: number, own: OwnBlock | null): Bytes {
  return addressed(MAGIC.whole, shared, ack, own);
}

/** The newest body, in the shortest form that this receiver understands. */
export function packNewestFor(
  { caps, heardBody }: Receiver,
  bodies: SentBodies,
  ack: number,
  own: OwnBlock | null,
): Bytes {
  return hasCap(caps, 'snapChanges')
    ? addressed(MAGIC.changes, bodies.changesSince(heardBody), ack, own)
    : packSnapFor(bodies.current, ack, own);
}

/** What does not fit is left out: records beyond 255, and the oldest effects and events. */
export function packSnapShared(snapshot: NetSnapshot): Bytes {
  const { fx, ev, evId } = snapshot;
  const [fighters, shots] = [snapshot.f.slice(0, MOST_RECORDS), snapshot.p.slice(0, MOST_RECORDS)];
  const out = writer.restart();
  out.u32(snapshot.tick);
  out.f32(snapshot.t);
  out.u32(snapshot.seed >>> 0);
  out.u16(snapshot.ring.r);
  out.u16(snapshot.w);
  out.u16(snapshot.h);
  out.u8(snapshot.na);
  out.u8(snapshot.over * FLAG.over + snapshot.duos * FLAG.duos);
  out.i8(snapshot.winner ?? -1);
  out.i8(Number(snapshot.winningTeam));
  out.u8(snapshot.teamsLeft ?? 0);
  out.u8(fighters.length);
  out.u8(shots.length);
  out.word(snapshot.mapId ?? '');
  writeNewest(out, fx.length, (dropped) => fx.slice(dropped));
  writeNewest(out, ev.length, (dropped) => [(evId + dropped) >>> 0, ...ev.slice(dropped)]);
  for (const fighter of fighters) writeFighter(out, fighter);
  for (const shot of shots) writeProjectile(out, shot);
  const extras = extrasOf(snapshot);
  if (extras) out.text(JSON.stringify(extras));
  return out.finish();
}

/** Null for anything that is not a whole packet, and for changes to a body that `heard` doesn't hold. */
export function unpackSnap(bytes: Uint8Array, heard = new HeardBodies()): SnapshotPacket | null {
  const from = new ByteReader(bytes);
  try {
    const form = from.u8();
    if (form !== MAGIC.whole && form !== MAGIC.changes) return null;
    const header = { ack: from.u32(), own: from.u8() === 1 ? readOwnBlock(from) : null };
    return { ...header, s: readBody(form === MAGIC.whole ? from : new ByteReader(heard.take(from))) };
  } catch {
    return null;
  }
}

/** A snapshot that came as JSON is held to the same limits, by sending it through the bytes. */
export function checkedSnapshot(given: NetSnapshot): NetSnapshot | null {
  try {
    return unpackSnap(packSnap(given))?.s ?? null;
  } catch {
    return null;
  }
}

/** Null for what is no JSON. */
export function dec(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

function addressed(form: number, body: Uint8Array, ack: number, own: OwnBlock | null): Bytes {
  const out = writer.restart();
  out.u8(form);
  out.u32(ack);
  out.u8(own ? 1 : 0);
  if (own) writeOwnBlock(out, own);
  return out.finish(body);
}

function writeNewest(out: ByteWriter, count: number, listWithout: (dropped: number) => unknown[]): void {
  let kept = count;
  while (!out.text(JSON.stringify(listWithout(count - kept)))) kept = Math.floor(kept / 2);
}

function readBody(from: ByteReader): NetSnapshot {
  const [tick, t, seed] = [from.u32(), finiteOr(from.f32(), 0), from.u32()];
  const [r, w, h, na, flags] = [from.u16(), from.u16(), from.u16(), from.u8(), from.u8()];
  const [winner, winningTeam, teamsLeft] = [from.i8(), from.i8(), from.u8()];
  const [fighterCount, shotCount, mapId] = [from.u8(), from.u8(), from.word()];
  // The rows of both lists are checked by whoever draws them.
  const fx = JSON.parse(from.text()).filter(isRecord);
  const [evId, ...ev] = JSON.parse(from.text());
  const snapshot: NetSnapshot = {
    tick,
    t,
    seed,
    ring: { r },
    w,
    h,
    na,
    winner,
    winningTeam,
    fx,
    ev,
    evId: finiteOr(evId, 0),
    over: flags & FLAG.over ? 1 : 0,
    duos: flags & FLAG.duos ? 1 : 0,
    mapId: isMapId(mapId) ? mapId : null,
    f: Array.from({ length: fighterCount }, () => readFighter(from)),
    p: Array.from({ length: shotCount }, () => readProjectile(from)),
  };
  if (snapshot.duos) snapshot.teamsLeft = teamsLeft;
  if (from.left > 0) addExtras(snapshot, dec(from.orElse(from.text, '')));
  return snapshot;
}
