// The social hub: friends, friendly battles and invites.
import { assetUrl } from '../../../base/platform/assets';
import { html, type Markup } from '../../../base/ui/html';
import type { Layer } from '../../../base/ui/overlays';
import { offered } from '../../../base/ui/slots';
import { t } from '../../../game/core/texts';
import { openBellPanel } from '../bell/panel';
import { tilesHTML } from './tile';

export function socialTilesHTML(layer: Layer): Markup {
  const [friends, rooms, party] = [offered('friends'), offered('friendlyDoor'), offered('partyInvite')];
  const invites = offered('invites')?.count ?? 0;
  const tile = (
    item: string,
    picture: string,
    title: string,
    sub: string,
    open: () => void,
    isReady = false,
  ) => {
    const art = html`<img class="ico" src=${assetUrl(`assets/${picture}.webp`)} alt="" style="--i:56">`;
    return { item, art, title, sub, open, isReady };
  };
  const news = friends?.requests ? t('home.hub.new', { n: friends.requests }) : '';
  const waiting = t('home.hub.waiting', { n: invites });
  return tilesHTML(
    [
      friends && tile('friends', 'icons/ui/friends', t('home.rail.friends'), news, friends.open, news !== ''),
      rooms &&
        tile('rooms', 'ui/rooms/swords-large', t('home.hub.friendly'), t('home.hub.no-trophies'), rooms.open),
      party && tile('invite', 'ui/rooms/group-a', t('home.hub.invite'), t('home.hub.to-party'), party.open),
      invites > 0 && tile('invites', 'icons/ui/bell', t('home.hub.invites'), waiting, openBellPanel, true),
    ],
    layer,
  );
}
