// Invites that arrive as a link: to a party by its room, or to a friendly room by its code.
import './invites.css';
import { Lifetime } from '../../../../base/platform/lifetime';
import { isNativeShell, platform } from '../../../../base/platform/native-bridge';
import { leadCreature } from '../../../../base/save';
import { html } from '../../../../base/ui/html';
import { creatureArtHTML } from '../../../../base/ui/markup';
import { closeButtonHTML, type Layer, openLayer, Z } from '../../../../base/ui/overlays';
import { nothingLiesOnTop } from '../../../../base/ui/unasked/free-screen';
import { t } from '../../../../game/core/texts';
import { joinByCode } from '../../online/friendly/browser';
import { toast } from '../../util';
import { attemptGuestReconnect } from '../after/rejoin';
import { isFreeToCome, onFreedom } from '../free';
import { acceptInvite, goToParty } from './card';
import { inviteWatch } from './inbox';

const ROOM_IN_LINK = /[?&#]joinRoom=([\w-]{6,40})/;
const CODE_IN_LINK = /[?&#]join=([a-z0-9]{3,8})/i;
const LOOK_EVERY_MS = 250;

/** The link is taken out of the address as it is followed, and not before: a reload would lose it, or follow it again. */
export async function inviteOnLoad(): Promise<void> {
  // It may have been opened in the midst of a match.
  await attemptGuestReconnect();
  if (!isFreeToCome()) await untilFree();
  const link = location.search + location.hash;
  const [roomId, code] = [ROOM_IN_LINK.exec(link)?.[1], CODE_IN_LINK.exec(link)?.[1].toUpperCase()];
  const address = new URL(location.href);
  for (const name of ['joinRoom', 'join']) address.searchParams.delete(name);
  history.replaceState(null, '', address.pathname + address.search);
  if (roomId) followInvite(roomId);
  else if (code && isNativeShell()) joinByCode(code);
  else if (code) openLanding(code);
}

/** For whoever has yet to fight a first battle, or is back in a match. */
function untilFree(): Promise<void> {
  const life = new Lifetime('invite.link');
  const look = () => isFreeToCome() && nothingLiesOnTop() && life.end();
  // At once, for a friend waits: what the guide has to show next can come afterwards.
  life.add(onFreedom(look));
  life.every(LOOK_EVERY_MS, look);
  return new Promise((resolve) => life.add(resolve));
}

export function followInvite(roomId: string): void {
  const invite = inviteWatch.invites().find((waiting) => waiting.roomId === roomId);
  if (invite) acceptInvite(invite);
  else goToParty(roomId);
}

export function openLanding(code: string): void {
  const lead = leadCreature();
  function play(layer: Layer): void {
    layer.close();
    joinByCode(code);
  }
  const content = (layer: Layer) => html`<div class="modal invite-card">
    <div class="invite-from">${lead && creatureArtHTML(lead, { alt: '' })}</div>
    <div class="invite-words">
      <span class="kicker">${t('invite.landing.started')}</span>
      <h2>${t('invite.landing.title')}</h2>
      <p class="invite-mode">${t('invite.landing.code-label')} <b class="well title">${code}</b></p>
    </div>
    <div class="mv-actions">
      <button type="button" class="btn" @click=${getTheApp}>${t('invite.landing.app')}</button>
      <button type="button" class="btn primary" autofocus @click=${() => play(layer)}>${t('invite.landing.play')}</button>
    </div>
    <button type="button" class="invite-mute" @click=${layer.close}>${t('invite.landing.later')}</button>
    ${closeButtonHTML(layer.close)}
  </div>`;
  openLayer({ id: 'inviteLanding', level: Z.sheet, content });
}

function getTheApp(): void {
  if (platform.storeUrl) window.open(platform.storeUrl, '_blank', 'noopener');
  else toast(t('invite.appsoon'));
}
