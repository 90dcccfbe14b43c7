// The front door: who is still frozen, and the ways on from here.
import './haunted.css';
import { mvNow } from '../../base/platform/clock';
import { commit, leadCreature, S } from '../../base/save';
import { type Content, html, type Markup } from '../../base/ui/html';
import { closeButtonHTML, type Layer, openLayer, toast } from '../../base/ui/overlays';
import { classes } from '../../base/ui/page';
import { rich } from '../../base/ui/rich-text';
import { fmtInt, t, tn } from '../../game/core/texts';
import { CAST, isFree, speakerName } from '../../game/meta/haunted/cast';
import { MAP } from '../../game/meta/haunted/hall';
import {
  bankLeft,
  escaped,
  formatRunTime,
  getRun,
  isAllDone,
  isWon,
  MIN_TROPHIES,
} from '../../game/meta/haunted/record';
import { restart } from '../../game/meta/haunted/runs';
import { finishHouseRun } from './escape/finish';
import { openNextPumpkin } from './escape/pumpkins';
import { openSpeedBoard } from './escape/speed-board';
import { syncHaunted } from './escape/sync';
import { houseIsOpen } from './opening';
import { artHTML, HOUSE_PICTURE, pictureHTML } from './pictures';
import { openHall } from './play/screen';

/**
 * Shows the entry card, and from it starts or continues a run, cracks a pumpkin or opens the speed
 * board. `enterHaunted` checks the conditions for the card; `startHouseRun` decides between the
 * stored run and a new one. A new one goes through `startOver`, which commits it and calls
 * `startHouseRun` again, and that now finds a run and opens the hall. The card's texts are read
 * from the save `S`.
 */
const SEED_SPREAD = 1e9;

export function enterHaunted(): void {
  if (!houseIsOpen()) toast(t('haunted.toast.closed'));
  else if (S.trophies < MIN_TROPHIES)
    toast(t('world.region.lockedTrophies', { trophies: fmtInt(MIN_TROPHIES) }));
  else if (!leadCreature()) toast(t('haunted.toast.noCreature'));
  else {
    openLayer({ id: 'hauntedEntry', className: 'hh-night', content: entryHTML });
    // Not awaited: the card is opened without waiting for the sync.
    void syncHaunted();
  }
}

/** Goes on with the stored run, if there is one. */
export function startHouseRun(): void {
  const isNew = !getRun(S);
  // The opening matters only for a new run. One that is stored can be continued after the house
  // has closed.
  if (isNew && !houseIsOpen()) toast(t('haunted.toast.closed'));
  else if (isNew) startOver(escaped(S));
  else openHall({ startOver, finish: () => finishHouseRun(startHouseRun) });
}

function startOver(isSpeedRun: boolean): void {
  // `^` works on 32 bits, so only the low part of the time counts and the seed can be negative.
  // The random part stays below 2 ** 30 and varies the bits under that.
  const seed = mvNow() ^ Math.floor(Math.random() * SEED_SPREAD);
  const started = commit((save) => ({ ok: true, run: restart(save, seed, isSpeedRun, mvNow()) }));
  // Going on after a failed commit could find no run again and come straight back here.
  if (started.ok) startHouseRun();
}

function entryHTML({ close }: Layer): Markup {
  const pumpkins = bankLeft(S);
  const button = (look: string, label: string, next: () => void) => {
    const press = () => {
      // The card closes first, because what follows may open a layer of its own.
      close();
      next();
    };
    return html`<button type="button" class="btn ${look}" ?autofocus=${look === 'primary'} @click=${press}>${label}</button>`;
  };
  const friends = CAST.map((friend) => {
    // Once all is done everyone is shown free, whatever the stored run says.
    const look = classes('hh-friend', (isAllDone(S) || isFree(getRun(S), friend)) && 'free');
    return html`<span class=${look} title=${speakerName(friend)}>${artHTML(friend)}</span>`;
  });
  return html`${pictureHTML(MAP.picture, 'hh-backdrop')}<div class="modal hh-card hh-entry">
    ${closeButtonHTML(close)}
    <div class="hh-head">${pictureHTML(HOUSE_PICTURE)}<h2 class="title">${t('events.hub.haunted')}</h2></div>
    <div class="hh-cast">${friends}</div>
    <p>${stateHTML()}</p>
    <div class="mv-actions">
      ${escaped(S) && button('plain', t('haunted.board.title'), () => openSpeedBoard(enterHaunted))}
      ${button(pumpkins ? '' : 'primary', goLabel(), startHouseRun)}
      ${pumpkins > 0 && button('primary', tn('haunted.crack', pumpkins), openNextPumpkin)}
    </div>
  </div>`;
}

function goLabel(): string {
  if (isAllDone(S)) return t('haunted.intro.speedRun');
  return t(getRun(S) ? 'haunted.intro.continue' : 'haunted.intro.enter');
}

function stateHTML(): Content {
  // From the most finished state to the least: all done, a speed run under way, a won run, some
  // friends freed. No run and a run with 0 freed both get the story.
  const [run, best] = [getRun(S), S.haunted?.best];
  if (isAllDone(S))
    return [
      t('haunted.intro.race'),
      best ? rich('haunted.intro.raceBest', { time: formatRunTime(best) }) : null,
    ];
  if (run?.replay) return t('haunted.intro.speedGoing');
  if (isWon(run)) return t('haunted.intro.won');
  return run?.freed
    ? t('haunted.intro.freed', { n: run.freed, total: CAST.length })
    : t('haunted.intro.story');
}
