// What the backend does for every page, whether or not its player ever goes online.
import { keys } from '../../game/core/keys';
import { report } from '../../game/core/report';
import { localStore } from '../platform/storage';
import { onAway } from '../platform/visibility';
import { MVFunnel } from './funnel';
import { backendIfOnline, doc, whenBackendConnects } from './index';

/** Sends the funnel and the usage counts now, and whenever the player leaves. */
export async function sendMeasurements(): Promise<void> {
  const flush = () => {
    const backend = backendIfOnline();
    if (backend) MVFunnel.flush(backend, backend.uid, true)?.catch((error) => report('funnel.flush', error));
  };
  await whenBackendConnects();
  flush();
  onAway((away) => away && flush());
}

/** The splash and the season read the stored dates at the next start. */
export async function readSeasonDates(): Promise<void> {
  const backend = await whenBackendConnects();
  const season = await backend.read(doc('seasonConfig'));
  if (season)
    localStore.setJson(keys.seasonCfg, { s2Start: season.s2Start || null, s2End: season.s2End || null });
  else localStore.remove(keys.seasonCfg);
}
