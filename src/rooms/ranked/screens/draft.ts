// The ban and the draft: cards to choose from against a clock. The choice is handed back once.
import './draft.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { displayName } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { backButton, ticking } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { rich } from '../../../base/ui/rich-text';
import { t } from '../../../game/core/texts';
import type { RankedMap } from '../../../game/meta/ranked/maps';
import { mapDisplay } from '../../../game/meta/ranked/names';
import { type PickRecord, TEAM_SIZE } from '../../../game/meta/ranked/picks';
import { SPECIES_IDS, type SpeciesId, typeColour } from '../../../game/rules/creatures';
import { emblemHTML } from './emblem';
import { arenaAhead, cardFaceHTML, faceHTML, openRankedPage, sceneHTML, secondsUntil } from './pieces';

/**
 * What both screens take from their caller. The three callbacks are the only way out: one supplies
 * a choice, one receives it, one leaves without it.
 */
interface Choosing {
  life: Lifetime;
  /**
   * Counted from the moment the screen opens, in milliseconds. The shown clock and the closing
   * timer both start from it.
   */
  ms: number;
  /** What is chosen when time is up. */
  fallback(): PickRecord[];
  /**
   * Runs once, from `lockIn`, whether the button or the clock closed the choice.
   */
  onChosen(chosen: PickRecord[]): void;
  /**
   * Serves both the back button in the header and the page's own way back. It neither locks nor
   * hands over a choice.
   */
  onLeave(): void;
}

/**
 * One such object lives as long as the screen. `openChoice` owns it, and the callback that builds
 * the parts reads it anew on each redraw, so a part must not keep an earlier `chosen`.
 */
interface Choice {
  chosen: PickRecord[];
  isLocked: boolean;
  change(chosen: PickRecord[]): void;
}

/**
 * What differs between ban and draft. `content` puts these into one common frame, so a new part
 * needs a place there too.
 */
interface PageParts {
  title: string;
  sub: string;
  /** Whom and where: shown on every screen. */
  against?: Content;
  info: Content;
  cards: Content;
  slots: Content;
  note: Content;
  button: string;
}

/**
 * The order matters: `openChoice` counts in it. The ban is 0, the open draft 1, and the locked
 * draft 2.
 */
const STEPS = ['ranked.draft.stepBan', 'ranked.draft.stepPick', 'ranked.draft.stepConfirm'] as const;
const SLOTS = ['ranked.draft.first', 'ranked.draft.second', 'ranked.draft.third'] as const;
/**
 * The clock shows whole seconds, so looking four times in each keeps a change from showing much
 * later than it happens.
 */
const COUNTDOWN_TICK_MS = 250;
/** With a word joiner: "3-creature" stays on one line. */
const UNBROKEN_HYPHEN = '-\u2060';

export function showBanScreen(
  options: Choosing & { rivals: PickRecord[]; rivalName: string; map: RankedMap },
): void {
  const { rivals, rivalName, map } = options;
  // `banned` is undefined until the first tap. It is compared by identity, so `rivals` has to hold
  // the same objects from one redraw to the next. A tap replaces the whole choice, which thus
  // never exceeds one.
  openChoice('ban', options, ({ chosen: [banned], isLocked, change }) => ({
    title: t('ranked.ban.title', { name: rivalName || t('ranked.ban.opponentDefault') }),
    sub: t('ranked.ban.sub'),
    info: rich('ranked.ban.info'),
    against: rich('ranked.ban.oppArena', {
      name: rivalName || t('ranked.ban.rivalDefault'),
      map: mapDisplay(map),
    }),
    cards: rivals.map((creature) =>
      cardHTML(creature, creature === banned && icon('close', 20), () => change([creature])),
    ),
    slots: html`<span class="well rk-slot">${banned && faceHTML(banned)}
      <span><small>${t('ranked.ban.selected')}</small><b>${banned ? displayName(banned) : t('ranked.ban.none')}</b></span>
    </span>`,
    note: t('ranked.ban.note'),
    button: t(isLocked ? 'ranked.ban.locked' : 'ranked.ban.button'),
  }));
}

/**
 * `banned` names a species, not a card: every card of that species is barred, and null bars none.
 */
export function showDraftScreen(options: Choosing & { cards: PickRecord[]; banned: string | null }): void {
  const { cards, banned } = options;
  // Species of which the player has no card. They follow the player's own cards, barred and drawn
  // at stage 0, so the whole range stays in view.
  const missing = SPECIES_IDS.filter((sp) => !cards.some((card) => card.sp === sp));
  openChoice('draft', options, ({ chosen, isLocked, change }) => {
    // Builds a new list and leaves the old one as it was. Those after the removed one move up a
    // slot.
    const without = (creature: PickRecord) => change(chosen.filter((each) => each !== creature));
    const ownCard = (creature: PickRecord) => {
      if (creature.sp === banned)
        return barredHTML(
          creature,
          html`<span class="chip rk-bar">${icon('lock', 14)}${t('ranked.draft.banned')}</span>`,
        );
      // Counts from one, so that 0 can mean "not chosen": `indexOf` gives -1 for a card that is
      // not in the list.
      const place = chosen.indexOf(creature) + 1;
      // The chain stops at the first truth, so a card is added only if it is neither chosen nor
      // one too many. With [a, b] chosen, a tap on a does nothing, as its place is 1. Taking a
      // card out is left to the slots.
      return cardHTML(
        creature,
        place > 0 && place,
        () => place || chosen.length >= TEAM_SIZE || change([...chosen, creature]),
      );
    };
    // Slots are filled in the order of choosing. Past the end of the list `at` gives undefined,
    // and the slot shows its number and label instead of a button.
    const slot = (label: (typeof SLOTS)[number], place: number) => {
      const creature = chosen.at(place);
      if (!creature)
        return html`<span class="well rk-slot"><b class="title">${place + 1}</b>${t(label)}</span>`;
      return html`<button type="button" class="well rk-slot" ?disabled=${isLocked} aria-label=${t('ranked.draft.remove', { name: displayName(creature) })} @click=${() => without(creature)}>${faceHTML(creature)}${!isLocked && icon('close', 16)}</button>`;
    };
    return {
      title: t('ranked.draft.title'),
      sub: t('ranked.draft.sub'),
      cards: [
        cards.map(ownCard),
        missing.map((sp) =>
          barredHTML({ sp, stage: 0 }, html`<span class="rk-bar">${icon('lock', 28)}</span>`),
        ),
      ],
      slots: SLOTS.map(slot),
      info: rich('ranked.draft.info'),
      note: t('ranked.draft.limit'),
      button: isLocked ? t('ranked.draft.locked') : t('ranked.draft.confirm', { n: chosen.length }),
    };
  });
}

