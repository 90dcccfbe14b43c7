// @vitest-environment happy-dom
import { afterEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { type FlagName, funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { setFields } from '../../game/core/records';
import { report } from '../../game/core/report';
import { DAY_MS } from '../../game/core/time-units';
import type { Trainer } from '../../game/meta/social/trainer';
import { doc, errorCodeOf, serverTime } from '../backend';
import { signedInPlayer } from '../backend/testing/players';
import { realBackend, socketTo } from '../backend/testing/real-backend';
import * as sample from '../backend/testing/samples';
import { announceAppState } from '../platform/visibility';
import { S } from '../save';
import * as layer from '.';
import { flushPlayTime } from './play-time';
import { askByCode, befriendByCode } from './testing/company';
import { playOnline, soon } from './testing/playing';

const { social } = layer;
/**
 * Sorted, so that expectations don't depend on the order in which friends arrive.
 */
const namesOnline = () =>
  social.friends
    .filter(({ online }) => online)
    .map(({ name }) => name)
    .sort();

afterEach(() => {
  // Any report left over fails the test. Tests that provoke one on purpose have to call
  // `report.clear()` before they end.
  expect(report.counts()).toEqual({});
  vi.restoreAllMocks();
  vi.useRealTimers();
});

function flip(...flags: FlagName[]): void {
  // The real `on` is taken before the spy replaces it, otherwise the mock would call itself. Flags
  // that are not listed keep their value.
  const { on } = funFlags;
  vi.spyOn(funFlags, 'on').mockImplementation((flag) => on(flag) !== flags.includes(flag));
}

async function found(code: string): Promise<Trainer> {
  const lookup = await layer.lookUpCode(code);
  if ('error' in lookup) throw new Error(lookup.error);
  return lookup.profile;
}

/**
 * The returned array goes on filling until the test ends, so call this before the deed whose news
 * matters.
 */
function hearNews(): layer.News[] {
  const heard: layer.News[] = [];
  onTestFinished(layer.onNews((news) => heard.push(news)));
  return heard;
}

describe('the own trainer', () => {
  it('has code and friends back when the right server answers again', async () => {
    const [{ server, stranger }, wrong] = [await playOnline(), await realBackend()];
    // playOnline has already set up an account. It is dropped so that the claim below runs over
    // the switchable connection instead.
    layer.forgetAccount();
    // Both are reassigned later: `answering` decides which server the next socket reaches, and
    // `hangUp` closes the current one.
    let [answering, hangUp] = [server, () => {}];
    const own = await signedInPlayer((events) => {
      hangUp = events.closed;
      return socketTo(answering.running, events);
    });
    onTestFinished(own.close);
    social.connect = async () => own;
    const account = await layer.ensureAccount({ silent: true });
    if (!account) throw new Error('no account');
    await befriendByCode(await stranger('Ann'), own, account);
    await soon(() => expect(social.friends).toHaveLength(1));
    // This request stays unanswered, so that the end of the test can tell whether its note
    // survived the other server.
    await layer.sendRequest(await found((await stranger('Bob')).code));

    const answerFrom = async (next: typeof server) => {
      // The server is swapped before hanging up, because the reconnect reads `answering`. Waiting
      // for 'connecting' first matters too, or the old 'online' status would satisfy the last
      // check.
      answering = next;
      hangUp();
      await soon(() => expect(own.status).toBe('connecting'));
      own.wake();
      await soon(() => expect(own.status).toBe('online'));
    };
    await answerFrom(wrong);
    expect(await layer.ensureAccount({ silent: true })).not.toMatchObject({ uid: account.uid });
    // Bob's request doesn't exist on this server. The sweep must not take that for a refusal,
    // because the note belongs to the other account.
    await layer.sweepSentRequests();
    await answerFrom(server);
    // The test doesn't call ensureAccount here. The wait that followAccount left behind has to
    // bring the account back by itself.
    await soon(() => expect(social).toMatchObject({ account, friends: [{ name: 'Ann' }] }));
    expect(layer.sentList()).toMatchObject([{ name: 'Bob' }]);
    // What was on its way when the other server came was refused there.
    report.clear();
  });

  it('gets a code, keeps its digits under a new name, and frees the old one', async () => {
    const { server, own, account } = await playOnline();
    // Gives the uid that holds a name with the account's digits, or undefined when nobody does.
    const claimOn = async (name: string) =>
      (await server.read(doc('friendCode', `${name}#${account.tag}`)))?.uid;
    expect([account.reqFrom, await claimOn('robin')]).toEqual(['played', own.uid]);
    expect(await layer.claimName('Admin')).toEqual({ status: 'invalid', reason: 'reserved' });
    // The same claim made twice at once must end in one name with the digits unchanged.
    await Promise.all([layer.claimName('Sky Runner'), layer.claimName('Sky Runner')]);
    expect([S.name, social.account?.tag, await claimOn('skyrunner'), await claimOn('robin')]).toEqual([
      'Sky Runner',
      account.tag,
      own.uid,
      undefined,
    ]);
    expect(await layer.lookUpCode(`skyrunner-${account.tag}`)).toEqual({ error: 'self' });
  });

  it('takes other digits where the code is somebody else’s', async () => {
    const { account, stranger } = await playOnline();
    // The stranger gets the same digits, so the player's claim of "Twin" collides with an existing
    // code and has to move to other digits.
    const twin = await stranger('Twin', { tag: account.tag ?? '' });
    await layer.claimName('Twin');
    expect(social.account?.tag).not.toBe(account.tag);
    expect((await found(twin.code)).uid).toBe(twin.uid);
  });

  it('needs a name of its own while there are no codes', async () => {
    // Flipped before playOnline, so that the first claim already runs without codes.
    flip('friendCodes');
    const { server, own } = await playOnline();
    const ann = await server.player();
    await ann.set(doc('username', 'ann'), { uid: ann.uid, name: 'Ann', createdAt: serverTime() });
    await ann.set(doc('user', ann.uid), { name: 'Ann', nameLower: 'ann' });
    // Ann holds the lower-case key, so a different spelling of her name is taken as well.
    expect([await layer.nameStatus('ANN'), await layer.claimName('ANN')]).toEqual([
      { status: 'taken' },
      { status: 'taken' },
    ]);
    expect(await layer.lookUpName(' aNN')).toMatchObject({ profile: { uid: ann.uid } });
    expect((await server.read(doc('username', 'robin')))?.uid).toBe(own.uid);
  });

  it('shows its match only to whom it may, goes offline when it is left, and writes only what changed', async () => {
    const { server, own } = await playOnline();
    // Polls, because the profile reaches the server some time after the call that changed it.
    const shown = async (fields: object) =>
      soon(async () => expect(await server.read(doc('user', own.uid))).toMatchObject(fields));
    layer.setBattleActivity({ roomId: 'room', mode: 'trio' });
    await shown({ inBattle: true, watchable: true, matchMode: 'trio', trophies: 640 });
    // The public profile says that there is a match but not in which room. The room id stands only
    // in the private profile, checked next with toEqual so that an extra field would fail.
    expect(await server.read(doc('user', own.uid))).not.toMatchObject({ matchRoomId: 'room' });
    expect(await server.read(doc('privateProfile', own.uid))).toEqual({
      tag: social.account?.tag,
      matchRoomId: 'room',
      watchers: 0,
    });
    // Set before the next activity, so the new match is written as not watchable while its mode
    // still shows.
    S.watchPrivacy = 'nobody';
    layer.setBattleActivity({ roomId: 'next', mode: 'duos' });
    await shown({ matchMode: 'duos', watchable: false });
    layer.setBattleActivity(null);
    await shown({ inBattle: false });

    // Spied on only now, so that the last call comes from the app returning to view. Its first
    // write must hold these three fields alone, without unchanged ones such as trophies.
    const commit = vi.spyOn(own, 'commit');
    announceAppState(false);
    await shown({ online: false });
    announceAppState(true);
    await shown({ online: true });
    expect(Object.keys(commit.mock.lastCall?.[0][0].fields ?? {})).toEqual([
      'online',
      'inBattle',
      'lastSeen',
    ]);
  });

  it('sends play time oldest first, and lowers it only once it has arrived', async () => {
    const { server, own } = await playOnline();
    // The newer day is stored first, so insertion order alone would send the wrong one.
    localStorage.setItem(keys.playtimePending, JSON.stringify({ '2026-11-10': 5, '2026-11-09': 1000 }));
    vi.spyOn(own, 'commit').mockRejectedValueOnce(new Error('refused'));
    // The first flush is refused and must lose nothing. After the other two, the older day's 1000
    // seconds have arrived and the newer day's 5 still wait.
    for (let flush = 0; flush < 3; flush++) await flushPlayTime(own);
    expect([
      localStorage.getItem(keys.playtimePending),
      (await server.read(doc('playTime', own.uid)))?.sec,
    ]).toEqual(['{"2026-11-10":5}', 1000]);
    expect(report.counts()).toEqual({ 'playtime.flush': 1 });
    report.clear();
  });

  it('leaves no listener, watch or timer after fifty starts and stops', async () => {
    const { own, friend } = await playOnline();
    await friend('Ann');
    // Stopped before the counting begins, so that what playOnline opened is not mixed into the
    // totals.
    layer.stopSocial();
    // Only intervals are faked, which lets getTimerCount see those left running while other timers
    // keep working for `soon`.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    let open = 0;
    // Wraps a function that returns its own ending: one up at each start, one down at each end. An
    // ending called twice would push the total below zero and show up too.
    const counted =
      <Values extends unknown[]>(start: (...values: Values) => () => void) =>
      (...values: Values) => {
        const end = start(...values);
        open++;
        return () => {
          open--;
          end();
        };
      };
    Object.assign(own, {
      watch: counted(own.watch),
      watchList: counted(own.watchList),
      onStatus: counted(own.onStatus),
    });
    const [added, removed] = [vi.spyOn(window, 'addEventListener'), vi.spyOn(window, 'removeEventListener')];
    for (let round = 0; round < 50; round++) {
      // Two starts at once must open one set of listeners, which relies on the check of `running`
      // after the wait in startSocial.
      await Promise.all([layer.startSocial(), layer.startSocial()]);
      // Odd rounds wait until all eight are open, while even rounds stop right away. So both a
      // settled and a barely begun start are covered.
      if (round % 2) await soon(() => expect(open).toBe(8));
      layer.stopSocial();
    }
    // After the last stop, hiding and showing the app must write nothing, since the presence
    // listener should be gone.
    const commit = vi.spyOn(own, 'commit');
    announceAppState(false);
    announceAppState(true);
    expect([
      open,
      vi.getTimerCount(),
      added.mock.calls.length - removed.mock.calls.length,
      commit.mock.calls,
    ]).toEqual([0, 0, 0, []]);
  });
});

describe('requests', () => {
  it('reach a trainer by code or after a match, and become a friendship on both sides', async () => {
    const { server, own, stranger } = await playOnline();
    const news = hearNews();
    const [ann, bob] = [await stranger('Ann'), await stranger('Bob')];
    // The code is removed from Bob's profile, so the first request has no ground and is refused.
    // Only the shared match makes the same profile acceptable later.
    const bobsProfile = { ...(await found(bob.code)), code: undefined };
    expect(await layer.sendRequest(bobsProfile)).toEqual({ ok: false, reason: 'codeonly' });
    const roomId = await sample.hostRoom(own);
    await sample.sitDown(bob, roomId, 1);
    layer.noteRecentPlayers([{ uid: bob.uid }], 'quick', roomId);
    // The record of who played together is written in the background, and the request to Bob
    // depends on it.
    await soon(async () => expect(await server.read(doc('matchMates', roomId))).not.toBeNull());
    for (const target of [bobsProfile, await found(ann.code)])
      expect(await layer.sendRequest(target)).toEqual({ ok: true, accepted: false });

    await sample.acceptRequest(ann, own.uid);
    await soon(() => expect(namesOnline()).toEqual(['Ann']));
    expect(news.filter(({ kind }) => kind === 'accepted')).toMatchObject([{ friend: { uid: ann.uid } }]);
    // Ann's note is gone because she accepted, while Bob's request is still open.
    expect(layer.sentList().map(({ name }) => name)).toEqual(['Bob']);
    // Who has said yes a moment later is a friend as well.
    expect(await layer.acceptRequest(ann.uid)).toEqual({ ok: true, accepted: true });
  });

  it('rest for a week after a no, but not after a change of mind, and are twenty a day', async () => {
    const { server, own, account, stranger } = await playOnline();
    const ann = await stranger('Ann');
    const target = await found(ann.code);
    await layer.sendRequest(target);
    // Withdrawing also removes the note, so the sweep finds nothing that looks like a refusal and
    // a new request is allowed at once.
    await layer.cancelRequest(ann.uid);
    await layer.sweepSentRequests();
    expect(await layer.sendRequest(target)).toMatchObject({ ok: true });
    // Ann deletes the request herself, which is how a no looks from here: the note remains but the
    // request is gone. The sweep then starts the wait.
    await ann.delete(doc('request', ann.uid, own.uid));
    await layer.sweepSentRequests();
    expect(await layer.sendRequest(target)).toEqual({ ok: false, reason: 'cooldown', days: 7 });
    // Two requests went out above, and the one refused for the cooldown used nothing up. So 18
    // more pass, at indexes 0 to 17, and index 18 is the first false: 2 + 18 = 20.
    expect(Array.from({ length: 19 }, () => layer.socialCapOk('request')).indexOf(false)).toBe(18);

    await askByCode(ann, account, 'Ann');
    await soon(() => expect(layer.addStateOf(ann.uid, target)).toBe('accept'));
    // Ann's own request is waiting, so sending one becomes an acceptance. It goes through although
    // the cooldown still runs and the daily allowance is spent.
    expect(await layer.sendRequest(target)).toEqual({ ok: true, accepted: true });
    expect(await server.read(doc('friend', ann.uid, own.uid))).toMatchObject({ name: 'Robin' });
  });
});

describe('friends', () => {
  it('stay online while the list changes, and go offline when their heartbeat stops', async () => {
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    const { server, own, friend } = await playOnline();
    // The device's own clock is an hour behind the server's.
    await server.clock.advance(DAY_MS / 24);
    const ann = await friend('Ann');
    await soon(() => expect(namesOnline()).toEqual(['Ann']));
    // Runs at every change: while Ann's last heartbeat is at most 25 seconds old, she must be
    // listed as online. If she is missing from the list, lastSeen counts as 0 and the check is
    // passed over.
    onTestFinished(
      layer.onSocialChange(
        () =>
          own.serverNow() - (layer.friendOf(ann.uid)?.lastSeen ?? 0) > 25_000 ||
          expect(namesOnline()).toContain('Ann'),
      ),
    );
    const bob = await friend('Bob');
    await soon(() => expect(namesOnline()).toEqual(['Ann', 'Bob']));
    await server.clock.advance(25_000);
    // Only Bob renews his heartbeat after the 25 seconds, so Ann alone grows stale.
    await bob.merge(doc('user', bob.uid), { lastSeen: serverTime() });
    // The connection's idea of server time has to catch up first, or the check set off by the next
    // line would still take Ann's heartbeat for fresh.
    await soon(() => expect(own.serverNow()).toBeGreaterThan(server.clock.now() - 1000));
    vi.advanceTimersByTime(5000);
    await soon(() => expect(namesOnline()).toEqual(['Bob']));
    // Ann ends the friendship, and after a restart the new list must replace the old one instead
    // of adding to it.
    await ann.delete(doc('friend', ann.uid, own.uid));
    layer.stopSocial();
    await layer.startSocial();
    await soon(() => expect(social.friends.map(({ name }) => name)).toEqual(['Bob']));
  });

  it('who called while the game was closed are heard at the next start, once', async () => {
    const { server, own, friend } = await playOnline();
    const ann = await friend('Ann');
    await soon(() => expect(namesOnline()).toEqual(['Ann']));
    layer.stopSocial();
    const news = hearNews();
    const pings = () => news.filter(({ kind }) => kind === 'ping');
    await ann.set(doc('ping', own.uid, ann.uid), { fromName: 'Ann', at: serverTime(), n: 1, win: null });
    // Puts the state back to that of a page just opened, where no friends are known yet when the
    // ping comes in.
    setFields(social, { friends: [], friendsReady: false });
    await layer.startSocial();
    await soon(() => expect(pings()).toEqual([{ kind: 'ping', uid: ann.uid, name: 'Ann' }]));
    // This restart finds the same ping still stored and must not announce it again.
    layer.stopSocial();
    await layer.startSocial();
    await server.clock.advance(601_000);
    await ann.set(doc('ping', own.uid, ann.uid), { fromName: 'Anna', at: serverTime(), n: 1, win: null });
    await soon(() => expect(pings()).toHaveLength(2));
    // If the restart had repeated the first ping, the second entry would be Ann and not Anna.
    expect(pings()[1]).toMatchObject({ name: 'Anna' });
  });

  it('once blocked, reach the player by no way', async () => {
    const { server, own, account, friend } = await playOnline();
    const ann = await friend('Ann');
    // Ann sits in the player's room, so the chat and spectator attempts below have a real room to
    // aim at.
    const roomId = await sample.hostRoom(own, { private: true });
    await sample.sitDown(ann, roomId, 1);
    const news = hearNews();
    const ping = () =>
      ann.set(doc('ping', own.uid, ann.uid), { fromName: 'Ann', at: serverTime(), n: 1, win: null });
    await soon(() => expect(namesOnline()).toEqual(['Ann']));
    // The ping gets through before the block, which shows that its later refusal comes from the
    // block.
    await ping();
    await soon(() => expect(news).toContainEqual({ kind: 'ping', uid: ann.uid, name: 'Ann' }));

    await layer.blockUser({ uid: ann.uid, name: 'Ann' });
    expect([
      layer.isBlocked(ann.uid),
      social.friends,
      await server.read(doc('friend', ann.uid, own.uid)),
    ]).toEqual([true, [], null]);
    // All are started together, and each aims at the player by a different path: ping, request,
    // invite, reply, watching, and reading the private profile.
    const ways = [
      ping(),
      askByCode(ann, account, 'Ann'),
      ann.set(doc('invite', own.uid, ann.uid), sample.sampleInvite(ann, roomId)),
      ann.set(doc('inviteReply', own.uid, ann.uid), { roomId, status: 'seen', at: serverTime() }),
      ann.set(doc('spectator', roomId, ann.uid), {
        uid: ann.uid,
        hostUid: own.uid,
        name: 'Ann',
        joinedAt: serverTime(),
      }),
      ann.read(doc('privateProfile', own.uid)),
    ];
    // A rejected attempt turns into its error code. One that got through would give some other
    // value and break the comparison.
    expect(await Promise.all(ways.map((way) => way.catch(errorCodeOf)))).toEqual(
      ways.map(() => 'permission-denied'),
    );
    // The call itself may succeed, as the room could have other listeners. What counts is that no
    // copy is stored for the player; after a refusal the made-up id finds nothing either.
    const sent = await ann.call('chatSend', { roomId, clientMsgId: 'm', kind: 'preset', presetId: 'hi' });
    expect(
      await server.read(doc('chatMessage', roomId, own.uid, sent.ok ? sent.msgId : 'refused')),
    ).toBeNull();
    // The same request that was refused above arrives once the block is lifted, so nothing of the
    // block lingers on the server.
    await layer.unblockUser(ann.uid);
    await askByCode(ann, account, 'Ann');
    await soon(() => expect(social.requests).toHaveLength(1));
  });
});
