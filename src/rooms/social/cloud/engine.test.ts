/*
 * Plays cloud save through on simulated devices: each has a storage of its own and one or more
 * engines, which talk to a shared test backend. `signedIn` makes the player and a way to look into
 * the cloud, `deviceOf` a device of that player; the tests change saves, sync in a chosen order
 * and compare device, cloud and copies. The order of the syncs is the point of most scenarios,
 * since an outcome depends on who has pushed or pulled before. Seeded random runs add what fixed
 * scenarios miss, with requests or storage writes cut off at any moment.
 */
import { describe, expect, it, vi } from 'vitest';
import { hiddenDoc } from '../../../../server/backend/store/kinds';
import { type Backend, doc } from '../../../base/backend';
import { realBackend } from '../../../base/backend/testing/real-backend';
import { guardedStore } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';
import { randomStream } from '../../../game/core/rng';
import { newSaveRecord } from '../../../game/meta/new-save';
import type { SaveRecord } from '../../../game/meta/save-record';
import { textHash } from '../../../game/meta/social/cloud-save';
import { BACKUP_KEY, CloudEngine, noteFreshStart } from './engine';

/** Matches won are written into the save's `badges`, so a save tells whose progress it holds. */
const winsIn = (save?: Partial<SaveRecord> | null) => save?.badges ?? [];

async function signedIn() {
  const server = await realBackend();
  const player = await server.player();
  const account = hiddenDoc('account', player.uid);
  await server.running.store.step(null, [account], (step) =>
    step.put(account, { seenAt: Date.now(), linked: ['google'] }),
  );
  // Reads the document directly, past the engines and their simulated failures. A document that
  // does not exist gives null.
  const inCloud = async (kind: 'cloudSave' | 'cloudSaveBackup' = 'cloudSave'): Promise<SaveRecord | null> =>
    JSON.parse((await server.read(doc(kind, player.uid)))?.data ?? 'null');
  return { player, inCloud };
}

/** `fails` is asked before every write to storage, and before and after every request. */
function deviceOf(backend: Backend, name: string, fails = () => false, answerComes = async () => {}) {
  // The device starts with an untouched save, so its first pull needs no `isChosen`.
  const content = new Map([[keys.save as string, JSON.stringify(newSaveRecord(name, 'phone'))]]);
  const mayFail = () => {
    if (fails()) throw new Error('cut off');
  };
  const area = {
    getItem: (key: string) => content.get(key) ?? null,
    // `mayFail` returns nothing, so `text` is what gets stored. When it throws, it does so before
    // `set` runs, and the old content stays whole.
    setItem: (key: string, text: string) => content.set(key, mayFail() ?? text),
  };
  // A failure before the request means that the server has not heard of it. One after it means
  // that the server has done the work and only the answer is lost, which is the harder case for
  // the engine.
  const risky = async <Result>(request: () => Promise<Result>) => {
    mayFail();
    const result = await request();
    await answerComes();
    mayFail();
    return result;
  };
  const store = guardedStore(() => area as unknown as Storage);
  const device = {
    content,
    store,
    isRescued: false,
    // The tests read and change the map directly, so that only the engine meets the simulated
    // failures.
    save: (): SaveRecord => JSON.parse(content.get(keys.save) ?? 'null'),
    backup: (): SaveRecord | undefined => JSON.parse(content.get(BACKUP_KEY) ?? '{}').save,
    // JSON leaves out undefined values, so changing a field to undefined removes it from the save.
    change: (change: Partial<SaveRecord>) =>
      content.set(keys.save, JSON.stringify({ ...device.save(), ...change })),
    // The coins depend on the id, so two devices that each win once, but different matches, end up
    // with different progress even though their counts of wins agree.
    win(id: string) {
      const { wins, coins, matchesPlayed } = device.save();
      device.change({
        wins: wins + 1,
        matchesPlayed: matchesPlayed + 1,
        coins: coins + (Number.parseInt(textHash(id), 36) % 9973),
        badges: [...winsIn(device.save()), id],
      });
    },
    startOver: () => content.set(keys.save, JSON.stringify(newSaveRecord(name, 'phone'))),
  };
  // Returns the device, which is truthy. In `replaceSave` it runs after the write, so a write that
  // throws leaves the save marked as rescued.
  const accept = () => Object.assign(device, { isRescued: false });
  // Each call makes another engine over the same storage, as a second tab of the same device would
  // have. What the tabs know of each other goes through that storage.
  const openTab = () =>
    new CloudEngine(
      {
        uid: backend.uid,
        serverNow: backend.serverNow,
        read: (ref) => risky(() => backend.read(ref)),
        transaction: (work) => risky(() => backend.transaction(work)),
      },
      {
        store,
        name,
        kind: 'phone',
        hasLeft: () => false,
        isRescued: () => device.isRescued,
        acceptRescue: accept,
        replaceSave: (text) => area.setItem(keys.save, text) && accept(),
        changeChoices: (text) => area.setItem(keys.save, text),
      },
    );
  const engine = openTab();
  return Object.assign(device, {
    engine,
    openTab,
    status: async (isThorough = false) => (await engine.check({ isThorough })).status,
  });
}