function openChoice(
  kind: 'ban' | 'draft',
  { life, ms, fallback, onChosen, onLeave, map = arenaAhead() }: Choosing & { map?: RankedMap },
  partsOf: (choice: Choice) => PageParts,
): void {
  // `step` is the place in `STEPS`, `wanted` how many must be chosen before the button opens.
  const [step, wanted] = kind === 'ban' ? [0, 1] : [1, TEAM_SIZE];
  // A fixed end rather than a count going down: late or skipped ticks then cannot stretch the time
  // shown.
  const endsAt = Date.now() + ms;
  const choice: Choice = { chosen: [], isLocked: false, change };

  // Once locked, a tap still redraws but changes nothing, so what was handed to `onChosen` stays
  // what the screen shows.
  function change(chosen: PickRecord[]): void {
    if (!choice.isLocked) choice.chosen = chosen;
    layer.redraw();
  }

  // Both the button and the timer come here, and whichever is second finds the lock set and stops.
  // If too few are chosen at that point, the whole choice gives way to the fallback: two picks
  // where three are wanted are dropped, not filled up. The lock and the redraw come before
  // `onChosen`, so the caller starts from a settled screen.
  function lockIn(): void {
    if (choice.isLocked) return;
    if (choice.chosen.length < wanted) choice.chosen = fallback();
    choice.isLocked = true;
    layer.redraw();
    onChosen(choice.chosen);
  }

  function content(): Markup {
    const { title, sub, against, info, cards, slots, note, button } = partsOf(choice);
    // Locking the draft moves the marker from step 1 to step 2, the confirmation. A locked ban
    // stays at step 0.
    const current = choice.isLocked && kind === 'draft' ? step + 1 : step;
    return html`<div class="rk-page rk-choice rk-${kind}">${sceneHTML(map)}
      <header>${backButton(onLeave)}
        <div class="rk-ask"><h1>${title.replaceAll('-', UNBROKEN_HYPHEN)}</h1><p class=${classes(Boolean(against) && 'rk-roomy')}>${sub}</p>${against && html`<p>${against}</p>`}</div>
        <ol class="rk-steps" aria-label=${t('ranked.draft.badge')}>
          <li>${emblemHTML({ tierName: 'Gold' })}</li>
          ${STEPS.map((label, place) => html`<li class=${classes('pill', place < current && 'rk-up')} aria-current=${place === current ? 'step' : 'false'}>${t(label)}</li>`)}
        </ol>
        <b class="chip rk-timer" role="timer">${icon('timer', 22)}${ticking(() => t('ranked.draft.seconds', { n: secondsUntil(endsAt) }), COUNTDOWN_TICK_MS)}</b>
      </header>
      <p class="well rk-info rk-roomy">${icon('info', 24)}<span>${info}</span></p>
      <div class="rk-cards">${cards}</div>
      <footer><div class="rk-slots">${slots}</div><p>${note}</p>
        <button type="button" class="btn rk-confirm ${kind === 'ban' ? 'danger' : 'primary'}" ?disabled=${choice.isLocked || choice.chosen.length < wanted} @click=${lockIn}>${button}</button>
      </footer>
    </div>`;
  }

  // `change` and `lockIn` use `layer`, so neither may run before this line has finished. `content`
  // must not touch it, since the page may draw while it is being opened.
  const layer = openRankedPage(life, { id: `rk-${kind}`, content, onBack: onLeave });
  // Tied to the screen's lifetime, and started after `layer` exists because `lockIn` redraws it.
  life.after(ms, lockIn);
}

/**
 * The mark does two jobs: it is drawn on the card, and its presence tells assistive technology
 * that the card is pressed. Pass false for a card that is not chosen.
 */
function cardHTML(creature: PickRecord, mark: Content, onTap: () => void): Markup {
  return html`<button type="button" class="rk-card" style="--tc:${typeColour(creature.sp)}" aria-pressed=${Boolean(mark)} @click=${onTap}>
    ${cardFaceHTML(creature)}${mark && html`<b class="rk-mark">${mark}</b>`}
  </button>`;
}

/**
 * A plain box instead of a button, so it takes no tap and no focus. The loose type lets in a
 * species of which there is no record, only an id and a stage.
 */
function barredHTML(creature: { sp: SpeciesId; stage: number; lvl?: number }, reason: Content): Markup {
  return html`<div class="rk-card rk-barred" style="--tc:var(--mute-d)">${cardFaceHTML(creature)}${reason}</div>`;
}
