// A pumpkin: three taps smash it, then its seeds open one by one.
import { assetUrl } from '../../../base/platform/assets';
import { pumpkinArtOn } from '../../../base/ui/art/chests';
import { warmImage } from '../../../base/ui/art/image-cache';
import { flashScreen, haptic, sfxPlay } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { rich } from '../../../base/ui/rich-text';
import { numberInSentence, t } from '../../../game/core/texts';
import { tierRank } from '../../../game/meta/progression/rewards';
import type { PumpkinRoll, PumpkinSeed } from '../../../game/meta/seasons/pumpkin';
import { nudge, rewardChipsHTML, throwSparks, wantsFireworks } from '../claims/effects';
import { GIFT_COLOURS, pictureHTML, pumpkinArtHTML, seedArtHTML } from './art';
import { type GiftShow, playGiftShow } from './show';

type Pumpkin = Pick<PumpkinRoll, 'seeds' | 'lucky'>;

/** Upright, more seeds than this stand in two rows. */
const ONE_ROW = 4;
const ORANGE = '#ff8a1f';
/**
 * Common seeds get a colour of their own; the other tiers keep the gift colours.
 */
const SEED_COLOURS = { ...GIFT_COLOURS, common: '#e8d7b0' };
const HINTS = ['rewards.pumpkin.tap', 'rewards.pumpkin.again', 'rewards.pumpkin.oneMore'] as const;
/**
 * The uncracked pumpkin is missing because the opening scene shows it at once. These are the
 * pictures that come later, fetched early so that a tap need not wait for them.
 */
const PICTURES = ['pumpkin-1', 'pumpkin-2', 'pumpkin-3', 'smash', 'seed-closed', 'seed-open'];
/**
 * `burst` is a fixed wait. The others are the longest that a step waits for a tap before it goes
 * on by itself.
 */
const MS = { burst: 380, firstSeed: 700, perSeed: 70, afterPlain: 380, afterGreat: 750 };
const PIECES = { count: 9, colours: [ORANGE], reach: [120, 180], ms: 900, className: 'big' } as const;

/** Shows only: whoever rolled the pumpkin pays it, in `onDone` at the latest. */
export function showPumpkinSmash(pumpkin: Pumpkin, options: { title?: string; onDone(): void }): void {
  const title = options.title ?? t('rewards.pumpkin.title');
  if (pumpkinArtOn()) for (const name of PICTURES) warmImage(assetUrl(`assets/ui/pumpkin/${name}.webp`));
  const script = async (show: GiftShow) => {
    await smash(show);
    await openSeeds(pumpkin, show);
  };
  playGiftShow({ title, tone: ORANGE, hint: '', art: pumpkinArtHTML(0) }, script, options.onDone);
}

/**
 * Each hint stands for one tap, so the length of `HINTS` sets how many taps the pumpkin takes.
 * Another hint would also need another cracked picture.
 */
async function smash(show: GiftShow): Promise<void> {
  for (const [index, hint] of HINTS.entries()) {
    const hits = index + 1;
    show.set({ hint: t(hint) });
    // No time limit here: the pumpkin waits until it is tapped.
    await show.tap();
    show.set({ art: pumpkinArtHTML(hits) });
    nudge(
      show.find('.cov-gift'),
      { scale: ['1', '1.18 0.8', '1'], rotate: ['0deg', '-7deg', '5deg', '0deg'] },
      260,
    );
    haptic(hits === HINTS.length ? 'heavy' : 'medium');
    // The pitch climbs with the hits: 1.02, 1.14, then 1.26.
    sfxPlay('crate', { vol: 0.6, rate: 0.9 + 0.12 * hits });
  }
  // Only the picture set has a smashed pumpkin. Without it the spread adds nothing, and the
  // drawing with three cracks stays.
  show.set({
    hint: '',
    className: 'cov-open',
    ...(pumpkinArtOn() && { art: pictureHTML('ui/pumpkin/smash') }),
  });
  throwSparks(show.find('.cov-stage'), PIECES);
  if (wantsFireworks()) flashScreen(ORANGE, 'big');
  // A plain wait rather than `tap`, so a hasty fourth tap is ignored and does not open the first
  // seed.
  await show.lifetime.wait(MS.burst);
}

/**
 * Draws all seeds closed, then opens them from left to right. The seeds were rolled beforehand, so
 * a tap changes only the pace.
 */
async function openSeeds({ seeds, lucky }: Pumpkin, show: GiftShow): Promise<void> {
  const count = seeds.length;
  const hint = t(lucky ? 'rewards.pumpkin.luckySeeds' : 'rewards.pumpkin.seeds', { count });
  show.set({ hint, className: 'pk-spilled', below: seedsHTML(seeds, 0) });
  if (lucky) {
    haptic('success');
    sfxPlay('result_reveal_unlock', { vol: 0.7 });
  }
  // More seeds get more time to be seen before the first opens: five wait up to 700 + 5 × 70 =
  // 1050 ms, unless a tap comes sooner.
  await show.tap(MS.firstSeed + MS.perSeed * count);
  for (const [index, { tier }] of seeds.entries()) {
    // Epic and better count as great: a stronger buzz, another sound, a flash where fireworks are
    // wanted, and a longer look before the next seed.
    const isGreat = tierRank(tier) >= tierRank('epic');
    show.set({ below: seedsHTML(seeds, index + 1) });
    haptic(isGreat ? 'heavy' : 'light');
    sfxPlay(isGreat ? 'result_reveal_unlock' : 'shard', { vol: isGreat ? 0.8 : 0.45 });
    if (isGreat && wantsFireworks()) flashScreen(SEED_COLOURS[tier], tier === 'legendary' ? 'big' : 'normal');
    await show.tap(isGreat ? MS.afterGreat : MS.afterPlain);
  }
  show.set({ hint: lucky ? rich('rewards.pumpkin.luckyCollect') : t('rewards.pumpkin.collect') });
  // The last tap has no time limit, so the opened seeds stay until the player is done with them.
  // After it the script ends, which closes the show.
  await show.tap();
}

/**
 * The whole row is built anew for each step, and `opened` alone decides the state: with 2, the
 * seeds at index 0 and 1 are open and the rest closed.
 */
function seedsHTML(seeds: readonly PumpkinSeed[], opened: number): Markup {
  const seedHTML = ({ tier, reward }: PumpkinSeed, index: number) => {
    const isOpen = index < opened;
    return html`<li class=${isOpen ? 'on' : ''} style="--c:${SEED_COLOURS[tier]};--n:${index}">
      ${seedArtHTML(isOpen, SEED_COLOURS[tier])}
      ${isOpen && html`<b>${t(`daily.chest.tierName.${tier}`)}</b>${rewardChipsHTML(reward, 16, shortAmount)}`}
    </li>`;
  };
  // Up to four seeds stand side by side. More are split over two rows with the longer one setting
  // the width: five give 3 abreast, seven give 4.
  const abreast = seeds.length > ONE_ROW ? Math.ceil(seeds.length / 2) : seeds.length;
  return html`<ul class="pk-seeds" style="--abreast:${abreast}" aria-live="polite">${seeds.map(seedHTML)}</ul>`;
}

/**
 * Amounts below 1000 stay whole. Others are rounded to one decimal of a thousand: 1250 becomes 13
 * tenths, so 1.3 and a "k".
 */
function shortAmount(amount: number): string {
  return amount < 1000 ? String(amount) : `${numberInSentence(Math.round(amount / 100) / 10)}k`;
}
