// Addresses of creature pictures, and a cache that fetches each once. Without the stills service all are empty.
import { MV } from '../../../game/core/registry';
import { report } from '../../../game/core/report';
import type { CreatureRecord } from '../../../game/meta/save-record';
import { stageOf } from '../../../game/rules/combat';
import { isSpeciesId, SPECIES_IDS, type SpeciesId, STAGE_KEY } from '../../../game/rules/creatures';
import { assetUrl } from '../../platform/assets';
import { sleep } from '../../platform/with-timeout';
import { S } from '../../save/store';
import { cachedImage, imageSettles } from './image-cache';

type Form = Pick<CreatureRecord, 'sp' | 'stage'>;

const PIXELS = { full: 512, thumbnail: 256 };
const BATCH = { size: 12, everyMs: 120, longestMs: 2500 };

export function artStageFor(creature: Partial<Form>): string {
  return STAGE_KEY[stageOf(creature)];
}

export function artSrcFor(sp: string, stageKey = 'a', pixels = PIXELS.full): string {
  return (isSpeciesId(sp) && MV.MVStill?.art(sp, stageKey, pixels)) || '';
}

export function artThumbFor(sp: string, stageKey = 'a'): string {
  return artSrcFor(sp, stageKey, PIXELS.thumbnail);
}

export function creatureArtSrc(creature: Form): string {
  return artSrcFor(creature.sp, artStageFor(creature));
}

/** It lies beaten, with its eyes shut. Only ranked matches show it, and fetch the few that they may need. */
export function fallenArtSrc(creature: Form): string {
  return assetUrl(`assets/creatures/fallen/${creature.sp}-${artStageFor(creature)}.webp`);
}

export function artImageFor(sp: string, stageKey = 'a'): HTMLImageElement | null {
  const address = artSrcFor(sp, stageKey);
  return address ? cachedImage(address) : null;
}

/** So that it comes alive the moment it is out of its egg. */
export function prefetchHatchling(sp: SpeciesId): void {
  artImageFor(sp);
  MV.MVPedestal3D?.gate.src({ species: sp, surface: 'hatch-prefetch' });
  if (MV.packs?.creature.state(sp) !== 'need') return;
  MV.packs.creature.ensure(sp, { noPrompt: true }).catch((error) => report('packs.creature.ensure', error));
}

export function preloadOwnedCreatureArt(): void {
  for (const creature of S.creatures) artImageFor(creature.sp, artStageFor(creature));
}

/** Of every species at every age. */
export function allCreatureArt(): string[] {
  const addresses = SPECIES_IDS.flatMap((sp) => STAGE_KEY.map((stageKey) => artSrcFor(sp, stageKey)));
  return addresses.filter(Boolean);
}

/**
 * In small batches, so that the pictures never crowd out what the player is waiting for. On a slow line the rest is
 * fetched when it is shown.
 */
export async function preloadCreatureArt(): Promise<void> {
  const addresses = allCreatureArt();
  while (addresses.length > 0) {
    const batch = addresses.splice(0, BATCH.size).map((address) => cachedImage(address));
    const startedAt = performance.now();
    await Promise.all(batch.map(imageSettles));
    if (performance.now() - startedAt > BATCH.longestMs) return;
    await sleep(BATCH.everyMs);
  }
}
