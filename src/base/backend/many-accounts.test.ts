// Accounts cost nothing, and addresses not much. What one stranger with many of them can do to players who look for each other.
import { expect, it } from 'vitest';
import { type Seat, seatWrite } from '../../game/wire/backend/seats';
import { type Backend, doc, errorCodeOf, type Fields, query, serverTime } from './index';
import { type RealBackend, realBackend } from './testing/real-backend';
import { FIGHTER, hostRoom, sampleMatch, sampleQueueEntry, sitDown } from './testing/samples';

const MINUTE = 60_000;
/**
 * What `trap` answers when both entered the queue, the match was made, and it ended without a
 * winner.
 */
const TRAPPED = 'in,in,paired,nobody';
/**
 * Here the match itself was refused. Nothing was stored, so there is no fourth part about a
 * winner.
 */
const KEPT_APART = 'in,in,permission-denied';

const at = (place: number) => ({ address: `10.0.0.${place}` });
/**
 * Gives a word for success and the error code otherwise, so that a refusal becomes part of the
 * verdicts and doesn't end the test.
 */
const enter = (player: Backend) =>
  player.set(doc('rankedQueue', player.uid), sampleQueueEntry(player)).then(() => 'in', errorCodeOf);

/**
 * The chooser is the one who writes the match, and is player 1 in it. Both have to be in the queue
 * before that.
 */
async function pair(server: RealBackend, chooser: Backend, chosen: Backend) {
  const match = doc('rankedMatch', chooser.newId());
  const verdicts = [await enter(chooser), await enter(chosen)];
  verdicts.push(await chooser.set(match, sampleMatch(chooser, chosen)).then(() => 'paired', errorCodeOf));
  // Asked of the server and not of a player. It is null when the match was refused, and then there
  // is nothing to move on.
  const made = await server.read(match);
  // Written by the server itself, which skips the draft and puts both straight into the battle.
  if (made) await server.put(match, { ...made, phase: 'battle' });
  return { match, verdicts };
}

/** After the draft the pest lets nobody connect. It says that it is in the arena, and has won. */
async function trap(server: RealBackend, chooser: Backend, chosen: Backend, pest: Backend): Promise<string> {
  const { match, verdicts } = await pair(server, chooser, chosen);
  // Player 1 is whoever chose, so the pest's own fields depend on the role it plays.
  const [own, others] = pest === chooser ? ['p1', 'p2'] : ['p2', 'p1'];
  // The order tells the story: it is ready, then claims to have knocked out all three and won,
  // then tries to end the match without a winner. Refusals are swallowed, as only the stored
  // outcome counts.
  for (const claim of [
    { [`${own}Ready`]: true },
    { [`${others}Eliminated`]: [true, true, true], phase: 'done' as const, winnerUid: pest.uid },
    { phase: 'done' as const, winnerUid: null },
  ])
    await pest.update(match, claim).catch(() => {});
  const end = await server.read(match);
  // Three verdicts and, if a match exists, its winner. A match without one says `nobody`, which
  // tells it apart from a match that was never made.
  return [...verdicts, ...(end ? [end.winnerUid ?? 'nobody'] : [])].join();
}

async function playEachOther(server: RealBackend, one: Backend, other: Backend): Promise<void> {
  const { match } = await pair(server, one, other);
  // Both report that they are ready, as an honest pair does. This is the step that the victim in
  // `trap` never takes.
  await one.update(match, { p1Ready: true });
  await other.update(match, { p2Ready: true });
  // The loser reports the result, so the win rests on the word of the one whom it costs something.
  await one.update(match, { phase: 'done', winnerUid: other.uid });
  expect((await server.read(match))?.winnerUid).toBe(other.uid);
}

