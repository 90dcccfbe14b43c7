// Clearing what stands in the way: the question before, the price of haste while it runs, and the cheer after.
import { assetUrl } from '../../../base/platform/assets';
import { mvNow } from '../../../base/platform/clock';
import { commit, S } from '../../../base/save';
import { fmtCurrency } from '../../../base/ui/format';
import { type Content, html } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import { type Layer, toast } from '../../../base/ui/overlays';
import { own } from '../../../game/core/own';
import { has, t, tk } from '../../../game/core/texts';
import { clearingTerms, clearSkipGems, skipClear, startClear } from '../../../game/meta/sanctuary/clearing';
import { OBSTACLE_KINDS } from '../../../game/meta/sanctuary/island-obstacles';
import type { Obstacle } from '../../../game/meta/save/parts/sanctuary';
import type { Reward } from '../../../game/meta/save-record';
import { oneRoadOn } from '../../../game/rules/economy';
import { showChange } from '../actions';
import { type Action, type Card, openCard } from '../common/dialog';
import { amountChip, decorationHTML, timeChip, wildDecoration } from '../common/looks';
import { tellLayers } from '../map-layers';

/**
 * Shows an obstacle's card in one of two states: an offer with price, duration and gains, or,
 * while clearEnd lies ahead, the time left with a gem price for finishing at once. Both actions go
 * through commit, and only a successful outcome closes the card and calls showChange; finishing
 * early also tells the map layers. An obstacle with isl set gets island wording and pictures, one
 * without gets those of home.
 */
const REFRESH_MS = 1000;
/**
 * Functions rather than finished texts, so that t runs when a card is drawn and not when the
 * module loads.
 */
const QUESTIONS = {
  tree: () => t('sanctuary.obst.clear-tree'),
  rock: () => t('sanctuary.obst.clear-rock'),
  bush: () => t('sanctuary.obst.clear-bush'),
};
const HOME_SIZES = {
  s: () => t('sanctuary.obst.small'),
  m: () => t('sanctuary.obst.medium'),
  l: () => t('sanctuary.obst.large'),
  xl: () => t('sanctuary.obst.huge'),
};

export function askToClear(id: string): void {
  openCard(() => {
    // Looked up by id at each drawing, so the card follows the save: an obstacle that has gone or
    // is already cleared yields null instead of a card, and a started one switches to the running
    // card.
    const obstacle = S.sancMap?.obstacles.find((each) => each.id === id);
    if (!obstacle || obstacle.cleared) return null;
    const isRunning = obstacle.clearEnd !== null && obstacle.clearEnd > mvNow();
    return isRunning ? runningCard(obstacle) : startCard(obstacle);
  }, REFRESH_MS);
}

/** Those of the element islands have names, those at home sizes. */
export function obstacleName({ isl, kind }: Obstacle): string {
  // The key is put together at run time, so has must confirm that the text exists before tk reads
  // it; otherwise the general name serves.
  const key = `sanctuary.obst.kind.${kind}`;
  return isl && has(key) ? tk(key) : t('sanctuary.obst.fallback');
}

function startCard(obstacle: Obstacle): Card {
  const { coins, ms, reward = {} } = clearingTerms(obstacle);
  const name = obstacleName(obstacle);
  return {
    title: obstacle.isl ? t('sanctuary.world.clear-title', { name }) : questionOf(obstacle),
    sub: sizeOf(obstacle),
    art: artOf(obstacle),
    chips: [amountChip('coins', coins, { isLacking: S.coins < coins }), timeChip(ms), gainChips(reward)],
    actions: [
      { name: 'cancel', label: t('sanctuary.obst.cancel'), look: 'plain', press: (layer) => layer.close() },
      {
        name: 'clear',
        label: obstacle.isl ? t('sanctuary.world.clear') : t('sanctuary.obst.start'),
        look: 'primary',
        isOff: S.coins < coins,
        spends: true,
        // The price goes along only for the refusal text; startClear gets just the id and the
        // time.
        press: (layer) => start(obstacle, coins, layer),
      },
    ],
  };
}

