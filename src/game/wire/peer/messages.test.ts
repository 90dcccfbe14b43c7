/*
 * Feeds both message readers random messages of each kind they know, and expects every field back
 * unchanged. The small makers at the top build the parts that the guest's and the host's lists
 * share. Their values must stay within the readers' limits, since many fields are quietly clamped
 * or emptied rather than refused, and the comparison would then fail.
 */
import { expect, it } from 'vitest';
import { MAP_IDS } from '../../arenas/ids';
import { pickOne } from '../../core/chance';
import { randomStream } from '../../core/rng';
import { MAXLVL, SPECIES_IDS } from '../../rules/creatures';
import { PROTO_VERSION } from './capabilities';
import { EMOTE_MAX, MOST_SEATS, readGuestMessage, readHostMessage } from './messages';

const chance = randomStream(7);
const below = (limit: number) => Math.floor(chance() * limit);
const coin = () => chance() < 0.5;
/**
 * At most six digits or small letters, which fits both cosmetic and account ids.
 */
const word = () => below(2 ** 30).toString(36);
const several = <Item>(most: number, make: () => Item) => Array.from({ length: 1 + below(most) }, make);

const creature = () => ({ sp: pickOne(chance, SPECIES_IDS), lvl: 1 + below(MAXLVL), stage: below(3) });
/**
 * A name that shortName finds unfit would come back empty, so these must all pass its check.
 */
const name = () => pickOne(chance, ['', 'Ann', 'Zoé 7', '陽翔', "O'Neil", 'Ash Panther']);
const watcher = () => ({ u: word(), n: name() });
const greeting = () => ({ v: PROTO_VERSION, caps: { [word()]: 1 } });
const match = () => ({
  ...greeting(),
  seed: below(2 ** 32),
  players: several(MOST_SEATS, () => ({
    ...creature(),
    name: name(),
    isBot: coin(),
    team: below(MOST_SEATS),
  })),
  mapId: pickOne(chance, MAP_IDS),
  mapMods: { bonusType: 'fire', atk: 1 + chance(), def: 1 + chance(), spd: 1 },
  arena: { W: 200 + below(3000), H: 200 + below(3000), ringR: below(2000) },
  ring: { target: below(300), shrinkStart: chance() * 20, shrinkDur: chance() * 90 },
  teamMode: coin(),
  duos: coin(),
  shards: coin(),
  mf: coin(),
  nw: coin(),
  santa: below(MOST_SEATS),
});

/**
 * The pick asks for stage 0 because the reader lowers a stage that the level has not earned. Its
 * prism is 0 or 1, as the reader answers with a number there, but with a boolean for the players
 * of a match.
 */
const fromGuest = () => [
  {
    kind: 'pick',
    ...greeting(),
    cos: { h: word(), a: word() },
    c: { ...creature(), stage: 0, prism: below(2) },
  },
  { kind: 'rejoin', ...greeting(), cos: { t: word() }, uid: word() },
  { kind: 'spec_hello', caps: greeting().caps },
  { kind: 'emote', e: below(EMOTE_MAX) },
  ...['cheer', 'spec_leave', 'bye'].map((kind) => ({ kind })),
];

const fromHost = () => [
  { kind: 'start', ...match(), mySlot: below(MOST_SEATS) },
  { kind: 'rejoin_start', ...match(), mySlot: below(MOST_SEATS), snap: { t: chance() } },
  {
    kind: 'spec_start',
    ...match(),
    snap: {},
    dl: below(60),
    cs: { 3: { k: word() } },
    seats: several(9, word),
  },
  { kind: 'roster', caps: greeting().caps, host: creature(), guests: several(9, creature) },
  { kind: 'countdown', at: below(2 ** 40) },
  { kind: 'version', v: below(9) },
  { kind: 'emote', e: below(EMOTE_MAX), s: below(MOST_SEATS) },
  { kind: 'cheer', ...watcher() },
  { kind: 'watchers', w: several(8, watcher) },
  { kind: 'bye' },
];

it.each([
  ['guest', fromGuest, readGuestMessage],
  ['host', fromHost, readHostMessage],
])('hears whatever an honest %s says as it was said', (_, makeMessages, read) => {
  // The trip through JSON leaves only what plain text can carry. Fields that the reader fills in
  // itself, such as a missing mark read as false, do not count as differences.
  for (const message of Array.from({ length: 200 }, () => makeMessages()).flat())
    expect(read(JSON.parse(JSON.stringify(message)))).toMatchObject(message);
});

it('refuses a start whose arena would leave a fighter without sound numbers', () => {
  // 1e308 is still finite, so only the upper bound of 10 on a stat factor can stop it.
  const mapMods = { bonusType: 'fire', atk: 1, def: 1e308, spd: 1 };
  expect(readHostMessage({ kind: 'start', ...match(), mapMods })).toBeNull();
});