describe('cloud save', () => {
  it('brings progress to a new device, which keeps what is its own', async () => {
    const { player, inCloud } = await signedIn();
    const [phone, tablet] = [deviceOf(player, 'Ann'), deviceOf(player, 'New')];
    // An untouched save is not worth sending, so the cloud stays empty after the first sync.
    expect([await phone.status(), await inCloud()]).toEqual(['synced', null]);
    phone.win('first');
    phone.change({ devMode: true, controlOffsets: { move: 1 } });
    expect(await phone.engine.pushIfChanged()).toEqual({ status: 'pushed' });
    // The tablet's save still counts as untouched after this. It is therefore "behind", may pull
    // without a question, and leaves no backup.
    tablet.change({ device: 'ipad', _uid: 90 });
    expect([await tablet.status(), (await tablet.engine.pull()).status, await tablet.status()]).toEqual([
      'behind',
      'pulled',
      'synced',
    ]);
    expect(tablet.save()).toMatchObject({ name: 'Ann', badges: ['first'], device: 'ipad', _uid: 90 });
    // Developer mode and the offsets of the controls stay on the phone.
    expect([tablet.save().controlOffsets, tablet.save().devMode, tablet.backup()]).toEqual([
      {},
      undefined,
      undefined,
    ]);

    phone.change({ haptics: false });
    // A setting alone is no news for other devices: a plain check lets it wait, and only a
    // thorough one sends it.
    expect([await phone.status(), await phone.status(true)]).toEqual(['synced', 'pushed']);
    // The changed `wins` make the check push, and the long image makes the text exceed the limit,
    // which is tested before anything is written.
    phone.change({ avatarImg: 'x'.repeat(900_000), wins: 5 });
    expect(await phone.status()).toBe('too-large');
  });

  it('leaves a running ranked match, and the accounts of others, to the device that plays them', async () => {
    const { player, inCloud } = await signedIn();
    const [phone, tablet] = [deviceOf(player, 'Ann'), deviceOf(player, 'New')];
    const match = {
      matchId: 'm',
      rivalUid: 'bob',
      rivalName: '',
      rp: 0,
      rivalRp: 0,
      mapId: '',
      pickUids: [],
    };
    phone.win('first');
    phone.change({ rankedPending: match, matchAccounts: [{ id: 'm', at: Date.now() }] });
    // The push goes first, so that there is a document to change. The match is then written into
    // it by hand, because the tablet has to ignore it even if the cloud holds it.
    await phone.status();
    // As a version of the game wrote it that did not know this.
    await player.update(doc('cloudSave', player.uid), {
      data: JSON.stringify({ ...(await inCloud()), rankedPending: match }),
    });
    await tablet.engine.pull();
    const { badges, rankedPending, matchAccounts } = tablet.save();
    expect([badges, rankedPending, matchAccounts ?? []]).toEqual([['first'], undefined, []]);
    // The phone has a played save, so it pulls only with `isChosen`. It keeps its own running
    // match through the pull.
    await phone.engine.pull({ isChosen: true });
    expect(phone.save().rankedPending).toEqual(match);
  });

  it('keeps a ranked match that was left, whichever device syncs first', async () => {
    const { player } = await signedIn();
    const [phone, tablet] = [deviceOf(player, 'Ann'), deviceOf(player, 'New')];
    phone.win('first');
    phone.change({ rankedRp: 1300, rankedWins: 9 });
    await phone.status();
    await tablet.engine.pull();
    // Leaving costs points and adds a loss. The lower rating must still count as progress, or the
    // tablet would not be offered it.
    const leave = { rankedRp: 1280, rankedLosses: 1 };
    phone.change(leave);
    expect(await phone.engine.pushIfChanged()).toEqual({ status: 'pushed' });
    expect(await tablet.status()).toBe('pull');
    await tablet.engine.pull({ isChosen: true });
    expect([tablet.save(), await tablet.status()]).toMatchObject([leave, 'synced']);

    // Now both have moved on from the same save. The tablet syncs first and is simply pushed; the
    // phone comes second and has to ask.
    phone.change({ rankedRp: 1260, rankedLosses: 2 });
    tablet.win('second');
    expect([await tablet.status(), await phone.status()]).toEqual(['pushed', 'conflict']);
  });

  it('asks when two devices have earned the very same while apart, and only then', async () => {
    const { player } = await signedIn();
    const [phone, tablet] = [deviceOf(player, 'Ann'), deviceOf(player, 'New')];
    phone.win('first');
    await phone.status();
    await tablet.engine.pull();
    for (const device of [phone, tablet]) {
      const { wins, coins } = device.save();
      // Wins and coins grow alike on both devices, so only `lastMatch` can tell the two matches
      // apart.
      device.change({ wins: wins + 1, coins: coins + 50, lastMatch: `of ${device === phone}` });
    }
    // The tablet's conflict writes nothing to the cloud, so the phone still finds itself in sync
    // afterwards.
    expect([await phone.status(), await tablet.status(), await phone.status()]).toEqual([
      'pushed',
      'conflict',
      'synced',
    ]);
    await tablet.engine.pull({ isChosen: true });
    // A version that knows no matches, and a gift that both have taken.
    for (const device of [phone, tablet]) device.change({ lastMatch: undefined, gems: 90 });
    expect([await phone.status(), await tablet.status()]).toEqual(['pushed', 'synced']);
    // For the same price, each has trained another creature.
    for (const [trained, device] of [phone, tablet].entries()) {
      const { creatures, coins } = device.save();
      // The phone raises the first creature and the tablet the second, both for 60 coins. The
      // coins agree, so the conflict has to come from the creatures.
      const raised = creatures.map((creature, at) => ({ ...creature, lvl: at === trained ? 2 : 1 }));
      device.change({ creatures: raised, coins: coins - 60 });
    }
    expect([await phone.status(), await tablet.status()]).toEqual(['pushed', 'conflict']);
  });

  it('brings a breeding along, though it has neither cost nor earned anything', async () => {
    const { player } = await signedIn();
    const [phone, tablet] = [deviceOf(player, 'Ann'), deviceOf(player, 'New')];
    phone.win('first');
    await phone.status();
    await tablet.engine.pull();
    const breeding = {
      uid1: 'c1',
      uid2: 'c2',
      sp1: 'blazelion',
      sp2: 'thornstag',
      startMs: 1,
      durationMs: 9,
    };
    // Neither wins nor coins change here, yet `pushIfChanged` must notice the breeding, and the
    // tablet must be offered it.
    phone.change({ nursery: breeding });
    expect([(await phone.engine.pushIfChanged()).status, await tablet.status()]).toEqual(['pushed', 'pull']);
    await tablet.engine.pull({ isChosen: true });
    expect(tablet.save().nursery).toEqual(breeding);
  });

  it('carries a choice to the other device unasked, however long that one has been idle', async () => {
    const { player, inCloud } = await signedIn();
    const [phone, tablet] = [deviceOf(player, 'Ann'), deviceOf(player, 'New')];
    phone.win('first');
    await phone.status();
    await tablet.engine.pull();
    phone.change({ trainerPortrait: 4, skins: { owned: [], global: 'ember' } });
    const [first, ...others] = phone.save().creatures;
    phone.change({ creatures: [{ ...first, fav: true, nick: 'Bo' }, ...others] });
    tablet.change({ favoriteUid: 'c2', haptics: false });
    // The second call finds nothing changed since the first and sends no request.
    expect([await phone.engine.pushIfChanged(), await phone.engine.pushIfChanged()]).toEqual([
      { status: 'pushed' },
      { status: 'synced' },
    ]);
    // The tablet first takes over the phone's choices, then pushes because its own favorite is
    // news to the cloud. The phone's next check takes that favorite over; it reports "synced", as
    // it has nothing to send itself.
    expect([await tablet.status(true), await phone.status(), await tablet.status()]).toEqual([
      'pushed',
      'synced',
      'synced',
    ]);
    const both = { trainerPortrait: 4, skins: { global: 'ember' }, favoriteUid: 'c2' };
    for (const save of [phone.save(), tablet.save(), await inCloud()]) {
      expect(save).toMatchObject(both);
      expect(save?.creatures).toMatchObject([{ fav: true, nick: 'Bo' }, others[0], others[1]]);
    }
    // The tablet's setting does not travel with its choices, so the phone still has none.
    expect(phone.save().haptics).toBeUndefined();
  });

  it('keeps a choice that was made offline when newer progress is loaded over it', async () => {
    const { player } = await signedIn();
    const [phone, tablet] = [deviceOf(player, 'Ann'), deviceOf(player, 'New')];
    phone.win('first');
    await phone.status();
    await tablet.engine.pull();
    // Only the phone has changed the portrait, but both have changed the favorite. After the pull
    // the phone keeps its portrait, while the favorite that already reached the cloud wins.
    phone.change({ trainerPortrait: 4, favoriteUid: 'c1' });
    tablet.win('second');
    tablet.change({ favoriteUid: 'c2' });
    expect([await tablet.status(), await phone.status()]).toEqual(['pushed', 'pull']);
    await phone.engine.pull({ isChosen: true });
    // The entries are evaluated from left to right: the phone pushes its portrait before the
    // tablet syncs, and the tablet is read only after that.
    expect([phone.save(), await phone.status(), await tablet.status(), tablet.save()]).toMatchObject([
      { trainerPortrait: 4, favoriteUid: 'c2', badges: ['first', 'second'] },
      'pushed',
      'synced',
      { trainerPortrait: 4, favoriteUid: 'c2' },
    ]);
  });

  it('keeps the name that each device has given another creature', async () => {
    const { player } = await signedIn();
    const [phone, tablet] = [deviceOf(player, 'Ann'), deviceOf(player, 'New')];
    phone.win('first');
    await phone.status();
    await tablet.engine.pull();
    // The phone names the first creature, the tablet the second. Names are joined creature by
    // creature; taking the whole list from one side would lose one of them.
    for (const [named, device] of [phone, tablet].entries()) {
      const { creatures } = device.save();
      device.change({ creatures: creatures.map((one, at) => (at === named ? { ...one, nick: 'Bo' } : one)) });
    }
    phone.win('second');
    expect([await phone.status(), await tablet.status()]).toEqual(['pushed', 'pull']);
    await tablet.engine.pull({ isChosen: true });
    expect([await tablet.status(), await phone.status()]).toEqual(['pushed', 'synced']);
    for (const { save } of [phone, tablet])
      expect(save().creatures.map(({ nick }) => nick)).toEqual(['Bo', 'Bo', undefined]);
  });

  it('knows which choice is newer, also by a note that an earlier version has left', async () => {
    const { player } = await signedIn();
    const [phone, tablet] = [deviceOf(player, 'Ann'), deviceOf(player, 'New')];
    phone.win('first');
    await phone.status();
    await tablet.engine.pull();
    // Without `choices` in the note, the engine has to go by revisions. Both devices know revision
    // 1. The phone finds the cloud still at 1, so its portrait is the newer one; the tablet then
    // finds revision 2, so the cloud's choices are.
    for (const { content } of [phone, tablet])
      content.set(keys.cloudMeta, (content.get(keys.cloudMeta) ?? '').replace(/"choices":\{.*?\},/g, ''));
    phone.change({ trainerPortrait: 4 });
    expect([await phone.status(), await tablet.status()]).toEqual(['pushed', 'synced']);
    expect([phone.save().trainerPortrait, tablet.save().trainerPortrait]).toEqual([4, 4]);
  });

  it.each([1, 2, 3, 4, 5, 6])(
    'loses no choice in random run %i, whichever answers get lost',
    async (seed) => {
      const chance = randomStream(seed);
      const { player, inCloud } = await signedIn();
      // Stays 0 during the setup, so that both devices surely start from the same save.
      let risk = 0;
      const answer = async () => {
        if (chance() < risk) throw new Error('cut off');
      };
      const [phone, tablet] = ['Ann', 'New'].map((name) => deviceOf(player, name, undefined, answer));
      phone.win('first');
      await phone.status();
      await tablet.engine.pull();
      const chosen = {};
      // `chosen` gathers the latest value of each choice. Each device changes a field of its own,
      // so it is clear what must survive in the end.
      const choose = (device: typeof phone, choice: Partial<SaveRecord>) =>
        device.change(Object.assign(chosen, choice) && choice);
      async function sync({ engine }: typeof phone): Promise<string> {
        const { status } = await (chance() < 0.5 ? engine.check() : engine.pushIfChanged());
        // An offer is taken up in 7 of 10 cases; otherwise the device goes on with its older save
        // for a while.
        return status === 'pull' && chance() < 0.7 ? (await engine.pull({ isChosen: true })).status : status;
      }
      risk = 0.2;
      for (let step = 1; step < 200; step++) {
        const roll = chance();
        if (roll < 0.1) choose(phone, { trainerPortrait: step });
        else if (roll < 0.2) choose(tablet, { favoriteUid: `c${step}` });
        else if (roll < 0.3) phone.win(`win ${step}`);
        else expect(await sync(roll < 0.65 ? phone : tablet).catch(() => '')).not.toBe('conflict');
      }
      risk = 0;
      // Several rounds without failures, because a choice needs one sync to reach the cloud and
      // another to reach the other device.
      for (const device of [phone, tablet, phone, tablet, phone, tablet])
        if ((await device.status()) === 'pull') await device.engine.pull({ isChosen: true });
      expect([phone.save(), tablet.save(), await inCloud()]).toMatchObject([chosen, chosen, chosen]);
    },
  );

  it('takes what it has sent for its own, also when the answer got lost', async () => {
    const { player, inCloud } = await signedIn();
    const phone = deviceOf(player, 'Ann');
    phone.win('first');
    await phone.status();
    phone.win('second');
    const { transaction } = player;
    vi.spyOn(player, 'transaction').mockImplementationOnce(async (work) => {
      await transaction.call(player, work);
      throw new Error('cut off');
    });
    await expect(phone.status()).rejects.toThrow('cut off');
    expect(winsIn(await inCloud())).toEqual(['first', 'second']);
    phone.win('third');
    // The cloud holds a save whose answer the phone has not heard. The note it made before sending
    // lets it recognize that save as its own and push the third win on top, instead of reporting a
    // conflict.
    expect([await phone.status(), winsIn(await inCloud())]).toEqual(['pushed', ['first', 'second', 'third']]);
  });

  it('takes it for its own even when another device has gone on from there meanwhile', async () => {
    const { player } = await signedIn();
    let isLost = false;
    const phone = deviceOf(player, 'Ann', undefined, async () => {
      if (isLost) throw new Error('cut off');
    });
    const tablet = deviceOf(player, 'New');
    phone.win('first');
    const { transaction } = player;
    vi.spyOn(player, 'transaction').mockImplementationOnce((work) => {
      // Set only when the push begins, so the read before it still succeeds and just the answer to
      // the push is lost.
      isLost = true;
      return transaction.call(player, work);
    });
    await expect(phone.status()).rejects.toThrow('cut off');
    isLost = false;
    await tablet.engine.pull();
    tablet.win('second');
    // The cloud now holds the tablet's save, which descends from what the phone sent. The phone
    // has earned nothing since, so it gets an offer and no conflict.
    expect([await tablet.status(), await phone.status()]).toEqual(['pushed', 'pull']);
  });

  it('never asks because two tabs of one device sync at once, whichever answer comes first', async () => {
    const chance = randomStream(3);
    const { player } = await signedIn();
    async function pass(): Promise<void> {
      // Waits for up to six turns of the event loop, so that the answers of the two tabs overtake
      // each other in varying order.
      for (let turns = chance() * 6; turns > 0; turns--) await new Promise(setImmediate);
    }
    const phone = deviceOf(player, 'Ann', undefined, async () => {
      await pass();
      if (chance() < 0.05) throw new Error('cut off');
    });
    const outcomes = new Set<string>();
    // Both tabs play on the one save of the phone. As no other device takes part, a conflict or an
    // offer to pull could only come from the tabs mistaking each other for one.
    async function play(tab: CloudEngine): Promise<void> {
      for (let round = 0; round < 150; round++) {
        if (chance() < 0.5) phone.win(`win ${round}`);
        await pass();
        const result = await tab.check().catch(() => ({ status: 'failed' }));
        outcomes.add(result.status);
      }
    }
    await Promise.all([phone.engine, phone.openTab()].map(play));
    expect([...outcomes].sort()).toEqual(['failed', 'pushed', 'synced']);
  });

  it('does not send a save that was pulled in one tab over what another tab was just sending', async () => {
    const { player, inCloud } = await signedIn();
    const answers: (() => void)[] = [];
    let isHeld = false;
    const phone = deviceOf(player, 'Ann', undefined, async () => {
      // While `isHeld`, a request has already reached the server, but its answer waits until the
      // test calls the matching entry of `answers`.
      if (isHeld) await new Promise<void>((resolve) => answers.push(resolve));
    });
    const hold = (count: number) => vi.waitUntil(() => answers.length === count);
    phone.win('first');
    await phone.status();
    phone.win('second');
    isHeld = true;
    // The first answer held is the pull's, with only the first win in it. The second is the read
    // of the other tab's check.
    const pulling = phone.openTab().pull({ isChosen: true });
    await hold(1);
    const pushing = phone.status();
    await hold(2);
    // Letting the check go on makes it push the second win, whose answer becomes the third one
    // held.
    answers[1]();
    await hold(3);
    isHeld = false;
    // The pull now replaces the save with the older one and drops the notes of what was sent. When
    // the push hears its answer, it finds its note gone and leaves the pull's note alone.
    // Otherwise the phone would take the pulled save for progress on the newest revision and send
    // it over the second win.
    answers[0]();
    await pulling;
    answers[2]();
    expect([await pushing, winsIn(phone.save()), await phone.status()]).toEqual([
      'pushed',
      ['first'],
      'pull',
    ]);
    expect(winsIn(await inCloud())).toEqual(['first', 'second']);
  });

  it('does not offer as newer what a server knows that was set back to a backup', async () => {
    const { player, inCloud } = await signedIn();
    const [phone, tablet] = [deviceOf(player, 'Ann'), deviceOf(player, 'New')];
    const ref = doc('cloudSave', player.uid);
    phone.win('first');
    await phone.status();
    const backup = await player.read(ref);
    phone.win('second');
    await phone.status();
    await tablet.engine.pull();
    // The cloud falls back to revision 1, while both devices know revision 2. That older save must
    // not be offered to the phone, which pushes its own again.
    if (backup) await player.set(ref, backup);
    expect([await phone.status(), winsIn(await inCloud())]).toEqual(['pushed', ['first', 'second']]);
    if (backup) await player.set(ref, backup);
    // Pushing onto revision 1 gives revision 2 once more, the number the tablet knows, but with a
    // third win it has not seen. The tablet must compare the progress too, or it would write over
    // that win.
    phone.win('third');
    await phone.status();
    tablet.win('elsewhere');
    expect(await tablet.status()).toBe('conflict');
  });

  it('never lets a rescued, missing or new save replace a played one unasked, or without a copy', async () => {
    const { player, inCloud } = await signedIn();
    const phone = deviceOf(player, 'Ann');
    phone.win('first');
    await phone.status();
    // A rescued save may have lost progress, so although it stems from what the cloud holds, it
    // may not be pushed without a question.
    Object.assign(phone, { isRescued: true }).change({ coins: 0 });
    expect(await phone.status()).toBe('conflict');
    phone.startOver();
    expect(await phone.status()).toBe('behind');
    // A save that is missing altogether is treated like an untouched one: the device may pull, and
    // the cloud stays as it is.
    Object.assign(phone, { isRescued: false }).content.delete(keys.save);
    expect([await phone.status(), winsIn(await inCloud())]).toEqual(['behind', ['first']]);

    // Marks the existing notes, so that the next push starts a new line and copies the played save
    // it replaces. Without the mark, the new save would not be pushed over the old game.
    noteFreshStart(phone.store);
    phone.startOver();
    phone.win('after the reset');
    expect(await phone.status()).toBe('pushed');
    expect([winsIn(await inCloud()), winsIn(await inCloud('cloudSaveBackup'))]).toEqual([
      ['after the reset'],
      ['first'],
    ]);

    // Who starts over while another device plays on does not find the old game again.
    const tablet = deviceOf(player, 'New');
    await tablet.engine.pull();
    tablet.win('meanwhile');
    await tablet.status();
    noteFreshStart(phone.store);
    phone.startOver();
    // An untouched save would normally just be "behind" and pull. The mark of the fresh start
    // turns that into a question.
    expect(await phone.status()).toBe('conflict');
  });

  it('repairs a pulled save like a stored one, and refuses what is none', async () => {
    const { player } = await signedIn();
    const [phone, tablet] = [deviceOf(player, 'Ann'), deviceOf(player, 'New')];
    phone.win('first');
    await phone.status();
    // Valid JSON, but not a record. The pull has to fail before it replaces anything, so the
    // tablet keeps its own save.
    await player.update(doc('cloudSave', player.uid), { data: '[1]' });
    await expect(tablet.engine.pull({ isChosen: true })).rejects.toThrow();
    expect(tablet.save().name).toBe('New');
    await player.update(doc('cloudSave', player.uid), {
      data: JSON.stringify({ ...phone.save(), coins: 'many', creatures: [{ sp: 'constructor' }] }),
    });
    await tablet.engine.pull({ isChosen: true });
    expect(tablet.save()).toMatchObject({ coins: 0, wins: 1, creatures: { length: 3 } });
  });

  it.each(Array.from({ length: 12 }, (_, seed) => seed + 1))(
    'loses no played save without a copy in random run %i',
    async (seed) => {
      const chance = randomStream(seed);
      const { player, inCloud } = await signedIn();
      // Failures draw from the same stream as the steps. Each storage write, and each request
      // before and after it runs, fails in about 8 of 100 cases.
      const devices = ['Phone', 'Tablet'].map((name) => deviceOf(player, name, () => chance() < 0.08));
      const holds = (save: SaveRecord | null | undefined, wins: readonly string[]) =>
        wins.every((win) => winsIn(save).includes(win));
      const outcomes = new Set<string>();

      async function sync({ engine }: (typeof devices)[number]): Promise<void> {
        let result = await (chance() < 0.5
          ? engine.check({ isThorough: chance() < 0.3 })
          : engine.pushIfChanged());
        // Only "behind" is followed by a pull without a choice, as the engine promises that the
        // device has nothing to lose then.
        if (result.status === 'behind') result = await engine.pull();
        outcomes.add(result.status);
        // Of the conflicts, 40 in 100 keep the device's save. The rest draw again, so 42 load the
        // cloud's and 18 stay open for a later sync.
        if (result.status === 'conflict' && chance() < 0.4) await engine.keepDevice();
        else if ((result.status === 'conflict' || result.status === 'pull') && chance() < 0.7)
          await engine.pull({ isChosen: true });
      }

      for (let step = 0; step < 150; step++) {
        const device = devices[Math.floor(chance() * 2)];
        const roll = chance();
        if (roll < 0.35) device.win(`win ${step}`);
        else if (roll < 0.39)
          Object.assign(device, { isRescued: true }).change({ badges: winsIn(device.save()).slice(1) });
        else {
          // Noted before each sync, since the promise covers a single sync: what either side held
          // must afterwards still be there or in that side's copy, even if the sync was cut off
          // halfway.
          const before = { local: winsIn(device.save()), cloud: winsIn(await inCloud()) };
          await sync(device).catch(() => outcomes.add('failed'));
          const [cloud, copy] = [await inCloud(), await inCloud('cloudSaveBackup')];
          expect(
            holds(device.save(), before.local) || holds(device.backup(), before.local),
            `the device at step ${step}`,
          ).toBe(true);
          expect(holds(cloud, before.cloud) || holds(copy, before.cloud), `the cloud at step ${step}`).toBe(
            true,
          );
        }
      }
      // Makes sure that the run has really come through pushes, conflicts and failures, and has
      // not passed for want of them.
      expect([...outcomes]).toEqual(expect.arrayContaining(['pushed', 'conflict', 'failed']));
    },
  );
});
