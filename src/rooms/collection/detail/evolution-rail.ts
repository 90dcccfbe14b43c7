// The way ahead of a creature: two more forms, its mega attack, and beside them the prismatic form.
import { type CreatureRecord, S } from '../../../base/save';
import { prismHexHTML } from '../../../base/ui/art/prismatic';
import { type Content, html, type Markup, nothing } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { speciesThumbHTML } from '../../../base/ui/markup';
import { go, render } from '../../../base/ui/navigation';
import { funFlags } from '../../../game/core/flags';
import { times } from '../../../game/core/numbers';
import { fmtInt, t, tn } from '../../../game/core/texts';
import { mergeGroups } from '../../../game/meta/collection/copies';
import { type Milestone, milestonesOf } from '../../../game/meta/collection/milestones';
import { formName } from '../../../game/meta/collection/roster';
import { trainingEstimate } from '../../../game/meta/collection/training';
import { STAGE_KEY } from '../../../game/rules/creatures';
import { oneRoadOn } from '../../../game/rules/economy';
import { BAL } from '../../../game/rules/prism';
import { copyDotsHTML } from '../common/looks';
import { guide } from '../needs';

/** For all creatures, until the page is closed. */
let showsMore = false;

/**
 * Each milestone becomes a row of the rail. The prismatic branch follows only when the panel is
 * unfolded and oneRoadOn says so.
 */
export function evolutionPanelHTML(creature: CreatureRecord): Markup {
  const milestones = milestonesOf(creature);
  // A new player sees the way only up to the next step.
  const isLite = funFlags.on('detailLite') && guide.locksFeatures();
  // `showsMore` counts only for a new player; for others the panel is never folded and the button
  // that toggles it is left out.
  const isFolded = isLite && !showsMore;
  const next = milestones.findIndex(({ state }) => state !== 'done');
  // The next step itself is included: with the states done, current, pending, pending, `next` is 1
  // and two rows remain. When everything is done findIndex gives -1, and a slice up to 0 would
  // empty the rail, so the whole list is shown.
  const shown = isFolded && next >= 0 ? milestones.slice(0, next + 1) : milestones;
  const more = html`<button type="button" class="cd2-more" aria-expanded=${showsMore} @click=${toggleMore}>
    ${t(showsMore ? 'creature.detail.less' : 'creature.detail.more')}</button>`;
  return html`<section class="panel glass cd2-panel">
    <h2 class="kicker">${t('creature.evolve.kicker')}</h2>
    <ul class="cd2-rail" aria-label=${t('creature.evo.railAria', { n: creature.stage + 1 })}>
      ${shown.map((milestone) => rowHTML(creature, milestone))}
    </ul>
    ${!isFolded && oneRoadOn() && prismaticBranchHTML(creature)}${isLite && more}
  </section>`;
}

/**
 * The flag is a plain variable, so the panel changes only through the render.
 */
function toggleMore(): void {
  showsMore = !showsMore;
  render();
}

function rowHTML(creature: CreatureRecord, { stage, state, lvl, pips, litPips }: Milestone): Markup {
  // The table below builds the texts of all four states on each call, so both numbers need a value
  // even where no training is ahead.
  const { n, coins } = state === 'current' ? trainingEstimate(S, creature, lvl) : { n: 0, coins: 0 };
  // The first of each pair is shown in the row, the second goes into its spoken label.
  const [status, spoken] = {
    done: [icon('check', 16), t('creature.evo.ariaDone')],
    ready: [t('creature.evo.evolve'), t('creature.evo.ariaReady')],
    current: [tn('creature.evo.trains', n), t('creature.evo.ariaCur', { n, lvl, coins: fmtInt(coins) })],
    pending: [t('nursery.picker.level', { lvl }), t('creature.evo.ariaLevel', { lvl })],
  }[state];
  // Only `done` counts as reached: a form that is ready to evolve into still shows its shadow and
  // a numbered name.
  const { picture, name } = faceOf(creature, stage, state === 'done');
  // With `litPips` at 2 in the current step, pips 0 and 1 are on, pip 2 is next and the rest stay
  // plain. In other states no pip is marked as next.
  const pipState = (index: number) =>
    index < litPips ? 'on' : index === litPips && state === 'current' ? 'next' : '';
  // `nothing` leaves the title attribute out altogether, where an empty string would still set it.
  return html`<li class="cd2-step ${state}" aria-label=${t('creature.evo.aria', { name, state: String(spoken) })}
      title=${state === 'current' ? t('creature.evo.aboutCoins', { coins: fmtInt(coins) }) : nothing}>
    <span class="cd2-step-face">${picture}</span><b>${name}</b><small>${status}</small>
    <span class="cd2-track">${times(pips, (index) => html`<i class=${pipState(index)}></i>`)}</span>
  </li>`;
}

/** A form that is still ahead shows only its shadow. */
function faceOf(
  { sp }: CreatureRecord,
  stage: number | null,
  isReached: boolean,
): { picture: Content; name: string } {
  // Null marks the mega attack, which has no form to picture. It is compared with null because
  // stage 0 is a real form, and it must be settled before STAGE_KEY is indexed.
  if (stage === null) return { picture: icon('bolt', 22), name: t('creature.evo.mega') };
  const thumbnail = speciesThumbHTML(sp, 30, STAGE_KEY[stage]);
  if (isReached) return { picture: thumbnail, name: formName({ sp, stage }) };
  const picture = html`<span class="unknown-form">${thumbnail}</span>${icon('lock', 13)}`;
  // Stages count from 0 and the player's forms from 1, so stage 2 is called form 3.
  return { picture, name: t('creature.evo.form', { n: stage + 1 }) };
}

function prismaticBranchHTML({ sp, prism }: CreatureRecord): Markup {
  // A species that has no merge group counts as a single copy that is not ready.
  const { total = 1, ready = false } = mergeGroups(S).get(sp) ?? {};
  const head = html`<span class="cd2-step-face">${prismHexHTML(26)}</span><b>${t('creature.rarity.prism')}</b>`;
  if (prism)
    return html`<div class="cd2-step cd2-branch">${head}<small>${t('creature.prism.form')}</small></div>`;
  // copyDotsHTML gets no `free` here, so all owned copies are drawn as on and none as busy.
  if (total < BAL.COPIES)
    return html`<div class="cd2-step cd2-branch">${head}<small>${copyDotsHTML(total)} ${total}/${BAL.COPIES}</small></div>`;
  // With enough copies the way to the forge is open even if some of them are busy; `ready` changes
  // only the text.
  return html`<button type="button" class="cd2-step cd2-branch ready" @click=${() => go('forge')}>
    ${head}<small>${t(ready ? 'creature.prism.ready' : 'creature.prism.busy')}</small>
  </button>`;
}
