// The left half of the results: the outcome on its ribbon, and the creature on its plinth.
import { assetUrl } from '../../../base/platform/assets';
import { artSrcFor, artStageFor } from '../../../base/ui/art/creature-pictures';
import { icon } from '../../../base/ui/icons';
import { typeIconHTML } from '../../../base/ui/markup';
import { esc } from '../../../game/core/escape';
import { own } from '../../../game/core/own';
import { t, tn } from '../../../game/core/texts';
import { SPECIES, TYPES } from '../../../game/rules/creatures';
import type { ArenaResultContext, ShownResult } from './types';

const PODIUM_PLACES = 3;
const STREAK_CHIP_FROM = 2;
/** Percent of the stage's width. */
const MOTE_PLACES = [12, 26, 41, 58, 73, 87];

export function heroHTML(result: ShownResult): string {
  const { headline, of, sub } = heroTexts(result);
  const { ctx } = result;
  return `<div class="arHero" data-rvl="title">
    <div class="arKicker kicker">${kickerHTML(result)}</div>
    <div class="arBanner ribbon"><h2 class="arOutcome"><span class="arOutcomeTxt">${esc(headline)}</span>${of ? `<span class="arOf">${of}</span>` : ''}</h2></div>
    <div class="arOutcomeSub"><span>${esc(sub)}</span>${chipsHTML(result)}</div>
    ${ctx.score ? `<div class="arScore"><b>${esc(ctx.score.a)}</b><span>${esc(ctx.score.label)}</span><b>${esc(ctx.score.b)}</b></div>` : ''}
    <div class="arStage">${standHTML(result)}</div>
    ${nameplateHTML(ctx)}
    ${result.win ? '' : `<p class="arTip">${icon('bulb', 22)}<span><b>${t('results.hero.tip')}:</b> ${esc(ctx.lossTip)}</span></p>`}
  </div>`;
}

export function heroTexts(result: ShownResult): { headline: string; of?: string; sub: string } {
  const texts = ownTexts(result);
  return { ...texts, headline: result.ctx.headline || texts.headline, sub: result.ctx.sub || texts.sub };
}

export function ordinal(place: number): string {
  const isTeen = place % 100 >= 11 && place % 100 <= 13;
  return place + ((!isTeen && ['TH', 'ST', 'ND', 'RD'][place % 10]) || 'TH');
}

function ownTexts(result: ShownResult): { headline: string; of?: string; sub: string } {
  const { place, total, ctx } = result;
  if (result.win) return { headline: t('results.hero.victory'), sub: victoryLine(result) };
  if (result.draw) return { headline: t('results.hero.draw'), sub: ctx.drawSub || t('results.hero.tied') };
  if (result.twoSided) return { headline: t('results.hero.defeat'), sub: t('results.hero.so-close') };
  const belowPodium = place <= Math.ceil(total / 2) ? 'results.hero.top-half' : 'results.hero.every-battle';
  const sub = t(place <= PODIUM_PLACES ? 'results.hero.podium' : belowPodium);
  return { headline: ordinal(place), of: t('results.hero.of-total', { n: total }), sub };
}

function victoryLine({ victory, outcome, twoSided }: ShownResult): string {
  if (victory?.id === 'streak') return t('results.hero.streak', { n: outcome?.streak ?? 0 });
  if (victory && victory.id !== 'win') return victory.title;
  return t(twoSided ? 'results.hero.winner' : 'results.hero.champion');
}

function kickerHTML({ ctx, total, twoSided }: ShownResult): string {
  const label = esc(tn('results.hero.players', total));
  const players = twoSided
    ? ''
    : `<span role="img" aria-label="${label}">${icon('friends', 14)} ${total}</span>`;
  return [esc(ctx.modeLabel ?? ''), players].filter(Boolean).join(' · ');
}

function chipsHTML({ win, kos, outcome, victory }: ShownResult): string {
  const streak = win && victory?.id !== 'streak' ? (outcome?.streak ?? 0) : 0;
  const streakChip = `<span class="chip arChip">${icon('flame', 14)}${t('results.hero.streak', { n: streak })}</span>`;
  const koChip = `<span class="chip arChip${win ? '' : ' arChipCool'}">${icon('swords', 14)}${tn('results.hero.kos', kos)}</span>`;
  return (streak >= STREAK_CHIP_FROM ? streakChip : '') + (kos > 0 ? koChip : '');
}

function standHTML({ ctx, tone, reduced, lowQuality }: ShownResult): string {
  const art = artSrcFor(ctx.creatureSp ?? '', artStageFor({ stage: ctx.creatureStage }));
  const shines = tone !== 'loss';
  const motes = MOTE_PLACES.map((left, index) => {
    const drift = (10 + 4 * index) * (index % 2 ? 1 : -1);
    return `<i style="left:${left}%;--dx:${drift}px;animation-delay:${(0.4 + 0.55 * index).toFixed(2)}s"></i>`;
  });
  return `<div class="arStand">
    ${shines ? '<div class="arRays"></div>' : ''}<div class="arGlowSpot"></div>
    <img class="arPlinth" src="${esc(assetUrl(`assets/ui/results/plinth-${tone}.webp`))}" alt="">
    ${art ? `<div class="arFigure"><img class="arCreatureImg" src="${esc(art)}" alt="" data-fb=""></div>` : `<div class="arEmblem">${icon('swords')}</div>`}
    ${shines && !reduced && !lowQuality ? `<div class="arMotes">${motes.join('')}</div>` : ''}
  </div>`;
}

function nameplateHTML({ creatureName, creatureLevel, creatureSp = '' }: ArenaResultContext): string {
  if (!creatureName) return '';
  const type = own(SPECIES, creatureSp)?.type;
  return `<div class="arNameplate plate"${type ? ` style="--tc:${TYPES[type].color}"` : ''}>
    <span class="arTypeIc">${typeIconHTML(type ?? '', 22)}</span><span class="arNpName title">${esc(creatureName)}</span>
    ${creatureLevel ? `<b class="arLvl">${t('results.hero.creature-lv', { n: creatureLevel })}</b>` : ''}
  </div>`;
}
