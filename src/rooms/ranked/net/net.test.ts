// The queue and the match document, on the real backend.
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { type Backend, BackendError, doc, query } from '../../../base/backend';
import { realBackend } from '../../../base/backend/testing/real-backend';
import { sampleBoardEntry, sampleMatch, sampleQueueEntry } from '../../../base/backend/testing/samples';
import { Lifetime } from '../../../base/platform/lifetime';
import { randomStream } from '../../../game/core/rng';
import { type PickRecord, strongestTeam } from '../../../game/meta/ranked/picks';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import { bandOf, RANKED_BAND } from '../../../game/wire/backend/sizes';
import { type BoardEntry, friendsRanking, myGlobalRank, watchTopGlobal } from './boards';
import type { Pairing, Side } from './pairing';
import { answersCall, closeMatch, followPhases, type Player, tellArrival } from './phases';
import { keepPlace } from './place';
import { search } from './search';

/**
 * Four creatures, so that one ban still leaves a team of three. Both players use this roster, and
 * by default both ban its first species.
 */
const ROSTER = SPECIES_IDS.slice(0, 4).map((sp): PickRecord => ({ uid: sp, sp, lvl: 3, stage: 0 }));
/**
 * Steps of 20 ms keep the searches short in real time. Tests that need a rival to come later, or a
 * search to give up sooner, override single values.
 */
const SEEKER = { name: 'Ann', rp: 250, creatureIds: [], patienceMs: 60_000, stepMs: 20 };
const PATIENT = { timeout: 120_000 };
const never = () => new Promise<never>(() => {});

/**
 * Ends with the test even when an expectation fails, so that no search or match goes on into the
 * next one.
 */
function lifeOfTest(): Lifetime {
  const life = new Lifetime();
  onTestFinished(() => life.end());
  return life;
}

/** Each player sits at a device of its own. */
const stores = new WeakMap<Backend, Map<string, string>>();

/**
 * One store for each `Backend` object, so two devices of an account do not share theirs, while a
 * later search on the same device finds what an earlier one has left. `set` reports success, as
 * the map is never empty after it.
 */
function storeOf(player: Backend) {
  const store = stores.get(player) ?? new Map<string, string>();
  stores.set(player, store);
  return {
    get: (key: string) => store.get(key) ?? null,
    set: (key: string, value: string) => store.set(key, value).size > 0,
  };
}

function look(player: Backend, patienceMs: number) {
  return search(lifeOfTest(), Promise.resolve(player), { ...SEEKER, patienceMs, store: storeOf(player) });
}

/**
 * Ann sits at `p1` and Bob at `p2` of the match 'm'. The document is put there by the server, so
 * these tests need no queue.
 */
async function lobby() {
  const server = await realBackend();
  const [ann, bob] = [await server.player(), await server.player()];
  await server.put(doc('rankedMatch', 'm'), sampleMatch(ann, bob));
  return { server, ann, bob };
}

/** Bans the rival's first creature and drafts what is left, unless told otherwise. */
function sit(backend: Backend, side: Side, habits: Partial<Player> = {}, matchId = 'm') {
  // The spies are spread before `habits`, so a test may replace them too. It then has to watch its
  // own function, as `heard` still returns these.
  const heard = { fight: vi.fn(), onClosed: vi.fn(), onBreakdown: vi.fn() };
  followPhases(
    lifeOfTest(),
    { backend, matchId, side, rival: { uid: '', name: '', rp: 0 } },
    {
      roster: ROSTER,
      // The ban names a species of the rival's roster. The draft then leaves out what was banned
      // for this player.
      ban: async ([{ sp }]) => sp,
      draft: async (banned) => strongestTeam(ROSTER, banned),
      ...heard,
      ...habits,
    },
  );
  return heard;
}

/** As their pages tell from there. */
async function meetInArena(ann: Backend, bob: Backend): Promise<void> {
  await ann.update(doc('rankedMatch', 'm'), { p1Ready: true });
  await bob.update(doc('rankedMatch', 'm'), { p2Ready: true });
}

