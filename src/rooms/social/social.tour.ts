/*
 * Builds the situations in which the social screens are shown, and lists them in `TOUR` under the
 * name of each picture. An entry's `open` either goes straight to a screen or first fills the
 * backend: `inCompany` makes friends, a request, a recent player and a blocked one, and `chatting`
 * makes a party with messages. The other players are real clients from `otherTrainer`, each signed
 * in beside the page's own, so the data passes through the same backend calls as a player's.
 * Set-up is awaited step by step, and the screen is opened last, when there is something to show.
 */
import { type Backend, connectBackend, doc, type Fields } from '../../base/backend';
import { createClient } from '../../base/backend/client';
import { openSocket } from '../../base/backend/client/page-client';
import { hostRoom, sampleSave, sitDown } from '../../base/backend/testing/samples';
import { blockUser, ensureAccount, noteRecentPlayers } from '../../base/social';
import { askByCode, becomeTrainer, befriendByCode, sampleProfile } from '../../base/social/testing/company';
import { go } from '../../base/ui/navigation';
import type { Tour } from '../../base/ui/testing/tour';
import { MV } from '../../game/core/registry';
import { HOUR_MS } from '../../game/core/time-units';
import { trainerFrom } from '../../game/meta/social/trainer';
import { confirmReset } from './account/confirm';
import { Conversation } from './chat/conversation';
import { openChatPanel } from './chat/panel';
import { askWhichSave } from './cloud/dialogs';
import { showInviteCard } from './friends/invite-card';
import { showProfile } from './profile/sheet';

/**
 * Seventeen characters with a space. It stands in for a friend, a party guest, a stranger and a
 * cloud save, so that a long name is seen in each of those layouts.
 */
const LONG_NAME = 'Wilhelmina Wonder';

/**
 * A function, so each opening gets an object of its own. `code` comes after the spread and
 * therefore wins over whatever `trainerFrom` put there; its digits repeat the `tag`, so change the
 * two together.
 */
const stranger = () => ({
  ...trainerFrom('stranger', sampleProfile(LONG_NAME, { tag: '4821' }), 0),
  code: 'wilhelminawonder#4821',
});

async function otherTrainer(name: string, fields?: Fields<'user'>): Promise<Backend> {
  // The token store reads as empty and keeps nothing, so this client starts without a stored
  // sign-in and leaves none behind for the page's own player or for the next trainer.
  const player = createClient({ openSocket, tokens: { read: () => [], write: () => false } });
  await player.signedIn;
  await becomeTrainer(player, name, fields);
  return player;
}

async function inCompany(): Promise<void> {
  // The awaits in the array run from left to right, so `ensureAccount` starts only once the
  // backend is connected.
  const [own, account] = [await connectBackend(), await ensureAccount()];
  if (!account) throw new Error('no account');
  // The server's clock, because `lastSeen` and `matchStartedAt` are written to server records.
  const now = own.serverNow();
  // They send no heartbeats, and must stay online while the pictures are taken.
  const lastSeen = now + HOUR_MS;
  // One friend for each state: Juniper is online with a creature, the long name is in a trio
  // battle that starts now, and Kai was last seen five hours ago and has no portrait.
  const friends: Record<string, Fields<'user'>> = {
    Juniper: { lastSeen, trainerPortrait: 3, creature: { sp: 'voltfox', lvl: 6, stage: 1 } },
    [LONG_NAME]: {
      lastSeen,
      inBattle: true,
      matchRoomId: 'room',
      matchMode: 'trio',
      matchStartedAt: now,
      trophies: 24_800,
    },
    Kai: { lastSeen: now - 5 * HOUR_MS, online: false, trainerPortrait: null, trophies: 90 },
  };
  // One friend at a time, in the order of the keys above. A failure rejects `inCompany` before the
  // screen opens.
  for (const [name, fields] of Object.entries(friends))
    await befriendByCode(await otherTrainer(name, fields), own, account);
  // A second trainer called Juniper, with portrait 14 where the friend has 3. This one only asks,
  // so the same name stands both among the friends and among the requests.
  await askByCode(await otherTrainer('Juniper', { trainerPortrait: 14 }), account, 'Juniper');
  // Only the uid is handed over; name and portrait stay in the record that Onyx's own client
  // wrote.
  noteRecentPlayers(
    [{ uid: (await otherTrainer('Onyx', { trainerPortrait: 9, reqFrom: 'anyone' })).uid }],
    'quick',
  );
  // Bramble has to exist as a signed-in trainer first, since the block needs a uid.
  await blockUser({ uid: (await otherTrainer('Bramble')).uid, name: 'Bramble' });
  go('friends');
}

