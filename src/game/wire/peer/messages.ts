// The control messages of a match, each with its check. A message that fails its check is not heard.
import * as v from 'valibot';
import { MAP_IDS } from '../../arenas/ids';
import { clamp, finiteOr } from '../../core/numbers';
import { faultOfName, LONGEST_SHOWN_NAME } from '../../core/player-names';
import { isRecord } from '../../core/records';
import { EVOLVE_LVL, MAXLVL, SPECIES_IDS } from '../../rules/creatures';
import { MAX_STAGE } from '../../rules/growth';
import type { MatchPlayer, SlotCosmetics } from '../match-request';
import type { MatchSetup, NetSnapshot } from '../remote-view';
import { type Capabilities, capsOf } from './capabilities';

export type PickedFighter = Pick<MatchPlayer, 'sp' | 'lvl' | 'stage' | 'prism' | 'dispStage'>;

export const EMOTE_MAX = 16;
export const MOST_SEATS = 16;

const MOST = { watchers: 8, seriesHats: 8, delaySeconds: 60 };
const ARENA_SIDE = { least: 200, most: 4000, usual: 1200 };
const COSMETIC_ID = /^[\w-]{1,32}$/;
const SEAT_KEY = /^\d{1,2}$/;
const MATCH_ID = /^\w{1,32}$/;

const number = v.pipe(v.number(), v.finite());
const between = (least: number, most: number) => v.pipe(number, v.minValue(least), v.maxValue(most));
const whole = (least: number, most: number) => v.pipe(between(least, most), v.integer());
/** Any value will do, and none: `tidy` makes a sound one of it. */
const tidied = <Value>(tidy: (given: unknown) => Value) =>
  v.pipe(v.optional(v.unknown(), null), v.transform(tidy));
const clamped = (least: number, most: number) =>
  tidied((given) => Math.floor(clamp(finiteOr(given, least), least, most)));

const fitNames = new Set<string>();

const mark = tidied(Boolean);
const version = v.optional(v.unknown());
const caps = tidied<Capabilities>((given) => capsOf({ caps: given }));
const name = tidied((given) => (typeof given === 'string' ? shortName(given) : ''));
const seat = whole(0, MOST_SEATS - 1);
const emote = whole(0, EMOTE_MAX - 1);
const accountId = v.pipe(v.string(), v.maxLength(128));
const watcher = v.object({ u: accountId, n: name });
const side = between(ARENA_SIDE.least, ARENA_SIDE.most);
/** What an arena makes of a favoured fighter's stat. An endless one would leave it without a sound number. */
const statFactor = between(0.1, 10);
/** Only its outline: `checkedSnapshot` does the rest. */
const snap = v.custom<NetSnapshot>(isRecord);

const creature = { sp: v.picklist(SPECIES_IDS), lvl: clamped(1, MAXLVL), stage: clamped(0, MAX_STAGE) };

/** No stronger than play could have made it. */
const pickedFighter = v.pipe(
  v.object({ ...creature, prism: mark }),
  v.transform(({ sp, lvl, stage: asked, prism }): PickedFighter => {
    const stage = Math.min(asked, EVOLVE_LVL.filter((needed) => lvl >= needed).length - 1);
    return { sp, lvl, stage, dispStage: stage, prism: Number(prism) };
  }),
);

/** For a fighter that a guest names elsewhere than in its pick. Null for an unknown species. */
export function soundPick(given: unknown): PickedFighter | null {
  const read = v.safeParse(pickedFighter, given);
  return read.success ? read.output : null;
}

const player = v.object({
  ...creature,
  prism: mark,
  isBot: mark,
  name,
  dispStage: v.optional(whole(0, MAX_STAGE)),
  team: v.optional(seat),
});

const matchFields = {
  v: version,
  caps,
  seed: number,
  players: v.pipe(v.array(player), v.minLength(1), v.maxLength(MOST_SEATS)),
  teamMode: mark,
  duos: mark,
  shards: mark,
  mapId: v.nullish(v.picklist(MAP_IDS), null),
  mapMods: v.nullish(
    v.object({
      name: v.optional(v.string()),
      bonusType: v.string(),
      atk: statFactor,
      def: statFactor,
      spd: statFactor,
    }),
    null,
  ),
  arena: v.optional(v.object({ W: side, H: side, ringR: v.optional(number) }), {
    W: ARENA_SIDE.usual,
    H: ARENA_SIDE.usual,
  }),
  /** Without its timing a viewer would warn of the storm at the wrong moment. */
  ring: v.optional(v.object({ target: number, shrinkStart: number, shrinkDur: number })),
  ak: v.optional(v.pipe(v.string(), v.regex(/^[\w:-]{1,48}$/))),
  santa: v.fallback(seat, -1),
  /** Map edges, bush pads and crate attacks are off; map features are on; nobody may watch. */
  me0: mark,
  bp0: mark,
  ca0: mark,
  mf: mark,
  nw: mark,
  /** What every device calls this match. Hosts of earlier versions name none. */
  id: v.fallback(v.optional(v.pipe(v.string(), v.regex(MATCH_ID))), undefined),
  restart: mark,
};

const message = <Kind extends string, Fields extends v.ObjectEntries>(kind: Kind, fields: Fields) =>
  v.object({ kind: v.literal(kind), ...fields });