describe('the queue', () => {
  it('never gives one of twenty who come and go two matches, or leaves a match waiting for one who cancelled', async () => {
    const server = await realBackend();
    const players = await Promise.all(
      Array.from({ length: 20 }, (_, index) => server.player({ address: `10.0.0.${index}` })),
    );
    const random = randomStream(7);
    const entered: Pairing[] = [];
    await Promise.all(
      players.map(async (player) => {
        for (let attempt = 0; attempt < 4; attempt++) {
          const life = lifeOfTest();
          // The first three searches are cancelled at a random moment within 80 ms, in the midst
          // of joining or pairing. The fourth may run for its whole second.
          if (attempt < 3) life.after(random() * 80, () => life.end());
          const pairing = await search(life, Promise.resolve(player), { ...SEEKER, patienceMs: 1000 });
          if (pairing && pairing !== 'elsewhere') return void entered.push(pairing);
        }
      }),
    );
    expect(entered.length).toBeGreaterThan(1);
    // A cancelled player may have been paired meanwhile, and the refusal is written only
    // afterwards, hence the waiting.
    await vi.waitFor(async () => {
      for (const player of players) {
        for (const side of ['p1', 'p2'] as const) {
          for (const { id, fields } of await player.list(query('rankedLobbies', { uid: player.uid, side }))) {
            const hasEntered = entered.some(({ backend, matchId }) => backend === player && matchId === id);
            // A roster of null is still open, which is right only for the match this player has
            // entered. In every other lobby the empty roster must stand, by which the rival learns
            // that nobody will come.
            expect(fields[`${side}Roster`]).toEqual(hasEntered ? null : []);
          }
        }
      }
    }, PATIENT);
  });

  it('lets one device of an account into a match, and ends the search of the one that was there before', async () => {
    const server = await realBackend();
    const random = randomStream(11);
    const seats: string[] = [];
    let takenOver = 0;
    const accounts = await Promise.all(
      Array.from({ length: 8 }, async () => {
        // Two players made from one `device` object are one account on two devices.
        const device = { token: null };
        return [await server.player({ device }), await server.player({ device })];
      }),
    );
    await Promise.all(
      accounts.flat().map(async (player) => {
        const life = lifeOfTest();
        await life.wait(random() * 60);
        const pairing = await search(life, Promise.resolve(player), { ...SEEKER, patienceMs: 1000 });
        if (pairing === 'elsewhere') takenOver++;
        else if (pairing) seats.push(`${pairing.matchId} ${pairing.side}`);
      }),
    );
    expect(seats.length).toBeGreaterThan(1);
    // A seat is written as match and side. Were two devices let into the same seat, the list would
    // be longer than its set.
    expect(seats.toSorted()).toEqual([...new Set(seats)].sort());
    expect(takenOver).toBeGreaterThan(1);
  });

  it('keeps an account in one match at a time, whichever of its devices asks for another', async () => {
    const server = await realBackend();
    const account = { device: { token: null } };
    const [phone, tablet] = [await server.player(account), await server.player(account)];
    const [bob, cy] = [await server.player(), await server.player()];
    // A short patience, so that a search without a rival soon ends in null. 'elsewhere' means
    // something else: the account was not let in at all.
    const lookAll = (...players: Backend[]) => Promise.all(players.map((player) => look(player, 600)));
    const seats = (await lookAll(phone, bob)).filter((found) => found !== 'elsewhere' && found !== null);
    const [{ matchId }] = seats;
    expect(seats).toMatchObject([{ matchId }, { matchId }]);
    // Nobody has entered yet.
    expect(await lookAll(tablet, cy)).toEqual(['elsewhere', null]);

    const players = seats.map(({ backend, side }) => sit(backend, side, {}, matchId));
    for (const { fight } of players) await vi.waitFor(() => expect(fight).toHaveBeenCalled(), PATIENT);
    // The line broke as it left the queue.
    const queuedAt = phone.serverNow() - 10_000;
    // Puts back the queue entry that the phone should have removed on entering, 10 s old. It must
    // not open the queue to the tablet while the match goes on.
    await server.put(doc('rankedQueue', phone.uid), { ...sampleQueueEntry(phone), queuedAt });
    expect(await lookAll(tablet, cy)).toEqual(['elsewhere', null]);

    await closeMatch(bob, matchId, phone.uid);
    const next = await lookAll(tablet, cy);
    // The closed match frees the account for its other device. Cy sees the phone's uid as rival,
    // since phone and tablet share it.
    expect(next).toMatchObject([{ rival: { uid: cy.uid } }, { rival: { uid: phone.uid } }]);
    // Both pages die before they enter.
    expect(await look(phone, 40)).toBe('elsewhere');
    await server.clock.advance(10_000);
    // Null is the good answer here: the search was let in and found nobody. A moment before, the
    // same call was still answered with 'elsewhere'.
    expect(await look(phone, 40)).toBeNull();
    // Its page dies in the match against a bot, too.
    await server.clock.advance(90_000);
    // Nobody has ever closed the match that its search before has led to.
    const left = { ...sampleMatch(phone, bob), phase: 'battle', p1Ticket: 'before' } as const;
    await server.put(doc('rankedMatch', 'left'), left);
    expect(await look(tablet, 40)).toBeNull();
  });

  it('keeps the other devices out while one plays a bot, and not for long once that one has died', async () => {
    const server = await realBackend();
    const account = { device: { token: null } };
    const [phone, tablet] = [await server.player(account), await server.player(account)];
    const place = doc('rankedQueue', phone.uid);
    const playBot = () => {
      const match = lifeOfTest();
      // Renews the place every 10 ms, so that a jump of the server's clock is followed by a
      // renewal almost at once.
      keepPlace(match, async () => phone, { ...SEEKER, store: storeOf(phone), everyMs: 10 });
      return match;
    };
    // Without a line there was no search before.
    const match = playBot();
    await vi.waitFor(async () => expect(await server.read(place)).toBeTruthy(), PATIENT);
    for (let minute = 0; minute < 3; minute++) {
      expect(await look(tablet, 40)).toBe('elsewhere');
      const before = (await server.read(place))?.expireAt;
      await server.clock.advance(60_000);
      // Waits for the renewal after the jump. Asking before it could find the place run out, and
      // the tablet would be let in by mere timing.
      await vi.waitFor(async () => expect((await server.read(place))?.expireAt).not.toBe(before), PATIENT);
    }
    // Ending the match gives the place back at once, so the tablet need not wait for it to expire.
    match.end();
    await vi.waitFor(async () => expect(await server.read(place)).toBeNull(), PATIENT);
    expect(await look(tablet, 40)).toBeNull();

    // Both pages die with their matches. The tablet's was the latest.
    expect([await look(phone, 40), await look(tablet, 40)]).toEqual(['elsewhere', null]);
    await server.clock.advance(90_000);
    expect(await look(phone, 40)).toBeNull();
  });

  it('keeps the other devices out of the queue while one is in a battle, and not for long once that one has died', async () => {
    const server = await realBackend();
    const account = { device: { token: null } };
    const [phone, tablet, bob] = [
      await server.player(account),
      await server.player(account),
      await server.player(),
    ];
    const [found] = await Promise.all([look(phone, 600), look(bob, 600)]);
    // Narrows the type as well: `expect.unreachable` throws, so `matchId` is a string from here
    // on.
    const matchId = found && found !== 'elsewhere' ? found.matchId : expect.unreachable();
    const match = await server.read(doc('rankedMatch', matchId));
    // The rival never closes it.
    const goOn = async () =>
      server.put(doc('rankedMatch', matchId), { ...(match ?? expect.unreachable()), phase: 'battle' });
    // Writes the battle anew in each round of the loop and once more before the last search, so
    // the match itself never looks finished. What decides is whether the phone still renews its
    // place.
    const life = lifeOfTest();
    const place = doc('rankedQueue', phone.uid);
    keepPlace(life, async () => phone, { ...SEEKER, matchId, store: storeOf(phone), everyMs: 10 });
    for (let minute = 0; minute < 3; minute++) {
      await goOn();
      expect(await look(tablet, 40)).toBe('elsewhere');
      const before = (await server.read(place))?.expireAt;
      await server.clock.advance(60_000);
      await vi.waitFor(async () => expect((await server.read(place))?.expireAt).not.toBe(before), PATIENT);
    }
    // Cuts the phone's line, and with it the renewals. The last one still holds for a moment, but
    // 95 s later the tablet gets in, though the match still says 'battle'.
    phone.close();
    expect(await look(tablet, 40)).toBe('elsewhere');
    await server.clock.advance(95_000);
    await goOn();
    expect(await look(tablet, 40)).toBeNull();
  });

  it.each([1, 2, 3])('lets one of three devices play a bot at a time, in random run %i', async (seed) => {
    const server = await realBackend();
    const random = randomStream(seed);
    const account = { device: { token: null } };
    const devices = await Promise.all([0, 1, 2].map(() => server.player(account)));
    // Holds how many devices were playing whenever one began. A single 2 in it means that two were
    // let in at once.
    const atOnce: number[] = [];
    let playing = 0;
    async function play(device: Backend): Promise<void> {
      const life = lifeOfTest();
      for (let round = 0; round < 5; round++) {
        await life.wait(random() * 300);
        // One account has no rival in this queue, so a search ends in null, upon which the device
        // plays a bot, or in 'elsewhere', upon which it tries again in the next round.
        if ((await look(device, 100 + random() * 100)) === 'elsewhere') continue;
        const match = life.child();
        keepPlace(match, async () => device, { ...SEEKER, store: storeOf(device) });
        atOnce.push(++playing);
        await life.wait(random() * 300);
        // Counted down before the place is given back. The other way round, another device could
        // begin in between and be counted as a second one.
        playing--;
        match.end();
      }
    }
    await Promise.all(devices.map(play));
    // The set is compared with {1} and not just with its largest value, so the test also fails if
    // nobody ever got to play.
    expect(new Set(atOnce)).toEqual(new Set([1]));
  });

  it('keeps a new search when the rival of the one before gives up', async () => {
    const server = await realBackend();
    const [ann, bob] = [await server.player(), await server.player()];
    const [place, match] = [doc('rankedQueue', ann.uid), doc('rankedMatch', 'm')];
    // `lastTicket` stays 'first' in both entries, so the second search still tells which one came
    // before it.
    const enter = (ticket: string) =>
      ann.set(place, { ...sampleQueueEntry(ann), ticket, lastTicket: 'first' });
    // Four cases: Ann has or has not searched again, and the match does or does not name the
    // ticket that led to it. Only a new search may outlast the close.
    for (const [isAnew, p1Ticket] of [
      [true, 'first'],
      [true, undefined],
      [false, 'first'],
      [false, undefined],
    ] as const) {
      await bob.set(doc('rankedQueue', bob.uid), sampleQueueEntry(bob));
      await enter('first');
      await server.put(match, {
        ...sampleMatch(ann, bob),
        p1CalledAt: ann.serverNow(),
        p1Ticket,
        p2Ready: true,
        p2Roster: ROSTER,
      });
      // Ann was called at the start and stays silent for 20 s, so Bob's claim to win is accepted.
      await server.clock.advance(20_000);
      if (isAnew) await enter('second');
      await closeMatch(bob, 'm', bob.uid);
      expect((await server.read(match))?.winnerUid).toBe(bob.uid);
      // With a new search the ticket is still 'second'. Without one the close has removed her
      // entry, and reading it gives undefined.
      expect((await server.read(place))?.ticket).toBe(isAnew ? 'second' : undefined);
    }
  });

  it.each(['before', 'after'])('looks on when the line breaks %s its entry has arrived', async (moment) => {
    const server = await realBackend();
    const [ann, bob] = [await server.player(), await server.player()];
    // Keeps the real method, bound to its backend, before the spy takes its place.
    const write = ann.set.bind(ann);
    // Ann gets the same error in both cases and cannot know whether her entry is there. Looking on
    // must work either way, and must still lead to Bob.
    vi.spyOn(ann, 'set').mockImplementationOnce(async (ref, fields) => {
      if (moment === 'after') await write(ref, fields);
      throw new BackendError('unavailable');
    });
    const both = await Promise.all([ann, bob].map((player) => look(player, SEEKER.patienceMs)));
    expect(both).toMatchObject([{ rival: { uid: bob.uid } }, { rival: { uid: ann.uid } }]);
  });

  it('looks on when somebody has chosen it and given up while its line was gone', async () => {
    const server = await realBackend();
    const [ann, bob] = [await server.player(), await server.player()];
    const searching = look(ann, 5000);
    const place = doc('rankedQueue', ann.uid);
    // The entry is removed only once it has been seen, so the running search really loses it and
    // has to put it back for Bob to find her.
    await vi.waitFor(async () => expect(await server.read(place)).toBeTruthy(), PATIENT);
    await ann.delete(place);
    expect(await Promise.all([searching, look(bob, 5000)])).toMatchObject([
      { rival: { uid: bob.uid } },
      { rival: { uid: ann.uid } },
    ]);
  });

  it.each([1, 2, 5])(
    'finds who is %i bands away, however many others have joined since',
    async (distance) => {
      const server = await realBackend();
      const [ann, bob] = [await server.player(), await server.player()];
      const entry = sampleQueueEntry(ann);
      // Ann stands whole bands above Bob: with a distance of 2 her rating is 250 plus twice the
      // width of a band.
      const rp = SEEKER.rp + distance * RANKED_BAND.rp;
      await ann.set(doc('rankedQueue', ann.uid), {
        ...entry,
        rp,
        band: bandOf(rp),
        queuedAt: entry.queuedAt - 500,
      });
      // All 25 joined after Ann and are far out of reach. A search that looked only at the latest
      // entries would see them and not her.
      for (let place = 0; place < 25; place++)
        await server.put(doc('rankedQueue', `far${place}`), {
          ...entry,
          uid: `far${place}`,
          rp: 9000,
          band: 90,
        });
      const { wait } = Lifetime.prototype;
      // Each wait lasts only 10 ms, so the search takes its steps quickly in spite of `stepMs`.
      // The original needs its `this` back, as it is called as a plain function.
      const hurry = vi.spyOn(Lifetime.prototype, 'wait').mockImplementation(function (this: Lifetime) {
        return wait.call(this, 10);
      });
      onTestFinished(() => hurry.mockRestore());
      const searching = search(lifeOfTest(), Promise.resolve(bob), { ...SEEKER, stepMs: 1000 });
      expect(await searching).toMatchObject({ rival: { uid: ann.uid } });
    },
  );

  it('finds who was pushed out of sight at once by players whom nobody can have', async () => {
    const server = await realBackend();
    const [ann, bob] = [await server.player(), await server.player()];
    const searchSlowly = (player: Backend) =>
      search(lifeOfTest(), Promise.resolve(player), { ...SEEKER, stepMs: 1000, patienceMs: 8000 });
    const searching = [ann, bob].map(searchSlowly);
    for (const { uid } of [ann, bob])
      await vi.waitFor(async () => expect(await server.read(doc('rankedQueue', uid))).toBeTruthy(), PATIENT);
    // Each hears of the other, and looks for a rival only afterwards.
    await lifeOfTest().wait(500);
    // Half of the 50 stand in band 2 and half in band 90, with a time of joining 5 s ahead, so
    // both near and far places fill up with newer entries.
    for (let place = 0; place < 50; place++) {
      const uid = `far${place}`;
      const entry = {
        ...sampleQueueEntry(ann),
        uid,
        band: place % 2 ? 2 : 90,
        queuedAt: ann.serverNow() + 5000,
      };
      await server.put(doc('rankedQueue', uid), entry);
      // Each of them is already in a match made at the moment of joining, and so cannot be paired.
      // Ann and Bob have to look past them to each other.
      await server.put(doc('rankedMatch', uid), {
        ...sampleMatch(ann, bob),
        p1Uid: uid,
        p2Uid: uid,
        createdAt: entry.queuedAt,
      });
    }
    expect(await Promise.all(searching)).toMatchObject([
      { rival: { uid: bob.uid } },
      { rival: { uid: ann.uid } },
    ]);
  });

  it('finds who has searched and cancelled time and again', async () => {
    const server = await realBackend();
    const [ann, bob] = [await server.player(), await server.player()];
    for (let count = 0; count < 40; count++) {
      const life = lifeOfTest();
      const searching = search(life, Promise.resolve(ann), SEEKER);
      const entry = () => server.read(doc('rankedQueue', ann.uid));
      // The entry must be there before the search is cancelled, or the round would leave no trace
      // to clean up. The short interval keeps forty rounds quick.
      await vi.waitFor(async () => expect(await entry()).toBeTruthy(), { ...PATIENT, interval: 5 });
      life.end();
      expect(await searching).toBeNull();
    }
    // One more, which ends before it is let in.
    const life = lifeOfTest();
    life.after(100, () => life.end());
    await search(life, Promise.resolve(ann), { ...SEEKER, stepMs: 500 });
    // Started but not awaited: the searches run while the server's clock is moved on below, and
    // only then is their result read.
    const both = Promise.all([look(ann, 5000), look(bob, 5000)]);
    await lifeOfTest().wait(100);
    // Joining and pairing take a turn each.
    await server.clock.advance(3000);
    expect(await both).toMatchObject([{ rival: { uid: bob.uid } }, { rival: { uid: ann.uid } }]);
  });

  it('finds nobody when the backend never answers', async () => {
    // The patience has to cover the connection itself too, for this backend's promise never
    // settles.
    expect(await search(lifeOfTest(), never(), { ...SEEKER, patienceMs: 40 })).toBeNull();
  });
});