it.each(['chooses', 'is chosen'])(
  'gives no ranked win to who %s and lets nobody connect, and after twenty pairs keeps those from there whom nobody knows among themselves',
  async (role) => {
    const server = await realBackend();
    // Two accounts at one address. The next line makes only the neighbour known, through finished
    // matches with players at three other addresses.
    const [neighbour, newcomer] = [await server.player(at(1)), await server.player(at(1))];
    for (const place of [2, 3, 4]) await playEachOther(server, neighbour, await server.player(at(place)));
    const outcomes = [];
    // One more than the twenty that are let through. Pest and victim are new accounts each time,
    // and each victim has an address of its own, so only the pest's address links the pairs.
    for (let count = 0; count < 21; count++) {
      const [pest, victim] = [await server.player(at(1)), await server.player(at(10 + count))];
      const pairing = role === 'chooses' ? ([pest, victim] as const) : ([victim, pest] as const);
      outcomes.push(await trap(server, ...pairing, pest));
    }
    expect(outcomes).toEqual([...Array(20).fill(TRAPPED), KEPT_APART]);
    const stranger = await server.player(at(5));
    // The newcomer has done nothing, but shares the address and is unknown, so a stranger is kept
    // from him as well.
    expect((await pair(server, newcomer, stranger)).verdicts.join()).toBe(KEPT_APART);
    // The neighbour is spared for the matches he finished earlier, at the same address and against
    // the same stranger.
    await playEachOther(server, neighbour, stranger);
    // Unknown players from that address may still meet one another.
    await playEachOther(server, newcomer, await server.player(at(1)));
    // The restriction wears off: after eleven minutes the newcomer may play the stranger who was
    // refused before.
    await server.clock.advance(11 * MINUTE);
    await playEachOther(server, newcomer, stranger);
  },
);

it('keeps his few addresses from a school that he has trapped, which plays on', async () => {
  const server = await realBackend();
  const pupils = await Promise.all(Array.from({ length: 30 }, () => server.player(at(1))));
  const outcomes = [];
  for (const [index, pupil] of pupils.entries()) {
    // The pests take turns at three addresses, 2, 3 and 4.
    const pest = await server.player(at(2 + (index % 3)));
    outcomes.push(await trap(server, pupil, pest, pest));
  }
  // Six pairs are two for each of the three addresses. From then on the pests are kept away,
  // though the school was part of all six.
  expect(outcomes).toEqual([...Array(6).fill(TRAPPED), ...Array(24).fill(KEPT_APART)]);
  // The school is not punished for having been trapped: its pupils can play somebody from
  // elsewhere, and each other.
  await playEachOther(server, pupils[0], await server.player(at(9)));
  await playEachOther(server, pupils[1], pupils[2]);
});

it('knows nobody for playing his own accounts at three addresses', async () => {
  const server = await realBackend();
  const devices = [1, 2, 3].map(() => ({ token: null }));
  for (const home of [1, 2, 3]) {
    // Each ordered pair of different places gives six finished matches, all between the same two
    // accounts.
    for (const other of [1, 2, 3].filter((place) => place !== home)) {
      const pest = await server.player({ ...at(home), device: devices[0] });
      await playEachOther(server, pest, await server.player({ ...at(other), device: devices[1] }));
      // The same account returns from another address in the next round, so this connection ends
      // first.
      pest.close();
    }
  }
  const pest = await server.player({ ...at(1), device: devices[0] });
  // Twenty traps by fresh accounts bring the first address to its limit, as in the test above.
  for (let count = 0; count < 20; count++) {
    const pests = await server.player(at(1));
    await trap(server, pests, await server.player(at(10 + count)), pests);
  }
  // In spite of his six matches he is treated as unknown. The same opponent at several addresses
  // doesn't count as several people.
  expect((await pair(server, pest, await server.player(at(9)))).verdicts.join()).toBe(KEPT_APART);
});

