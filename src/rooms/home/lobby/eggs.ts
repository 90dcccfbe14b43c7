// The three nests in the lobby. A ripe egg hatches where it lies; everything else leads to the nursery.
import { assetUrl } from '../../../base/platform/assets';
import { S } from '../../../base/save';
import { isLocked } from '../../../base/ui/frame/locks';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { go, hasView } from '../../../base/ui/navigation';
import { classes } from '../../../base/ui/page';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { HOUR_MS, MINUTE_MS } from '../../../game/core/time-units';
import { EGG_SLOTS, eggMsLeft, eggProgress } from '../../../game/meta/collection/eggs';
import type { EggRecord } from '../../../game/meta/save-record';
import { prizePictures } from '../on-demand';

/** A ripening egg is drawn anew this many times. */
const RIPENESS_STEPS = 20;

/**
 * Draws one nest per slot, not one per egg. With two eggs and three slots, at(2) gives undefined
 * and the third nest is drawn empty.
 */
export function eggRowHTML(): Content {
  const nests = Array.from({ length: EGG_SLOTS }, (_, index) => nestHTML(S.eggs.at(index)));
  return (
    eggsHaveAHome() && html`<div id="lobEggRow" role="group" aria-label=${t('home.rail.eggs')}>${nests}</div>`
  );
}

/**
 * Both conditions count: the nursery has to exist as a screen and be unlocked. Otherwise the whole
 * row is left out, since a tap on an unripe egg or an empty nest leads there.
 */
export function eggsHaveAHome(): boolean {
  return hasView('nursery') && !isLocked('nursery');
}

/**
 * Hours round down and minutes round up. 90 minutes read as 1 hour, exactly 60 minutes still read
 * as 60 minutes, and the last 10 seconds read as 1 minute, so 0 does not show while time is left.
 */
export function timeLeftLabel(msLeft: number): string {
  return msLeft > HOUR_MS
    ? t('home.egg.hours', { n: Math.floor(msLeft / HOUR_MS) })
    : t('home.egg.minutes', { n: Math.ceil(msLeft / MINUTE_MS) });
}

/**
 * Progress is cut down to steps of 0.05: 0.47 times 20 is 9.4, which becomes 9 and then 0.45.
 * Redraws within one step therefore ask for the same picture. While the prize pictures are not
 * there, the result is undefined and the nest shows no egg.
 */
export function eggPictureHTML(egg: EggRecord, width: number): Content {
  const ripeness = Math.floor(eggProgress(egg, Date.now()) * RIPENESS_STEPS) / RIPENESS_STEPS;
  return prizePictures()?.eggHTML(egg.sp, ripeness, width);
}

/**
 * Looks at the time left when tapped, not when drawn, so an egg that has ripened since the last
 * drawing hatches at once.
 */
export function tendEgg(egg?: EggRecord): void {
  if (egg && eggMsLeft(egg, Date.now()) === 0) MV.collection.hatchEgg(egg.id);
  else go('nursery', { from: 'home' });
}

/**
 * msLeft has three states: undefined for an empty nest, 0 for a ripe egg, and more than 0 for one
 * still ripening. The first two are both falsy, so the texts ask for the egg as well, and the
 * ready class compares with 0 exactly.
 */
function nestHTML(egg?: EggRecord): Markup {
  const msLeft = egg ? eggMsLeft(egg, Date.now()) : undefined;
  const label = msLeft ? timeLeftLabel(msLeft) : t(egg ? 'home.egg.hatch' : 'home.egg.empty');
  const name = msLeft ? t('home.egg.aria-next', { label }) : t(egg ? 'home.egg.hatchBang' : 'home.egg.empty');
  return html`<button type="button" class=${classes('eggslot', !egg && 'is-empty', msLeft === 0 && 'ready')} aria-label=${name}
      @click=${() => tendEgg(egg)}>
    <img class="eggslot-nest" src=${assetUrl('assets/ui/nursery/nest-empty.webp')} alt="" loading="lazy">
    ${egg && eggPictureHTML(egg, 48)}<span class="eggslot-label" data-fit="7">${label}</span>
  </button>`;
}
