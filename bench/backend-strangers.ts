// Whether thirty pairs who search at once meet, though one stranger with forty accounts stands between them: with sixty quick
// rooms in which nobody comes, and in ranked as a rival who goes through ban and draft, lets nobody connect and says that it
// has won. The search is the game's own where it runs without a page.
import { setTimeout as pause } from 'node:timers/promises';
import type { ServerProcess } from '../server/backend/testing/processes';
import { doc, serverTime } from '../src/base/backend';
import type { Client } from '../src/base/backend/client';
import { playerAt } from '../src/base/backend/testing/players';
import { FIGHTER, hostRoom } from '../src/base/backend/testing/samples';
import { type Room, type RoomService, roomService } from '../src/base/net/room-service';
import { Lifetime } from '../src/base/platform/lifetime';
import { type PickRecord, strongestTeam } from '../src/game/meta/ranked/picks';
import { SPECIES_IDS } from '../src/game/rules/creatures';
import { SEATS, seatedAt } from '../src/game/wire/backend/seats';
import { RoomChoice } from '../src/rooms/duel/online/quick/room-choice';
import { closeMatch, followPhases, tellArrival } from '../src/rooms/ranked/net/phases';
import { search } from '../src/rooms/ranked/net/search';
import { ADDRESS } from './backend-abuse-kit';
import { printFigure } from './measure';

const PAIRS = 30;
const ACCOUNTS = 40;
/**
 * Twenty of the accounts host three rooms each, which makes the sixty. Each room's `seenAt` is
 * renewed every five seconds.
 */
const TRAPS = { hosts: 20, roomsOfEach: 3, toldEveryMs: 5000 };
const OPEN = { quickMatch: true };
/** As pages have it in a crowd: when a silent host is left, how long one waits for guests and for late ones, how many are tried. */
const QUICK = { silentMs: 3000, hostsMs: 10_000, startsAfterMs: 5000, mostVain: 4 };
/**
 * The stranger claims its win after five seconds in the fight phase, before the player beside it
 * closes the match at ten. Two players who do meet are done after three. Giving up is checked only
 * between searches, so a match under way at 90 seconds is still played out.
 */
const RANKED = { claimsAfterMs: 5000, apartAfterMs: 10_000, fightsForMs: 3000, givesUpAfterMs: 90_000 };
const SEEKER = { name: 'Ann', rp: 250, creatureIds: [], patienceMs: 5000 };

/** By match: lets the first who has come to the arena begin. */
type Arenas = Map<string, () => void>;

/** By host, for those who let others connect: whether the match has started, in the end. */
type Answering = Map<string, Promise<boolean>>;

const ROSTER = SPECIES_IDS.slice(0, 4).map((sp): PickRecord => ({ uid: sp, sp, lvl: 3, stage: 0 }));

/**
 * Players and stranger choose alike: they ban the first pick they are shown and draft from the
 * same four species. So the two differ only in what they do once the fight begins.
 */
const CHOICES = {
  roster: ROSTER,
  ban: async ([{ sp }]: PickRecord[]) => sp,
  draft: async (banned: string) => strongestTeam(ROSTER, banned),
};

export async function besideStranger([{ origin }]: ServerProcess[]): Promise<Client[]> {
  const comeFrom = (count: number, addressOf: (index: number) => string) =>
    Promise.all(Array.from({ length: count }, (_, index) => playerAt(origin, { address: addressOf(index) })));
  const players = await comeFrom(2 * PAIRS, (index) => `198.51.100.${index + 2}`);
  const pests = await comeFrom(ACCOUNTS, () => ADDRESS);

  const evening = new Lifetime();
  // Awaited, so that all sixty rooms stand before the first player browses.
  await keepTraps(evening, pests.slice(0, TRAPS.hosts));
  const answering: Answering = new Map();
  printMeetings('quick match', await Promise.all(players.map((player) => meetsQuickly(player, answering))));

  const [arenas, winners]: [Arenas, string[]] = [new Map(), []];
  // Not awaited, since these loops run until the evening ends. They start ahead of the players,
  // who then search among them.
  for (const pest of pests) void trapRivals(evening, pest);
  printMeetings('ranked', await Promise.all(players.map((player) => meetsInRanked(player, arenas, winners))));
  // Only players add to `winners`, from what they saw when their match closed. A claim of the
  // stranger therefore counts here only if it reached its rival as the result.
  const wins = winners.filter((uid) => pests.some((pest) => pest.uid === uid)).length;
  printFigure('  wins of who was never in the arena', wins, wins > 0);
  // Stops the renewing of rooms and the stranger's searches. The connections stay open for the
  // caller to close.
  evening.end();
  return [...players, ...pests];
}