async function chatting(): Promise<void> {
  // The page's own player hosts and the long-named trainer takes seat 1, so both are in the room
  // before either sends a message.
  const [own, mate] = [await connectBackend(), await otherTrainer(LONG_NAME)];
  await ensureAccount();
  const roomId = await hostRoom(own, { status: 'party' });
  await sitDown(mate, roomId, 1);
  // Read after the guest has sat down, so that the record handed to the conversation already has
  // the seat taken.
  const room = await own.read(doc('room', roomId));
  if (!room) throw new Error('no room');
  // `guest1Name` is laid over the record that was read and belongs to the guest in seat 1. The
  // bubble callback does nothing, as the panel itself is what gets shown.
  const chat = new Conversation(
    own,
    {},
    { roomId, room: { ...room, guest1Name: LONG_NAME }, leaderStarts: true, showBubble() {} },
  );
  // Each send is awaited, which fixes the order: two messages from the mate, then one of the
  // player's own. The last gives `party-chat` the `.is-own` message it waits for.
  for (const [player, presetId] of [
    [mate, 'hey_up'],
    [mate, 'whats_fav'],
    [own, 'love_this_one'],
  ] as const)
    await player.call('chatSend', { roomId, clientMsgId: player.newId(), kind: 'preset', presetId });
  openChatPanel(chat);
}

/**
 * The two saves are far apart, 12,480 trophies against 310 and 31 creatures against 1, so the
 * sides are easy to tell apart. The callback answers any choice with `error`, so it carries none
 * of them out.
 */
function conflict(): void {
  const summary = { name: LONG_NAME, trophies: 12_480, creatures: 31, gems: 1240, coins: 48_200 };
  // The fields after the spread replace those of the sample save. The time is counted back from
  // now, so the cloud save is three hours old whenever the tour runs.
  const cloud = { ...sampleSave(''), summary, deviceName: 'iPad', updatedAt: Date.now() - 3 * HOUR_MS };
  askWhichSave(
    {
      status: 'conflict',
      cloud,
      local: { name: 'Juniper', trophies: 310, creatures: 1, gems: 204, coins: 900 },
    },
    async () => 'error',
  );
}

/**
 * Selectors in `taps` and `waitsFor` tie these entries to the markup of the screens, so a renamed
 * class or `data-` attribute has to be changed here too. Entries that differ in `switches` open
 * the same place in another layout.
 */
export const TOUR: Tour = {
  'friends-none': { open: () => go('friends'), waitsFor: '.friends-stands' },
  'friends-company': { open: inCompany, waitsFor: '[data-section=played] [data-deed=add]' },
  'friends-nameless': {
    change: (save) => {
      save.name = 'Trainer';
    },
    open: () => go('friends'),
    taps: ['#namePrompt .btn.plain'],
    waitsFor: '.friends-empty .btn.primary',
  },
  'friends-two-tabs': {
    switches: 'funoff=friendsOne',
    open: inCompany,
    waitsFor: '[data-deed=watch]',
  },
  'friends-two-tabs-add': {
    switches: 'funoff=friendsOne',
    open: inCompany,
    taps: ['[role=tab]:last-child'],
    waitsFor: '[data-section=played] [data-deed=add]',
  },
  'friends-two-tabs-none': { switches: 'funoff=friendsOne', open: () => go('friends') },
  'friends-three-tabs': {
    switches: 'funoff=friendsPlay',
    open: inCompany,
    taps: ['[role=tab]'],
    waitsFor: '[data-deed=watch]',
  },
  'friends-three-tabs-add': {
    switches: 'funoff=friendsPlay',
    open: inCompany,
    taps: ['[role=tab]:last-child'],
    waitsFor: '[data-section=played] [data-deed=add]',
  },
  'lobby-friends-count': {
    switches: 'funoff=friendsPlay',
    // `inCompany` ends on the friends screen, so going home has to come after it.
    open: () => inCompany().then(() => go('home')),
    waitsFor: '#homeSocialBtn .hr-pill',
  },
  'friends-plain-list': { switches: 'funoff=friendsHub', open: inCompany, waitsFor: '[data-deed=watch]' },
  'friends-plain-finder': {
    switches: 'funoff=friendsHub',
    open: () => go('friends'),
    taps: ['.friends-empty .btn.primary'],
    waitsFor: '#findFriends',
  },
  'friends-add': {
    open: () => go('friends', { focus: 'add' }),
    taps: ['.add-reach summary'],
    waitsFor: '.reach-choice',
  },
  'friends-qr': { open: () => go('friends'), taps: ['button.qr-frame'], waitsFor: '#ownQr' },
  'friends-invite-card': { open: () => showInviteCard(stranger()) },
  'trainer-profile': { open: () => showProfile(stranger()) },
  'party-chat': { open: chatting, waitsFor: '.chat-message.is-own' },
  'party-chat-report': { open: chatting, taps: ['.chat-who', '[data-deed=report]', '.chat-reasons button'] },
  'push-settings': {
    open: () => MV.home.openProfile({ tab: 'settings' }),
    taps: ['[data-setting=push]'],
    waitsFor: '#pushSettings',
  },
  'account-tab': {
    // The account is settled before the profile opens on its tab.
    open: () => ensureAccount().then(() => MV.home.openProfile({ tab: 'account' })),
    waitsFor: '.account-tab',
  },
  'account-danger': {
    open: () => ensureAccount().then(() => MV.home.openProfile({ tab: 'account' })),
    taps: ['.danger-zone > summary'],
    waitsFor: '[data-account=delete]',
  },
  'account-reset': { open: () => void confirmReset() },
  'cloud-conflict': { open: conflict },
};
