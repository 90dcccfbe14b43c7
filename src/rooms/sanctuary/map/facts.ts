// What the map says about a facility: whether it is being built, whether anyone works there, and what waits there.
import { mvNow } from '../../../base/platform/clock';
import { own } from '../../../game/core/own';
import { constructMsLeft, isPortal } from '../../../game/meta/sanctuary/catalogue';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { portalReady } from '../common/figures';

export interface FacilityFacts {
  isBusy: boolean;
  isUpgrading: boolean;
  /** Somebody works there, or something waits behind the portal. */
  isActive: boolean;
  /** Nobody works there, though somebody could. */
  isIdle: boolean;
  /** What waits behind a portal. */
  ready: number;
  /** Its colour as "red,green,blue". */
  glow: string;
}

const GLOWS = {
  training: '74,222,128',
  research: '56,189,248',
  habitat: '52,211,153',
  magiclibrary: '167,139,250',
  hq: '74,222,128',
  gemshrine: '34,211,238',
  explorergate: '217,119,6',
  prismforge: '196,181,253',
  nursery: '251,191,36',
};
/** Counting goes through the whole collection. */
const COUNT_AGAIN_MS = 1000;

const counts = new Map<string, { at: number; ready: number }>();

export function factsOf(facility: Facility, now: number): FacilityFacts {
  const { type, assignedUids, upgrading } = facility;
  const isBusy = constructMsLeft(facility, now) > 0;
  const isDoor = isPortal(type);
  const ready = isDoor ? readyBehind(type) : 0;
  const isWorked = isDoor ? ready > 0 : assignedUids.length > 0;
  return {
    isBusy,
    isUpgrading: isBusy && Boolean(upgrading),
    isActive: isWorked && (!isBusy || Boolean(upgrading)),
    isIdle: !isBusy && !isWorked && !isDoor && type !== 'hq',
    ready,
    glow: own(GLOWS, type) ?? GLOWS.hq,
  };
}

function readyBehind(type: string): number {
  const at = performance.now();
  const known = counts.get(type);
  if (known && at - known.at < COUNT_AGAIN_MS) return known.ready;
  const ready = portalReady(type, mvNow());
  counts.set(type, { at, ready });
  return ready;
}
