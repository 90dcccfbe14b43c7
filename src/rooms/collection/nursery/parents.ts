// Choosing two parents, by hand or from a recipe, and saying yes to the pair.
import './parents.css';
import { mvNow } from '../../../base/platform/clock';
import { type CreatureRecord, commit, creatureNick, displayName, S } from '../../../base/save';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML, dotted, RARITY_LABEL } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { closeLayers, type Layer, openDialog, toast } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { sentenceGap } from '../../../game/core/lists';
import { t } from '../../../game/core/texts';
import { HOUR_MS } from '../../../game/core/time-units';
import { breedDuration, breedHours, parentsFor } from '../../../game/meta/collection/breeding';
import type { Recipe } from '../../../game/meta/collection/breeding-tables';
import {
  freeFighterCount,
  type Occupation,
  occupations,
  recallWorker,
} from '../../../game/meta/collection/busy';
import { MOST_GEMS } from '../../../game/meta/collection/nursery';
import { SPECIES } from '../../../game/rules/creatures';
import { thumbnailHTML } from '../common/looks';
import { mayStartBreeding, startNursery } from './actions';

export function openBreedPicker(): void {
  // The obstacle is explained in a toast before any dialog opens, so the player does not choose a
  // pair in vain.
  if (!mayStartBreeding()) return;
  // The choice lives only in this closure: each opening starts empty. The order is that of the
  // presses, and the list is replaced on each change, not altered in place.
  let picks: CreatureRecord[] = [];

  function pick(creature: CreatureRecord, busy?: Occupation): void {
    // Pressing a worker calls it back but does not pick it. The value of busy belongs to the card
    // as drawn, so the creature can be picked once its card has been drawn again as free. A
    // breeding creature does nothing.
    if (busy === 'working') recall(creature);
    if (busy) return;
    // A second press takes a creature out again. Records are compared as objects, not by uid:
    // pressing A then B gives [A, B], and pressing A twice gives an empty list.
    picks = picks.includes(creature) ? picks.filter((other) => other !== creature) : [...picks, creature];
    picker.redraw();
    const [first, second] = picks;
    // The second pick opens the confirmation at once. Cancelling calls pick(second), which toggles
    // it off: [A, B] becomes [A], the picker is redrawn, and with no second creature left the
    // question does not open again.
    if (second) confirmPair(first, second, () => pick(second));
  }

  const content = () => {
    // Read once per drawing and shared by all cards, so every redraw shows who is working or
    // breeding now.
    const busy = occupations(S);
    const cards = S.creatures.map((creature) =>
      cardHTML(creature, picks.includes(creature), busy.get(creature.uid), pick),
    );
    const [first, second] = picks;
    // Time and price need a full pair. Until then the line below counts the picks, 0 or 1.
    const cost = second && {
      h: hoursOf(first, second),
      icon: currencyIconHTML('gems', 14),
      gems: MOST_GEMS.breeding,
    };
    return html`<div class="choice-list choice-grid">${cards}</div>
      <p role="status">${cost ? rich('nursery.picker.timeCost', cost) : t('nursery.picker.select', { n: picks.length })}</p>`;
  };
  const picker = openDialog({
    title: t('nursery.picker.title'),
    sub: t('nursery.picker.sub'),
    className: 'choice-dialog',
    content,
  });
}

export function breedCombo(recipe: Recipe): void {
  const found = parentsFor(S, recipe);
  if (found.ok) {
    // A recipe already names its parents, so the picker is skipped. No cancel handler is passed:
    // turning the pair down just closes the question.
    if (mayStartBreeding()) confirmPair(...found.parents);
    return;
  }
  // These are the species that stand in the way, not necessarily both parents. The reason then
  // decides whether they are reported as lacking or as at work.
  const names = found.species.map((sp) => SPECIES[sp].name).join(t('nursery.toast.and'));
  toast(
    found.reason === 'lacking'
      ? t('nursery.toast.needParents', { parents: names })
      : t('nursery.toast.parentWorking', { name: names }),
  );
}

