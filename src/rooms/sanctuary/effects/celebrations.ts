// Buildings that have been finished: each is cheered in its turn, as soon as nothing else is open.
import './effects.css';
import { S } from '../../../base/save';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { confetti, PARTY_COLOURS } from '../../../base/ui/feel/confetti';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { openLayer, topLayer } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { slotsAt } from '../../../game/meta/sanctuary/catalogue';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import { facilityOf } from '../../../game/meta/sanctuary/records';
import type { FinishedWork } from '../../../game/meta/save/parts/sanctuary';
import { buildingHTML } from '../common/looks';
import { squash } from '../map/draw/squash';
import { drawnRect } from '../map/drawn-rect';
import type { MapState } from '../map/state';
import { GOLD } from './looks';
import { type Perk, perksOf } from './perks';
import { burst, throwConfetti } from './sparks';

/**
 * Long enough for the squash and the burst on the map to be seen before the card covers them. With
 * reduced motion the wait is 0.
 */
const CARD_AFTER_MS = 450;
const CARD_CONFETTI = { colors: PARTY_COLOURS, count: 60, ms: 1800 };

/** What ends while the map closes waits here for the next visit. */
const queue: FinishedWork[] = [];
/**
 * True from the burst until the card closes or gives way. It outlives a single map, so it has to
 * be reset when the map ends as well; left true, it would stop every later cheer.
 */
let isCheering = false;

/**
 * Work with the same building and level as a waiting entry is dropped, while the same building at
 * another level gets a turn of its own. Only waiting entries are compared: once a card has opened,
 * its work is no longer known here.
 */
export function queueCelebrations(work: readonly FinishedWork[]): void {
  const isQueued = ({ facId, level }: FinishedWork) =>
    queue.some((other) => other.facId === facId && other.level === level);
  for (const each of work) if (!isQueued(each)) queue.push(each);
}

/** Also while one is being shown. */
export function hasCelebrations(): boolean {
  return isCheering || queue.length > 0;
}

export function celebrateNext(map: MapState): void {
  if (isCheering || topLayer() || map.placing) return;
  // Only looked at, not removed. If the map closes during the wait before the card, the work is
  // still first in the queue for the next visit.
  const [work] = queue;
  if (!work) return;
  isCheering = true;
  // One reset for all endings: the map's end runs it, and so does `end`, called when the card
  // closes or cannot open.
  const end = map.lifetime.add(() => {
    isCheering = false;
  });
  cheerAt(map, work.facId);
  sfxPlay('ability_unlock', { vol: 0.7 });
  haptic('success');
  map.lifetime.after(reducedMotion() ? 0 : CARD_AFTER_MS, () => {
    // Whatever has opened meanwhile comes first, and the building is cheered after it.
    if (topLayer()) {
      // The entry is still queued, so its next turn starts again with burst and sound.
      end();
      return;
    }
    // The head is still `work`: new entries go to the back, and `isCheering` keeps a second cheer
    // from starting.
    queue.shift();
    openLevelCard(map, work, end);
  });
}

function cheerAt(map: MapState, facilityId: number): void {
  const facility = facilityOf(S, facilityId);
  // A building that is gone gets no burst, but its card still opens, since the card is drawn from
  // the work record alone.
  if (!facility) return;
  squash(facilityId, map.time);
  // Halfway between the ground point and the top of the drawing: with y at 400 and the top at 300,
  // the sparks start at 350.
  const { y0 } = drawnRect(facility, map);
  const middle = { x: facility.x, y: (facility.y + y0) / 2 };
  throwConfetti(middle, 60);
  burst(middle, { count: 20, colours: [`rgb(${GOLD})`], speed: 240, radius: 5 });
}

/** Goes with the map. */
function openLevelCard(map: MapState, work: FinishedWork, onClose: () => void): void {
  const layer = openLayer({ content: ({ close }) => levelCardHTML(work, close), onClose });
  layer.lifetime.add(map.lifetime.add(layer.close));
  if (!reducedMotion()) layer.lifetime.add(confetti(CARD_CONFETTI));
  sfxPlay('result_reveal_title', { vol: 0.55 });
}

function levelCardHTML(work: FinishedWork, close: () => void): Markup {
  const { type, level, upgrade } = work;
  return html`<div class="modal lc" data-level-card>
    <span class="burst">${buildingHTML(type, level, 'lc-art')}</span>
    <div class="lc-words"><h2 class="title">${upgrade ? t('sanctuary.fx.level', { n: level }) : t('sanctuary.fx.built')}</h2>
    <p class="sub">${lineOf(work)}</p>
    <dl class="lc-perks">${perksOf(work).map(perkHTML)}</dl>
    <button type="button" class="btn primary" data-cheer @click=${close}>${t('sanctuary.fx.awesome')}</button></div>
  </div>`;
}

function lineOf({ type, upgrade }: FinishedWork): string {
  const name = facilityName(type);
  if (upgrade) return t('sanctuary.fx.upgraded', { name });
  // A new building stands at level 1, so the slots of that level decide whether workers are
  // mentioned.
  return slotsAt(type, 1) > 0 ? t('sanctuary.fx.open-workers', { name }) : t('sanctuary.fx.open', { name });
}

function perkHTML({ label, before, after }: Perk): Markup {
  // A perk without `before`, as for a new building, shows just its value, without the struck-out
  // one and the arrow.
  return html`<div><dt>${label}</dt><dd>${before !== undefined && html`<s>${before}</s>${icon('play', 12)}`}<b>${after}</b></dd></div>`;
}
