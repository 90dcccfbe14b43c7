// The guide's own screens: the victory after the scripted tutorial, and the cards that stand in for the pointer.
import { displayName, leadCreature, S } from '../../../base/save';
import { counted, haptic, reducedMotion } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML, trophyIconHTML } from '../../../base/ui/markup';
import { stopArtHTML } from '../../../base/ui/markup/road-art';
import { go } from '../../../base/ui/navigation';
import type { Layer } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { fmtInt, locale, t } from '../../../game/core/texts';
import { STAGE } from '../../../game/meta/onboarding/record';
import { reachStage } from '../../../game/meta/onboarding/stages';
import { roadAt } from '../../../game/meta/road-stops';
import { advance, isLean } from '../needs';
import { celebrate, closeByItself, mainButtonHTML, openStage } from './celebration';

/**
 * The count begins at 450 ms and runs for 1000, so it is through at about 1450, well before the
 * lean screen leaves at 2800 or 3400.
 */
const VICTORY_MS = { beforeCount: 450, count: 1000, lean: 2800, leanAndCalm: 3400 };
const LEVEL_UP_CONFETTI = 130;

/**
 * Draws the same panel twice, first with the old trophies and then with the new ones, and moves
 * the guide's stage on when it is closed.
 */
export function showVictory(leave?: () => void): void {
  // Read by the panel at each drawing. Flipping it and redrawing is what sets the number and the
  // bar moving from the old total to the new.
  let isCounted = false;
  const layer = openStage({
    id: 'f2Victory',
    sp: leadCreature()?.sp ?? 'blazelion',
    panel: ({ close }) => html`${!isLean() && html`<p class="kicker">${t('ftue.road.eyebrow')}</p>`}
      <h1 class="title obd-stamp">${t('ftue.road.victory')}</h1>
      ${roadHTML(isCounted)}${mainButtonHTML(t('ftue.road.continue'), close)}`,
    // The stage is saved on closing, so a reload with the victory still up has not passed it yet.
    // It is saved before `leave` runs, so whatever comes next finds the new stage.
    onClose() {
      advance((save) => reachStage(save, STAGE.firstMatch));
      leave?.();
    },
  });
  MV.results?.cue('reveal_rewards');
  haptic('success');
  // On the layer's lifetime, so that a screen closed within 450 ms is not redrawn afterwards.
  layer.lifetime.after(VICTORY_MS.beforeCount, () => {
    isCounted = true;
    layer.redraw();
  });
  if (isLean()) closeByItself(layer, reducedMotion() ? VICTORY_MS.leanAndCalm : VICTORY_MS.lean);
}

/**
 * Changes no level itself: a lead at level 4 is shown as 4 struck through with 5 beside it, while
 * its `lvl` stays 4. Without a lead creature there is no card.
 */
export function showLevelUp(): void {
  const creature = leadCreature();
  if (!creature) return;
  const name = displayName(creature);
  // The capitals follow the game's language, since the rules differ: a Turkish i becomes a dotted
  // capital İ.
  const train = t('ftue.levelup.train', { name: name.toLocaleUpperCase(locale()) });
  const panel = (layer: Layer) => html`<p class="kicker">${t('ftue.levelup.eyebrow')}</p>
    <h1 class="title obd-stamp">${t('ftue.levelup.stamp')}</h1>
    <p class="title row-x">
      ${name} <s class="obd-before">${t('ftue.levelup.lv', { n: creature.lvl })}</s>
      ${icon('up', 22)}${t('ftue.levelup.lv', { n: creature.lvl + 1 })}
    </p>
    ${nowOrLaterHTML(layer, train, () => go('creature', creature.uid))}`;
  celebrate({ id: 'f2LevelUp', sp: creature.sp, panel }, 'train_levelup', LEVEL_UP_CONFETTI);
}

/**
 * Goes through openStage and not celebrate, so it comes without sparks, confetti, sound or haptic.
 * The species lends its landscape and colour while the world picture stands on the stone.
 */
export function showWorld(): void {
  openStage({
    id: 'f2World',
    sp: 'thornstag',
    thing: iconImageHTML('nav/world', 200),
    panel: (
      layer,
    ) => html`<p class="kicker">${t('ftue.new')}</p><h1 class="title">${t('ftue.world.title')}</h1>
      ${nowOrLaterHTML(layer, t('ftue.world.explore'), () => go('world'))}`,
  });
}

/**
 * Going from 100 to 130, the chip reads +30 from the first drawing, while the number and the bar
 * wait for the second. The stop at the end of the bar is the next one after the new total in both.
 * Without a saved `troFrom` the count starts at 0 and the gain is the whole total.
 */
function roadHTML(isCounted: boolean): Markup {
  const before = S.ftue2?.troFrom ?? 0;
  const trophies = isCounted ? S.trophies : before;
  return html`<div class="well obd-road ${isCounted ? 'is-counted' : ''}" role="group" aria-label=${t('ftue.road.aria')}>
    <span class="row-x">
      <b>${t('ftue.road.title')}</b>
      <span class="row-x title">
        <span class="chip obd-gain">+${S.trophies - before}</span>${trophyIconHTML(24)}${counted(trophies, fmtInt, VICTORY_MS.count)}
      </span>
    </span>
    <span class="bar" style="--v:${roadAt(trophies).pct}"><i></i></span>
    <span class=${isCounted ? 'want' : ''}>${stopArtHTML(roadAt(S.trophies).next, 36)}</span>
  </div>`;
}

function nowOrLaterHTML({ close }: Layer, label: string, follow: () => void): Markup {
  // Closes before following, so that the card does not lie over the view that opens.
  const now = () => {
    close();
    follow();
  };
  return html`${mainButtonHTML(label, now)}
    <button type="button" class="btn plain" @click=${close}>${t('ftue.later')}</button>`;
}
