// @vitest-environment happy-dom
import { createHash } from 'node:crypto';
import { afterEach, beforeAll, describe, expect, it, onTestFinished, vi } from 'vitest';
import * as backendDoor from '../../base/backend';
import { BackendError, doc, query, serverTime } from '../../base/backend';
import * as sample from '../../base/backend/testing/samples';
import { Lifetime } from '../../base/platform/lifetime';
import type { NativeBridge } from '../../base/platform/native-bridge';
import { S, save } from '../../base/save';
import {
  blockUser,
  ensureAccount,
  forgetAccount,
  noteRecentPlayers,
  onSocialChange,
  social,
} from '../../base/social';
import { sampleProfile } from '../../base/social/testing/company';
import { playOnline, soon } from '../../base/social/testing/playing';
import { html } from '../../base/ui/html';
import { coverMenus, go } from '../../base/ui/navigation';
import { connectDrawing } from '../../base/ui/navigation/navigate';
import { addRoom } from '../../base/ui/navigation/rooms';
import { closeLayers } from '../../base/ui/overlays';
import { findAll } from '../../base/ui/page';
import { lend, mountAppPage, tap, textOf } from '../../base/ui/testing/app-page';
import { keys } from '../../game/core/keys';
import { MV } from '../../game/core/registry';
import { report } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { socialRoom } from '.';
import { resetTrainer } from './account/leave';
import { retireProfiles } from './account/retire';
import { partyChat } from './chat/service';
import { handleLink } from './friends/links';
import { scan } from './friends/scan';
import { startTalk } from './match/talk';
import { watchFriend } from './match/watch';
import { askForPush, unregisterDevice } from './notices/push';
import { service, sheets } from './on-demand';

/**
 * Plays the social features through a mounted page, against the server that playOnline provides.
 * Other trainers act by writing documents or making calls, and the tests then wait until the page
 * or the server shows the outcome. The rooms are set up once, so layers, mocks and the current
 * screen would leak from test to test if they were not cleared after each. A test that provokes an
 * error report must clear it itself, since leftover reports fail it. The hostile text holds both
 * an image tag and an icon word in braces.
 */
const HOSTILE = '<img src=x id=pwn>{gems}';
/** Whoever bears such a name. */
const UNNAMED = 'Trainer';

/**
 * With no text given, this waits merely for the element to exist. The selector is passed along so
 * that a failure names it.
 */
const shows = (selector: string, text = '') => soon(() => expect(textOf(selector), selector).toContain(text));
/**
 * Sets the value without firing an input event, and returns the field for later checks.
 */
const type = (selector: string, value: string) => Object.assign(findAll(selector)[0], { value });
/**
 * The event must bubble to reach listeners further up, and be cancelable so that they can keep the
 * form from loading a page.
 */
const submit = (selector: string) =>
  findAll(selector)[0].dispatchEvent(new Event('submit', { bubbles: true, cancelable: true }));

async function tapSoon(selector: string): Promise<void> {
  await shows(selector);
  tap(selector);
}

/**
 * The property is deleted, not set to undefined, so later tests run as in a plain browser.
 */
function inShell(bridge: NativeBridge): void {
  window.MVNative = bridge;
  onTestFinished(() => void Reflect.deleteProperty(window, 'MVNative'));
}

/** The party's chat with one guest. */
async function inParty({ server, own, stranger }: Awaited<ReturnType<typeof playOnline>>) {
  // The player hosts and the guest takes seat 1 before the chat begins to follow the room.
  const mate = await stranger('Mate');
  const roomId = await sample.hostRoom(own);
  await sample.sitDown(mate, roomId, 1);
  const bubbles: string[] = [];
  const showBubble = (_: string, text: string) => void bubbles.push(text);
  // Each change of the room is handed on to the chat. If the room is gone, the chat gets that
  // empty value and no party.
  own.watch(doc('room', roomId), (room) =>
    partyChat.follow(room && { roomId, room, leaderStarts: true, showBubble }),
  );
  onTestFinished(() => partyChat.follow(null));
  // Callers may open the chat at once, because it is known to be on by the time this returns.
  await soon(() => expect(partyChat.isOn()).toBe(true));
  // The phrase's id also serves as the message's id, so a test should say each phrase once.
  const says = (presetId: string) =>
    mate.call('chatSend', { roomId, clientMsgId: presetId, kind: 'preset', presetId });
  return { mate, roomId, bubbles, says, room: () => server.read(doc('room', roomId)) };
}

