// Shows what a door or the gift has paid. Christmas Day's creature is first spun for, although it is long decided.
import { artSrcFor } from '../../../base/ui/art/creature-pictures';
import { prismaticArtHTML, prismColours } from '../../../base/ui/art/prismatic';
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { html } from '../../../base/ui/html';
import { iconImageHTML, speciesThumbHTML } from '../../../base/ui/markup';
import { openDialog } from '../../../base/ui/overlays';
import { plusMinus } from '../../../game/core/chance';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import type { Cosmetic } from '../../../game/meta/seasons/cosmetics';
import type { DoorPayout } from '../../../game/meta/seasons/gift-claims';
import { cosmeticName } from '../../../game/meta/seasons/reward-names';
import { SPECIES, type SpeciesId } from '../../../game/rules/creatures';

const SPIN = { turns: 6, ms: 4200, restMs: 650 };

/**
 * Picks one of three ways to show a payout: the wheel if there is one, a plain gain if nothing in
 * it has a kind, else the payout screen with a line on how to use what was won.
 */
export function showPrize(paid: DoorPayout, from: Element | null): void {
  const { wheel, cosmetics = [] } = paid;
  // An egg goes before a creature, and a creature before the first cosmetic. `??` passes on only
  // undefined and null, so a field set to false would end the search there.
  const kind = (paid.egg && 'egg') ?? (paid.creature && 'creature') ?? cosmetics.at(0)?.kind;
  // Frames that come with a wheel are held back until it closes, and are then revealed together
  // with the creature.
  if (wheel) spinWheel(wheel, () => showPrismatic(wheel.slots[wheel.win], cosmetics));
  else if (!kind) MV.progression.showGain(paid.reward, from);
  else
    MV.progression.showPayouts(t('shop.unlock.rewardTitle'), [paid], {
      tier: 'epic',
      sub: t(`season2.how.${kind}`),
    });
}

function spinWheel({ slots, win }: NonNullable<DoorPayout['wheel']>, onClose: () => void): void {
  // The disc turns six times less the winner's share of the circle. With 8 slots and winner 2 that
  // is 6 - 2/8 = 5.75 turns. The random quarter slot to either side moves the end between about
  // 5.72 and 5.78, so it stops off the middle but still inside the winning slot.
  const endTurns = SPIN.turns - (win + plusMinus(Math.random, 0.25)) / slots.length;
  // With no spin time the disc is at its end from the start; the steps below still run, so the
  // wheel stays for the rest time before it closes.
  const spinMs = reducedMotion() ? 0 : SPIN.ms;
  const { lifetime, close } = openDialog({
    id: 'prismWheel',
    className: 's2-dialog mv-question',
    title: t('season2.wheel.title'),
    sub: t('season2.wheel.spinning'),
    onClose,
    content:
      () => html`<div class="s2-wheel" style="--slot:${1 / slots.length}turn;--end:${endTurns}turn;--ms:${spinMs}ms">
      <div class="s2-disc">${slots.map((sp, index) => html`<span style="--n:${index}">${speciesThumbHTML(sp, 46)}</span>`)}</div>
    </div>`,
  });
  sfxPlay('crate', { vol: 0.5 });
  // The rest is counted from the end of the spin, so the dialog closes itself after 4200 + 650 =
  // 4850 ms. Closing is what leads on to the prize, through `onClose`.
  lifetime.after(spinMs, () => {
    haptic('success');
    sfxPlay('result_reveal_unlock', { vol: 0.8 });
    lifetime.after(SPIN.restMs, close);
  });
}

function showPrismatic(sp: SpeciesId, frames: readonly Cosmetic[]): void {
  const label = t('season2.got.prism', { name: SPECIES[sp].name });
  // Each cosmetic is drawn with a frame's picture whatever its kind, so a payout with a wheel may
  // carry no cosmetics but frames.
  const frameItems = frames.map((frame) => {
    const art = iconImageHTML(`season2/frame-${frame.id}`, 96);
    return { kind: 'cosmetic', rarity: 'epic', label: cosmeticName(frame), art } as const;
  });
  MV.collection.noteGained(sp);
  // `feetAcross` stays undefined if there are no podium measures or none for this picture.
  const creature = {
    kind: 'creature',
    rarity: 'legendary',
    label,
    art: prismaticArtHTML(sp),
    feetAcross: MV.podiumFeet?.offset(artSrcFor(sp))?.[0],
  } as const;
  MV.progression.reveal({
    title: t('shop.unlock.rewardTitle'),
    sub: t('season2.how.prism'),
    collectLabel: t('season2.unlock.nice'),
    prism: prismColours(sp),
    items: [creature, ...frameItems],
  });
}
