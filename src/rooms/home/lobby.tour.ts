// The lobby, also with all that other rooms can put into it.

import { assetUrl } from '../../base/platform/assets';
import { html } from '../../base/ui/html';
import { icon } from '../../base/ui/icons';
import { speciesArtHTML } from '../../base/ui/markup';
import { go, render } from '../../base/ui/navigation';
import { fillSlot, offer } from '../../base/ui/slots';
import type { Tour } from '../../base/ui/testing/tour';
import { funFlags } from '../../game/core/flags';
import { setFields } from '../../game/core/records';
import { t } from '../../game/core/texts';
import { HOUR_MS } from '../../game/core/time-units';
import { addEgg } from '../../game/meta/collection/eggs';
import { refreshMissions } from '../../game/meta/progression/missions';
import { bumpStat } from '../../game/meta/progression/stats';
import type { SaveRecord } from '../../game/meta/save-record';
import { openHub } from './on-demand';

/**
 * Prepares lobby and hub scenes for the interface tour. An entry can name a save, change it, open
 * the scene, tap something and wait for a selector. makeThingsWait works on the save, whereas
 * crowdLobby and seatParty fill slots with made-up offers whose actions do nothing. Offers and
 * flags have to be in place before the lobby is drawn, which is why crowdLobby ends with render
 * and seatParty calls it last.
 */
const DOOR = { open() {} };

export const TOUR: Tour = {
  'lobby-new': { save: 'new', open: () => go('home') },
  'lobby-everything': { save: 'everything', change: makeThingsWait, open: () => crowdLobby('hauntedHouse') },
  'lobby-party': { save: 'everything', change: makeThingsWait, open: seatParty },
  'hub-rewards': { change: makeThingsWait, open: render, taps: ['#homeRewardsBtn'], waitsFor: '.hub-tile' },
  'hub-social': { open: openSocialHub, waitsFor: '.hub-tile' },
  'bell-panel': { change: makeThingsWait, open: render, taps: ['.mv-bell-btn'], waitsFor: '.hub-bell' },
};

function makeThingsWait(save: SaveRecord, now: number): void {
  // Needs a save with at least one creature; destructuring fails on an empty list.
  const { uid, sp } = save.creatures[0];
  setFields(save, { eggs: [], creatureTrophies: { [uid]: 1000 }, equippedTitle: { sp, tier: 3 } });
  // Start times lie in the past, so the two eggs have waited for different spans: 3 hours and 6
  // minutes.
  for (const [sp, hoursAgo] of [
    ['voltfox', 3],
    ['frostbear', 0.1],
  ] as const)
    addEgg(save, sp, now - hoursAgo * HOUR_MS);
  // The function passed in returns 0 each time, so whatever the refresh draws with it comes out
  // the same on each run.
  refreshMissions(save, now, () => 0);
  // Raised after the refresh, so that the 30 comes on top of whatever the fresh missions start
  // from.
  for (const stat of ['wins', 'battles', 'kos'] as const) bumpStat(save, stat, 30);
}

/**
 * Fills the doors that other rooms normally offer and draws the lobby. At most one featured event
 * is offered; without an argument there is none.
 */
function crowdLobby(featured?: 'hauntedHouse' | 'santa'): void {
  offer('rankedDoor', () => DOOR);
  offer('friendlyDoor', () => DOOR);
  offer('partyInvite', () => DOOR);
  // Two requests are enough to make the friends tile of the social hub ready.
  offer('friends', () => ({
    ...DOOR,
    requests: 2,
    pill: { kind: 'online', text: '3 online', name: '3 friends online' },
  }));
  if (featured === 'santa') offer('santa', () => ({ ...DOOR, daysLeft: 12, hat: icon('gift', 30) }));
  if (featured === 'hauntedHouse') {
    const iconUrl = assetUrl('assets/icons/ranks/haunted.webp');
    offer('hauntedHouse', () => ({ ...DOOR, iconUrl, status: { kind: 'ready', label: '' } }));
  }
  render();
}

function openSocialHub(): void {
  // Draws the lobby first, so that the lookup on the next line finds the button of the current
  // page.
  crowdLobby();
  openHub('social', document.getElementById('homeSocialBtn'));
}

function seatParty(): void {
  const seat = (sp: string) =>
    html`<button type="button" class="lob-seat" aria-label=${sp}>${speciesArtHTML(sp, 'b')}</button>`;
  // Three seats in all: two on the left and a single one on the other side. The slot's filler may
  // return a list or one piece of markup.
  fillSlot('lobbySeats', ({ side }) =>
    side === 'left' ? [seat('frostbear'), seat('voltfox')] : seat('nightraven'),
  );
  const mode = { ...DOOR, name: t('friends.mode.trio'), note: t('home.mode.leaderpicks') };
  // The play button's offer is replaced by one in the "waiting" look, whose press does nothing.
  offer('play', () => ({
    label: t('party.lstart.waiting-short'),
    sub: t('party.lstart.waiting-for', { name: 'Maximiliana Wombat' }),
    look: 'waiting',
    press() {},
    mode,
  }));
  // One chip of each kind, "play" with a portrait and "watch" with a creature, so both forms are
  // on view. The const assertion keeps the kinds as literal types and not plain strings.
  const chips = [
    { uid: 'a', name: 'Bartholomew the Bold', kind: 'play', label: t('invite.row.play'), trainerPortrait: 3 },
    {
      uid: 'b',
      name: 'Ann',
      kind: 'watch',
      label: t('invite.row.watch'),
      creature: { sp: 'voltfox', stage: 1 },
    },
  ] as const;
  // The flag is set along with the offer and ahead of the render at the end.
  funFlags.set('friendsStrip', true);
  offer('friendsStrip', () => ({ chips, more: 4, openSheet() {}, watch() {}, async play() {} }));
  // The nursery is then a tab of its own, the sixth.
  funFlags.set('sanctuaryHome', false);
  // Stays last because it renders: seats, play button, strip and flags set above must be there by
  // then.
  crowdLobby('santa');
}
