// The lobby needs nothing of what starts, hosts and ends a match, so all of that is loaded after it: when the page
// is idle, or at the first tap that asks for it.
import { report } from '../../game/core/report';
import { t } from '../../game/core/texts';
import type { MatchCode } from './match';
import { toast } from './util';

const FAILURE_TOAST_MS = 4200;

let code: MatchCode | undefined;
let loading: Promise<MatchCode> | undefined;
let isStartWaiting = false;

export function loadedMatchCode(): MatchCode | undefined {
  return code;
}

export function loadMatchCode(): Promise<MatchCode> {
  loading ??= import('./match').then(
    ({ startMatchCode }) => {
      code = startMatchCode();
      return code;
    },
    (error) => {
      loading = undefined;
      throw error;
    },
  );
  return loading;
}

/** Makes a way into a match that can be called at any time. Taps that pile up during the load start one match. */
export function whenLoaded<Values extends unknown[]>(
  choose: (code: MatchCode) => (...values: Values) => void,
): (...values: Values) => void {
  return (...values) => {
    const start = (loaded: MatchCode) => loaded.guardStart(() => choose(loaded)(...values));
    if (code) start(code);
    else if (!isStartWaiting) void startAfterLoad(start);
  };
}

async function startAfterLoad(start: (code: MatchCode) => void): Promise<void> {
  isStartWaiting = true;
  try {
    start(await loadMatchCode());
  } catch (error) {
    report('duel.load', error);
    toast(t('duel.fail.load'), FAILURE_TOAST_MS);
  } finally {
    isStartWaiting = false;
  }
}
