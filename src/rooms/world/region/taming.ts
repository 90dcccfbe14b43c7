// From touching a wild creature to owning it: the card that names it, the battle, and what came of it.
import './taming.css';
import { mvNow } from '../../../base/platform/clock';
import type { Lifetime } from '../../../base/platform/lifetime';
import { type CreatureRecord, displayName, S, type SaveRecord, updateSave } from '../../../base/save';
import { artStageFor } from '../../../base/ui/art/creature-pictures';
import { prismaticArtHTML, prismBadgeHTML } from '../../../base/ui/art/prismatic';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { elementOf, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { speciesArtHTML } from '../../../base/ui/markup';
import { go } from '../../../base/ui/navigation';
import { rich } from '../../../base/ui/rich-text';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { tameShaping } from '../../../game/meta/onboarding/shaping';
import { finishFirstTaming } from '../../../game/meta/onboarding/stages';
import type { WildCreature } from '../../../game/meta/world/field';
import type { RegionId } from '../../../game/meta/world/regions';
import { tame, wildStage } from '../../../game/meta/world/taming';
import { showOutcome } from '../outcome';
import { closeWalk } from '../walk';

/**
 * The card stands for 950 ms and fades for 200, so the battle starts 1150 ms after the touch.
 * `result` is the pause between the decided battle and its outcome.
 */
const DELAY_MS = { cardStays: 950, cardFades: 200, result: 700 };
const FOUND_MOTES = 8;

/**
 * Both timers hang on the walk's lifetime, not on the window, because the battle belongs to a walk
 * that is still going on.
 */
export function meetCreature(wild: WildCreature, walk: Lifetime, region: RegionId): void {
  const card = showCreatureFound(wild, walk);
  walk.after(DELAY_MS.cardStays, () => card.classList.add('is-leaving'));
  walk.after(DELAY_MS.cardStays + DELAY_MS.cardFades, () => {
    closeWalk();
    startTameBattle(wild, region);
  });
}

function showCreatureFound(wild: WildCreature, walk: Lifetime): HTMLElement {
  const card = elementOf(html`<div id="creatureFoundFx" role="status">
    <span class="burst">${artHTML(wild, FOUND_MOTES)}</span>
    <h2>${t('world.tame.found')}</h2>
    <p class="title">${wild.prism && prismBadgeHTML()} ${wildName(wild)}</p>
  </div>`);
  document.body.append(card);
  // The card lies in the body, outside the walk's own elements, so its removal has to be tied to
  // the walk. It has no timer for that itself.
  walk.add(() => card.remove());
  return card;
}

/** `creature` is what joined the collection. */
export function showTamingResult(
  wild: WildCreature,
  creature: CreatureRecord | undefined,
  onClose: () => void,
): void {
  // No record means that the battle was lost: a won one has passed through settle, which fills it
  // in before the result is shown.
  if (!creature) {
    const picture = html`<span class="tame-gone">${artHTML(wild, 0)}${icon('close', 40)}</span>`;
    const text = t('world.tame.gotAway', { name: wildName(wild) });
    showOutcome({ won: false, picture, title: t('world.tame.ranAway'), text, onClose });
    return;
  }
  // A prismatic gets its sound here, and any other creature is reported to the collection instead.
  // The arrival that follows is the same for both.
  if (creature.prism) sfxPlay('forge_reveal');
  else MV.collection.noteGained(creature.sp);
  const name = displayName(creature);
  MV.collection.playArrival({
    creature,
    kicker: t('world.tame.tamed'),
    line: rich('world.tame.joined', { name: creature.prism ? t('prism.forge.named', { name }) : name }),
    more: creature.prism && prismBadgeHTML(),
    closeLabel: t('world.tame.ok'),
    onClose,
  });
}

function startTameBattle({ sp, lvl, prism }: WildCreature, region: RegionId): void {
  const statMods = tameShaping(S);
  // Built anew from three fields, so nothing else that the creature carried on the field comes
  // along. `prism` is added only if the flag is on and no shaping applies. Otherwise the key is
  // absent, and the battle, the save and the result all see an ordinary creature.
  const wild: WildCreature = {
    sp,
    lvl,
    ...(prism && !statMods && funFlags.on('wildPrismatic') && { prism }),
  };
  // Written by settle and read by the delayed result. It also marks that the taming has been done.
  let creature: CreatureRecord | undefined;

  /** As soon as the battle is decided: its end is only shown, and may never come. */
  function settle(won: boolean): void {
    // Reached from onAwardDue and again from onResult. After a win the first call tames and the
    // second finds `creature` filled and stops, so one battle cannot give two. If onAwardDue did
    // not come, onResult still settles it.
    if (!won || creature) return;
    updateSave((save) => {
      creature = tameAndMoveOn(save, wild).creature;
    });
    MV.collection.prepareArrival();
  }

  function onResult(won: boolean): void {
    settle(won);
    if (won) haptic('success');
    MV.sfx?.matchEnd(won);
    // A plain timer, since the walk was closed before the battle began and its lifetime can no
    // longer carry one.
    setTimeout(
      () => attempt('tame.result', () => showTamingResult(wild, creature, backToMap)),
      DELAY_MS.result,
    );
  }

  MV.DuelApp.startTaming(wild, { biome: `region_${region}`, statMods, onAwardDue: settle, onResult });
}

function tameAndMoveOn(save: SaveRecord, wild: WildCreature) {
  // The end of the first taming and the new creature are written within the same updateSave call
  // in settle.
  finishFirstTaming(save, mvNow());
  return tame(save, wild, mvNow());
}

/**
 * Handed over as onClose for a win and a loss alike, so the match is left only when the player
 * closes the result.
 */
function backToMap(): void {
  go('world');
  MV.DuelApp.exitMatch();
}

/** As it will be called in the collection. */
function wildName({ sp, lvl }: WildCreature): string {
  // A wild creature has no record yet. Its species and the stage that follows from its level are
  // enough for the name.
  return displayName({ sp, stage: wildStage(lvl) });
}

function artHTML({ sp, lvl, prism }: WildCreature, motes: number): Markup {
  const stageKey = artStageFor({ stage: wildStage(lvl) });
  const className = 'tame-art';
  // Motes belong to the prismatic art alone. For other creatures the number passed in has no
  // effect.
  return prism
    ? prismaticArtHTML(sp, stageKey, { className, motes })
    : speciesArtHTML(sp, stageKey, { className, alt: '', isEager: true });
}