const TO_HOST = v.variant('kind', [
  // Without a fighter, so that a peer of another version can still be told so.
  message('pick', {
    v: version,
    caps,
    cos: tidied(soundCosmetics),
    c: v.fallback(v.nullable(pickedFighter), null),
  }),
  message('rejoin', { v: version, caps, cos: tidied(soundCosmetics), uid: accountId }),
  message('spec_hello', { caps }),
  message('emote', { e: emote }),
  message('cheer', {}),
  message('spec_leave', {}),
  message('bye', {}),
]);

const TO_GUEST = v.variant('kind', [
  message('start', { ...matchFields, mySlot: v.optional(seat) }),
  message('rejoin_start', { ...matchFields, mySlot: seat, snap }),
  message('spec_start', {
    ...matchFields,
    snap,
    dl: clamped(0, MOST.delaySeconds),
    gx: mark,
    cs: tidied(cosmeticsBySeat),
    seats: tidied(seatList),
  }),
  message('roster', {
    caps,
    host: v.nullable(v.object(creature)),
    guests: v.pipe(v.array(v.object(creature)), v.maxLength(MOST_SEATS)),
  }),
  message('countdown', { at: number }),
  message('version', { v: version }),
  message('emote', { e: emote, s: seat }),
  message('cheer', watcher.entries),
  message('watchers', { w: tidied(watcherList) }),
  message('bye', {}),
]);

export type HeardByHost = v.InferOutput<typeof TO_HOST>;
export type HeardByGuest = v.InferOutput<typeof TO_GUEST>;

/** What every kind of start tells of the match. */
export interface StartFields extends MatchSetup {
  v: number;
  caps: Capabilities;
  arena: { W: number; H: number; ringR: number };
  nw?: 1;
  id?: string;
  restart?: boolean | 1;
}

interface SpectatorExtras {
  snap: NetSnapshot;
  /** The delay in seconds; the match is one of a series; cosmetics and account ids by seat. */
  dl?: number;
  gx?: 1;
  cs?: Record<string, SlotCosmetics>;
  seats?: readonly (string | null)[];
}

export type GuestMessage = v.InferInput<typeof TO_HOST>;
export type HostMessage =
  | Exclude<v.InferInput<typeof TO_GUEST>, { seed: number }>
  | (StartFields & { kind: 'start'; mySlot?: number })
  | (StartFields & { kind: 'rejoin_start'; mySlot: number; snap: NetSnapshot })
  | (StartFields & SpectatorExtras & { kind: 'spec_start' });

export type HeardStart = Extract<HeardByGuest, { seed: number }>;
export type Roster = Pick<Extract<HeardByGuest, { kind: 'roster' }>, 'host' | 'guests'>;
/** Account id and name. */
export type Watcher = v.InferOutput<typeof watcher>;

export function readGuestMessage(given: unknown): HeardByHost | null {
  return outputOf(TO_HOST, given);
}

export function readHostMessage(given: unknown): HeardByGuest | null {
  return outputOf(TO_GUEST, given);
}

export function isEmote(index: number): boolean {
  return v.is(emote, index);
}

/** A name from another device, as this one may show it: none in place of one that is not fit for everybody. */
export function shortName(text: string): string {
  const name = [...text.slice(0, 2 * LONGEST_SHOWN_NAME)].slice(0, LONGEST_SHOWN_NAME).join('');
  // Every picture of a match brings the same names again.
  if (fitNames.has(name)) return name;
  if (faultOfName(name)) return '';
  if (fitNames.size >= MOST_SEATS) fitNames.clear();
  fitNames.add(name);
  return name;
}

/** Null when nothing valid is left. */
export function soundCosmetics(given: unknown): SlotCosmetics | null {
  if (!isRecord(given)) return null;
  const isId = (id: unknown) => typeof id === 'string' && COSMETIC_ID.test(id);
  const worn = ['h', 'a', 't', 'k'].map((key) => [key, given[key]]).filter(([, id]) => isId(id));
  const hats = Object.entries(isRecord(given.hs) ? given.hs : {}).filter((entry) => entry.every(isId));
  if (hats.length > 0) worn.push(['hs', Object.fromEntries(hats.slice(0, MOST.seriesHats))]);
  return worn.length > 0 ? Object.fromEntries(worn) : null;
}

export function watcherList(given: unknown): Watcher[] {
  const entries = Array.isArray(given) ? given : [];
  return entries.flatMap((entry) => outputOf(watcher, entry) ?? []).slice(0, MOST.watchers);
}

export function seatList(given: unknown): (string | null)[] {
  return (Array.isArray(given) ? given : []).slice(0, MOST_SEATS).map((uid) => outputOf(accountId, uid));
}

function cosmeticsBySeat(given: unknown): Record<string, SlotCosmetics> {
  const seats = Object.entries(isRecord(given) ? given : {}).slice(0, MOST_SEATS);
  const worn = seats.filter(([key]) => SEAT_KEY.test(key)).map(([key, cos]) => [key, soundCosmetics(cos)]);
  return Object.fromEntries(worn.filter(([, cos]) => cos));
}

function outputOf<Output>(schema: v.GenericSchema<unknown, Output>, given: unknown): Output | null {
  const result = v.safeParse(schema, given, { abortEarly: true });
  return result.success ? result.output : null;
}
