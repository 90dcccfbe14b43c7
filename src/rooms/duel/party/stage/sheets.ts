// The party's two small sheets: its modes, and what can be done with a member.
import './sheets.css';
import { haptic } from '../../../../base/ui/feel';
import { html, type Markup } from '../../../../base/ui/html';
import { type IconName, icon } from '../../../../base/ui/icons';
import { type Layer, openSheet } from '../../../../base/ui/overlays';
import { MV } from '../../../../game/core/registry';
import { t } from '../../../../game/core/texts';
import { FULL_PARTY, type Member, partySize } from '../../../../game/meta/party/members';
import { modeOf, type PartyMode } from '../../../../game/meta/party/modes';
import { orFriend } from '../../../../game/meta/party/start';
import { chooseMode, kickMember } from '../lobby/deeds';
import { guestsLackingCap, modeName, modePictureHTML, modesFor } from '../modes';
import type { Lobby } from '../state';
import { openSuggestPicker } from './suggestions';

/**
 * Builds two sheets over the party lobby and ties both to the lobby's lifetime, so that neither
 * outlives it. The mode sheet draws a card for each mode that modesFor offers and hands a tap to
 * chooseMode. The member sheet closes itself and then runs the tapped deed. Guests can open both,
 * but their mode cards are marked as disabled and they get no button for removing a member.
 */
const MODE_COLOURS = {
  trio: '#37bdf8',
  duos: '#56d97a',
  versus: '#ff7a3c',
  heist: '#b07cff',
  santa: '#f2503f',
};

export function openPartyModeSheet(lobby: Lobby): void {
  const sheet = openSheet({
    id: 'partyModes',
    title: t(partySize(lobby.room) >= FULL_PARTY ? `party.mode.title${FULL_PARTY}` : 'party.mode.title'),
    sub: lobby.place !== 'host' && t('party.mode.leaderpicks'),
    content: (layer) =>
      html`<div class="party-modes">${modesFor(lobby).map((mode) => modeHTML(lobby, mode, layer))}</div>`,
  });
  // When the lobby ends the sheet goes too, since its cards act on that lobby's room.
  lobby.life.add(sheet.close);
}

export function memberSheet(lobby: Lobby, member: Member): void {
  function buttonHTML(
    sheet: Layer,
    look: string,
    picture: IconName,
    label: string,
    deed: () => unknown,
  ): Markup {
    const press = () => {
      // Closing comes first, because a deed may open something of its own, such as the picker for
      // suggestions, which should not lie over this sheet.
      sheet.close();
      deed();
    };
    return html`<button type="button" class="btn ${look}" @click=${press}>${icon(picture, 28)}${label}</button>`;
  }
  const { uid, name } = member;
  const content = (sheet: Layer) => html`<div class="party-deeds">
    ${buttonHTML(sheet, '', 'friends', t('party.member.profile'), () => MV.social.openProfile(uid))}
    ${buttonHTML(sheet, '', 'bulb', t('party.member.suggest'), () => openSuggestPicker(lobby, member))}
    ${lobby.place === 'host' && buttonHTML(sheet, 'danger small', 'close', t('party.member.remove'), () => kickMember(lobby, uid))}
  </div>`;
  lobby.life.add(openSheet({ id: 'partyMember', title: orFriend(name), content }).close);
}

function modeHTML(lobby: Lobby, mode: PartyMode, sheet: Layer): Markup {
  const isCurrent = mode === modeOf(lobby.room);
  // One guest whose game lacks the mode is enough to mark the card, and its small line then asks
  // for an update.
  const needsUpdate = guestsLackingCap(lobby, mode) > 0;
  function choose(): void {
    haptic('light');
    // The sheet stays open when chooseMode turns the choice down.
    if (chooseMode(mode)) sheet.close();
  }
  // Only aria-disabled is set, not the disabled attribute, so a marked card still takes taps and
  // chooseMode has the last word on them.
  return html`<button type="button" class="card" style="--tc:${MODE_COLOURS[mode]}" data-mode=${mode} title=${t(`party.modeinfo.${mode}.desc`)}
      aria-pressed=${isCurrent} aria-disabled=${needsUpdate || lobby.place !== 'host'} @click=${choose}>
    ${isCurrent && html`<span class="party-mode-check">${icon('check', 26)}</span>`}${modePictureHTML(mode, 76)}
    <span class="title">${modeName(mode)}</span>
    <small>${t(needsUpdate ? 'party.mode.updateneeded' : `party.modeinfo.${mode}.sub`)}</small>
  </button>`;
}
