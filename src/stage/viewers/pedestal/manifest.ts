// The list of models that the creature viewer can show.

import type { SpeciesId } from '../../../game/rules/creatures';
import { fetchList } from '../../kit3d/models/fetch-list';
import { allowed, isStruck, sourceFor, stillsAllowed } from './permission';
import { retryWaiting } from './waiters';

/**
 * Fetches the list of models and answers lookups from it. `models` is null until an answer
 * arrives; an answer that is no array becomes an empty set, which counts as loaded but lists
 * nothing.
 */
let models: ReadonlySet<unknown> | null = null;
let askedSource = '';

export function prime(): void {
  const source = sourceFor();
  if (!source || source === askedSource || !(allowed() || stillsAllowed())) return;
  // Set before the answer, so repeated calls do not ask the same source twice.
  askedSource = source;
  void fetchList(new URL('creatures.json', new URL(source, location.href)).pathname, (listed) => {
    models = new Set(Array.isArray(listed) ? listed : []);
    retryWaiting();
  });
}

export function isManifestLoaded(): boolean {
  return models !== null;
}

export function isListed(model: string): boolean {
  return models?.has(model) ?? false;
}

export function supports(sp: SpeciesId): boolean {
  return allowed(sp) && isListed(sp) && !isStruck(sp);
}
