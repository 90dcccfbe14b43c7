// One card each for the nursery and the forge, when the player first has a use for them and has not found them.
import './news.css';
import { assetUrl } from '../../../base/platform/assets';
import { Lifetime } from '../../../base/platform/lifetime';
import { visibleInterval } from '../../../base/platform/visible-interval';
import { S } from '../../../base/save';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { isLocked, sanctuaryIsHome } from '../../../base/ui/frame/locks';
import { html } from '../../../base/ui/html';
import { currentView, followLink, screenIsReady } from '../../../base/ui/navigation';
import { type Layer, openDialog } from '../../../base/ui/overlays';
import { screenIsFree } from '../../../base/ui/unasked/free-screen';
import { takeTurn } from '../../../base/ui/unasked/prompts';
import { t } from '../../../game/core/texts';
import {
  bestCopies,
  INTROS,
  type Intro,
  introDue,
  introsFound,
  markIntros,
} from '../../../game/meta/onboarding/news';
import { SPECIES } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';
import { advance } from '../needs';

const LOOK_EVERY_MS = 1500;
const PRIORITY = 30;
const PICTURES = { nursery: 'nursery-1', forge: 'prismforge-1' };
const POINTING_MS = 8000;
const NESTS = '[data-door="nursery"]';

/**
 * Looks again and again, because what makes an intro due can change while the player is in the
 * game. It stops for good once every intro is marked. Before the welcome and the tutorial are done
 * it keeps ticking but does nothing.
 */
export function watchForIntros(): void {
  const watch = visibleInterval(() => {
    if (INTROS.every((intro) => S.featureIntros?.[intro])) watch.stop();
    else if (S.welcomeDone && S.tutorialDone) look();
  }, LOOK_EVERY_MS);
}

/**
 * Opens the card and saves nothing. A caller that wants it shown just once has to mark it, as look
 * does.
 */
export function showIntro(intro: Intro): void {
  const follow = (layer: Layer) => {
    // When the sanctuary is home, the nursery is one of the doors in it: the link then leads to
    // the sanctuary and the door is pointed at. The forge, and a nursery with its own tab, are
    // followed directly.
    const liesInSanctuary = intro === 'nursery' && sanctuaryIsHome();
    layer.close();
    followLink(liesInSanctuary ? 'sanctuary' : intro);
    // pointAtNests looks for the door once and gives up if it is not there, so it has to wait
    // until the new screen is ready.
    if (liesInSanctuary) void screenIsReady().then(pointAtNests);
  };
  const picture = assetUrl(`assets/sanctuary/${PICTURES[intro]}.webp`);
  openDialog({
    id: 'featureIntro',
    className: 'mv-question news-card',
    title: html`<span class="chip">${t('intro.new')}</span> <span class="news-title">${t(`intro.${intro}.title`)}</span>`,
    content: (
      layer,
    ) => html`<span class="burst news-picture"><img src=${picture} alt=""></span><p>${bodyOf(intro)}</p>
      <div class="mv-actions">
        <button type="button" class="btn plain" @click=${layer.close}>${t('intro.later')}</button>
        <button type="button" class="btn primary" @click=${() => follow(layer)}>${t('intro.go')}</button>
      </div>`,
  });
}

/**
 * Marks first what the player has already found, then shows at most one intro that is due. In the
 * other order a card could announce a place the player has just discovered.
 */
function look(): void {
  const found = introsFound(S, currentView());
  if (found.length) advance((save) => markIntros(save, found));
  // False while the screen is taken. The marks for what was found are set above regardless, so a
  // visit counts even then.
  const due = screenIsFree() && introDue(S, isLocked);
  // The turn is asked for only with an intro in hand. If it is refused, nothing is marked and the
  // next look tries again.
  if (!due || !takeTurn(`intro:${due}`, PRIORITY)) return;
  // Marked before the card opens, so a reload while it is up does not bring it back.
  advance((save) => markIntros(save, [due]));
  showIntro(due);
}

/** They are one door of several there. Until it is tapped, or for a while. */
function pointAtNests(): void {
  const nests = document.querySelector(NESTS);
  if (!nests) return;
  const lifetime = new Lifetime('intro.nests');
  nests.classList.add('news-here');
  // 'nearest' leaves the page where it is when the door is already in view, and otherwise scrolls
  // no farther than needed.
  nests.scrollIntoView({ block: 'nearest', behavior: reducedMotion() ? 'instant' : 'smooth' });
  lifetime.add(() => nests.classList.remove('news-here'));
  // The tap and the 8 second timer both just end the lifetime, and the class comes off with it
  // whichever is first.
  lifetime.listen(nests, 'click', () => lifetime.end());
  lifetime.after(POINTING_MS, () => lifetime.end());
}

/**
 * The nursery's words depend on whether it lies in the sanctuary or has a tab. The forge's give
 * the best count of copies beside the number needed; with no species to name, the name is left
 * empty.
 */
function bodyOf(intro: Intro): string {
  if (intro === 'nursery') return t(sanctuaryIsHome() ? 'intro.nursery.body' : 'intro.nursery.tab-body');
  const { count, sp } = bestCopies(S);
  return t('intro.forge.body', { n: count, name: sp ? SPECIES[sp].name : '', need: BAL.COPIES });
}
