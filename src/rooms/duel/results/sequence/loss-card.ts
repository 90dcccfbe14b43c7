// After a loss: who or what did it, how the types stood, and which of the player's creatures would do better.

import { type CreatureRecord, creatureByUid, displayName, S, save } from '../../../../base/save';
import { haptic } from '../../../../base/ui/feel';
import { type Content, html, replaceContent } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { dotted, typeIconHTML } from '../../../../base/ui/markup';
import { rich } from '../../../../base/ui/rich-text';
import { own } from '../../../../game/core/own';
import { t, td } from '../../../../game/core/texts';
import { occupations } from '../../../../game/meta/collection/busy';
import { speciesOf, typeMult } from '../../../../game/rules/combat';
import { type ElementId, isElementId, SPECIES, TYPES } from '../../../../game/rules/creatures';
import { faceHTML } from '../pieces';
import { miniStandingsHTML, sortedStandings } from '../standings';
import type { ArenaResultContext, KnockedOutBy } from '../types';

/** Empty when there is nothing to tell. `pendingHTML` is given while the match has not paid yet. */
export function lossCardHTML(context: ArenaResultContext, pendingHTML?: Content): Content {
  const who = whoHTML(context);
  // A pending note means that the match has not paid, and the standings are then left out.
  const standings = pendingHTML === undefined ? miniStandingsHTML(sortedStandings(context)) : '';
  // A note alone does not make a card. buildStory relies on the empty result to show the note
  // among the chips instead.
  if (!who && !standings) return '';
  const head = t(context.knockout ? 'results.seq.knocked-out-by' : 'results.seq.what-happened');
  return html`<div class="rsqStep rsqLoss well${context.knockout ? '' : ' rsqTipOnly'}" data-rsq="loss">
    <div class="rsqCause"><h3 class="kicker">${head} ${pendingHTML ?? ''}</h3>${who}</div>${standings}
  </div>`;
}

/** Beats the rival's type without being beaten by it; the highest level, then the highest stage. */
function counterPick(rivalType: string, playedUid?: string): CreatureRecord | undefined {
  // The creature just played is left out along with the occupied ones. An undefined playedUid does
  // no harm in the set.
  const busy = new Set([playedUid, ...occupations(S).keys()]);
  const counters = S.creatures.filter((creature) => {
    const { type } = speciesOf(creature);
    // Both directions are checked: a type that hits the rival at more than 1 is still refused if
    // the rival also hits it at more than 1.
    return !busy.has(creature.uid) && typeMult(type, rivalType) > 1 && typeMult(rivalType, type) <= 1;
  });
  // filter has made a new array, so sorting in place leaves the order in the save alone. Level 12
  // at stage 1 comes before level 10 at stage 3; stage decides only between equal levels. With no
  // candidates the result is undefined, and counterHTML then draws nothing.
  return counters.sort((one, other) => other.lvl - one.lvl || other.stage - one.stage)[0];
}

export function takeCounterPick(button: HTMLElement): void {
  const creature = creatureByUid(button.dataset.counter);
  // The creature is looked up again at the tap, and nothing is saved if it is gone. The class is
  // the real guard against a second tap, since aria-disabled does not block clicks.
  if (!creature || button.matches('.rsqLUsed')) return;
  S.selectedFighter = creature.uid;
  save();
  // Not `disabled`: that would drop the keyboard's focus.
  button.setAttribute('aria-disabled', 'true');
  // Must stay in step with the check at the top, which reads this class.
  button.classList.add('rsqLUsed');
  const words = button.querySelector('.rsqTry');
  if (words) replaceContent(words, rich('results.seq.up-next', { name: displayName(creature) }));
  haptic('light');
}

function whoHTML(context: ArenaResultContext): Content {
  const { knockout, lossTip } = context;
  // Without a knockout there is at most a tip, and without a tip the empty string lets
  // lossCardHTML drop this part.
  if (!knockout) return lossTip ? html`<p class="rsqWho sub">${icon('bulb', 26)}${lossTip}</p>` : '';
  // Whoever hit last keeps the credit for a fall in the storm, but did not cause it.
  if (knockout.by && knockout.kind !== 'gas') return rivalHTML(knockout.by, knockout.kind ?? '', context);
  return html`<div class="rsqWho">${icon('timer', 38)}<div>
    <b class="title">${t('results.seq.zone-title')}</b><small>${t('results.seq.zone-sub')}</small>
  </div></div>`;
}

/**
 * Draws the rival with its type match and, when the type is known, a counter pick. The title falls
 * back from the rival's own name to the species name and then to a general text, so an unknown
 * species still gives a complete row.
 */
function rivalHTML(
  rival: NonNullable<KnockedOutBy['by']>,
  kind: string,
  context: ArenaResultContext,
): Content {
  const species = own(SPECIES, rival.sp);
  // A valid type on the rival's record wins over the type of its species. If neither is there, the
  // match line and the counter button are left out.
  const type = isElementId(rival.type) ? rival.type : species?.type;
  const facts = dotted([species?.name, td(`results.seq.kind.${kind}`, '')]);
  return html`<div class="rsqWho">${faceHTML(rival.sp, rival.stage, 50)}<div>
    <b class="title" data-may-cut>${rival.name || species?.name || t('results.seq.a-rival')}</b>
    <small>${typeIconHTML(type ?? '', 14)} ${facts}</small>
    ${type ? typeMatchHTML(type, own(SPECIES, context.creatureSp ?? '')?.type) : ''}
  </div></div>${type ? counterHTML(counterPick(type, context.creatureUid)) : ''}`;
}

/**
 * Judged from the rival's side: a multiplier of 1.5 against the player's type reads as beats, 0.5
 * as resists and exactly 1 as even. The names swap places for resists, because the player's type
 * is then the subject of the sentence.
 */
function typeMatchHTML(rivalType: ElementId, myType?: ElementId): Content {
  if (!myType) return '';
  const [theirs, mine] = [TYPES[rivalType].name, TYPES[myType].name];
  const strength = typeMult(rivalType, myType);
  if (strength > 1)
    return html`<small class="arNeg">${rich('results.seq.beats', { a: theirs, b: mine })}</small>`;
  if (strength < 1)
    return html`<small class="arPos">${rich('results.seq.resists', { a: mine, b: theirs })}</small>`;
  return html`<small>${rich('results.seq.even', { a: theirs, b: mine })}</small>`;
}

function counterHTML(creature?: CreatureRecord): Content {
  if (!creature) return '';
  // data-counter carries the uid that the panel's click listener passes on to takeCounterPick.
  // That method replaces only the .rsqTry text, so the face and the type icon stay.
  return html`<button type="button" class="btn small yes" data-counter="${creature.uid}">
    ${faceHTML(creature.sp, creature.stage, 30)}
    <span class="rsqTry">${rich('results.seq.try', { name: displayName(creature) })}</span>${typeIconHTML(speciesOf(creature).type, 16)}
  </button>`;
}
