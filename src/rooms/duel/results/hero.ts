// The left half of the results: the outcome on its ribbon, and the creature on its plinth.

import { assetUrl } from '../../../base/platform/assets';
import { artSrcFor, artStageFor } from '../../../base/ui/art/creature-pictures';
import { type Content, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { typeIconHTML } from '../../../base/ui/markup';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { ordinal, t, tn } from '../../../game/core/texts';
import { SPECIES, TYPES } from '../../../game/rules/creatures';
import { PODIUM_PLACES } from './backdrop';
import type { ArenaResultContext, ShownResult } from './types';

/**
 * A streak of 1 gets no chip; 2 is the first length that does.
 */
const STREAK_CHIP_FROM = 2;
/** Percent of the stage's width. */
const MOTE_PLACES = [12, 26, 41, 58, 73, 87];

/**
 * Puts the texts, chips and pictures of the functions below into one block. The `of` part is set
 * only for a placed loss with more than two sides, so a victory, a draw and a two-sided defeat
 * show the headline alone. The tip goes with everything that is not a win, a draw included.
 */
export function heroHTML(result: ShownResult): Content {
  const { headline, of, sub } = heroTexts(result);
  const { context } = result;
  return html`<div class="arHero" data-rvl="title">
    <div class="arKicker kicker">${kickerHTML(result)}</div>
    <div class="arBanner ribbon"><h2 class="arOutcome"><span class="arOutcomeTxt">${headline}</span>${of ? html`<span class="arOf">${of}</span>` : ''}</h2></div>
    <div class="arOutcomeSub"><span>${sub}</span>${chipsHTML(result)}</div>
    ${context.score ? html`<div class="arScore"><b>${context.score.a}</b><span>${context.score.label}</span><b>${context.score.b}</b></div>` : ''}
    <div class="arStage">${standHTML(result)}</div>
    ${nameplateHTML(context)}
    ${result.win ? '' : html`<p class="arTip">${icon('bulb', 22)}<span><b>${t('results.hero.tip')}</b> ${context.lossTip}</span></p>`}
  </div>`;
}

/**
 * The context's own headline and line win over the standard ones. The choice is made with `||`, so
 * an empty text falls back as a missing one does. `of` comes from the standard texts even when the
 * headline was replaced.
 */
function heroTexts(result: ShownResult): { headline: string; of?: string; sub: string } {
  const texts = ownTexts(result);
  return {
    ...texts,
    headline: result.context.headline || texts.headline,
    sub: result.context.sub || texts.sub,
  };
}

/**
 * The order of the checks matters: a win is told as a win whatever its place, and the place is
 * only read once win, draw and two-sided defeat are ruled out.
 */
function ownTexts(result: ShownResult): { headline: string; of?: string; sub: string } {
  const { place, places, context } = result;
  if (result.win) return { headline: t('results.hero.victory'), sub: victoryLine(result) };
  if (result.draw)
    return { headline: t('results.hero.draw'), sub: context.drawSub || t('results.hero.tied') };
  if (result.twoSided) return { headline: t('results.hero.defeat'), sub: t('results.hero.so-close') };
  // Used only beyond the podium. The half is rounded up: of 10 places, 5 is still top half and 6
  // is not; of 7 places, 4 still counts.
  const belowPodium = place <= Math.ceil(places / 2) ? 'results.hero.top-half' : 'results.hero.every-battle';
  const sub = t(place <= PODIUM_PLACES ? 'results.hero.podium' : belowPodium);
  return { headline: ordinal('results.place', place), of: t('results.hero.of-total', { n: places }), sub };
}

/**
 * A streak gets a line with its number, any other special victory its title. The plain `win`, or
 * no victory class at all, falls through to the general line.
 */
function victoryLine({ victory, outcome, twoSided }: ShownResult): string {
  if (victory?.id === 'streak') return t('results.hero.streak', { n: outcome?.streak ?? 0 });
  if (victory && victory.id !== 'win') return victory.title;
  return t(twoSided ? 'results.hero.winner' : 'results.hero.champion');
}

/**
 * The separator is added only when there is a mode label before it and a player count after it.
 * The count is left out for two sides, and its spoken label carries the wording that the icon and
 * bare number lack.
 */
function kickerHTML({ context, total, twoSided }: ShownResult): Content {
  const label = tn('results.hero.players', total);
  const players = twoSided
    ? ''
    : html`<span role="img" aria-label="${label}">${icon('friends', 14)} ${total}</span>`;
  return [context.modeLabel, context.modeLabel && players && ' · ', players];
}

function chipsHTML({ win, kos, outcome, victory }: ShownResult): Content {
  // A victory classed as a streak already has its number in `victoryLine`, so it counts as 0 here
  // and the chip does not repeat it. A loss counts as 0 too.
  const streak = win && victory?.id !== 'streak' ? (outcome?.streak ?? 0) : 0;
  const streakChip = html`<span class="chip arChip">${icon('flame', 14)}${t('results.hero.streak', { n: streak })}</span>`;
  const koChip = html`<span class="chip arChip${win ? '' : ' arChipCool'}">${icon('swords', 14)}${tn('results.hero.kos', kos)}</span>`;
  // Both chips are built above in any case; these conditions decide which are shown. A condition
  // that fails leaves `false` in the list.
  return [streak >= STREAK_CHIP_FROM && streakChip, kos > 0 && koChip];
}

/**
 * Rays and motes are kept from a loss, and the motes also from reduced motion and low quality.
 * Without a picture of the creature, an emblem stands on the plinth.
 */
function standHTML({ context, tone, reduced, lowQuality }: ShownResult): Content {
  const art = artSrcFor(context.creatureSp ?? '', artStageFor({ stage: context.creatureStage }));
  const shines = tone !== 'loss';
  const motes = MOTE_PLACES.map((left, index) => {
    // Neighbours drift to opposite sides, each farther than the one before: -10, 14, -18, 22, -26
    // and 30 pixels. The delays grow alongside, from 0.40 to 3.15 seconds.
    const drift = (10 + 4 * index) * (index % 2 ? 1 : -1);
    return html`<i style="left:${left}%;--dx:${drift}px;animation-delay:${(0.4 + 0.55 * index).toFixed(2)}s"></i>`;
  });
  return html`<div class="arStand">
    ${shines && html`<div class="arRays"></div>`}<div class="arGlowSpot"></div>
    <img class="arPlinth" src="${assetUrl(`assets/ui/results/plinth-${tone}.webp`)}" alt="">
    ${art ? html`<div class="arFigure"><img class="arCreatureImg" src="${art}" alt="" data-fb="" style="translate:${shiftToPlinth(art)}%"></div>` : html`<div class="arEmblem">${icon('swords')}</div>`}
    ${shines && !reduced && !lowQuality ? html`<div class="arMotes">${motes}</div>` : ''}
  </div>`;
}

/** In per cent of its width, how far a picture moves for its feet to stand on the plinth. A living creature finds its place itself. */
function shiftToPlinth(art: string): string {
  // The picture stays where it is, with a shift of 0.0, when the 3D pedestal is allowed, when
  // `podiumFeet` is not registered or when it has no offset for this picture. An offset of 0.08
  // becomes 8.0 per cent.
  const [across] = (!MV.MVPedestal3D?.allowed() && MV.podiumFeet?.offset(art)) || [0];
  return (100 * across).toFixed(1);
}

function nameplateHTML({ creatureName, creatureLevel, creatureSp = '' }: ArenaResultContext): Content {
  if (!creatureName) return '';
  // A species that is not in the table gives no type: the plate then sets no colour of its own,
  // and the icon is asked for with an empty type.
  const type = own(SPECIES, creatureSp)?.type;
  return html`<div class="arNameplate plate" style=${type ? `--tc:${TYPES[type].color}` : ''}>
    <span class="arTypeIc">${typeIconHTML(type ?? '', 22)}</span><span class="arNpName title">${creatureName}</span>
    ${creatureLevel ? html`<b class="arLvl">${t('results.hero.creature-lv', { n: creatureLevel })}</b>` : ''}
  </div>`;
}
