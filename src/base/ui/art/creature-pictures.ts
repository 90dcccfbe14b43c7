// Addresses of creature pictures, and a cache that fetches each once. Without the stills service all are empty.
import { MV } from '../../../game/core/registry';
import type { CreatureRecord } from '../../../game/meta/save-record';
import { stageOf } from '../../../game/rules/combat';
import { isSpeciesId, SPECIES_IDS, STAGE_KEY } from '../../../game/rules/creatures';
import { S } from '../../save/store';
import { cachedImage } from './image-cache';

type Form = Pick<CreatureRecord, 'sp' | 'stage'>;

const PIXELS = { full: 512, thumbnail: 256 };
const BATCH = { size: 12, everyMs: 120 };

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

export function artImageFor(sp: string, stageKey = 'a'): HTMLImageElement | null {
  const address = artSrcFor(sp, stageKey);
  return address ? cachedImage(address) : null;
}

export function preloadOwnedCreatureArt(): void {
  for (const creature of S.creatures) artImageFor(creature.sp, artStageFor(creature));
}

/** In small batches, so that the pictures never crowd out what the player is waiting for. */
export function preloadCreatureArt(): void {
  const forms = SPECIES_IDS.flatMap((sp) => STAGE_KEY.map((stageKey) => ({ sp, stageKey })));
  const requestBatch = () => {
    for (const { sp, stageKey } of forms.splice(0, BATCH.size)) artImageFor(sp, stageKey);
    if (forms.length) setTimeout(requestBatch, BATCH.everyMs);
  };
  requestBatch();
}
