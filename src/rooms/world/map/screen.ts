// The world map: a strip of region cards that scrolls sideways.
import { isLowQuality } from '../../../base/ui/feel';
import './map.css';
import { mvNow } from '../../../base/platform/clock';
import { leadCreature, S } from '../../../base/save';
import { dragSideways, rollSideways } from '../../../base/ui/feel/sideways';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { emptyState, screenHeader } from '../../../base/ui/markup';
import { render, type Screen } from '../../../base/ui/navigation';
import { rich } from '../../../base/ui/rich-text';
import { slot } from '../../../base/ui/slots';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { REGION_IDS, REGIONS } from '../../../game/meta/world/regions';
import { readyRegions } from '../../../game/meta/world/visits';
import { warmLoadingArt } from '../loading-screen';
import { regionCode } from '../on-demand';
import { cardHTML } from './card';
import { chestHTML, regionCard } from './region-card';

/**
 * The cards and chips read the clock only while they render, so without this the remaining times
 * would stand still on an open map.
 */
const REFRESH_MS = 20_000;

/** Outlives a visit: a player who comes back from a walk finds the strip where it was. */
let scrolledTo = 0;

export const mapScreen: Screen = {
  enter({ lifetime }) {
    lifetime.every(REFRESH_MS, render);
    // Fetched ahead of the first press, which would otherwise have to wait for the region's code.
    // The zero delay lets enter finish first.
    lifetime.after(0, () => regionCode.load());
    // The first render may have had to take paintings, so the map is drawn again once stills
    // exist. The promise is not bound to the visit, hence the look at `lifetime.ended` before
    // rendering.
    lifetime.after(0, () =>
      MV.MVMapStill?.ready().then((hasStills) => hasStills && !lifetime.ended && render()),
    );
    warmLoadingArt(readyRegions(S, mvNow()), lifetime);
  },
  render() {
    const lead = leadCreature();
    // A card's pace is reckoned for the lead creature, so without one no card can be made.
    if (!lead) return emptyState({ icon: icon('map', 64), title: t('world.map.empty') });
    // The first in list order whose level is above the player's: with levels 1, 5 and 9 and a
    // player at 5, the third. Once all are reached it is undefined and no card is marked.
    const nextUnlock = REGION_IDS.find((id) => S.lvl < REGIONS[id].req);
    const chips = [unlockedChipHTML(), readyChipHTML()] as const;
    const more = html`<span class="wm-chips">${chips}</span>`;
    return html`${screenHeader({ title: t('world.map.title'), back: false, more, older: { sides: chips } })}
      <div class="wm-strip fills ${isLowQuality() && 'wmLow'}" @scroll=${remember} @wheel=${rollSideways}
        @pointerdown=${dragSideways}>
        ${slot('worldMap', { card: cardHTML })}
        ${REGION_IDS.map((id) => cardHTML(regionCard(id, lead.sp, id === nextUnlock)))}
      </div>`;
  },
  afterRender({ root }) {
    const strip = root.querySelector('.wm-strip');
    // A new strip stands at 0 and is put back, say to 640. A strip that kept its place through a
    // render, say at 300, is left alone, so the regular refresh does not pull it from under the
    // player.
    if (strip?.scrollLeft === 0) strip.scrollLeft = scrolledTo;
  },
};

function unlockedChipHTML(): Markup {
  // Counts by level alone, the same comparison that finds the next unlock in render, so a resting
  // region counts as unlocked too.
  const n = REGION_IDS.filter((id) => S.lvl >= REGIONS[id].req).length;
  return html`<span class="pill">${icon('map', 16)}<span>${rich('world.map.unlocked', { n, total: REGION_IDS.length })}</span></span>`;
}

function readyChipHTML(): Markup {
  const n = readyRegions(S, mvNow()).length;
  return n
    ? html`<span class="pill wm-ready">${chestHTML()}<span>${rich('world.map.readyN', { n })}</span></span>`
    : html`<span class="pill">${icon('timer', 16)}${t('world.map.allDone')}</span>`;
}

function remember({ currentTarget }: Event): void {
  // A strip that has left the page reports 0, and a late scroll event from it would wipe out the
  // remembered place.
  if (currentTarget instanceof Element && currentTarget.isConnected) scrolledTo = currentTarget.scrollLeft;
}
