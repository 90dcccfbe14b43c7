// The social hub: friends, friendly battles and invites.
import { assetUrl } from '../../../base/platform/assets';
import { html, type Markup } from '../../../base/ui/html';
import type { Layer } from '../../../base/ui/overlays';
import { offered } from '../../../base/ui/slots';
import { t } from '../../../game/core/texts';
import { openBellPanel } from '../bell/panel';
import { tilesHTML } from './tile';

/**
 * Turns whatever other code has offered in the slots into the entries of the social hub. An offer
 * that is absent, or an invite count of zero, becomes a falsy entry, and tilesHTML builds no tile
 * for it. The offers are read once per call, so a change shows when the markup is built again.
 */
export function socialTilesHTML(layer: Layer): Markup {
  const [friends, rooms, party] = [offered('friends'), offered('friendlyDoor'), offered('partyInvite')];
  // A missing offer counts as zero. The entry below compares with > 0, so it gives false and not a
  // bare 0, which the tile list's type would refuse.
  const invites = offered('invites')?.count ?? 0;
  // No offer and zero requests both end in empty words, so the tile counts as ready from one
  // request on.
  const news = friends?.requests ? t('home.hub.new', { n: friends.requests }) : '';
  return tilesHTML(
    [
      friends && {
        item: 'friends',
        art: artHTML('icons/ui/friends'),
        title: t('home.rail.friends'),
        sub: news,
        isReady: news !== '',
        open: friends.open,
      },
      rooms && {
        item: 'rooms',
        art: artHTML('ui/rooms/swords-large'),
        title: t('home.hub.friendly'),
        sub: t('home.hub.no-trophies'),
        open: rooms.open,
      },
      party && {
        item: 'invite',
        art: artHTML('ui/rooms/group-a'),
        title: t('home.hub.invite'),
        sub: t('home.hub.to-party'),
        open: party.open,
      },
      invites > 0 && {
        item: 'invites',
        art: artHTML('icons/ui/bell'),
        title: t('home.hub.invites'),
        sub: t('home.hub.waiting', { n: invites }),
        isReady: true,
        open: openBellPanel,
      },
    ],
    layer,
  );
}

function artHTML(picture: string): Markup {
  return html`<img class="ico" src=${assetUrl(`assets/${picture}.webp`)} alt="" style="--i:56">`;
}
