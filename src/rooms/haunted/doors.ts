// The ways to the house from other rooms: the lobby's rail, the world map, the event hall.
import { assetUrl } from '../../base/platform/assets';
import { visibleInterval } from '../../base/platform/visible-interval';
import { S } from '../../base/save';
import { type Content, html } from '../../base/ui/html';
import { trophyIconHTML } from '../../base/ui/markup';
import { render } from '../../base/ui/navigation';
import { onDemand } from '../../base/ui/on-demand';
import { fillSlot, type Offers, offer, type Slots } from '../../base/ui/slots';
import { fmtInt, t, tn } from '../../game/core/texts';
import { CAST } from '../../game/meta/haunted/cast';
import { bankLeft, formatRunTime, getRun, isAllDone, MIN_TROPHIES } from '../../game/meta/haunted/record';
import { houseIsOpen, isLastDay } from './opening';
import { ACCENT, HOUSE_PICTURE, pictureHTML } from './pictures';

/**
 * Puts the house into three places of other rooms and keeps those up to date. `openDoors`
 * registers callbacks that ask for the opening themselves, so each later call gives the present
 * state, and a closed house yields nothing. The rail and the map share `status`; the rail and the
 * event hall share `endsLabel`. A repeated look at the clock renders again when the day has
 * changed what they show.
 */
const LOOK_AGAIN_MS = 5000;

/**
 * `entry` is imported on demand, so the doors can be shown without loading the house behind them.
 */
const enterHaunted = onDemand('haunted', () => import('./entry')).offer((code) => code.enterHaunted);

export function openDoors(): void {
  offer('hauntedHouse', () => (houseIsOpen() ? railDoor() : undefined));
  fillSlot('worldMap', (map) => houseIsOpen() && mapCardHTML(map));
  fillSlot(
    'eventHall',
    ({ pill }) => houseIsOpen() && pill(HOUSE_PICTURE, t('events.hub.haunted'), endsLabel()),
  );
  render();
  followMidnight();
}

function followMidnight(): void {
  // False while closed, else the label. One comparison thus notices the opening, the start of the
  // last day and the closing.
  const today = () => houseIsOpen() && endsLabel();
  let shown = today();
  visibleInterval(() => {
    if (today() === shown) return;
    shown = today();
    render();
  }, LOOK_AGAIN_MS);
}

function railDoor(): Offers['hauntedHouse'] {
  return { iconUrl: assetUrl(HOUSE_PICTURE), endsLabel: endsLabel(), status: status(), open: enterHaunted };
}

function mapCardHTML({ card }: Slots['worldMap']): Content {
  const { kind, label } = status();
  const isLocked = kind === 'locked';
  // A locked status has only the bare trophy number as its label. The spoken text needs a sentence
  // around it, while the card's foot puts an icon beside it.
  const state = isLocked ? t('world.card.lockedTrophies', { n: label }) : label;
  return card({
    id: 'haunted',
    state: isLocked ? 'locked' : 'ready',
    accent: ACCENT,
    art: pictureHTML('assets/haunted/maps/card.webp', 'wm-art'),
    emblem: html`<img class="ico wm-emblem" src=${assetUrl(HOUSE_PICTURE)} alt="" style="--i:64">`,
    name: t('events.hub.haunted'),
    label: t('world.haunted.aria', { state }),
    top: html`<span class="pill">${t('world.haunted.tag')}</span>`,
    foot: html`<span class="chip">${isLocked && trophyIconHTML(16)}<span>${label}</span></span>`,
    onPress: isLocked ? undefined : enterHaunted,
  });
}

function endsLabel(): string {
  return t(isLastDay() ? 'haunted.ends.lastDay' : 'haunted.ends.nov1');
}

/**
 * The order decides: too few trophies hide all progress, and pumpkins count only once everything
 * is done. Exactly `MIN_TROPHIES` is enough.
 */
function status(): { kind: 'locked' | 'ready' | 'done'; label: string } {
  if (S.trophies < MIN_TROPHIES) return { kind: 'locked', label: fmtInt(MIN_TROPHIES) };
  if (!isAllDone(S))
    return {
      kind: 'ready',
      label: t('haunted.status.friends', { n: getRun(S)?.freed ?? 0, total: CAST.length }),
    };
  if (bankLeft(S) > 0) return { kind: 'ready', label: tn('haunted.status.pumpkins', bankLeft(S)) };
  // Without a best time the label says only that the player has escaped.
  const best = S.haunted?.best;
  return { kind: 'done', label: best ? formatRunTime(best) : t('haunted.status.escaped') };
}
