// What a training looks like: coins fly into the creature, it takes them in, and its numbers rise.
import './training.css';
import { Lifetime } from '../../../base/platform/lifetime';
import { type CreatureRecord, S } from '../../../base/save';
import { announce, haptic, isLowQuality, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { elementOf, html, type Markup } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import { onNavigate } from '../../../base/ui/navigation';
import { onLayersChange } from '../../../base/ui/overlays';
import { between, plusMinus } from '../../../game/core/chance';
import { clamp, TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { MAXLVL, typeColour } from '../../../game/rules/creatures';
import { xpNeeded } from '../../../game/rules/economy/levels';
import { nextEvolve } from '../../../game/rules/growth';
import { playFlash } from '../../../stage/fx2d/painted';
import { centreOf } from '../common/looks';
import { PEDESTAL_KEY } from '../detail/preview';
import { type Figures, figuresOf, holdFigures, shownFigures } from './figures';

/**
 * Plays a training that has already been paid for, on a sheet laid over the creature's page.
 * `playTraining` holds back the new figures, sends the coins, and lets the impact and then the
 * level-up release the figures in steps. `celebrateLevels` uses the same level announcement
 * without coins. The later steps are timed on the sheet's own lifetime, which also ends on
 * navigation or a change of layers; its end removes the sheet and gives up any figures still held.
 */
interface TrainingShow {
  before: Figures;
  xp: number;
  couldEvolve: boolean;
}

interface Point {
  x: number;
  y: number;
}

/** A click-through sheet over the page, and where the creature is on it. */
interface Sheet {
  el: HTMLElement;
  life: Lifetime;
  art: Point & { width: number; height: number };
}

const COIN = { flightMs: 430, gapMs: 48, easing: 'cubic-bezier(.45,.05,.6,1)' };
const COUNTS = {
  usual: { coins: 5, sparks: 10 },
  low: { coins: 3, sparks: 5 },
  calm: { coins: 0, sparks: 0 },
};
/**
 * `levelUp`, `plainEnd` and `levelEnd` count from the impact, `secondStat` and `evolveNote` from
 * the level announcement, and `banner` from the opening of a celebration.
 */
const MS = {
  calmImpact: 60,
  levelUp: 380,
  secondStat: 90,
  evolveNote: 500,
  plainEnd: 1300,
  levelEnd: 2300,
  banner: 1900,
};
/**
 * First wide and flat, then narrow and tall. The origin near the bottom keeps the feet almost in
 * place.
 */
const SQUASH = {
  scale: ['1', '1.09 0.9', '0.95 1.06', '1'],
  offset: [0, 0.22, 0.52, 1],
  transformOrigin: ['50% 90%', '50% 90%'],
};
/** The banner stands over the creature's head, but stays on the screen. */
const BANNER_MARGIN = 48;
/** Beside what the two numbers gain, not over them. A creature at its last level has no bar to fill. */
const XP_FLOATS_FROM = '.cd2-stats:has(.cd2-xp-line) .cd2-hp span';
const HIT = { duration: 520, easing: 'cubic-bezier(.3,1.5,.5,1)' };
const POP = { duration: 550, easing: 'cubic-bezier(.3,1.8,.5,1)' };

export function playTraining(creature: CreatureRecord, show: TrainingShow): void {
  const sheet = openSheet(creature);
  // Without a picture to aim at there is no show, and the page simply draws the true figures, as
  // nothing has been held yet.
  if (!sheet) return;
  const { before } = show;
  const after = figuresOf(creature);
  const isCalm = reducedMotion();
  const counts = isCalm ? COUNTS.calm : isLowQuality() ? COUNTS.low : COUNTS.usual;
  // The impact falls together with the last coin: five coins give 430 + 48 × 4 = 622 ms, three
  // give 526 ms. Without coins the formula would not fit, so calm mode has its own short wait.
  const impactAt = isCalm ? MS.calmImpact : COIN.flightMs + COIN.gapMs * (counts.coins - 1);
  const hasLevelled = after.lvl > before.lvl;
  // After taps in quick succession the page is still showing older figures than `before`.
  const waiting = shownFigures(creature).lvl < before.lvl ? shownFigures(creature) : before;
  const showFigures = holdFigures(creature.uid, isCalm ? after : waiting);
  // However the show ends, even cut short, the true figures come back. If a later training holds
  // its own by then, this call changes nothing.
  sheet.life.add(() => showFigures());
  haptic('light');
  sfxPlay('train_spend');
  if (!isCalm)
    part('.cd2-actions .cd2-wallet b')?.animate(
      { color: ['#ff8a70', ''], translate: ['0 -0.5rem', '0 0'] },
      700,
    );
  for (let coin = 0; coin < counts.coins; coin++) flyCoin(sheet, coin);

  sheet.life.after(impactAt, () => {
    impact(sheet, counts.sparks, show.xp);
    // On a level-up the bar first fills to the end of the old level, and the new level follows 380
    // ms later. Without a level gained, passing nothing shows the true figures right away.
    showFigures(hasLevelled && !isCalm ? { ...before, xp: xpNeeded(before.lvl) } : undefined);
  });
  sheet.life.after(impactAt + (hasLevelled ? MS.levelEnd : MS.plainEnd), () => sheet.life.end());
  if (!hasLevelled) return;
  sheet.life.after(impactAt + (isCalm ? 0 : MS.levelUp), () => {
    // The new numbers are drawn first, so the gains float up from stats that already include them.
    showFigures();
    announceLevel(sheet, creature, before.lvl, after.lvl, show.couldEvolve);
    floatGain(sheet, '.cd2-hp b', after.hp - before.hp);
    sheet.life.after(MS.secondStat, () => floatGain(sheet, '.cd2-atk b', after.atk - before.atk));
  });
}

/** For levels that were gained while the button was held. */
export function celebrateLevels(creature: CreatureRecord, levelBefore: number, couldEvolve: boolean): void {
  const sheet = openSheet(creature);
  if (!sheet) return;
  announceLevel(sheet, creature, levelBefore, creature.lvl, couldEvolve);
  sheet.life.after(MS.banner, () => sheet.life.end());
}

export function pop(selector: string): void {
  if (!reducedMotion()) part(selector)?.animate({ scale: [1, 1.28, 1], offset: [0, 0.35, 1] }, POP);
}

/**
 * Gives null when the page has no such piece, for instance a button that is not drawn, so callers
 * must allow for that.
 */
function part(selector: string): Element | null {
  return document.querySelector(`.detail2 ${selector}`);
}

function openSheet({ sp }: CreatureRecord): Sheet | null {
  const art = part('.cd2-art') ?? part('.cd2-hero');
  if (!art) return null;
  const el = document.body.appendChild(
    elementOf(html`<div class="trn-sheet" style="--tc:${typeColour(sp)}" aria-hidden="true"></div>`),
  );
  const life = new Lifetime('training');
  life.add(() => el.remove());
  life.add(onNavigate(() => life.end()));
  life.add(onLayersChange(() => life.end()));
  // The place is measured once. If the page beneath changed, the pieces would hang in the wrong
  // spot, which is why navigation and layers end the sheet.
  const { width, height } = art.getBoundingClientRect();
  return { el, life, art: { ...centreOf(art), width, height } };
}

function put({ el }: Sheet, { x, y }: Point, markup: Markup): HTMLElement {
  const piece = el.appendChild(elementOf(markup));
  setFields(piece.style, { left: `${x}px`, top: `${y}px` });
  return piece;
}

function flyCoin(sheet: Sheet, index: number): void {
  const button = centreOf(part('.cd2-train') ?? sheet.el);
  const from = { x: button.x + plusMinus(Math.random, 8), y: button.y };
  // Five coins land at -16, -8, 0, 8 and 16 px from the middle, so they do not pile up on one
  // point.
  const to = { x: sheet.art.x + (index - 2) * 8, y: sheet.art.y + 0.08 * sheet.art.height };
  // Coins swing to alternating sides, each wider than the last: 18, -24, 30, -36, 42 px.
  const swerve = (18 + 6 * index) * (index % 2 ? -1 : 1);
  // The smaller y is the higher end, so the arc peaks 70 to 110 px above both the button and the
  // creature.
  const top = { x: (from.x + to.x) / 2 + swerve, y: Math.min(from.y, to.y) - between(Math.random, 70, 110) };
  // The coin is placed at `from`, so each keyframe is written as an offset from there.
  const at = ({ x, y }: Point, scale: number, degrees: number) =>
    `translate(${x - from.x}px, ${y - from.y}px) scale(${scale}) rotate(${degrees}deg)`;
  const coin = put(sheet, from, html`<span class="trn-coin">${currencyIconHTML('coins', 22)}</span>`);
  const delay = COIN.gapMs * index;
  coin.animate(
    {
      transform: [at(from, 0.7, 0), at(from, 1, 0), at(top, 1.15, 200), at(to, 0.55, 400)],
      opacity: [0, 1, 1, 0.9],
      offset: [0, 0.08, 0.5, 1],
    },
    { duration: COIN.flightMs, delay, easing: COIN.easing },
  );
  // Each landing sounds a little higher, from rate 1 for the first coin to 1.28 for the fifth.
  sheet.life.after(delay + COIN.flightMs, () => sfxPlay('train_coin', { rate: 1 + 0.07 * index }));
}

function impact(sheet: Sheet, sparks: number, xp: number): void {
  const { art } = sheet;
  const heart = { x: art.x, y: art.y + 0.1 * art.height };
  // A picture 200 px wide gets a ring of 180 px, while one of 300 px is held at 220.
  const size = clamp(0.9 * art.width, 90, 220);
  haptic('medium');
  sfxPlay('train_power');
  sfxPlay('train_xp');
  if (!reducedMotion())
    for (const body of part('.cd2-art')?.parentElement?.children ?? []) body.animate(SQUASH, HIT);
  put(sheet, heart, html`<i class="trn-ring" style="width:${size}px"></i>`);
  // The full spark count doubles as the sign of full effects, so low quality and calm mode get a
  // single ring.
  if (sparks === COUNTS.usual.sparks)
    put(sheet, heart, html`<i class="trn-ring" style="width:${0.7 * size}px;animation-delay:80ms"></i>`);
  for (let spark = 0; spark < sparks; spark++) {
    // Ten sparks stand about 0.63 radians apart and stray by less than 0.4, so they look random
    // but still go out on all sides.
    const [angle, reach] = [
      (spark / sparks) * TAU + between(Math.random, 0, 0.4),
      between(Math.random, 50, 110),
    ];
    const way = `--dx:${Math.cos(angle) * reach}px;--dy:${Math.sin(angle) * reach * 0.8}px`;
    put(
      sheet,
      heart,
      html`<i class="trn-spark" style="${way};animation-delay:${between(Math.random, 0, 60)}ms"></i>`,
    );
  }
  const gain = t('results.progress.xp-gain', { n: xp });
  // The sheet is `aria-hidden`, so its floating text reaches screen readers only through this
  // announcement.
  announce(gain);
  floatText(sheet, XP_FLOATS_FROM, gain, 'xp');
}

function announceLevel(
  sheet: Sheet,
  creature: CreatureRecord,
  from: number,
  to: number,
  couldEvolve: boolean,
): void {
  const { x, y, width, height } = sheet.art;
  const isMaxed = to >= MAXLVL;
  haptic('success');
  sfxPlay(isMaxed ? 'train_max' : 'train_levelup');
  if (!reducedMotion() && !isLowQuality())
    playFlash(sheet.el, 'levelup', {
      x,
      y: y + 0.4 * height,
      width: Math.max(220, 1.5 * width),
      seconds: 0.9,
      z: -1,
    });
  MV.MVPedestal3D?.greet(PEDESTAL_KEY, true);
  // Searches the whole document, since an earlier training may still have its own sheet open with
  // a banner on it.
  for (const earlier of document.querySelectorAll('.trn-banner')) earlier.remove();
  const title = t(isMaxed ? 'creature.train.bannerMax' : 'creature.train.bannerUp');
  const levels = t('creature.train.lvArrow', { from, to });
  announce(`${title} ${levels}`);
  const banner = html`<div class="trn-banner"><b class="ribbon">${title}</b><span>${levels}</span></div>`;
  // With the centre at 150 and a height of 300, the banner would stand at 24, so it is moved down
  // to 48.
  put(sheet, { x, y: Math.max(BANNER_MARGIN, y - 0.42 * height) }, banner);
  pop('.cd2-level');
  pop('.cd2-power');
  // The note is for an evolution that these levels have made possible. One that was open before
  // the training is not announced again.
  if (couldEvolve || !nextEvolve(S, creature).ok) return;
  if (!reducedMotion())
    part('.cd2-evolve')?.animate(
      { filter: ['none', 'brightness(1.3) drop-shadow(0 0 1rem #ffce4d)', 'none'] },
      { duration: 1100, iterations: 3 },
    );
  sheet.life.after(MS.evolveNote, () =>
    floatText(sheet, '.cd2-evolve', t('creature.train.evolveReady'), 'gold'),
  );
}

function floatGain(sheet: Sheet, selector: string, gain: number): void {
  // A stat that did not rise gets neither a "+0" nor a pop.
  if (gain <= 0) return;
  floatText(sheet, selector, `+${gain}`, 'gain');
  pop(selector);
}

function floatText(sheet: Sheet, selector: string, text: string, tone: 'xp' | 'gain' | 'gold'): void {
  const source = part(selector);
  if (source) put(sheet, centreOf(source, 0), html`<b class="trn-float trn-${tone}">${text}</b>`);
}
