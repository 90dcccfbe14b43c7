// Putting creatures on the forge's platforms and taking them off. What stands there is in the save.
import { Lifetime } from '../../../base/platform/lifetime';
import { commit, S } from '../../../base/save';
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import type { Occupation } from '../../../game/meta/collection/busy';
import { emptyPlatforms, place, prepareFilling, standingUids } from '../../../game/meta/collection/platforms';
import type { SpeciesId } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';

/**
 * Changes which creatures stand on the forge's platforms, with the sounds, buzzes and messages
 * that go with it. The save holds who stands where; the forge record below holds just what is
 * momentary, such as a platform being emptied or a filling under way. Placing, by hand or by
 * autoFill, goes through placeInSlot, and removal ends in empty. Delays hang on the visit's
 * lifetime or on a child of it.
 */
const MS = {
  bond: 140,
  charge: 200,
  ready: 320,
  justFilled: 1100,
  leaving: 300,
  nextCopy: 560,
  calmNextCopy: 60,
};

/** The visit to the forge, and the platforms on which something is happening just now. */
export const forge: { visit: Lifetime; filling?: Lifetime; justFilled?: number; leaving: Set<number> } = {
  visit: new Lifetime(),
  leaving: new Set(),
};

export function busyText(occupation: Occupation): string {
  return t(occupation === 'working' ? 'prism.forge.why.busy' : 'prism.forge.why.nursery');
}

export function refuseOtherSpecies(): void {
  toast(t('prism.forge.toast.identical'));
  sfxPlay('ui_deny');
}

export function placeInSlot(slot: number, uid: string): void {
  // place decides whether the creature may stand there. A refusal comes back as a reason, which is
  // merely put into words here, and a reason not listed stays silent.
  const placing = commit((save) => place(save, slot, uid));
  if (placing.ok) showPlacing(slot, placing.filled);
  else if (placing.reason === 'species') refuseOtherSpecies();
  else if (placing.reason === 'placed') toast(t('prism.forge.toast.already'));
  else if (placing.reason === 'prismatic') toast(t('prism.forge.toast.prismatic'));
  else if (placing.reason === 'breeding' || placing.reason === 'working')
    toast(t('prism.forge.toast.free-up', { why: busyText(placing.reason) }));
}

export function takeOff(slot: number): void {
  sfxPlay('forge_unbond');
  haptic('light');
  // The platform is marked and drawn as leaving first, and the save is emptied after the delay.
  // Until then the creature still stands there as far as the save is concerned.
  forge.leaving.add(slot);
  render();
  forge.visit.after(reducedMotion() ? 0 : MS.leaving, () => {
    // Cleared before empty, whose draw then shows both changes at once.
    forge.leaving.delete(slot);
    empty([slot]);
  });
}

export function clearForge(): void {
  sfxPlay('forge_unbond');
  // A filling still under way must stop first, or its next step would put a copy back on the
  // emptied platforms.
  forge.filling?.end();
  empty();
}

/** One copy after the other, the best first. */
export function autoFill(sp: SpeciesId): void {
  // A second request during a filling is ignored, so two chains never compete for the same free
  // platforms.
  if (forge.filling && !forge.filling.ended) return;
  const plan = commit((save) => ({ ok: true, picks: prepareFilling(save, sp) }));
  if (!plan.ok) return;
  // The message needs a free platform as well as no copies. On a full forge the request passes
  // without a word.
  if (plan.picks.length === 0 && standingUids(S).includes(null)) toast(t('prism.forge.toast.no-more'));
  const filling = forge.visit.child('forge.fill');
  const step = ([uid, ...rest]: readonly string[]) => {
    // Looked up again at every step, because the player may have placed or removed something in
    // between. The chain ends when the copies run out or no platform is free.
    const slot = standingUids(S).indexOf(null);
    if (!uid || slot < 0) return filling.end();
    placeInSlot(slot, uid);
    filling.after(reducedMotion() ? MS.calmNextCopy : MS.nextCopy, () => step(rest));
  };
  forge.filling = filling;
  step(plan.picks);
}

function empty(slots?: readonly number[]): void {
  commit((save) => {
    emptyPlatforms(save, slots);
    return { ok: true };
  });
  render();
}

function showPlacing(slot: number, filled: number): void {
  const { visit } = forge;
  // The pitch climbs with the count: the first copy plays at 0.96, the third at 1.08.
  sfxPlay('forge_place', { rate: 0.9 + 0.06 * filled });
  haptic(filled >= BAL.COPIES - 1 ? 'medium' : 'light');
  visit.after(MS.bond, () => sfxPlay('forge_bond', { rate: 0.8 + 0.1 * filled, vol: 0.7 + 0.1 * filled }));
  // The last two copies are marked apart: one short of BAL.COPIES adds the charging sound, and the
  // full count adds the ready sound and a heavy buzz.
  if (filled === BAL.COPIES - 1) visit.after(MS.charge, () => sfxPlay('forge_charge'));
  if (filled === BAL.COPIES) {
    visit.after(MS.ready, () => {
      sfxPlay('forge_ready');
      haptic('heavy');
    });
  }
  forge.justFilled = slot;
  render();
  visit.after(MS.justFilled, () => {
    // Automatic filling places a copy every 560 ms, but the mark lasts 1100 ms. The first copy's
    // timer therefore fires when a later platform is marked, and must leave that mark alone.
    if (forge.justFilled !== slot) return;
    forge.justFilled = undefined;
    render();
  });
}
