// The shop: a rail of tabs, and beside it the stall of the open tab.
import './shop.css';
import { mvNow, trustedTime } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { iconImageHTML, screenHeader } from '../../../base/ui/markup';
import { render, type Screen, type Views } from '../../../base/ui/navigation';
import { t } from '../../../game/core/texts';
import { canClaimDailyChest, openPassStops, PASS_TRACKS } from '../../../game/meta/progression/claimable';
import { dailyGiftArtHTML } from '../gift/art';
import { keepUp } from '../upkeep';
import { paintAuras } from './aura-previews';
import { aurasHTML } from './auras';
import { creaturesHTML } from './creatures';
import { featuredHTML, giftHTML } from './gift';
import { passTabHTML } from './pass';
import { chooseTab, openTab, type ShopTab, shopTabs, switchTab, tabLabel } from './tabs';
import { markAffordableOffer, tradeHTML } from './trade';

/**
 * Maps each tab to the function that draws its stall, for the tabs of both layouts, and the Record
 * type makes a new ShopTab without a stall a type error. The screen asks tabs.ts which tab is
 * open, draws that stall, and then lets the auras and the trades work on the finished page. A tab
 * without an icon gets the gift's art in the rail.
 */
const STALLS: Record<ShopTab, { icon?: string; draw(): Content }> = {
  gift: { draw: giftHTML },
  featured: { icon: 'star', draw: featuredHTML },
  pass: { icon: 'crown', draw: passTabHTML },
  cosmetics: { icon: 'mask', draw: aurasHTML },
  creatures: { icon: 'paw', draw: creaturesHTML },
  packs: { icon: 'gems', draw: tradeHTML },
  resources: { icon: 'gems', draw: tradeHTML },
};
/** Countdowns run down, and offers turn with the day. */
const REFRESH_EVERY_MS = 30_000;

export const shopScreen: Screen<Views['shop']> = {
  enter({ arg, lifetime }) {
    // A currency without a tab leads to packs, which openTab turns into resources in the older
    // layout. With neither, the tab chosen last stays open.
    const wanted = arg?.tab ?? (arg?.currency && 'packs');
    if (wanted) chooseTab(wanted);
    // keepUp goes before render, so that the redraw shows whatever it has changed.
    lifetime.every(REFRESH_EVERY_MS, () => {
      keepUp();
      render();
    });
  },

  render() {
    // Read once, so that the key, the class, the label and the stall all speak of the same tab.
    const tab = openTab();
    const wallet = { getGems: () => switchTab('packs') };
    return html`${screenHeader({ title: t('shop.header.title'), back: false, wallet, older: { isPlain: true, back: true, wallet } })}
      <div class="fills shop">
        <div class="tabs shop-tabs" role="tablist">${shopTabs().map(tabHTML)}</div>
        ${keyed(tab, html`<section class="shop2-viewport shop-${tab}" role="tabpanel" aria-label=${tabLabel(tab)}>${STALLS[tab].draw()}</section>`)}
      </div>`;
  },

  // Both need the drawn elements, so they cannot run inside render. On a tab without trade cards,
  // markAffordableOffer finds nothing and keeps its wish.
  afterRender({ root, lifetime }) {
    paintAuras(root, lifetime);
    markAffordableOffer(root);
  },
};

function tabHTML(tab: ShopTab): Markup {
  const { icon } = STALLS[tab];
  return html`<button type="button" role="tab" data-shoptab=${tab} aria-selected=${tab === openTab()} @click=${() => switchTab(tab)}>
    ${icon ? iconImageHTML(`shop/tabs/${icon}`, 30) : dailyGiftArtHTML()}<span class="wraps" data-fit>${tabLabel(tab)}</span>
    ${holdsSomethingFree(tab) && html`<i class="badge quiet"></i>`}
  </button>`;
}

function holdsSomethingFree(tab: ShopTab): boolean {
  // The gift's tab has a different name in each layout.
  if (tab === 'gift' || tab === 'featured') return canClaimDailyChest(S, trustedTime);
  // One stop ready to claim on one track is enough for the badge.
  return tab === 'pass' && PASS_TRACKS.some((track) => openPassStops(S, track, mvNow()).length > 0);
}