describe('the match document', () => {
  it('leads both through ban and draft, and its first close stands', async () => {
    const { ann, bob } = await lobby();
    const seats = [sit(ann, 'p1'), sit(bob, 'p2')];
    // Both have the same roster and ban the same species, so the own and the rival's team come out
    // equal.
    const team = strongestTeam(ROSTER, ROSTER[0].sp);
    for (const { fight } of seats)
      await vi.waitFor(() => expect(fight.mock.calls).toEqual([[team, team]]), PATIENT);
    await meetInArena(ann, bob);
    // Bob first gives the win to Ann and then claims it for himself. The second close must change
    // nothing, and Ann hears of just one.
    for (const winner of [ann, bob]) await closeMatch(bob, 'm', winner.uid);
    await vi.waitFor(() => expect(seats[0].onClosed.mock.calls).toEqual([[ann.uid, false]]), PATIENT);
  });

  it('goes on when the line breaks just as a player answers', async () => {
    const { ann, bob } = await lobby();
    const { fight } = sit(ann, 'p1');
    sit(bob, 'p2', {
      async ban([{ sp }]) {
        // The fault is set inside the ban, so it hits the first update after the choice and none
        // of those before. The answer has to be sent again.
        vi.spyOn(bob, 'update').mockRejectedValueOnce(new BackendError('unavailable'));
        return sp;
      },
    });
    await vi.waitFor(() => expect(fight).toHaveBeenCalled(), PATIENT);
  });

  it('hears that both are in the arena, though the line breaks just then', async () => {
    const { server, ann, bob } = await lobby();
    // Bob's first report of his arrival is lost. Nobody waits for `tellArrival`, so it has to
    // repeat the report by itself.
    vi.spyOn(bob, 'update').mockRejectedValueOnce(new BackendError('unavailable'));
    for (const [backend, side] of [
      [ann, 'p1'],
      [bob, 'p2'],
    ] as const)
      tellArrival({ backend, matchId: 'm', side, rival: { uid: '', name: '', rp: 0 } });
    const match = () => server.read(doc('rankedMatch', 'm'));
    await vi.waitFor(
      async () => expect(await match()).toMatchObject({ p1Ready: true, p2Ready: true }),
      PATIENT,
    );
  });

  it('goes on when both clocks have just been set, as soon as the backend has corrected them', async () => {
    const { ann, bob } = await lobby();
    for (const player of [ann, bob]) {
      const { serverNow } = player;
      // Only the first reading is 20 s behind; later ones are right again. A deadline reckoned
      // from the first must not spoil the match.
      vi.spyOn(player, 'serverNow').mockImplementationOnce(() => serverNow() - 20_000);
    }
    const seats = [sit(ann, 'p1'), sit(bob, 'p2')];
    for (const { fight } of seats) await vi.waitFor(() => expect(fight).toHaveBeenCalled(), PATIENT);
  });

  it.each<[string, Partial<Player>, string]>([
    ['fields the banned species', { draft: async () => ROSTER.slice(0, 3) }, 'disputed'],
    [
      'owns creatures beyond the last level',
      { roster: ROSTER.map((pick) => ({ ...pick, lvl: 99 })) },
      'disputed',
    ],
    ['has cancelled', { roster: [] }, 'declined'],
  ])('breaks down when the rival %s', async (_, habits, why) => {
    const { ann, bob } = await lobby();
    const { fight, onBreakdown } = sit(ann, 'p1');
    sit(bob, 'p2', habits);
    await vi.waitFor(() => expect(onBreakdown).toHaveBeenCalledWith(why), PATIENT);
    expect(fight).not.toHaveBeenCalled();
  });

  it.each<[string, Partial<Player>, Partial<Player>]>([
    ['never comes', {}, {}],
    ['leaves in the ban', {}, { ban: never }],
    ['leaves in the draft', {}, { draft: never }],
  ])(
    'is won by the one who waits for a rival who %s, and not a moment too early',
    async (_, mine, theirs) => {
      const { server, ann, bob } = await lobby();
      // Records each timer that the match sets. The test finds the claim by its function's name,
      // so `claim` must keep that name in the code it tests.
      const claims = vi.spyOn(Lifetime.prototype, 'after');
      onTestFinished(() => claims.mockRestore());
      const { onClosed, onBreakdown } = sit(ann, 'p1', mine);
      if (Object.keys(theirs).length) sit(bob, 'p2', theirs);
      const answered = async () => {
        const match = await server.read(doc('rankedMatch', 'm'));
        // Waits for Ann's own answer to the step in which Bob stops: her picks if he leaves in the
        // draft, her ban if he leaves in the ban, else her roster. Only then is it his turn alone.
        return theirs.draft ? match?.p1Picks : theirs.ban ? match?.p1BanSp : match?.p1Roster;
      };
      await vi.waitFor(async () => expect(await answered()).toBeTruthy(), PATIENT);
      // The latest claim counts, since an earlier step may have set one of its own.
      const [waitMs] = claims.mock.calls.findLast(([, work]) => work.name === 'claim') ?? [0];
      await closeMatch(ann, 'm', ann.uid);
      // With a wait of 30 000 ms the server's clock goes on by 28 000, and a claim is still
      // refused. After 1000 more it must be accepted.
      await server.clock.advance(waitMs - 1500 - 500);
      await closeMatch(ann, 'm', ann.uid);
      expect((await server.read(doc('rankedMatch', 'm')))?.winnerUid).toBeNull();
      await server.clock.advance(1000);
      // Runs the recorded claims by hand, as only the server's clock was moved and the real timers
      // are still waiting.
      for (const [, work] of claims.mock.calls) if (work.name === 'claim') work();
      await vi.waitFor(() => expect(onClosed.mock.calls).toEqual([[ann.uid, false]]), PATIENT);
      expect(onBreakdown).not.toHaveBeenCalled();
    },
  );

  it('lets neither win a battle while the other says that somebody is there', async () => {
    const { server, ann, bob } = await lobby();
    const seats = [sit(ann, 'p1'), sit(bob, 'p2')];
    for (const { fight } of seats) await vi.waitFor(() => expect(fight).toHaveBeenCalled(), PATIENT);
    await meetInArena(ann, bob);
    const life = lifeOfTest();
    // Stands in for the time that Bob gives Ann to answer. It first waits until her page has taken
    // back the call, and only then moves the clock on by 13 s.
    const wait = vi.spyOn(life, 'wait').mockImplementationOnce(async () => {
      const calledAt = async () => (await server.read(doc('rankedMatch', 'm')))?.p1CalledAt;
      await vi.waitFor(async () => expect(await calledAt()).toBeNull(), PATIENT);
      await server.clock.advance(13_000);
    });
    const pairing = {
      backend: bob,
      matchId: 'm',
      side: 'p2',
      rival: { uid: ann.uid, name: '', rp: 0 },
    } as const;
    expect(await answersCall(pairing, life)).toBe(true);
    // Ann has answered, so the claim is refused and the battle goes on.
    await closeMatch(bob, 'm', bob.uid);
    expect((await server.read(doc('rankedMatch', 'm')))?.phase).toBe('battle');
    // From here on Ann's page cannot answer. The same call runs out after the same 13 s, and the
    // same claim now wins.
    ann.close();
    wait.mockImplementationOnce(() => server.clock.advance(13_000));
    expect(await answersCall(pairing, life)).toBe(false);
    await closeMatch(bob, 'm', bob.uid);
    expect((await server.read(doc('rankedMatch', 'm')))?.winnerUid).toBe(bob.uid);
  });

  it('counts whoever is often cut off in a battle as the one who has left', async () => {
    const server = await realBackend();
    const eve = await server.player();
    const winners = [];
    // In the first battle nobody is ready, and it must not count against Eve. Three that count are
    // forgiven, and the fourth goes to Bob.
    for (const isReady of [false, true, true, true, true]) {
      // Bob is a new player each time, so Eve alone has a growing record.
      const bob = await server.player();
      const match = doc('rankedMatch', bob.newId());
      const battle = {
        ...sampleMatch(eve, bob),
        phase: 'battle',
        p1Ready: isReady,
        p2Ready: isReady,
      } as const;
      await server.put(match, battle);
      // Each first claims the win and then closes with no winner, Eve before Bob. Which of these
      // closes is accepted depends on what the backend has counted for her.
      for (const winner of [eve.uid, null]) await closeMatch(eve, match.ids[0], winner);
      for (const winner of [bob.uid, null]) await closeMatch(bob, match.ids[0], winner);
      winners.push((await server.read(match))?.winnerUid === bob.uid ? 'bob' : 'nobody');
    }
    expect(winners).toEqual(['nobody', 'nobody', 'nobody', 'nobody', 'bob']);
  });
});

