// The shop's tabs in its two layouts, and which one is open.
import { render } from '../../../base/ui/navigation';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';

const TAB_LABELS = {
  gift: 'daily.gift.revealGift',
  pass: 'shop.tab.seasonPass',
  cosmetics: 'shop.tab.cosmetics',
  creatures: 'shop.tab.creatures',
  packs: 'shop.tab.packs',
  featured: 'shop.tab.featured',
  resources: 'shop.tab.resources',
} as const;
export type ShopTab = keyof typeof TAB_LABELS;
/** The older layout's tab for the pass has a shorter name. */
const OLDER_PASS_LABEL = 'shop.tab.pass';

const LAYOUTS = {
  default: ['gift', 'pass', 'cosmetics', 'creatures', 'packs'],
  older: ['featured', 'creatures', 'cosmetics', 'resources', 'pass'],
} as const;
/** What a tab of the other layout is called in this one. */
const TWINS: Partial<Record<ShopTab, ShopTab>> = {
  featured: 'gift',
  gift: 'featured',
  resources: 'packs',
  packs: 'resources',
};

/** Outlives a visit. */
let chosen: ShopTab = 'featured';

export function shopV3On(): boolean {
  return funFlags.on('shopV3');
}

export function shopTabs(): readonly ShopTab[] {
  return LAYOUTS[shopV3On() ? 'default' : 'older'];
}

export function tabLabel(tab: ShopTab): string {
  return t(tab === 'pass' && !shopV3On() ? OLDER_PASS_LABEL : TAB_LABELS[tab]);
}

export function openTab(): ShopTab {
  return shopTabs().includes(chosen) ? chosen : (TWINS[chosen] ?? shopTabs()[0]);
}

export function chooseTab(tab: ShopTab): void {
  chosen = tab;
}

export function switchTab(tab: ShopTab): void {
  chooseTab(tab);
  render();
}