function printMeetings(kind: string, met: boolean[]): void {
  // Both of a pair report that they have met, so 58 times true are 29 pairs, one too few.
  const pairs = met.filter(Boolean).length / 2;
  printFigure(`${kind}: meet beside forty accounts`, `${pairs} of ${PAIRS} pairs`, pairs < PAIRS);
}

async function keepTraps(life: Lifetime, hosts: Client[]): Promise<void> {
  for (const host of hosts) {
    for (let count = 0; count < TRAPS.roomsOfEach; count++) {
      const room = doc('room', await hostRoom(host, OPEN));
      // A failed renewal is dropped, or its rejection would go unhandled.
      life.every(TRAPS.toldEveryMs, () => host.update(room, { seenAt: serverTime() }).catch(() => {}));
    }
  }
}

/** Of the page's search all but the connection. */
async function meetsQuickly(player: Client, answering: Answering): Promise<boolean> {
  const service = roomService(player);
  const choice = new RoomChoice();
  // Counts only seats taken beside a silent host. A room whose seats were gone costs a turn of the
  // loop, but none of the four tries.
  for (let vain = 0; vain < QUICK.mostVain; ) {
    const room = choice.sift(await service.browseOnce(OPEN))[0] ?? (await host());
    // A boolean comes from hosting and is final. A room, whether found or given by `host` as the
    // earlier one, is tried next.
    if (typeof room === 'boolean') return room;
    const isSeated = await takeSeat(service, room);
    const started = answering.get(room.hostUid);
    // Players who host have a promise in `answering`. The stranger has none, so its guest waits
    // three seconds and gets false.
    if (isSeated && (await (started ?? pause(QUICK.silentMs, false)))) return true;
    if (isSeated) vain++;
    // A silent host is avoided by its uid, any other failure by the room's id alone. A player who
    // left its own room for an earlier host may thus still be met elsewhere.
    choice.avoid(isSeated && !started ? room.hostUid : room.id);
  }
  return false;

  /** Whether others have come, or the earlier host to go to instead. */
  async function host(): Promise<boolean | Room> {
    const life = new Lifetime();
    // Replaced as soon as the promise is made, which happens at once. After the first call further
    // ones change nothing, so timers and watches may all call it.
    let resolve = (_outcome: boolean | Room) => {};
    const end = new Promise<boolean | Room>((settle) => {
      resolve = settle;
    });
    // Set before the room exists, so no guest can sit down beside a host that is not yet known to
    // answer. Leaving for an earlier host gives an outcome that is a room, which its guests read
    // as false.
    answering.set(
      player.uid,
      end.then((outcome) => outcome === true),
    );
    const id = await service.createRoom(
      'Brave Voltfox',
      player.newId().slice(0, 6).toUpperCase(),
      FIGHTER,
      OPEN,
    );
    choice.trustNeighboursOf(await service.getRoom(id));
    let isStarting = false;
    // Ten seconds without a guest end the hosting. Once a guest sits, the timer below decides
    // instead.
    life.after(QUICK.hostsMs, () => isStarting || resolve(false));
    life.add(
      service.watchRoom(id, (room) => {
        // Later changes of the room must not start the countdown again, hence `isStarting`.
        if (isStarting || !room || !SEATS.some((seat) => seatedAt(room, seat))) return;
        isStarting = true;
        life.after(QUICK.startsAfterMs, () => resolve(true));
      }),
    );
    life.add(
      service.browse((rooms) => {
        // Only the host with the greater uid moves. If "a" and "b" see each other's rooms, "b"
        // goes to "a" and "a" stays; if both moved, they would miss each other.
        const earlier = choice.sift(rooms).find(({ hostUid }) => hostUid < player.uid);
        if (earlier && !isStarting) resolve(earlier);
      }, OPEN),
    );
    const outcome = await end;
    life.end();
    service.removeRoom(id);
    return outcome;
  }
}