function recall({ uid }: CreatureRecord): void {
  // A commit step answers with an object that has ok, so the result of recallWorker is wrapped to
  // fit. If it fails, there is neither toast nor redraw.
  if (!commit((save) => ({ ok: recallWorker(save, uid, mvNow()) })).ok) return;
  toast(t('nursery.toast.recalled'));
  render();
}

function cardHTML(
  creature: CreatureRecord,
  isPicked: boolean,
  busy: Occupation | undefined,
  pick: (creature: CreatureRecord, busy?: Occupation) => void,
): Markup {
  const { uid, sp, lvl } = creature;
  const nickname = creatureNick(creature);
  const hours = html`<small title=${t('nursery.picker.timeTitle')}>${t('nursery.picker.hours', { h: breedHours(sp) })}</small>`;
  // Only a breeding creature is marked as disabled, and through aria-disabled, so the button still
  // receives presses and pick turns them away. A working one stays unmarked because its press
  // recalls it. Each Occupation needs its own nursery.picker text.
  return html`<button type="button" class="row choice breed-pick-card" data-bpick=${uid} aria-pressed=${isPicked}
      aria-disabled=${busy === 'breeding'} @click=${() => pick(creature, busy)}>
    ${thumbnailHTML(creature)}
    <span class="grow">
      <b>${displayName(creature)}</b>${nickname && html`<small>${t('creature.nick.quoted', { name: nickname })}</small>`}
      <small>${dotted([RARITY_LABEL[SPECIES[sp].rarity], t('nursery.picker.level', { lvl })])}</small>
      ${busy ? html`<small>${t(`nursery.picker.${busy}`)}</small>` : hours}
    </span>
    ${isPicked && html`<span class="choice-mark">${icon('check', 22)}</span>`}
  </button>`;
}

function confirmPair(first: CreatureRecord, second: CreatureRecord, onCancel?: () => void): void {
  const h = hoursOf(first, second);
  const names = { a: displayName(first), b: displayName(second), lvlA: first.lvl, lvlB: second.lvl };
  // Counts the free fighters with these two set aside. At 0 the dialog warns for how many hours
  // this lasts, but the player may still agree.
  const leavesNoFighter = freeFighterCount(S, [first.uid, second.uid]) === 0;
  // All layers go first, the picker beneath included, so the redraw and toast from startNursery
  // meet a clear screen.
  const agree = () => {
    closeLayers();
    startNursery(first.uid, second.uid);
  };
  const content = ({
    back,
  }: Layer) => html`<div class="breed-pair">${thumbnailHTML(first)}${icon('heart', 32)}${thumbnailHTML(second)}</div>
    <p><b>${t('nursery.confirm.pair', names)}</b></p>
    <p class="sub">${rich('nursery.confirm.time', { h })}${sentenceGap()}${t('nursery.confirm.sub')}</p>
    ${leavesNoFighter && html`<p class="warning">${icon('warning', 20)}${t('nursery.confirm.noFighter', { h })}</p>`}
    <div class="mv-actions">
      <button type="button" class="btn plain" @click=${back}>${t('nursery.confirm.cancel')}</button>
      <button type="button" class="btn primary" @click=${agree}>${t('nursery.confirm.ok')}</button>
    </div>`;
  // Given its own onBack, the dialog must close itself here. It does so before onCancel, which
  // redraws the picker underneath.
  const onBack = (layer: Layer) => {
    layer.close();
    onCancel?.();
  };
  openDialog({ title: t('nursery.confirm.title'), className: 'breed-confirm', content, onBack });
}

function hoursOf(first: CreatureRecord, second: CreatureRecord): number {
  // The result can be a fraction: 90 minutes give 1.5.
  return breedDuration(first.sp, second.sp) / HOUR_MS;
}
