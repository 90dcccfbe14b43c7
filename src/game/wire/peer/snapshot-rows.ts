// The fixed records of a snapshot packet: a fighter, a shot, and the receiver's own fighter in full precision.
import { clamp } from '../../core/numbers';
import { isSpeciesId } from '../../rules/creatures';
import type { Bit, FighterKinematics, ProjectileRow } from '../../sim';
import { KINEMATIC_KEYS } from '../../sim/types/prediction';
import type { ShownFighter } from '../remote-view';
import type { ByteReader, ByteWriter } from './bytes';
import { shortName } from './messages';

/** Its element comes from the fighter's record. */
export type OwnBlock = Omit<FighterKinematics, 'type'>;

/** Other versions read exactly these, in this order: one more needs a packet of a new form, as `snapChanges` has. */
const OWN_NUMBERS = [
  ...KINEMATIC_KEYS,
  'atkT',
  'atkWindup',
  'atkActive',
  'atkRecovery',
  'pocketT',
] as const satisfies { length: 29 };
const STATUS_BIT = { prismatic: 14, overdrive: 15 } as const;
/**
 * One bit each, and none is left, here or in `FLAGS`. What else guests are to see of a fighter goes by its slot into
 * `snapshot-extras.ts`, where other versions leave out what they don't know.
 */
// biome-ignore format: a table
const STATUSES = [
  'b', 'p', 'f', 's', 'w', 'iv', 'dr', 'ns', 'ph', 'fl', 'sk', 'bl', 'dz', 'rv',
] as const satisfies { length: typeof STATUS_BIT.prismatic };
const FLAGS = ['alive', 'hf', 'bot', 'hd', 'el', 'rvs', 'sr', 'sa'] as const satisfies { length: 8 };
const SCALE = { place: 8, aim: 256, tenths: 10, hundredths: 100 };
/** Far beyond any place, speed or timer of a match. */
const GREATEST_OWN_NUMBER = 100_000;
const LAST_ATTACK_PHASE = 2;

const { round } = Math;

export function writeFighter(out: ByteWriter, row: ShownFighter): void {
  out.u8(row.idx);
  out.word(row.sp);
  out.word(row.type);
  out.u16(row.r);
  out.i16(round(row.x * SCALE.place));
  out.i16(round(row.y * SCALE.place));
  out.i16(row.vx);
  out.i16(row.vy);
  out.i16(round(row.aim * SCALE.aim));
  out.i16(round(row.ammo * SCALE.tenths));
  out.i32(row.hp);
  out.i32(row.max);
  out.i32(row.pw);
  out.i32(row.shield);
  out.i16(round((row.buff ?? 1) * SCALE.hundredths));
  out.i16(row.sc);
  out.i16(row.smax);
  out.i16(round(row.scd * SCALE.tenths));
  out.u16(
    maskOf(row.st, STATUSES) |
      ((row.pz ?? 0) << STATUS_BIT.prismatic) |
      ((row.pzo ?? 0) << STATUS_BIT.overdrive),
  );
  out.u8(maskOf(row, FLAGS));
  out.u8(row.pl);
  out.i8(row.bi);
  out.u8(Number(row.tm));
  out.u8(row.lv);
  out.i16(round(row.rt * SCALE.tenths));
  out.u8(row.stage);
  out.u8(row.sh);
  out.word(row.name);
  out.u16(2 * round(row.dcd * SCALE.tenths) + row.dsh);
  out.u8(round(row.swu * SCALE.tenths));
}

/** Throws for a species that this game does not know: its id would end up in addresses. */
export function readFighter(from: ByteReader): ShownFighter {
  const [idx, sp] = [from.u8(), from.word()];
  if (!isSpeciesId(sp)) throw new RangeError('unknown species');
  const body = {
    idx,
    sp,
    type: from.word(),
    r: from.u16(),
    x: from.i16() / SCALE.place,
    y: from.i16() / SCALE.place,
    vx: from.i16(),
    vy: from.i16(),
    aim: from.i16() / SCALE.aim,
    ammo: from.i16() / SCALE.tenths,
    hp: from.i32(),
    max: from.i32(),
    pw: from.i32(),
    shield: from.i32(),
    buff: from.i16() / SCALE.hundredths,
    sc: from.i16(),
    smax: from.i16(),
    scd: from.i16() / SCALE.tenths,
  };
  const [statuses, flags] = [from.u16(), from.u8()];
  const standing = {
    pl: from.u8(),
    bi: from.i8(),
    tm: from.u8(),
    lv: from.u8(),
    rt: from.i16() / SCALE.tenths,
    stage: from.u8(),
    sh: from.orElse(from.u8, 0),
    name: shortName(from.orElse(from.word, '')),
  };
  const dash = from.orElse(from.u16, 0);
  return {
    ...body,
    ...standing,
    ...bitsOf(flags, FLAGS),
    st: bitsOf(statuses, STATUSES),
    dcd: (dash >> 1) / SCALE.tenths,
    dsh: bitAt(dash, 0),
    swu: from.orElse(from.u8, 0) / SCALE.tenths,
    ...(bitAt(statuses, STATUS_BIT.prismatic) ? { pz: 1, pzo: bitAt(statuses, STATUS_BIT.overdrive) } : {}),
  };
}

export function writeProjectile(out: ByteWriter, row: ProjectileRow): void {
  out.u32(row.id);
  out.i16(row.x);
  out.i16(row.y);
  out.i16(row.vx);
  out.i16(row.vy);
  out.word(row.type);
  out.u16(row.r);
  out.word(row.shape);
  out.i8(row.o);
  out.u8(row.w);
}

export function readProjectile(from: ByteReader): ProjectileRow {
  return {
    id: from.u32(),
    x: from.i16(),
    y: from.i16(),
    vx: from.i16(),
    vy: from.i16(),
    type: from.word(),
    r: from.u16(),
    shape: from.word(),
    o: from.i8(),
    w: bitAt(from.u8(), 0),
  };
}

export function writeOwnBlock(out: ByteWriter, own: OwnBlock): void {
  for (const key of OWN_NUMBERS) out.f32(own[key]);
  out.u8(Number(own.alive));
  out.u8(own.atkShape + 1);
  out.u8(own.atkPhase);
}

/** The guest's simulation runs on these numbers, so none may be endless or no number at all. */
export function readOwnBlock(from: ByteReader): OwnBlock {
  const numbers = recordOf(OWN_NUMBERS, () =>
    clamp(from.f32() || 0, -GREATEST_OWN_NUMBER, GREATEST_OWN_NUMBER),
  );
  return {
    ...numbers,
    alive: from.u8() === 1,
    atkShape: from.u8() - 1,
    atkPhase: Math.min(from.u8(), LAST_ATTACK_PHASE),
  };
}

function maskOf<Key extends string>(bits: Record<Key, Bit>, keys: readonly Key[]): number {
  let mask = 0;
  for (let place = 0; place < keys.length; place++) if (bits[keys[place]]) mask |= 1 << place;
  return mask;
}

function bitsOf<Key extends string>(mask: number, keys: readonly Key[]): Record<Key, Bit> {
  return recordOf(keys, (place) => bitAt(mask, place));
}

function bitAt(mask: number, place: number): Bit {
  return (mask >> place) & 1 ? 1 : 0;
}

function recordOf<Key extends string, Value>(
  keys: readonly Key[],
  valueAt: (place: number) => Value,
): Record<Key, Value> {
  const record: Partial<Record<Key, Value>> = {};
  for (let place = 0; place < keys.length; place++) record[keys[place]] = valueAt(place);
  return record as Record<Key, Value>;
}
