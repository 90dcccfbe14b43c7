// What a snapshot holds beside its fixed records: the ground, and whatever a rule adds. It travels as JSON.
import * as v from 'valibot';
import { isRecord, setFields } from '../../core/records';
import type { DuelSnapshot } from '../../sim';
import type { NetSnapshot, ShownFighter } from '../remote-view';

const RULE_MEMBERS = ['ak', 'hs', 'timed', 'bw', 'mut', 'la', 'mf', 'elemZones', 'pace', 'rally'] as const;

const number = v.pipe(v.number(), v.finite());
const numberOrNull = v.nullable(number);
const bySlot = <Entry extends v.GenericSchema>(entry: Entry) => v.optional(v.record(v.string(), entry));
/** Only its outline: whoever draws a rule checks the numbers that it takes. */
const block = <Name extends keyof DuelSnapshot>() =>
  v.optional(v.custom<NonNullable<DuelSnapshot[Name]>>(isRecord));

const EXTRAS = v.object({
  s: v.optional(v.array(v.tuple([number, number, number]))),
  c: v.optional(v.array(number)),
  w: v.optional(v.array(numberOrNull)),
  x: v.optional(
    v.object({
      ak: v.optional(v.string()),
      hs: block<'hs'>(),
      timed: block<'timed'>(),
      bw: v.optional(v.array(v.tuple([number, number]))),
      mut: block<'mut'>(),
      la: block<'la'>(),
      mf: block<'mf'>(),
      elemZones: v.optional(v.array(v.string())),
      pace: block<'pace'>(),
      rally: v.optional(v.nullable(v.tuple([number, number, number]))),
      /** The heist's fields of a fighter. */
      pf: bySlot(v.tuple([numberOrNull, numberOrNull, numberOrNull, numberOrNull])),
      /** By shot: how far it reaches, where that is beyond its radius. */
      hr: bySlot(number),
      /** Each fighter's score, once the match is over. */
      fs: bySlot(v.tuple([number, number, number, number, number])),
    }),
    {},
  ),
});

/** Null when there is nothing to tell. */
export function extrasOf(snapshot: NetSnapshot): object | null {
  const { shards, crates, walls, f: fighters, p: shots, over } = snapshot;
  const rules: Record<string, unknown> = {};
  const addByKey = (name: string, entries: [number, unknown][]) => {
    if (entries.length > 0) rules[name] = Object.fromEntries(entries);
  };
  for (const name of RULE_MEMBERS) {
    if (snapshot[name] !== undefined) rules[name] = snapshot[name];
  }
  addByKey('pf', fighters.flatMap(heistEntryOf));
  addByKey(
    'hr',
    shots.filter(({ hitR }) => hitR).map(({ id, hitR }) => [id, hitR]),
  );
  if (over) addByKey('fs', fighters.map(scoreEntryOf));
  if (Object.keys(rules).length > 0) return { s: shards, c: crates, w: walls, x: rules };
  return shards || crates || walls ? { s: shards ?? [], c: crates ?? [], w: walls ?? [] } : null;
}

/** Extras of another form are left out; the rest of the snapshot still counts. */
export function addExtras(snapshot: NetSnapshot, given: unknown): void {
  const { success, output } = v.safeParse(EXTRAS, given, { abortEarly: true });
  if (!success) return;
  const { pf, hr, fs, ...rules } = output.x;
  setFields(snapshot, rules);
  if (output.s) snapshot.shards = output.s;
  if (output.c) snapshot.crates = output.c;
  if (output.w) snapshot.walls = output.w;
  for (const shot of snapshot.p) {
    if (hr?.[shot.id]) shot.hitR = hr[shot.id];
  }
  for (const fighter of snapshot.f) {
    const [cy, pc, bo, rm] = pf?.[fighter.idx] ?? [];
    const [ko, dd, dtk, mh, mnhp] = fs?.[fighter.idx] ?? [];
    if (pf || fs) assignNumbers(fighter, { cy, pc, bo, rm, ko, dd, dtk, mh, mnhp });
  }
}

function heistEntryOf({ idx, cy, pc, bo, rm }: ShownFighter): [number, unknown][] {
  const fields = [cy, pc, bo, rm];
  return fields.some((field) => field !== undefined) ? [[idx, fields.map((field) => field ?? null)]] : [];
}

function scoreEntryOf({ idx, ko, dd, dtk, mh, mnhp }: ShownFighter): [number, unknown] {
  return [idx, [ko, dd, dtk, mh, mnhp].map((figure) => figure ?? 0)];
}

function assignNumbers(fighter: ShownFighter, fields: Record<string, number | null | undefined>): void {
  const given = Object.entries(fields).filter(([, value]) => typeof value === 'number');
  setFields(fighter, Object.fromEntries(given));
}
