// Shows what the player was just given. It pays nothing: `grant` comes first.
import { esc } from '../../../game/core/escape';
import { isOwnKey, own } from '../../../game/core/own';
import { entriesOf } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import type { Reward } from '../../../game/meta/save-record';
import { shownReward } from '../../../game/rules/economy';
import type { RevealItem } from '../../needs/progression';
import { assetUrl } from '../../platform/assets';
import { mvHaptic } from '../../platform/haptics';
import { platform } from '../../platform/native-bridge';
import { save } from '../../save/store';
import { CHEST_BURST, chestArtOf, chestClosedSrc, isChestTier } from '../art/chests';
import { flashScreenFX } from '../feel/flash';
import { MVTransition } from '../feel/transition';
import { CURRENCY_LABEL, currencyIconHTML, iconizeCurrency, trainerXpIconHTML } from '../markup/icon-images';
import { render } from '../navigation/render';
import { classes } from '../page';
import { closerFor, hideOverlay, showOverlay } from './host';
import { toast } from './toast';

export interface RewardDialogOptions {
  /** The close button reads "Continue" rather than a cheer. */
  continues?: boolean;
  share?: boolean;
  /** Opens a chest of this tier first, or hands over to the full-screen reveal. */
  chestTier?: string;
  celebrate?: boolean;
}

const FIELD_NAMES = {
  coins: 'rewards.cur.coins',
  gems: 'rewards.cur.gems',
  dna: 'rewards.cur.dna',
  xp: 'rewards.cur.trainerXp',
} as const;
const CHEST_MS = 560;
const CONFETTI = {
  colors: ['#ffd700', '#ffce4d', '#ff7a3c', '#c084fc', '#4ade80', '#38bdf8', '#ffffff'],
  count: 170,
  fireworks: true,
  ms: 3000,
};

/** `title` and `sub` are markup. `headIcon` is a currency, or the markup of any picture. */
export function showRewards(
  title: string,
  sub: string,
  reward: Reward,
  headIcon = '',
  options: RewardDialogOptions = {},
): void {
  if (mvRevealRewards(title, sub, reward, headIcon, options.chestTier)) return;
  if (options.celebrate) celebrate();
  const showDialog = () => openDialog(`${headHTML(title, sub, headIcon)}${rowsHTML(reward)}`, options);
  if (isChestTier(options.chestTier)) showChestOpenIntro(options.chestTier, showDialog);
  else showDialog();
}

/** True when the full-screen reveal took the reward. */
export function mvRevealRewards(
  title: string,
  sub: string,
  reward: Reward,
  headIcon: string,
  tier?: string,
): boolean {
  const queued = attempt('rewards.reveal', () => {
    if (!tier || !MV.claim?.revealOn()) return false;
    const items: RevealItem[] = amountsOf(reward);
    const isCreature = headIcon.includes('creature-art');
    if (headIcon && !isOwnKey(CURRENCY_LABEL, headIcon) && (isCreature || !items.length)) {
      items.unshift({
        kind: isCreature ? 'creature' : 'egg',
        art: headIcon,
        rarity: tier,
        label: plain(sub),
      });
    }
    const onCollect = () => {
      hideOverlay({ empty: true });
      saveAndRender();
    };
    return MV.claim.reveal({ items, tier, title: plain(title), onCollect });
  });
  return queued === true;
}

/** The chest wiggles and bursts (see rewards.css); `next` normally replaces it. */
export function showChestOpenIntro(tier: string, next: () => void): void {
  const { closed, filter } = chestArtOf(tier);
  showOverlay(`<div class="chest-intro">
    <div class="chest-intro-art">
      <img id="chestIntroClosed" src="${assetUrl(chestClosedSrc(tier))}" data-fb="${assetUrl(closed)}" alt="">
      <img id="chestIntroBurst" src="${assetUrl(CHEST_BURST)}" data-fb="" style="filter:${filter}" alt="">
    </div>
    ${MVTransition.kickerHTML(t('rewards.chest.opening'))}
  </div>`);
  setTimeout(() => attempt('rewards.chest', next), CHEST_MS);
}

function openDialog(content: string, { continues, share, celebrate }: RewardDialogOptions): void {
  const shareButton = `<button type="button" class="btn" data-reward="share">${t('rewards.modal.share')}</button>`;
  const closeLabel = t(continues ? 'rewards.modal.continue' : 'rewards.modal.awesome');
  const dialog = showOverlay(`<div class="${classes('modal reward-modal', celebrate && 'celebrate')}">
    ${content}
    <div class="mv-actions">
      ${share ? shareButton : ''}
      <button type="button" class="btn yes" data-reward="close">${closeLabel}</button>
    </div>
  </div>`);
  dialog.querySelector('[data-reward="close"]')?.addEventListener('click', closerFor(dialog, saveAndRender));
  dialog.querySelector('[data-reward="share"]')?.addEventListener('click', shareHatching);
}

function headHTML(title: string, sub: string, headIcon: string): string {
  const art = isOwnKey(CURRENCY_LABEL, headIcon)
    ? currencyIconHTML(headIcon, 56)
    : iconizeCurrency(headIcon, 44);
  return `${art && `<div class="burst reward-head">${art}</div>`}
    <h2 class="reward-title">${iconizeCurrency(title, 24)}</h2>
    <p class="sub">${iconizeCurrency(sub, 15)}</p>`;
}

function rowsHTML(reward: Reward): string {
  const rows = amountsOf(reward).map(({ kind, amount }) => {
    const picture = kind === 'xp' ? trainerXpIconHTML(22) : currencyIconHTML(kind, 22);
    return `<div class="reward-row well">${picture}<b>+${esc(amount)}</b><small>${t(FIELD_NAMES[kind])}</small></div>`;
  });
  return `<div class="reward-rows">${rows.join('')}</div>`;
}

function amountsOf(reward: Reward): { kind: keyof Reward; amount: number }[] {
  return entriesOf(shownReward(reward)).flatMap(([kind, amount]) =>
    amount && own(FIELD_NAMES, kind) ? [{ kind, amount }] : [],
  );
}

function celebrate(): void {
  mvHaptic('success');
  flashScreenFX(CONFETTI.colors[0]);
  attempt('rewards.confetti', () => MV.MVResultFX?.confetti(CONFETTI));
}

async function shareHatching(): Promise<void> {
  const url = platform.storeUrl || location.origin;
  const text = t('rewards.share.hatchMsg', { url });
  if (navigator.share) {
    // Closing the share sheet counts as a failure, and is none.
    await navigator.share({ title: 'Morvalo', text }).catch(() => {});
    return;
  }
  try {
    await navigator.clipboard.writeText(text);
    toast(t('rewards.share.copied'));
  } catch {
    toast(t('rewards.share.fallback', { url }));
  }
}

function saveAndRender(): void {
  save();
  render();
}

function plain(markup: string): string {
  return markup.replace(/<[^>]*>/g, '').trim();
}
