// What the room loads once it is winter: its buttons on other rooms' screens, the snow, and the ways to its dialogs.
import { mvNow } from '../../base/platform/clock';
import { askSeasonTwo } from '../../base/platform/season-two';
import { type CreatureRecord, S } from '../../base/save';
import { type Content, html } from '../../base/ui/html';
import { icon } from '../../base/ui/icons';
import { iconImageHTML } from '../../base/ui/markup';
import { render } from '../../base/ui/navigation';
import { onDemand } from '../../base/ui/on-demand';
import { fillSlot, type Slots } from '../../base/ui/slots';
import { funFlags } from '../../game/core/flags';
import { t } from '../../game/core/texts';
import { adventOpen, giftsReady, thanksOpen } from '../../game/meta/seasons/advent';
import { hatOf } from '../../game/meta/seasons/cosmetics';
import { santaIsOpen, santaOpensAt } from '../../game/meta/seasons/season-two';
import { seasonClock } from './clock';
import { lobbyDressingHTML, startDressing } from './dressing';
import './winter.css';

export { openSantaSheet } from './santa-sheet';

/**
 * The imports sit inside functions, so neither module is loaded by loading this one.
 */
const calendar = onDemand('seasons.calendar', () => import('./calendar'));
const wardrobe = onDemand('seasons.wardrobe', () => import('./wardrobe/collection'));

export const openGifts = calendar.offer((code) => code.openGifts);
/**
 * Both wardrobe dialogs are offered from the same loader, so `./wardrobe/collection` has to export
 * `openHatPicker` as well as `openCollection`.
 */
export const openHatPicker = wardrobe.offer((code) => code.openHatPicker);
const openCollection = wardrobe.offer((code) => code.openCollection);

/**
 * Set before the slots are filled and never reset, so a second call of `moveIn` neither fills them
 * again nor starts the dressing twice.
 */
let hasMovedIn = false;

/** For the page's life: each of these asks the season for itself, and shows nothing once it is over. */
export function moveIn(): void {
  if (hasMovedIn) return;
  hasMovedIn = true;
  // The chip may appear wherever the pass slot is drawn, but the collection button only where
  // `place` is 'screen'. The season is asked at each drawing, not once at the filling, so the slot
  // empties itself when the season ends.
  fillSlot(
    'pass',
    ({ place }) =>
      askSeasonTwo('isActive') && [giftsChipHTML(), place === 'screen' && collectionButtonHTML()],
  );
  fillSlot('creatureHero', hatButtonHTML);
  fillSlot('eventHall', santaPillHTML);
  fillSlot('lobby', lobbyDressingHTML);
  startDressing();
  // Comes last, so that a screen drawn before the move gets its buttons now, without waiting for
  // the next change.
  render();
}

/**
 * The chip serves both the calendar and the later presents; if both were open, the calendar's
 * words would win. With three gifts ready, `n` is 3 and the text with the count is shown, with the
 * class `yes`; with none, the plain text is shown. When neither is open there is no chip.
 */
function giftsChipHTML(): Content {
  const now = seasonClock();
  if (!adventOpen(now) && !thanksOpen(now)) return null;
  const n = giftsReady(S, now);
  const [withCount, plain] = adventOpen(now)
    ? [t('season2.chip.calN', { n }), t('season2.chip.calShort')]
    : [t('season2.chip.presentsN', { n }), t('season2.chip.presents')];
  return html`<button type="button" class="btn small s2-chip ${n > 0 && 'yes'}" @click=${() => openGifts()}>${icon('gift', 18)}<span data-fit>${n ? withCount : plain}</span></button>`;
}

function collectionButtonHTML(): Content {
  return html`<button type="button" class="btn small s2-collection-button" @click=${() => openCollection()}>
    ${iconImageHTML('season2/hats/santa', 22)}<span data-fit>${t('season2.col.dressUp')}</span>
  </button>`;
}

/**
 * Both the season and the `s2Hats` flag must be on. The icon is the hat this creature wears; the
 * santa hat merely stands for the button when it wears none.
 */
function hatButtonHTML(creature: CreatureRecord): Content {
  if (!askSeasonTwo('isActive') || !funFlags.on('s2Hats')) return null;
  return html`<button type="button" class="iconbtn s2-hat-button" aria-label=${t('season2.col.hatsBtn')} @click=${() => openHatPicker(creature.uid)}>
    ${iconImageHTML(`season2/hats/${hatOf(S, creature) ?? 'santa'}`, 30)}
  </button>`;
}

function santaPillHTML({ pill }: Slots['eventHall']): Content {
  if (!askSeasonTwo('isActive')) return null;
  // This wording is used only if `santaIsOpen` says no. Before the opening time it points ahead to
  // December; once that time has passed and the mode is shut again, it points to the next season.
  const closed = mvNow() < santaOpensAt() ? 'events.hub.opensDec' : 'events.hub.nextSeason';
  const state = t(santaIsOpen(mvNow()) ? 'events.hub.openNow' : closed);
  return pill('assets/icons/season2/present.webp', t('modes.santa.title'), state);
}