function runningCard(obstacle: Obstacle): Card {
  const now = mvNow();
  // Worked out from the current time at each drawing, so label and time left belong to the same
  // moment.
  const price = clearSkipGems(obstacle, now);
  const label = obstacle.isl
    ? t('sanctuary.world.finish', { n: price })
    : t('sanctuary.obst.speed-up', { n: price });
  const finish: Action = {
    name: 'finish-clearing',
    label: html`${currencyIconHTML('gems', 18)} ${label}`,
    look: 'primary',
    spends: true,
    press: (layer) => finishNow(obstacle, layer),
  };
  return {
    title: obstacle.isl
      ? t('sanctuary.world.clearing-title', { name: obstacleName(obstacle) })
      : t('sanctuary.obst.clearing'),
    sub: sizeOf(obstacle),
    art: artOf(obstacle),
    chips: timeChip((obstacle.clearEnd ?? now) - now),
    actions: [
      { name: 'close', label: t('sanctuary.obst.close'), look: 'plain', press: (layer) => layer.close() },
      finish,
    ],
  };
}

function sizeOf({ isl, size }: Obstacle): string {
  return isl ? t(`sanctuary.obst.tier.${size}`) : HOME_SIZES[size]();
}

function questionOf({ type = 'tree' }: Obstacle): string {
  // A missing type counts as a tree, and so does one without a question of its own.
  return (own(QUESTIONS, type) ?? QUESTIONS.tree)();
}

function artOf({ isl, kind, type = 'tree' }: Obstacle): Content {
  return isl ? obstaclePicture(isl, kind) : decorationHTML(wildDecoration(type));
}

function obstaclePicture(isl: string, kind = ''): Content {
  // An island or kind that OBSTACLE_KINDS does not list gives no picture, so no address is
  // requested for it.
  const isKnown = own(OBSTACLE_KINDS, isl)?.some(([name]) => name === kind);
  const address = assetUrl(`assets/sanctuary/islands/obst-${isl}-${kind}.webp`);
  return isKnown && html`<img class="sanc-art" src=${address} data-fb="" alt="">`;
}

function gainChips(reward: Reward): Content {
  const gains = (['dna', 'gems'] as const).map((part) => {
    const amount = reward[part];
    return (
      amount && html`<span class="sxc-chip is-gain">${currencyIconHTML(part, 16)}<b>+${amount}</b></span>`
    );
  });
  // Experience is left out of the gains while oneRoadOn holds, even if the reward contains some.
  const xp = !oneRoadOn() && reward.xp;
  return [
    gains,
    xp && html`<span class="sxc-chip is-gain"><b>${t('sanctuary.world.xp', { n: xp })}</b></span>`,
  ];
}

function start({ id, isl }: Obstacle, coins: number, layer: Layer): void {
  // The greyed button reflects the last drawing, so the commit decides anew. On refusal the card
  // stays open and a toast tells why: too few coins, or for other reasons that it is already under
  // way.
  const outcome = commit((save) => startClear(save, id, mvNow()));
  if (!outcome.ok) {
    const n = fmtCurrency(coins);
    if (outcome.reason !== 'short') toast(t('sanctuary.world.already'));
    else toast(isl ? t('sanctuary.world.need-coins', { n }) : t('sanctuary.toast.need-coins-dot', { n }));
    return;
  }
  layer.close();
  toast(t('sanctuary.toast.clearing-started'));
  showChange();
}

function finishNow(obstacle: Obstacle, layer: Layer): void {
  // Read before the commit, while the clearing still runs, because the refusal text needs the
  // price.
  const price = clearSkipGems(obstacle, mvNow());
  const outcome = commit((save) => skipClear(save, obstacle.id, mvNow()));
  if (!outcome.ok) {
    // Only a lack of gems is announced; other refusals leave the card open without a word.
    if (outcome.reason === 'short') toast(t('sanctuary.toast.need-gems-dot', { n: price }));
    return;
  }
  layer.close();
  showChange();
  // Comes after the card has closed, and passes the outcome on so that layers can show what was
  // gained. Layers without a cleared method are passed over.
  tellLayers((each, map) => each.cleared?.(map, obstacle, outcome));
}