it('lists no deleted and no double names, but always the player and their friends, and the player first of equals', async () => {
  const server = await realBackend();
  const me = await server.player();
  // The scores run from 500 for 'ann' to 503 for 'bob'. Of the two anns only the better one, 'ann
  // ' with 501, may be listed among strangers.
  for (const [place, nameLower] of ['ann', 'ann ', 'deleted trainer', 'bob'].entries())
    await server.put(doc('leaderboardEntry', 'S1', `u${place}`), {
      ...sampleBoardEntry(me, 500 + place),
      nameLower,
    });
  // Two strangers with the player's own score of 100, whose ids differ widely, so an order by id
  // would not put the player first by chance.
  for (const equal of ['0', 'zz'])
    await server.put(doc('leaderboardEntry', 'S1', equal), {
      ...sampleBoardEntry(me, 100),
      nameLower: equal,
    });
  // Four entries are above 100, but the deleted one and the weaker ann do not count. That leaves
  // two ahead, hence place 3.
  expect(await myGlobalRank(me, 'S1', 100)).toBe(3);
  // The player takes the name of a better stranger. Their row would be dropped as a double, were
  // it not looked for by its id.
  await me.set(doc('leaderboardEntry', 'S1', me.uid), { ...sampleBoardEntry(me, 100), nameLower: 'bob' });
  const listed = vi.fn();
  onTestFinished(watchTopGlobal(me, 'S1', 100, listed, () => {}));
  const places = (entries: BoardEntry[]) => entries.map(({ nameLower, rp }) => [nameLower, rp]);
  const withOwn = [
    ['bob', 503],
    ['ann ', 501],
    ['bob', 100],
  ];
  // The first rows heard may come before all is settled, so the latest call is checked until it
  // fits. The player stands third, before both equals.
  await vi.waitFor(
    () => expect(places(listed.mock.lastCall?.[0] ?? []).slice(0, 3)).toEqual(withOwn),
    PATIENT,
  );
  // As friends both anns are listed, though their names are the same once trimmed.
  expect(places(await friendsRanking(me, 'S1', ['u0', 'u1']))).toEqual([
    ['ann ', 501],
    ['ann', 500],
    ['bob', 100],
  ]);
});
