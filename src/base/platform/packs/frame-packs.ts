// The packs of a 3D page: the same store as the app's, and no download policy.
import { withFields } from '../../../game/core/records';
import { report } from '../../../game/core/report';
import { packsAreOffered } from './source';

/** Puts up `__packsReady`, for which the model loader waits a moment before its first request. */
export function startFramePacks(): void {
  if (!packsAreOffered()) return;
  const ready = import('./manager')
    .then(({ createPagePacks }) => createPagePacks({ flagOn: () => true }).init())
    .catch((error) => report('packs.init', error));
  withFields(window, { __packsReady: ready });
}
