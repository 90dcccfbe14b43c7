// Turns the app's power state into what a viewer may spend: its pixel ratio and its idle frame rate.

import type { WebGLRenderer } from 'three';
import { withFields } from '../../../game/core/records';
import { ecoOn, LOW_POWER_PR_LARGE, LOW_POWER_PR_SMALL, smallScreen } from '../../kit3d/power/power-caps';
import { onPowerChange, powerState, pullHostPower, setPowerState } from '../../kit3d/power/power-state';
import { type FrameScheduler, IDLE_FPS } from './frame-scheduler';

export interface ViewerPolicy {
  eco: boolean;
  pr: number;
  idleFps: number;
}

const ECO_IDLE_FPS = 15;
/**
 * Thermal level from which heat alone brings on eco, provided `thermalGov` is on.
 */
const HOT = 2;

/** `onPolicy` is called now, and whenever the pixel ratio or the idle rate changes. */
export function watchPower(
  prCap: () => number,
  onPolicy: (policy: ViewerPolicy) => void,
  page: Pick<Window, 'innerWidth' | 'innerHeight'> = window,
): { policy(): ViewerPolicy } {
  // Reads the power state, the cap and the page size afresh on each call. Eco can only lower the
  // pixel ratio: a cap of 3 falls to the small or large screen's limit, but a cap already below
  // that limit stays.
  const policy = (): ViewerPolicy => {
    const power = powerState();
    const eco = ecoOn(power) || (power.thermalGov && power.thermal >= HOT);
    if (!eco) return { eco, pr: prCap(), idleFps: IDLE_FPS };
    const ecoCap = smallScreen(page.innerWidth, page.innerHeight) ? LOW_POWER_PR_SMALL : LOW_POWER_PR_LARGE;
    return { eco, pr: Math.min(prCap(), ecoCap), idleFps: ECO_IDLE_FPS };
  };
  let given: ViewerPolicy | undefined;
  const giveNews = (): void => {
    const next = policy();
    // On the first call `given` is undefined, so the first policy always goes out. A change of
    // `eco` alone is not news.
    if (given?.pr === next.pr && given.idleFps === next.idleFps) return;
    given = next;
    onPolicy(next);
  };
  pullHostPower();
  withFields(page, { mvPower: setPowerState });
  onPowerChange(giveNews);
  giveNews();
  return { policy };
}

export function applyViewerPolicy(
  { pr, idleFps }: ViewerPolicy,
  renderer: Pick<WebGLRenderer, 'getPixelRatio' | 'setPixelRatio'>,
  scheduler?: FrameScheduler,
): void {
  // In three.js, setting the ratio resizes the drawing buffer, so an equal ratio is left alone.
  if (Math.abs(renderer.getPixelRatio() - pr) > 0.001) renderer.setPixelRatio(pr);
  scheduler?.setIdleFps(idleFps);
  // A resized canvas is blank, and a parked scheduler would not draw it again by itself.
  scheduler?.wake();
}
