// The end of a Zuzud Oduvavur: the results, then the presents, then a closing card. All of it is paid already.
import './santa.css';
import type { CreatureRecord } from '../../../base/save';
import { html, type Markup } from '../../../base/ui/html';
import { iconImageHTML } from '../../../base/ui/markup';
import { type Layer, openDialog } from '../../../base/ui/overlays';
import { inCapitals } from '../../../game/core/capitals';
import { sentenceGap } from '../../../game/core/lists';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import type { SantaOutcomeReward, SantaPresent } from '../../../game/meta/seasons/santa';
import { GAME_XP_MULT } from '../../../game/rules/economy';
import { releaseMusic } from '../match/exit';
import { creaturePlate, trophyChange } from '../match/hand-off';
import type { SantaResult, WaysOut } from '../needs';
import { closeResults, showResults } from '../results';
import type { ArenaResultContext } from '../results/types';

type Ending = Omit<SantaResult, 'santaIdx'>;

/**
 * Amounts that were settled before the screen opens; nothing here adds them to the save.
 */
interface SantaPayout {
  earned: SantaOutcomeReward;
  presents: readonly SantaPresent[];
  creature: CreatureRecord | undefined;
  oldTro: number;
  newTro: number;
  seasonXp: number;
  /** Before its multiplier. */
  creatureXp: number;
}

/**
 * Turns an ending and its payout into the context of the common results screen. The parts are
 * spread in order, and a condition that fails spreads nothing, so a key given by two parts would
 * take the later value.
 */
export function showSantaResult(result: Ending, paid: SantaPayout, ways: WaysOut): void {
  const { earned, presents, oldTro, newTro, seasonXp } = paid;
  const { party, chat, rematch } = ways;
  // Presents come before the rematch: with any to unwrap, the results offer only the unwrapping,
  // and the closing card attaches the rematch afterwards. A party without presents gets the
  // rematch on the results, with the again button hidden. A single player without presents keeps
  // the plain again button.
  const context: ArenaResultContext = {
    total: 2,
    draw: result.outcome === 'draw',
    modeLabel: t('modes.santa.label'),
    ...verdictOf(result, earned.won),
    ...creaturePlate(paid.creature),
    ...(party && { chat, closeLabel: t('modes.result.continue') }),
    ...(presents.length ? presentsOf(presents, ways) : party && { hideAgain: true, rematch }),
    ...(earned.coal && { noteHTML: coalHTML(earned.tro) }),
    creatureXp: paid.creatureXp * GAME_XP_MULT,
    onClose: ways.close,
    onAgain: ways.again,
  };
  // No rise in rank is passed on, whatever `trophyChange` returns.
  const trophies = { ...trophyChange(oldTro, newTro), rankedUp: null };
  // The match counts as two sides, so the place is 1 or 2 however many played. A draw is told by
  // the `draw` flag instead.
  const place = earned.won ? 1 : 2;
  showResults({
    place,
    kos: result.kills,
    reward: {},
    ...trophies,
    rankXp: 0,
    seasonXp,
    pending: false,
    context,
  });
}

/**
 * The order of the cases matters: a draw is settled before the side is asked for, and the last
 * line is left for an elf whose team lost. Only the two elf cases use the name, which falls back
 * to the general word for Santa when there is none.
 */
function verdictOf({ outcome, iAmSanta, santaName }: Ending, won: boolean): ArenaResultContext {
  const name = inCapitals(santaName || t('duel.santa.santa'));
  if (outcome === 'draw') return { headline: t('modes.result.draw'), sub: t('modes.santa.nobody') };
  if (iAmSanta && won) return { headline: t('modes.santa.santaWins'), sub: t('modes.santa.tookAll') };
  if (iAmSanta) return { headline: t('modes.santa.santaFell'), sub: t('modes.santa.broughtDown') };
  if (won) return { headline: t('modes.santa.defeated'), sub: t('modes.santa.teamWon', { name }) };
  return { headline: t('modes.santa.santaWins'), sub: t('modes.santa.teamLost', { name }) };
}

/**
 * The card and the button that lead on to the unwrapping. One present shows `+1` and the singular
 * texts, three show `+3` and the plural ones.
 */
function presentsOf(presents: readonly SantaPresent[], ways: WaysOut): ArenaResultContext {
  const areMany = presents.length > 1;
  const label = t(areMany ? 'rewards.present.many' : 'rewards.present.one');
  // The results have to go first, since the unwrapping and then the closing card take their place.
  // The closing card is handed over as a callback and opens when the last present is done.
  const unwrap = () => {
    closeResults();
    MV.progression.showPresentUnwraps(presents, () => showClosingCard(ways));
  };
  return {
    rewardCards: [{ icon: iconImageHTML('season2/present', 30), amount: `+${presents.length}`, label }],
    nextAction: {
      icon: 'gift',
      label: t(areMany ? 'modes.santa.unwrapMany' : 'modes.santa.unwrapOne'),
      action: unwrap,
    },
  };
}

function coalHTML(trophies: number): Markup {
  return html`<p class="well santa-coal">${iconImageHTML('season2/coal', 40)}
    <span><b>${t('modes.santa.coal')}</b>${sentenceGap()}${t('modes.santa.coalBody', { n: trophies })}</span>
  </p>`;
}

/**
 * The last card, with up to two buttons. Alone, the second one plays again; in a party it is the
 * rematch. A party without a rematch has only the continue button, which then becomes the primary
 * one.
 */
export function showClosingCard({ party, rematch, chat, close, again }: WaysOut): void {
  // The card is closed before the next step runs, so that whatever this opens does not come up
  // beneath it.
  const leave = (layer: Layer, then: () => void) => {
    layer.close();
    then();
  };
  const playAgain = (layer: Layer) =>
    party
      ? rematch &&
        html`<button type="button" class="btn primary santa-rematch"><span>${t('modes.result.rematch')}</span></button>`
      : html`<button type="button" class="btn primary" @click=${() => leave(layer, again)}>${t('modes.result.again')}</button>`;
  const card = openDialog({
    id: 'santaClosing',
    className: 'mv-question santa-closing',
    title: t('modes.santa.merry'),
    sub: t('modes.santa.runsUntil'),
    // The continue button goes through `layer.back`, so it and the back gesture leave by the same
    // path.
    onBack: (layer) => leave(layer, close),
    content: (layer) => html`${iconImageHTML('season2/hats/santa', 90)}
      <div class="mv-actions">
        <button type="button" class="btn ${party && !rematch ? 'primary' : 'plain'}" @click=${layer.back}>${t('modes.result.continue')}</button>
        ${playAgain(layer)}
      </div>`,
  });
  // Null unless a party has a rematch; the button has no click handler of its own and gets its
  // behaviour from `attach`.
  const button = card.el.querySelector<HTMLElement>('.santa-rematch');
  // Attached only now because both need elements of the open dialog. When the rematch starts, the
  // card closes and the music is released, without a call to `close` or `again`.
  const detachers = [
    party && attempt('santa.chat', () => chat?.attach(card.el)),
    button && attempt('santa.rematch', () => rematch?.attach(button, () => leave(card, releaseMusic))),
  ];
  // Tied to the card's lifetime, the detachers run however the card is closed. An absent chat or
  // rematch leaves a falsy entry, which is skipped.
  for (const detach of detachers) if (detach) card.lifetime.add(detach);
}
