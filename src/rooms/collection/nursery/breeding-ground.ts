// The breeding ground: two parents around the egg to come, or two empty places while it waits or rests.
import { creatureByUid, displayName, S } from '../../../base/save';
import { EGG_SILHOUETTE } from '../../../base/ui/art/egg-designs';
import { eggHTML, MYSTERY_EGG } from '../../../base/ui/art/eggs';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { RARITY_LABEL } from '../../../base/ui/markup';
import { clamp01 } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { breedResult } from '../../../game/meta/collection/breeding';
import { nestsFull } from '../../../game/meta/collection/eggs';
import {
  BREED_CD_MS,
  breedingObstacle,
  breedSkipCost,
  cooldownMsLeft,
  nurseryDone,
  nurserySpeedCost,
} from '../../../game/meta/collection/nursery';
import type { NurseryRecord } from '../../../game/meta/save-record';
import { SPECIES } from '../../../game/rules/creatures';
import { thumbnailHTML } from '../common/looks';
import { collectNurseryEgg, skipBreedCooldown, speedUpNursery } from './actions';
import { nestHTML } from './nests';
import { openBreedPicker } from './parents';
import { countdownHTML, filling, gemPriceHTML } from './waits';

/**
 * Nothing in this drawing varies, so one piece of markup made at load serves every idle ground.
 */
const EGG_TO_COME = html`<svg class="egg nx-to-come" viewBox="0 0 56 64" aria-hidden="true"><path d=${EGG_SILHOUETTE}/><text x="28" y="42">?</text></svg>`;

export function breedingGroundHTML(): Markup {
  // The record outlasts the wait itself: breedingHTML also draws the finished state with its
  // collect button, so the idle ground returns only once S.nursery is empty.
  return S.nursery ? breedingHTML(S.nursery) : idleHTML();
}

function groundHTML(title: string, row: Content, foot: Content): Markup {
  // Both states share this frame. The row is expected to hold three things in order: first parent,
  // nest, second parent.
  return html`<section class="panel nx-ground"><h2>${icon('heart', 20)} ${title}</h2><div class="nx-pair">${row}</div>${foot}</section>`;
}

function breedingHTML({ uid1, uid2, sp1, sp2, startMs, durationMs }: NurseryRecord): Markup {
  const isDone = nurseryDone(S, Date.now());
  // A finished breeding is set to exactly 1 and not left to the division. Otherwise it is the
  // elapsed share, so one hour into four gives 0.25, and a clock standing before startMs gives 0.
  const progress = isDone ? 1 : clamp01((Date.now() - startMs) / durationMs);
  // The egg shows the species the pair will bring; where breedResult names none, the mystery egg
  // takes its place.
  const egg = eggHTML(breedResult(sp1, sp2) ?? MYSTERY_EGG, progress);
  const row = [parentHTML(uid1, sp1), nestHTML(egg, progress), parentHTML(uid2, sp2)];
  if (isDone) {
    const foot = html`<p class="countdown">${t('nursery.breed.eggReady')}</p>
      <button type="button" class="btn yes nx-collect" @click=${collectNurseryEgg}>${icon('egg', 22)}${t('nursery.breed.collect')}</button>`;
    return groundHTML(t('nursery.breed.complete'), row, foot);
  }
  // The countdown, bar and price tick by themselves, but the change to the collect button needs a
  // redraw. The nursery screen triggers it when nurseryDone turns true.
  const foot = html`<p class="nx-wait">
      ${t('nursery.breed.hatchesIn')} ${countdownHTML(startMs + durationMs)}<span class="bar"><i style=${filling(startMs, durationMs)}></i></span>
    </p>
    <button type="button" class="btn" @click=${speedUpNursery}>${t('nursery.breed.skipWait')}${gemPriceHTML((now) => nurserySpeedCost(S, now))}</button>`;
  return groundHTML(t('nursery.breed.title'), row, foot);
}

function parentHTML(uid: string, sp: string): Markup {
  // The parent may no longer be found under its uid. The record carries the species as well, so
  // the name and rarity can still be shown, with an egg icon for the portrait.
  const creature = creatureByUid(uid);
  // The defaults cover a species that SPECIES does not know: it appears as unknown and common, and
  // RARITY_LABEL still gets a valid key.
  const { name = t('nursery.hatch.unknown'), rarity = 'common' } = own(SPECIES, sp) ?? {};
  return html`<div class="nx-parent r-${rarity}">
    <span class="tile nx-portrait">${creature ? thumbnailHTML(creature) : icon('egg', 32)}</span>
    <b data-fit>${creature ? displayName(creature) : name}</b><small>${RARITY_LABEL[rarity]}</small>
  </div>`;
}

function idleHTML(): Markup {
  // One answer governs the hint, both places and the start button, so they open and close
  // together. Each of the three buttons leads to the same picker; the number on a place is only
  // its label.
  const mayStart = breedingObstacle(S, Date.now()) === null;
  const socket = (
    n: number,
  ) => html`<button type="button" class="nx-parent" ?disabled=${!mayStart} @click=${openBreedPicker}>
    <span class="tile empty-slot">${icon('plus', 24)}</span><small>${t('nursery.breed.parent', { n })}</small>
  </button>`;
  const start = html`${mayStart && html`<p class="sub">${t('nursery.breed.pick')}</p>`}
    <button type="button" class="btn primary nx-start" ?disabled=${!mayStart} @click=${openBreedPicker}>${t('nursery.breed.start')}</button>`;
  // Built on every idle drawing but placed only while a cooldown runs. A missing lastBreedMs
  // counts as 0, which puts the end of the rest far in the past.
  const rest = html`<div class="nx-rest">
    <p class="nx-wait">${icon('timer', 16)}<span class="nx-words" data-may-cut>${t('nursery.breed.cooldown')}</span> ${countdownHTML((S.lastBreedMs ?? 0) + BREED_CD_MS)}</p>
    <button type="button" class="btn nx-skip-rest" @click=${skipBreedCooldown}>${t('nursery.breed.skip')}${gemPriceHTML((now) => breedSkipCost(S, now))}</button>
  </div>`;
  // Full nests are reported separately from the cooldown, so the warning can stand above either
  // foot. With no cooldown it sits over a disabled start button and explains it.
  const warning =
    nestsFull(S) && html`<p class="warning">${icon('warning', 16)}${t('nursery.breed.nestsFull')}</p>`;
  return groundHTML(
    t('nursery.breed.ground'),
    [socket(1), nestHTML(EGG_TO_COME), socket(2)],
    [warning, cooldownMsLeft(S, Date.now()) > 0 ? rest : start],
  );
}
