// The nursery: three nests in the grass, the breeding ground beside them, and the book of pairs below.
import { sanctuaryIsHome } from '../../../base/ui/frame/locks';
import './nursery.css';
import { notifGranted, notifSupported, S, scheduleNotifs } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import { screenHeader } from '../../../base/ui/markup';
import { render, type Screen, type Views } from '../../../base/ui/navigation';
import { MV } from '../../../game/core/registry';
import { t, tn } from '../../../game/core/texts';
import { eggMsLeft, readyEggs } from '../../../game/meta/collection/eggs';
import { cooldownMsLeft, nurseryDone } from '../../../game/meta/collection/nursery';
import { goBackTo } from '../needs';
import { breedingGroundHTML } from './breeding-ground';
import { nestsHTML } from './nests';
import { historyHTML, recipeFilter, recipesHTML } from './recipes';
import { countdownHTML } from './waits';

const ASK_TO_REMIND_AFTER_MS = 1500;
const LOOK_EVERY_MS = 1000;

/**
 * The waits as they stood at the last drawing. render writes it and the timer set in enter
 * compares against it, so the two must use the same function.
 */
let shownWaits = '';

export const nurseryScreen: Screen<Views['nursery']> = {
  enter({ lifetime }) {
    // Otherwise the filter chosen on an earlier visit would still hold, as it lives outside the
    // screen.
    recipeFilter.onlyReady = false;
    // The eggs are counted when the delay is over, not on entering, so an egg laid or hatched in
    // between is taken into account. Being tied to lifetime, the offer belongs to this visit.
    lifetime.after(ASK_TO_REMIND_AFTER_MS, () => S.eggs.length > 0 && MV.social.offerReminders('egg'));
    // Countdowns tick by themselves; only a wait that ends brings other buttons.
    lifetime.every(LOOK_EVERY_MS, () => endedWaits() !== shownWaits && render());
  },

  render({ arg }) {
    // Noted before the markup is built. A wait that ends during the drawing then still differs at
    // the next look and brings another redraw; noted afterwards, it could be missed.
    shownWaits = endedWaits();
    return html`${screenHeader({ title: t('nursery.screen.title'), back: Boolean(arg) || sanctuaryIsHome() })}
      <div class="nx-yard">
        <div class="nx-meadow"><div class="nx-hub">${hubHTML()}${reminderHTML()}</div>${nestsHTML()}</div>
        ${breedingGroundHTML()}
      </div>
      ${recipesHTML()}${historyHTML()}`;
  },

  // Without an origin the way back ends at home, unless the sanctuary is home and its link can be
  // followed.
  back: ({ arg }) => goBackTo(arg?.from, 'home'),
};

function endedWaits(): string {
  const now = Date.now();
  // Joined to a string so that one comparison covers all three. With one egg ready, no finished
  // breeding and no cooldown it reads "1,false,true"; a second egg becoming ready changes it to
  // "2,false,true".
  return [readyEggs(S, now).length, nurseryDone(S, now), cooldownMsLeft(S, now) === 0].join();
}

function hubHTML(): Content {
  const now = Date.now();
  const ready = readyEggs(S, now).length;
  // Ready eggs have 0 left and are dropped, or they would always be the soonest. From 0, 90000 and
  // 30000 remains 30000. If no egg is waiting, Math.min of nothing gives Infinity, which the
  // isFinite test below keeps off the screen.
  const soonest = Math.min(...S.eggs.map((egg) => eggMsLeft(egg, now)).filter((ms) => ms > 0));
  // Stays empty without a breeding, so its pill is left out. Once the end has passed the pill
  // remains, and its countdown reads as ready until the egg is collected.
  const breedingEnds = S.nursery && S.nursery.startMs + S.nursery.durationMs;
  return [
    html`<span class="pill">${icon('egg', 16)}${t('sanctuary.home.eggs-n', { n: S.eggs.length })}</span>`,
    ready > 0 &&
      html`<span class="pill nx-hub-ready">${icon('burst', 16)}${tn('nursery.hub.ready', ready)}</span>`,
    Number.isFinite(soonest) && waitPillHTML('timer', t('nursery.hub.next'), now + soonest),
    breedingEnds && waitPillHTML('heart', t('nursery.breed.title'), breedingEnds, 'nx-hub-breeding'),
  ];
}

/** The smallest phones have room for the picture alone, and readers are told the words. */
function waitPillHTML(picture: IconName, words: string, endsAt: number, look = ''): Markup {
  return html`<span class="pill ${look}">${icon(picture, 16)}<span class="nx-words" data-may-cut>${words}</span> ${countdownHTML(endsAt)}</span>`;
}

function reminderHTML(): Content {
  // Three outcomes: permission given shows a quiet pill, no support or a refusal shows nothing,
  // and an open question shows the button.
  if (notifGranted())
    return html`<span class="pill">${icon('bell', 16)}<span class="nx-words" data-may-cut>${t('nursery.alerts.on')}</span></span>`;
  // After a refusal the browser does not ask again.
  if (!notifSupported() || Notification.permission === 'denied') return '';
  return html`<button type="button" class="btn small plain" title=${t('nursery.alerts.aria')} @click=${askForReminders}>
    ${icon('bell', 16)}<span class="nx-words" data-may-cut>${t('nursery.alerts.btn')}</span>
  </button>`;
}

async function askForReminders(): Promise<void> {
  // The answer is not looked at here. scheduleNotifs runs after it, and the redraw lets
  // reminderHTML read the new permission and replace or remove the button.
  await Notification.requestPermission();
  scheduleNotifs();
  render();
}