it('lists first the host whose guests have told of a match, and last whoever keeps rooms by the dozen', async () => {
  const server = await realBackend();
  const [known, newcomer, seeker] = [
    await server.player(at(1)),
    await server.player(at(2)),
    await server.player(at(3)),
  ];
  // Three guests from three addresses each tell of a match with this host, which is what sets him
  // apart from the newcomer.
  for (const place of [4, 5, 6]) {
    const [roomId, guest] = [await hostRoom(known), await server.player(at(place))];
    await sitDown(guest, roomId, 1);
    await guest.set(doc('matchMates', roomId), {
      uids: [known.uid, guest.uid],
      mode: 'quick',
      at: serverTime(),
    });
    // Otherwise these rooms would still be there when the list is read.
    await known.delete(doc('room', roomId));
  }
  const open = { quickMatch: true };
  // Made in the order in which they are expected in the list.
  const wanted = [await hostRoom(known, open), await hostRoom(newcomer, open)];
  const pests = await Promise.all(Array.from({ length: 20 }, () => server.player(at(9))));
  const place = { setBackMs: 0, addressId: 'elsewhere' };
  // Each inner list is a series of updates to one room. They claim another place, do so while the
  // room is briefly private, or claim to have been seen an hour from now.
  const lies: Partial<Fields<'room'>>[][] = [
    [place],
    [{ ...place, private: true }, { private: false }],
    [{ seenAt: server.clock.now() + 60 * MINUTE }],
  ];
  const traps = [];
  // 20 pests with three lies each keep 60 rooms, all from one address.
  for (const pest of pests)
    for (const lie of lies) traps.push({ pest, room: doc('room', await hostRoom(pest, open)), lie });
  await server.clock.advance(20_000);
  // The pests refresh their rooms first, while the two honest hosts leave theirs alone for the
  // whole 70 seconds and look staler.
  for (const { pest, room, lie } of traps)
    for (const write of [{ seenAt: serverTime() }, ...lie]) await pest.update(room, write);
  await server.clock.advance(50_000);
  for (const { pest, room } of traps) await pest.update(room, { mode: 'trio' });
  const listed = await seeker.list(query('openRooms', open));
  // Neither fresher times nor false ones bring a pest's room ahead of the two.
  expect(listed.slice(0, 2).map(({ id }) => id)).toEqual(wanted);
  // One address id among all the others: the claim to be `elsewhere` has not split them up.
  expect(new Set(listed.slice(2).map(({ fields }) => fields.addressId)).size).toBe(1);
});

it('leaves seats to others in a quick match, and takes all who are at home with its host', async () => {
  const server = await realBackend();
  const roomId = await hostRoom(await server.player(at(1)), { quickMatch: true });
  // The second has a whole IPv6 network, and sits down from another line of it each time.
  const from = (place: number, seat: Seat) => (place === 2 ? { address: `2001:db8:1:${seat}00` } : at(place));
  // Each seat is taken by a new account, so only the address can connect one guest with another.
  const sit = async (place: number, seat: Seat) =>
    sitDown(await server.player(from(place, seat)), roomId, seat).then(() => 'sits', errorCodeOf);
  const [denied, sits] = ['permission-denied', 'sits'];
  // The rows build on each other in one room. Place 2 gets four seats and is denied a fifth, which
  // place 3 then takes, so the seat itself was free. Place 1 is the host's own address and fills
  // the last four.
  for (const [place, seat, verdict] of [
    [2, 1, sits],
    [2, 2, sits],
    [2, 3, sits],
    [2, 4, sits],
    [2, 5, denied],
    [3, 5, sits],
    [1, 6, sits],
    [1, 7, sits],
    [1, 8, sits],
    [1, 9, sits],
  ] as const)
    expect([place, seat, await sit(place, seat)]).toEqual([place, seat, verdict]);
});

it('seats a party whole or not at all, where its neighbours have taken seats', async () => {
  const server = await realBackend();
  const roomIds = [];
  for (const place of [1, 2])
    roomIds.push(await hostRoom(await server.player(at(place)), { quickMatch: true }));
  // Guests are new accounts at one address, 3. The uid is returned because a leader's companions
  // have to name it.
  const sit = async (roomId: string, seat: Seat, extra = {}) => {
    const guest = await server.player(at(3));
    const claim = seatWrite(seat, { Uid: guest.uid, Name: '', Creature: FIGHTER, ...extra });
    return {
      uid: guest.uid,
      verdict: await guest.update(doc('room', roomId), claim).then(() => 'sits', errorCodeOf),
    };
  };
  const [taken, free] = roomIds;
  for (const seat of [1, 2] as const) await sit(taken, seat);
  // Two neighbours sit here already. The leader and two companions would make five from one
  // address, and four is the most, so the leader is refused at once.
  expect((await sit(taken, 3, { Grp: 2 })).verdict).toBe('permission-denied');
  await sit(free, 1);
  // One neighbour, the leader and two companions make exactly four, so this party fits.
  const leader = await sit(free, 2, { Grp: 2 });
  // Only two sit here, but the other two seats are kept for the companions, and a lone neighbour
  // can't have them.
  expect((await sit(free, 3)).verdict).toBe('permission-denied');
  // Naming the leader lets them have the seats that were kept.
  for (const seat of [4, 5] as const)
    expect((await sit(free, seat, { With: leader.uid })).verdict).toBe('sits');
});
