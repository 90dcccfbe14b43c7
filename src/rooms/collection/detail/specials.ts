// The three tiers of a species' special attack. The choice is the species'; each creature gets what its stage allows.
import { assetUrl } from '../../../base/platform/assets';
import { type CreatureRecord, commit, S } from '../../../base/save';
import { haptic, reducedMotion } from '../../../base/ui/feel';
import { type Content, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { render } from '../../../base/ui/navigation';
import { findAll } from '../../../base/ui/page';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { specialOptionsFor, specialUnlockedCount } from '../../../game/rules/abilities';
import type { SpeciesId } from '../../../game/rules/creatures';

/**
 * Lists a species' special attacks as buttons up to the creature's unlocked count and as locked
 * rows beyond it. The choice is saved per species, so a tap changes it for every creature of that
 * species. selectSpecialAttack writes it and draws again, and the picker then reads it back from
 * the save. pointOutNewSpecial works on the finished elements, so it has to run after the list is
 * on the page.
 */
export function specialPickerHTML({ sp, stage }: CreatureRecord): Content {
  const unlocked = specialUnlockedCount(stage);
  // The saved tier may be higher than this creature has reached, because a more evolved one of the
  // species chose it. With tier 2 saved and two unlocked, it shows min(2, 1) = 1 and leaves the
  // save alone. No choice yet means tier 0.
  const equipped = Math.min(own(S.selectedSpecial, sp) ?? 0, unlocked - 1);
  return specialOptionsFor(sp).map(({ name, desc }, tier) => {
    // Tiers count from 0, the picture files from 1.
    const picture = html`<img class="ico" style="--i:30" src=${assetUrl(`assets/ui/detail/icon-special-${tier + 1}.webp`)} alt="">`;
    if (tier >= unlocked)
      return html`<div class="row cd2-special locked">${picture}<span class="grow">${t('creature.special.evolveToUnlock')}</span>${icon('lock', 18)}</div>`;
    return html`<button type="button" class="row choice cd2-special" aria-pressed=${tier === equipped} @click=${() => selectSpecialAttack(sp, tier)}>
      ${picture}<span class="grow">
        <small>${t(tier === equipped ? 'creature.special.equipped' : 'creature.special.tapToEquip')}</small><b>${name}</b><small>${desc}</small>
      </span>
    </button>`;
  });
}

/** After an evolution: leads the eye to the tier that it has unlocked, until it is equipped. */
export function pointOutNewSpecial(): void {
  // Locked tiers are drawn as div elements, so this finds the unlocked ones and the last of them
  // is the highest.
  const choices = findAll('button.cd2-special');
  const newest = choices.at(-1);
  // A single button means that nothing beyond the first tier is unlocked yet, so there is nothing
  // new to point at.
  if (!newest || choices.length < 2 || newest.matches('[aria-pressed="true"]')) return;
  newest.classList.add('is-new');
  newest.scrollIntoView({ block: 'center', behavior: reducedMotion() ? 'instant' : 'smooth' });
}

function selectSpecialAttack(sp: SpeciesId, tier: number): void {
  commit((save) => {
    save.selectedSpecial[sp] = tier;
    return { ok: true };
  });
  haptic('light');
  render();
}
