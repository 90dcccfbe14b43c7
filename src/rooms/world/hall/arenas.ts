// A timed arena from its start to its outcome.
import { mvNow } from '../../../base/platform/clock';
import { commit, leadCreature, S } from '../../../base/save';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { html } from '../../../base/ui/html';
import { currencyIconHTML, iconImageHTML } from '../../../base/ui/markup';
import { toast } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { fmtInt, t } from '../../../game/core/texts';
import { CURRENCIES, type Currency } from '../../../game/meta/save-record';
import { EVENT_DEFS } from '../../../game/meta/world/events';
import {
  type ArenaId,
  arenaField,
  rechargeMinutes,
  TIMED_ARENAS,
  winArena,
} from '../../../game/meta/world/timed-arenas';
import { newWalk, type WalkHooks } from '../../../game/meta/world/walk';
import { showRegionLoadingScreen } from '../loading-screen';
import { showOutcome } from '../outcome';
import { cheerAt, closeWalk, startWalk } from '../walk';
import type { Exploration } from '../walk/state';

/**
 * The pause between the end of a walk and what follows it, be it an outcome or the plain closing
 * of the walk.
 */
const RESULT_DELAY_MS = 600;
/**
 * Shared by the won and the lost outcome, so their pictures have the same size.
 */
const PICTURE_SIZE = 110;

/**
 * Refuses with a toast before anything is started, so a refused press leaves the current page as
 * it was. Otherwise it builds the walk and holds it still until the loading screen is gone.
 */
export function enterArena(id: ArenaId): void {
  const lead = leadCreature();
  // A missing creature is reported before a recharge. An empty text means no refusal; the test for
  // `lead` below also narrows its type for `arenaField`.
  const refusal = lead ? rechargeText(id) : t('nursery.toast.noCreature');
  if (refusal || !lead) {
    toast(refusal);
    return;
  }
  const { goal, seconds, float, obstacle, ground } = TIMED_ARENAS[id];
  const name = t(`events.def.name.${id}`);
  // The hooks refer to `walk`, which is declared further down. That works as long as neither is
  // called before `startWalk` has returned; an earlier call would throw.
  const hooks: WalkHooks = {
    chest(pickup) {
      sfxPlay('shard');
      cheerAt(walk, pickup, float.txt, float.color);
    },
    finish: (won) => finish(id, walk, won),
  };
  const place = { id, name, ground, color: EVENT_DEFS[id].tint, obstacle: [obstacle], clutter: [] };
  const walk: Exploration = startWalk(
    newWalk(arenaField(id, lead, Math.random), hooks, { goal, timeLeft: seconds }),
    place,
  );
  // The walk waits while it is covered, and is released when the loading screen's lifetime ends.
  // If the picture never loads, that is 1400 ms plus a fade of 450 ms, unless a tap ends it
  // sooner.
  walk.isWaiting = true;
  const screen = showRegionLoadingScreen(name, id, walk.lifetime, 'assets/ui/world-landscape-bg.jpg');
  screen.add(() => {
    walk.isWaiting = false;
  });
}

/** The main prize first. */
export function prizesOf(id: ArenaId): { currency: Currency; amount: number }[] {
  // A currency the arena does not give counts as 0 and drops out. The rest is reversed, so the
  // main prize is the one that stands latest in `CURRENCIES`: with a, b, c there and a reward of a
  // and c, the result is c, a.
  const { reward } = TIMED_ARENAS[id];
  const prizes = CURRENCIES.map((currency) => ({ currency, amount: reward[currency] ?? 0 }));
  return prizes.filter(({ amount }) => amount > 0).reverse();
}

const placeOf = (id: ArenaId): string => `assets/worlds/events/${id}.webp`;

/**
 * Only shows the prizes; `finish` has already saved them. At least one amount must be above 0,
 * because the large picture is taken from the first prize.
 */
export function showArenaWon(id: ArenaId): void {
  const prizes = prizesOf(id);
  const gains = prizes.map(
    ({ currency, amount }) =>
      html`<span class="cchip">${currencyIconHTML(currency)}+${fmtInt(amount)}</span>`,
  );
  showOutcome({
    won: true,
    picture: currencyIconHTML(prizes[0].currency, PICTURE_SIZE),
    place: placeOf(id),
    title:
      id === 'crystalcave'
        ? t('events.cave.cleared')
        : t('events.result.complete', { name: t(`events.def.name.${id}`) }),
    text: rich(id === 'crystalcave' ? 'events.cave.clearedSub' : `events.arena.${id}.win`),
    more: html`<div class="wo-gains">${gains}</div>`,
    onClose: closeWalk,
  });
}

/**
 * The crystal cave has a text without a goal, just the gems found. The other arenas set `got`
 * against their goal.
 */
export function showArenaLost(id: ArenaId, got: number): void {
  const text =
    id === 'crystalcave'
      ? rich('events.cave.failed', { got, icon: currencyIconHTML('gems', 14) })
      : rich('events.result.got', { got, goal: TIMED_ARENAS[id].goal, msg: rich(`events.arena.${id}.fail`) });
  showOutcome({
    won: false,
    picture: iconImageHTML('ui/stopwatch', PICTURE_SIZE),
    place: placeOf(id),
    title: t('events.result.timeUp'),
    text,
    onClose: closeWalk,
  });
}

/**
 * A win is committed at once and only its picture is delayed, so the prize does not depend on the
 * player staying for the outcome.
 */
function finish(id: ArenaId, walk: Exploration, won: boolean): void {
  const showLater = (show: () => void) => walk.lifetime.after(RESULT_DELAY_MS, show);
  if (!won) showLater(() => showArenaLost(id, walk.collected));
  else if (commit((save) => winArena(save, id, mvNow())).ok) {
    haptic('success');
    showLater(() => showArenaWon(id));
  } else {
    // Won in another tab meanwhile, or the save has refused and said so: no prize is promised.
    if (rechargeText(id)) toast(rechargeText(id));
    // No outcome is shown here whose `onClose` would end the walk, so it is closed directly.
    showLater(closeWalk);
  }
}

/** "3h" or "45m" until a won arena opens again; empty while it is open. */
export function timeToRecharge(id: ArenaId): string {
  // Hours are rounded up: 59 minutes stay minutes, 60 give 1 hour and 61 give 2, so the text never
  // promises an earlier opening than the real one.
  const minutes = rechargeMinutes(S, id, mvNow());
  if (minutes === 0) return '';
  return minutes >= 60
    ? t('events.cd.hours', { n: Math.ceil(minutes / 60) })
    : t('events.cd.mins', { n: minutes });
}

/** Empty while the arena is open. */
function rechargeText(id: ArenaId): string {
  // An empty time is passed on as it is, which lets callers use the result both as a test and as
  // the toast's text.
  const time = timeToRecharge(id);
  return time && t(id === 'crystalcave' ? 'events.cave.recharging' : 'events.cd.recharging', { time });
}