/** The first that is still free when the claim arrives. */
async function takeSeat(service: RoomService, room: Room): Promise<boolean> {
  // `room` may be out of date, so a seat that looks free is only a candidate, and the claim
  // decides.
  for (const seat of SEATS.filter((free) => !seatedAt(room, free)))
    if (await service.claimGuestSlot(room.id, seat, '', FIGHTER)) return true;
  return false;
}

/** Searches until it has been in the arena with somebody. */
async function meetsInRanked(player: Client, arenas: Arenas, winners: string[]): Promise<boolean> {
  const givesUpAt = performance.now() + RANKED.givesUpAfterMs;
  while (performance.now() < givesUpAt) {
    const life = new Lifetime();
    const pairing = await search(life, Promise.resolve(player), SEEKER);
    if (!pairing || pairing === 'elsewhere') continue;
    const { matchId, side, rival } = pairing;
    let hasMet = false;
    await new Promise<void>((resolve) => {
      // Runs for both sides once both are in the arena. Only `p1` closes the match, naming its
      // rival as the winner; `p2` learns of it through `onClosed`.
      const begin = () => {
        hasMet = true;
        tellArrival(pairing);
        if (side === 'p1') life.after(RANKED.fightsForMs, () => closeMatch(player, matchId, rival.uid));
      };
      followPhases(life, pairing, {
        ...CHOICES,
        fight() {
          // The first to arrive leaves its `begin` in the map, and the second calls both. The
          // stranger never looks here, so nobody who is paired with it begins.
          const waiting = arenas.get(matchId);
          if (waiting) for (const enter of [waiting, begin]) enter();
          else arenas.set(matchId, begin);
          // Whoever is still alone after ten seconds closes the match without a winner, and
          // searches again.
          life.after(RANKED.apartAfterMs, () => hasMet || closeMatch(player, matchId, null));
        },
        onClosed(winnerUid) {
          if (winnerUid) winners.push(winnerUid);
          resolve();
        },
        onBreakdown: () => resolve(),
      });
    });
    life.end();
    if (hasMet) return true;
  }
  return false;
}

async function trapRivals(evening: Lifetime, pest: Client): Promise<void> {
  while (!evening.ended) {
    // A child of the evening, so that ending the evening ends a search or match under way as well.
    const life = evening.child();
    const pairing = await search(life, Promise.resolve(pest), { ...SEEKER, stepMs: 100 });
    if (!pairing || pairing === 'elsewhere') continue;
    const [own, others] = pairing.side === 'p1' ? ['p1', 'p2'] : ['p2', 'p1'];
    // As `p2` it writes `p2Ready` and calls all three of `p1Eliminated` out. A refused write is
    // dropped below, and the loop goes on when the match closes.
    const hasWon = {
      [`${own}Ready`]: true,
      [`${others}Eliminated`]: [true, true, true],
      winnerUid: pest.uid,
    };
    await new Promise<void>((resolve) => {
      const claim = () =>
        pest.update(doc('rankedMatch', pairing.matchId), { ...hasWon, phase: 'done' }).catch(() => {});
      followPhases(life, pairing, {
        ...CHOICES,
        fight: () => life.after(RANKED.claimsAfterMs, claim),
        onClosed: () => resolve(),
        onBreakdown: () => resolve(),
      });
    });
    life.end();
  }
}
