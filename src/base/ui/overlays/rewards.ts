// Shows what the player was just given. It pays nothing: the reward is in the save before.
import './rewards.css';
import { isOwnKey, own } from '../../../game/core/own';
import { entriesOf } from '../../../game/core/records';
import { fmtInt, t } from '../../../game/core/texts';
import type { Reward } from '../../../game/meta/save-record';
import { shownReward } from '../../../game/rules/economy';
import { assetUrl } from '../../platform/assets';
import { mvHaptic } from '../../platform/haptics';
import { platform } from '../../platform/native-bridge';
import { copyText, openShareSheet } from '../../platform/sharing';
import { CHEST_BURST, type ChestTier, chestArtOf, chestClosedSrc } from '../art/chests';
import { confetti, PARTY_COLOURS } from '../feel/confetti';
import { flashScreen } from '../feel/flash';
import { reducedMotion } from '../feel/motion';
import { kickerHTML } from '../feel/transition';
import { type Content, html, type Markup } from '../html';
import { CURRENCY_LABEL, currencyIconHTML, trainerXpIconHTML } from '../markup/icon-images';
import { render } from '../redraw';
import { closeButtonHTML } from './dialogs';
import { type Layer, openLayer } from './layers';
import { toast } from './toast';

interface RewardDialog {
  title: Content;
  sub?: Content;
  reward: Reward;
  /** The name of a currency, or any picture. */
  picture?: Content;
  /** The close button reads "Continue" rather than a cheer. */
  continues?: boolean;
  /**
   * Adds a button that shares the hatching message and leaves the dialog open.
   */
  share?: boolean;
  /** A chest of this tier opens first. */
  chestTier?: ChestTier;
  /**
   * Adds the haptic, the flash and the confetti, besides a class for the styles.
   */
  celebrate?: boolean;
  /** Further ways out. */
  actions?: readonly { label: string; onClick(): void }[];
  /**
   * Runs however the dialog closes, after the screens have been drawn again.
   */
  onClose?(): void;
}

/**
 * Serves as both the names and the filter: a kind of reward without an entry here gets no row.
 */
const FIELD_NAMES = {
  coins: 'rewards.cur.coins',
  gems: 'rewards.cur.gems',
  dna: 'rewards.cur.dna',
  xp: 'rewards.cur.trainerXp',
} as const;
/**
 * How long the chest's layer stays before the reward takes its place.
 */
const CHEST_MS = 560;
const CONFETTI = { colors: PARTY_COLOURS, count: 170, fireworks: true, ms: 3000 };

export function showRewards(dialog: RewardDialog): void {
  if (dialog.chestTier) showChestOpening(dialog.chestTier, () => openRewardDialog(dialog));
  else openRewardDialog(dialog);
}

/** The chest wiggles and bursts (see rewards.css). */
function showChestOpening(tier: ChestTier, next: () => void): void {
  const { closed, filter } = chestArtOf(tier);
  const content = () => html`<div class="chest-intro">
    <div class="chest-intro-art">
      <img id="chestIntroClosed" src=${assetUrl(chestClosedSrc(tier))} data-fb=${assetUrl(closed)} alt="">
      <img id="chestIntroBurst" src=${assetUrl(CHEST_BURST)} data-fb="" style="filter:${filter}" alt="">
    </div>
    ${kickerHTML(t('rewards.chest.opening'))}
  </div>`;
  // The reward hangs on the layer's `onClose`, not on the timer, so it follows however the chest
  // is closed. By then the chest has left the stack, and having an id it is removed without a
  // fade. Back, Escape and taps cannot skip it.
  const layer = openLayer({ id: 'chestOpening', content, dismissable: false, onClose: next });
  layer.lifetime.after(CHEST_MS, layer.close);
}

/**
 * Amounts that are zero or absent drop out: coins 1500 with gems 0 gives one row.
 */
function shownAmounts(reward: Reward): { kind: keyof Reward; amount: number }[] {
  return entriesOf(shownReward(reward)).flatMap(([kind, amount]) =>
    amount && own(FIELD_NAMES, kind) ? [{ kind, amount }] : [],
  );
}

function openRewardDialog(dialog: RewardDialog): void {
  const onClose = () => {
    render();
    dialog.onClose?.();
  };
  // The content is built anew at every `render`, so `dialogHTML` must stay free of side effects;
  // the celebration is therefore started once, below.
  const { lifetime } = openLayer({ content: (layer) => dialogHTML(dialog, layer), onClose });
  if (!dialog.celebrate) return;
  mvHaptic('success');
  flashScreen(PARTY_COLOURS[0]);
  // Tied to the dialog's lifetime, so that the confetti does not outlive it.
  if (!reducedMotion()) lifetime.add(confetti(CONFETTI));
}

function dialogHTML(dialog: RewardDialog, { close }: Layer): Markup {
  const { picture, actions = [] } = dialog;
  // Closes first: the focus is back and `onClose` has run before the action opens anything of its
  // own. The other way round, the late close would act beneath the new layer.
  const leaveFor = (action: () => void) => {
    close();
    action();
  };
  // A currency's name, such as "coins", becomes its icon; any other content is drawn as given, a
  // plain string as text. Without a picture the head is left out.
  const art = isOwnKey(CURRENCY_LABEL, picture) ? currencyIconHTML(picture, 56) : picture;
  const closeLabel = t(dialog.continues ? 'rewards.modal.continue' : 'rewards.modal.awesome');
  return html`<div class="modal reward-modal ${dialog.celebrate && 'celebrate'}">
    ${closeButtonHTML(close)}
    ${art && html`<div class="burst reward-head">${art}</div>`}
    <h2 class="reward-title">${dialog.title}</h2>
    <p class="sub">${dialog.sub}</p>
    <div class="reward-rows">${shownAmounts(dialog.reward).map(rowHTML)}</div>
    <div class="mv-actions">
      ${dialog.share && html`<button type="button" class="btn" @click=${shareHatching}>${t('rewards.modal.share')}</button>`}
      ${actions.map(({ label, onClick }) => html`<button type="button" class="btn" @click=${() => leaveFor(onClick)}>${label}</button>`)}
      <button type="button" class="btn yes" @click=${close}>${closeLabel}</button>
    </div>
  </div>`;
}

function rowHTML({ kind, amount }: { kind: keyof Reward; amount: number }): Markup {
  // Trainer XP is no currency and has an icon function of its own.
  const picture = kind === 'xp' ? trainerXpIconHTML(22) : currencyIconHTML(kind, 22);
  return html`<div class="reward-row well">${picture}<b>+${fmtInt(amount)}</b><small>${t(FIELD_NAMES[kind])}</small></div>`;
}

/**
 * Tries three ways in turn: the share sheet, then the clipboard, and if copying fails too, a toast
 * that is given the address to show. Without a store address the page's own origin is shared.
 */
async function shareHatching(): Promise<void> {
  const url = platform.storeUrl || location.origin;
  const text = t('rewards.share.hatchMsg', { url });
  if (await openShareSheet({ text })) return;
  toast((await copyText(text)) ? t('rewards.share.copied') : t('rewards.share.fallback', { url }));
}
