// Buying an island, and the welcome to it.
import { mvNow } from '../../../base/platform/clock';
import { commit, S } from '../../../base/save';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { typeIconHTML } from '../../../base/ui/markup';
import { type Layer, toast } from '../../../base/ui/overlays';
import { fmtPercent, t } from '../../../game/core/texts';
import { buyIsland } from '../../../game/meta/sanctuary/clearing';
import { islandObstacleLayout } from '../../../game/meta/sanctuary/island-obstacles';
import { type ElementIsland, islandPrice, isOwned } from '../../../game/meta/sanctuary/islands';
import { showChange } from '../actions';
import { type Card, openCard } from '../common/dialog';
import { islandHTML, priceChips } from '../common/looks';
import { flyToIsland } from '../map/camera';
import { mapState, wakeMap } from '../map/state';
import { tellLayers } from '../map-layers';
import { elementOf } from './element';

/**
 * Offers an element island for coins and dna, buys it through commit, and then celebrates on the
 * open map. A successful purchase closes the card and calls showChange before the welcome begins:
 * the camera flies to the island, the layers hear of it, and after this delay a second card
 * presents the name, the matching types and the number of obstacles. A refused purchase leaves the
 * card open and only shows a toast.
 */
const WELCOME_AFTER_MS = 900;

export function offerIsland(id: ElementIsland): void {
  openCard(() => purchaseCard(id));
}

function purchaseCard(id: ElementIsland): Card | null {
  // No map in the save, an island already owned, or no price from islandPrice all end in null, and
  // then there is no offer to show.
  const price = S.sancMap && !isOwned(S.sancMap, id) ? islandPrice(S.sancMap) : null;
  if (!price) return null;
  const { name, description } = elementOf(id);
  return {
    title: t('sanctuary.world.unlock-title', { name }),
    sub: html`${typeIconHTML(id, 16)} ${description}`,
    art: islandHTML(id),
    chips: priceChips(price, S),
    actions: [
      { name: 'cancel', label: t('sanctuary.obst.cancel'), look: 'plain', press: (layer) => layer.close() },
      {
        name: 'buy-island',
        label: t('sanctuary.world.unlock'),
        look: 'primary',
        isOff: S.coins < price.coins || S.dna < price.dna,
        spends: true,
        // Only the id goes along, not the price on the card; buyIsland works on the save it is
        // given at the moment of the press.
        press: (layer) => buy(id, layer),
      },
    ],
  };
}

function buy(id: ElementIsland, layer: Layer): void {
  const outcome = commit((save) => buyIsland(save, id, mvNow()));
  if (!outcome.ok) {
    // Missing funds have a text of their own; every other refusal shares the general one.
    toast(t(outcome.reason === 'funds' ? 'sanctuary.toast.no-resources-bang' : 'sanctuary.world.cant'));
    return;
  }
  layer.close();
  showChange();
  welcomeTo(id);
}

function welcomeTo(id: ElementIsland): void {
  const map = mapState();
  // The island is already bought at this point, so without an open map only the celebration is
  // skipped.
  if (!map) return;
  flyToIsland(map, id);
  tellLayers((layer) => layer.bought?.(map, id));
  wakeMap();
  sfxPlay('ability_unlock', { vol: 0.75 });
  haptic('success');
  // The wait leaves time for the flight to be seen; with reduced motion it shrinks to 0. The timer
  // belongs to the map's lifetime, since the welcome makes sense only while that map is there.
  map.lifetime.after(reducedMotion() ? 0 : WELCOME_AFTER_MS, () => openWelcome(id));
}

function openWelcome(id: ElementIsland): void {
  const { name, types } = elementOf(id);
  sfxPlay('result_reveal_title', { vol: 0.55 });
  openCard(() => ({
    title: name,
    sub: html`<b class="kicker">${t('sanctuary.world.unlocked')}</b>`,
    art: islandHTML(id),
    facts: [
      {
        icon: typeIconHTML(id, 20),
        label: t('sanctuary.world.workers', { types }),
        value: `+${fmtPercent(25)}`,
        isGood: true,
      },
      {
        icon: icon('hammer', 20),
        label: t('sanctuary.world.obstacles'),
        value: islandObstacleLayout(id).length,
      },
    ],
    actions: [
      {
        name: 'explore',
        label: t('sanctuary.world.explore'),
        look: 'primary',
        press: (layer) => layer.close(),
      },
    ],
  }));
}