// The order counts: the rooms must be known before their steps run and their parts load. The blank
// home screen gives the tests somewhere to go when they leave Friends.
beforeAll(async () => {
  mountAppPage();
  addRoom({ screens: { home: { load: () => ({ render: () => html`` }) } } });
  addRoom(socialRoom);
  connectDrawing(() => {});
  Object.assign(MV, { online: { connect() {} } });
  // These steps are run by hand, as no app start does it here.
  for (const step of Object.values(socialRoom.beforeFirstScreen ?? {})) step();
  await Promise.all([service.load(), sheets.load()]);
});

// The report check stands last, so layers, screen and mocks are already cleared when it fails.
afterEach(() => {
  closeLayers();
  // Nothing fades out in a test document.
  for (const closed of findAll('.mv-leaving')) closed.remove();
  go('home');
  vi.restoreAllMocks();
  expect(report.list()).toEqual([]);
});

describe('the Friends screen', () => {
  it('shows no markup of strangers, in rows, toasts, banners, sheets and the chat', async () => {
    const online = await playOnline();
    const { server, account, friend, stranger } = online;
    // Writes the profile straight to the server, past whatever the client would check. Fields
    // given by the caller win over the spoiled looks.
    const spoil = (uid: string, fields = {}) => {
      const looks = {
        trainerPortrait: null,
        badgePic: 'season1',
        iconBg: 'url(https://evil.example)',
        dailyTitleId: HOSTILE,
        badges: [HOSTILE],
      };
      return server.put(doc('user', uid), {
        ...sampleProfile(HOSTILE, looks),
        lastSeen: Date.now(),
        ...fields,
      });
    };
    const [ann, bob] = [await friend('Ann', { online: false }), await stranger('Bob')];
    await spoil(bob.uid, { matchMode: HOSTILE });
    // No profile is written for this uid, so the name can come from nowhere but the match.
    noteRecentPlayers([{ uid: 'gone', name: HOSTILE }], HOSTILE);
    go('friends');
    await shows('[data-section=played]', UNNAMED);
    // Ann has to be listed under her own name first. Her spoiled profile then arrives as a change,
    // which is what the banner tells of.
    await shows('[data-section=offline]', 'Ann');
    await spoil(ann.uid, { inBattle: true, matchRoomId: 'r', matchMode: HOSTILE });
    await shows('#friendBanner', UNNAMED);
    const asked = { fromUid: bob.uid, fromName: HOSTILE, createdAt: Date.now() };
    await server.put(doc('request', account.uid, bob.uid), asked);
    await shows('#toast', UNNAMED);
    await shows('[data-section=requests]', UNNAMED);
    // In a link, # would begin the fragment, so a code such as Bob#12 travels as Bob-12.
    handleLink(`morvalo://friend/${bob.code.replace('#', '-')}`);
    await shows('#friendInvite', UNNAMED);
    MV.social.openProfile(ann.uid);
    await shows('#trainerSheet h2', UNNAMED);
    tap('[data-deed=block]');
    // The card from the link is a question too and may still be open, so the selector passes over
    // it.
    await shows('.mv-question:not(.add-card) h2', UNNAMED);

    const { mate, roomId } = await inParty(online);
    partyChat.toggle();
    // The preset id is a name that plain objects inherit, so a careless lookup in a table of
    // phrases would find something. The message is of kind text and must be shown by its text.
    await server.put(doc('chatMessage', roomId, account.uid, 'm'), {
      id: 'm',
      kind: 'text',
      from: mate.uid,
      fromName: HOSTILE,
      text: HOSTILE,
      presetId: 'constructor',
      at: Date.now(),
    });
    // Names are replaced by a neutral one, but a message is shown word for word, as plain text.
    await shows('.chat-message p', HOSTILE);
    // The whole document is searched at the end, so every place visited above is covered at once:
    // no element came from the tag, and the foreign address appears nowhere.
    expect([findAll('#pwn'), document.body.innerHTML.includes('evil.example')]).toEqual([[], false]);
  });

  it('accepts nobody but the one whose button was pressed', async () => {
    const { server, own, account, stranger } = await playOnline();
    const asks = async (name: string, createdAt: number) => {
      const { uid } = await stranger(name);
      const ref = doc('request', account.uid, uid);
      await server.put(ref, { fromUid: uid, fromName: name, createdAt });
      await shows(`[data-uid="${uid}"]`, name);
      return ref;
    };
    go('friends');
    const first = await asks('Ann', 1);
    // This keeps the very button drawn for Ann, whatever later becomes of her row.
    const [pressed] = findAll('[data-deed=accept]');
    const second = await asks('Bob', 2);
    // Ann's request vanishes before the press. If the button were reused for Bob's row, the press
    // would accept him instead.
    await own.delete(first);
    await soon(() => expect(findAll('[data-deed=accept]')).toHaveLength(1));
    pressed.click();
    await shows('#toast', t('friends.req.acceptfailed'));
    // Bob's request is still waiting, so the press concerned Ann alone and failed.
    expect(await server.read(second)).not.toBeNull();
    report.clear();
  });

  it('lets a blocked trainer back in', async () => {
    const { friend } = await playOnline();
    const { uid } = await friend('Ann', { online: false });
    await blockUser({ uid, name: 'Ann' });
    go('friends');
    await shows('[data-section=blocked]', 'Ann');
    tap('[data-deed=unblock]');
    // The section goes with its last row; no empty heading stays behind.
    await soon(() => expect(findAll('[data-section=blocked]')).toEqual([]));
  });

  it('asks again for a trainer name that was not given, and calls only a lost connection one', async () => {
    await playOnline();
    // Without an account and with the placeholder as name, opening Friends has to ask for a name.
    // The prompt is first declined, then called up again from the empty screen.
    forgetAccount();
    S.name = 'Trainer';
    go('friends');
    await tapSoon('#namePrompt .btn.plain');
    await shows('.friends-hero-words', 'Pick a trainer name to get your code');
    await tapSoon('.friends-empty .btn.primary');
    await shows('#namePrompt');
    type('#namePrompt input', 'Mira');
    submit('#namePrompt form');
    await shows('.friends-hero-words', 'Mira#');

    // The second half has a name but no connection. Leaving and entering again makes the screen
    // try anew.
    forgetAccount();
    const { connect } = social;
    social.connect = () => Promise.reject(new BackendError('unavailable'));
    go('home');
    go('friends');
    await shows('.friends-empty', 'No connection');
    // This was a plain assignment and not a spy, so restoreAllMocks would not undo it.
    social.connect = connect;
  });

  it('keeps its rows and what is typed while a hundred friends come and go, and rests while they only beat', async () => {
    const { server, own, stranger } = await playOnline();
    const uids = Array.from({ length: 100 }, (_, index) => `friend${index}`);
    // One function serves both as a change and as a mere heartbeat: the time is always new, while
    // the online state differs only if the caller says so.
    const beat = (uid: string, online = true) =>
      server.put(doc('user', uid), { ...sampleProfile(uid), online, lastSeen: Date.now() });
    for (const uid of uids) {
      await beat(uid);
      // A friendship is two documents, one under each trainer.
      for (const [one, other] of [
        [uid, own.uid],
        [own.uid, uid],
      ])
        await server.put(doc('friend', one, other), { name: uid, since: 1 });
    }
    go('friends', { focus: 'code' });
    await soon(() => expect(findAll('[data-section=online] .friend-row')).toHaveLength(100));
    // Friend 99 is not among the first 40, who go offline below, so this row has no reason to move
    // or to be rebuilt.
    const [row] = findAll('[data-uid=friend99]');
    const field = type('.code-form [name=name]', (await stranger('Ann')).code);
    for (const uid of uids.slice(0, 40)) await beat(uid, false);
    await shows('[data-section=offline] .pill', '40');
    // The same element is still in the page and the field keeps focus and text, so redrawing has
    // to patch the page in place.
    expect([row.isConnected, document.activeElement === field, field.value]).toEqual([
      true,
      true,
      expect.stringMatching(/^Ann#/),
    ]);

    // Listening starts after the 40 have settled, so nothing but the heartbeats of the other 60
    // can call it.
    const changed = vi.fn();
    onTestFinished(onSocialChange(changed));
    const before = social.friends.find(({ uid }) => uid === 'friend99')?.lastSeen ?? 0;
    for (const uid of uids.slice(40)) await beat(uid);
    // Waiting for the last heartbeat gives the check below its meaning: the news has arrived, and
    // still nobody was told.
    await soon(() =>
      expect(social.friends.find(({ uid }) => uid === 'friend99')?.lastSeen).toBeGreaterThan(before),
    );
    expect(changed).not.toHaveBeenCalled();

    // The code typed before all those redraws can still be sent.
    submit('.code-form');
    await tapSoon('.code-box [data-deed=add]');
    await shows('.code-box [data-deed=sent]');
  });

  it('says so when unfriending fails', async () => {
    const { own, friend } = await playOnline();
    const ann = await friend('Ann');
    await soon(() => expect(social.friends).toHaveLength(1));
    MV.social.openProfile(ann.uid);
    await tapSoon('[data-deed=unfriend]');
    // The refusal is set up once the question is being opened, so the writes that made the
    // friendship are not touched.
    vi.spyOn(own, 'commit').mockRejectedValue(new Error('refused'));
    tap('.mv-question .danger');
    await shows('#toast', "Couldn't");
    // One failure gives one report, filed under its own key.
    expect(report.counts()).toEqual({ 'friends.remove': 1 });
    report.clear();
  });

  it('holds the news of a friend until the match is over', async () => {
    const { friend } = await playOnline();
    const cleo = await friend('Cleo', { online: false });
    // Cleo's profile must have arrived as offline, or her coming online would be no change.
    await soon(() => expect(social.friends[0]?.trophies).toBe(1480));
    // Covered menus stand for a match in progress.
    coverMenus(true);
    await cleo.merge(doc('user', cleo.uid), { online: true, lastSeen: serverTime() });
    // The client already knows that she is online, so the missing banner below means that the news
    // is held back, not that it is late.
    await soon(() => expect(social.friends[0].online).toBe(true));
    expect(textOf('#friendBanner') ?? '').not.toContain('Cleo');
    coverMenus(false);
    await shows('#friendBanner', 'Cleo');
  });
});

describe('matches', () => {
  it('can be watched only while they are shared, and an attempt ends with the match', async () => {
    const { friend } = await playOnline();
    const watchMatch = vi.fn();
    lend({ online: { watchMatch } });
    // She is in a battle but names no room, which counts as private.
    const ann = await friend('Ann', { inBattle: true });
    await soon(() => expect(social.friends[0]?.inBattle).toBe(true));
    await watchFriend(ann.uid);
    await shows('#watchRefused', 'Ann is playing in private');
    closeLayers();
    await ann.merge(doc('user', ann.uid), { matchRoomId: 'room' });
    // Two presses at once must lead to a single attempt.
    await Promise.all([watchFriend(ann.uid), watchFriend(ann.uid)]);
    await ann.merge(doc('user', ann.uid), { inBattle: false, matchRoomId: null });
    await shows('#watchRefused', 'Ann just finished');
    // The mock keeps the signal object itself, so aborted is read after the match has ended. The
    // list must also match in length, which proves the single call.
    expect(watchMatch.mock.calls).toMatchObject([[{ roomId: 'room', signal: { aborted: true } }]]);
  });

  it('show emotes of whoever is neither blocked nor muted, and send one in two seconds', async () => {
    await playOnline();
    await blockUser({ uid: 'foe', name: 'Foe' });
    const overlay = document.body.appendChild(document.createElement('div'));
    const sendEmote = vi.fn(() => true);
    // Each started talk puts its listener here, so calling hear plays the part of the network.
    let hear = (_slot: number, _emote: number) => {};
    const play = (talkScope?: string) => {
      const life = new Lifetime();
      const onEmote = (listener: typeof hear) => {
        hear = listener;
        return () => {};
      };
      // The seats match the uids below: 0 is the player, 1 the blocked trainer, 2 the one with the
      // hostile name.
      const players = ['Me', 'Foe', HOSTILE].map((name) => ({ name, sp: 'voltfox' as const, lvl: 1 }));
      startTalk({
        net: { onEmote, sendEmote, players },
        mySlot: 0,
        seatUids: ['me', 'foe', 'ann'],
        talkScope,
        overlay,
        life,
      });
      return life;
    };
    const said = () => findAll('.talk-bubble').map(({ dataset }) => dataset.emote);
    const first = play('series');
    // Seat 1 stays silent because it is blocked. Of what seat 2 sends, just the last emote is on
    // show at the end.
    for (const [slot, emote] of [
      [1, 0],
      [2, 15],
      [2, 1],
      [2, 2],
    ])
      hear(slot, emote);
    expect(said()).toEqual(['nice']);
    tap('.talk-button');
    // The blocked trainer is not offered for muting, and the other appears under the neutral name.
    expect(textOf('.talk-mutes')).toBe(`Mute ${UNNAMED}`);
    // Mutes seat 2, sends an emote, then opens the wheel and tries again at once. The mute removes
    // the bubble on show, and the second try falls within the two seconds, so one call goes out.
    for (const control of ['.talk-mutes button', '.talk-disc', '.talk-button', '.talk-disc']) tap(control);
    expect([said(), sendEmote.mock.calls]).toEqual([['hi'], [[0]]]);
    first.end();
    // The mute lasts into the next match of the same scope and is forgotten in another.
    for (const [scope, heard] of [
      ['series', []],
      ['another', ['gg']],
    ] as const) {
      const life = play(scope);
      hear(2, 1);
      expect(said()).toEqual(heard);
      life.end();
    }
    // Ending a talk takes its button and bubbles out of the overlay.
    expect(overlay.children).toHaveLength(0);
  });
});

describe('the party’s chat', () => {
  it('carries phrases and typing both ways, and lets the player mute and report', async () => {
    const online = await playOnline();
    const { mate, roomId, bubbles, says, room } = await inParty(online);
    partyChat.toggle();
    tap('[data-tab=battle]');
    // Opening the chat and choosing a tab is told to the guest as typing, by a time in the room.
    await soon(async () => expect((await room())?.hostTyp).toBeGreaterThan(0));
    tap('[data-preset=gg]');
    await soon(async () =>
      expect(await mate.list(query('chatInbox', { roomId, uid: mate.uid }))).toMatchObject([
        { fields: { presetId: 'gg' } },
      ]),
    );
    // Sending ends the typing mark at once.
    expect((await room())?.hostTyp).toBe(0);
    await mate.update(doc('room', roomId), { guest1Typ: 5, guest1Name: 'Mate' });
    await shows('.chat-typing', 'Mate is typing');
    await says('wow');
    // The player's own phrase gets a bubble as well. The guest's message also takes away the note
    // that the guest is typing.
    await soon(() => expect([bubbles, findAll('.chat-typing')]).toEqual([['Good game!', 'Wow!'], []]));

    // Each step appears only after the one before it, hence the waiting taps.
    for (const control of [
      '.chat-who',
      '[data-deed=report]',
      '.chat-reasons button',
      '[data-deed=sendReport]',
    ])
      await tapSoon(control);
    await shows('.chat-notice', 'Thanks for telling us');
    const reports = await online.server.running.store.reader().lastWritten('reports', 5);
    // The report has to carry what was said, not merely who said it. Searching the text keeps the
    // test free of the record's shape.
    expect(JSON.stringify(reports)).toContain('Wow!');
    for (const control of ['.chat-who', '[data-deed=mute]']) await tapSoon(control);
    await says('haha');
    // A read over the player's own connection gives the muted message time to arrive; without it,
    // the check for its absence could pass too early.
    await online.own.read(doc('room', roomId));
    // Muting hides earlier messages too, and the count stays at the two bubbles from before.
    expect([textOf('.chat-list')?.includes('Wow!'), bubbles.length]).toEqual([false, 2]);
    partyChat.follow(null);
    expect(findAll('#partyChat')).toEqual([]);
  });

  it('lets those type who are old enough and have read the rules', async () => {
    // The shell has to be in place before the player goes online.
    inShell({ ageRange: async () => ({ source: 'guardian', lowerBound: 13 }) });
    const online = await playOnline();
    await online.server.put(doc('chatConfig'), { enabled: true, freeTextEnabled: true });
    await online.server.clock.advance(300_000);
    // Waits until the player's connection has taken over the five minutes' jump, with a second to
    // spare.
    await soon(() => expect(online.own.serverNow()).toBeGreaterThan(Date.now() + 299_000));
    const { mate } = await inParty(online);
    await mate.call('chatAgeSignal', { source: 'self', lowerBound: 18 });
    partyChat.toggle();
    await tapSoon('.chat-talk > .btn');
    await shows('.chat-compose');
    const field = type('.chat-compose input', 'call 0123456789');
    // The first attempt brings up the rules and sends nothing. After agreeing, the player submits
    // again.
    submit('.chat-compose');
    await tapSoon('.chat-sheet .primary');
    submit('.chat-compose');
    await shows('.chat-notice', 'personal information');
    // A refused text stays in the field, so the player can change it.
    expect(field.value).toBe('call 0123456789');
    field.value = 'well played';
    submit('.chat-compose');
    // A message is drawn as pending first; losing that mark shows that it went through.
    await shows('.chat-message:not(.is-pending)', 'well played');
  });
});

describe('in a phone shell', () => {
  it('asks for pushes once, takes the account’s choices, and takes the device off again', async () => {
    const { server, own } = await playOnline();
    // These choices exist before the device is registered, and must survive it.
    await own.set(doc('noticePreferences', own.uid), { pings: false, quietStart: 23 });
    const requestPermission = vi.fn(async () => ({ granted: true }));
    inShell({
      notifications: {
        getPermissionStatus: async () => ({}),
        requestPermission,
        registerRemote: async () => ({ token: 't', hash: 'h' }),
      },
    });
    // During a match the request is passed over without a question.
    coverMenus(true);
    await askForPush('ping');
    coverMenus(false);
    // Two reasons at the same moment share one question, so a single tap settles both.
    const asked = Promise.all([askForPush('ping'), askForPush('invite')]);
    await tapSoon('.mv-question .primary');
    await asked;
    await askForPush('friend');
    expect(requestPermission).toHaveBeenCalledOnce();
    // Pings stay off although a ping was the reason for asking, and the quiet hour is kept. Only
    // what had not been chosen, such as invites, is filled in.
    expect(await server.read(doc('noticePreferences', own.uid))).toMatchObject({
      pings: false,
      invites: true,
      quietStart: 23,
    });
    // The device is filed under the token's hash, which is also how it is found for removal.
    expect(await server.read(doc('device', own.uid, 'h'))).toMatchObject({ token: 't', env: 'production' });
    await unregisterDevice(own);
    expect(await server.read(doc('device', own.uid, 'h'))).toBeNull();
  });

  it('finds friends by scanner and by the game service, which learns only hashes', async () => {
    const { server, stranger } = await playOnline();
    const ann = await stranger('Ann');
    // The link between a game service player and a trainer is stored under this hash, so Ann can
    // be found without her id being written down.
    const hash = createHash('sha256').update('morvalo/service/friends/linked:T:ann').digest('hex');
    await ann.set(doc('gameServiceLink', hash), {
      uid: ann.uid,
      at: serverTime(),
      code: ann.code.toLowerCase(),
    });
    // Each scan takes the next entry: first a foreign code, then Ann's.
    const scanned = ['https://elsewhere.example/1234', ann.code];
    inShell({
      scanQr: async () => ({ text: scanned.shift() }),
      gameService: {
        isAuthenticated: () => true,
        teamPlayerId: () => 'T:me',
        // The service's list holds the player's own id and one that no trainer has linked. Neither
        // may give a row, so one is left.
        loadFriends: async () => ({ teamPlayerIds: ['T:me', 'T:ann', 'T:x'] }),
        friendsAccess: async () => ({ status: 'ok' }),
      },
    });
    await scan();
    await shows('#toast', 'not a Morvalo friend code');
    await scan();
    await shows('#friendInvite', ann.code);
    closeLayers();
    go('friends', { focus: 'add' });
    await tapSoon('[data-section=gameService] .btn');
    await tapSoon('[data-section=gameService] [data-deed=add]');
    await shows('[data-section=gameService] [data-deed=sent]');
    expect(findAll('[data-section=gameService] .friend-row')).toHaveLength(1);
    // Looks through every stored document for the player's own id in plain form.
    expect(JSON.stringify(await server.running.store.driver.sql('SELECT * FROM documents'))).not.toContain(
      'T:me',
    );
  });
});

it('stops a camera that answers after its dialog was closed', async () => {
  const stop = vi.fn();
  // Holds the camera's promise open, so the test decides when the stream arrives.
  let answer = (_stream: unknown) => {};
  // The scanner needs to find a detector, or it would not ask for the camera.
  vi.stubGlobal('BarcodeDetector', class {});
  vi.stubGlobal('navigator', {
    mediaDevices: { getUserMedia: () => new Promise((resolve) => (answer = resolve)) },
  });
  onTestFinished(() => void vi.unstubAllGlobals());
  const scanning = scan();
  await tapSoon('#friendScan .btn');
  // The scan ends while the camera has still not answered.
  await scanning;
  // A stream that comes this late has nobody to use it. Its track must be stopped, or the camera
  // would stay on.
  answer({ getTracks: () => [{ stop }] });
  await soon(() => expect(stop).toHaveBeenCalled());
});

describe('leaving a trainer behind', () => {
  it('by a reset frees the code, ends the friendships and blanks the board; the next trainer gets a code of its own', async () => {
    const { server, own, account, friend } = await playOnline();
    vi.spyOn(backendDoor, 'backendIfOnline').mockReturnValue(own);
    const ann = await friend('Ann');
    await own.set(doc('leaderboardEntry', 'S2', own.uid), sample.sampleBoardEntry(own, 900));
    await resetTrainer();
    // The friendship is checked on Ann's side, which the leaving player has to clear as well.
    const gone = [
      doc('user', own.uid),
      doc('friendCode', `robin#${account.tag}`),
      doc('friend', ann.uid, own.uid),
      doc('leaderboardEntry', 'S1', own.uid),
    ];
    for (const ref of gone) expect(await server.read(ref)).toBeNull();
    // This board entry stays in place but loses its name and points.
    expect(await server.read(doc('leaderboardEntry', 'S2', own.uid))).toMatchObject({
      name: 'Deleted Trainer',
      rp: 0,
    });
    expect([S.trophies, social.account]).toEqual([0, null]);
    S.name = 'Wren';
    // The uid is the same as before the reset; the account and its code are new.
    const next = await ensureAccount({ silent: true });
    expect((await server.read(doc('friendCode', `wren#${next?.tag}`)))?.uid).toBe(own.uid);
  });

  it('for one of the device’s old trainers happens only once the save in hand is copied', async () => {
    await playOnline();
    const reload = vi.spyOn(location, 'reload').mockImplementation(() => {});
    localStorage.setItem(keys.saveFor('p1'), JSON.stringify({ ...S, name: 'Old' }));
    const nameUnder = (key: string) => JSON.parse(localStorage.getItem(key) ?? '{}').name;
    // Only the first write fails, as with a full storage; later ones go through.
    vi.spyOn(localStorage, 'setItem').mockImplementationOnce(() => {
      throw new Error('full');
    });
    retireProfiles();
    tap('.retire-list > :last-child');
    await shows('#mvRetireProfiles [role=status]', "Couldn't move Old");
    // The copy failed, so the save in hand must not have been replaced yet.
    expect(nameUnder(keys.save)).toBe('Robin');
    report.clear();
    tap('.retire-list > :last-child');
    await soon(() => expect(reload).toHaveBeenCalled());
    // After the exchange save() refuses to write. Otherwise the trainer still in memory would
    // overwrite the one just put in place before the page reloads.
    expect([save(), nameUnder(keys.save), nameUnder(`${keys.prefixes.archivedTrainer}main`)]).toEqual([
      false,
      'Old',
      'Robin',
    ]);
  });

  it('for one that another tab has just chosen leaves the save as that tab has made it', async () => {
    await playOnline();
    const reload = vi.spyOn(location, 'reload').mockImplementation(() => {});
    localStorage.setItem(keys.saveFor('p1'), JSON.stringify({ ...S, name: 'Old' }));
    retireProfiles();
    // The list is already drawn when the entry disappears, just as if another tab had taken it in
    // the meantime.
    localStorage.removeItem(keys.saveFor('p1'));
    tap('.retire-list > :last-child');
    await soon(() => expect(reload).toHaveBeenCalled());
    // The page still reloads, but the save is not overwritten with a trainer that is no longer
    // there.
    expect(JSON.parse(localStorage.getItem(keys.save) ?? '{}').name).toBe('Robin');
  });
});
