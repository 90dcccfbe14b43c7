// How the creature on a pedestal answers a tap.
import { mvHaptic } from '../../../base/platform/haptics';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { stageIndexOf } from '../forms';
import { planBeat, react, redraw } from './canvas-form';
import { canvasPedestals, type PedestalItem, type Stand, stillPedestals } from './stands';

const GAP_MS = { poke: 380, cry: 900 };
/**
 * With `composite: 'add'` the hop is laid over a transform that the image already has instead of
 * replacing it.
 */
const HOP_TIMING = { duration: 520, easing: 'ease-out', composite: 'add' } as const;
const HOP: Keyframe[] = [
  { transform: 'translateY(0) scale(1, 1)' },
  { transform: 'translateY(0) scale(1.08, 0.9)', offset: 0.15 },
  { transform: 'translateY(-9%) scale(0.95, 1.06)', offset: 0.5 },
  { transform: 'translateY(0) scale(1.05, 0.93)', offset: 0.8 },
  { transform: 'translateY(0) scale(1, 1)' },
];

/** True when a pedestal took the tap, also when it came too soon to be answered. */
export function poke(target: string | HTMLImageElement): boolean {
  // The live viewer is asked first. Only when it does not take the tap are the canvases and then
  // the stills searched.
  if (attempt('pedestal.poke3d', () => MV.MVPedestal3D?.poke(target))) return true;
  const isTarget = ({ key, img }: Stand) => key === target || img === target;
  const item = canvasPedestals.find(isTarget);
  const stand = item ?? stillPedestals.find(isTarget);
  if (!stand || !funFlags.on('heroLife')) return false;

  const now = performance.now();
  // Returning before `lastPoke` is set keeps a swallowed tap from prolonging the wait, so fast
  // tapping still gets an answer every 380 ms or so.
  if (now - stand.lastPoke < GAP_MS.poke) return true;
  stand.lastPoke = now;
  mvHaptic('light');
  if (now - stand.lastCry >= GAP_MS.cry) {
    stand.lastCry = now;
    cry(stand, 0);
  }
  // Until the canvas has been drawn, the image itself hops. Under reduced motion a canvas pedestal
  // only glows, and a still gives no more than the haptic and the cry.
  if (item && (item.shown || reducedMotion())) answerOnCanvas(item, now);
  else if (!reducedMotion()) stand.img.animate?.(HOP, HOP_TIMING);
  return true;
}

/**
 * `delay` is passed on to the sound; a tap cries with 0. The stage letter is turned into an index
 * first.
 */
export function cry({ sp, stage }: Stand, delay: number): void {
  attempt('pedestal.cry', () => MV.sfx?.cry(sp, 'select', { own: true, stage: stageIndexOf(stage), delay }));
}

function answerOnCanvas(item: PedestalItem, now: number): void {
  if (reducedMotion()) {
    item.glowT0 = now;
  } else {
    react(item, 'tap', now);
    planBeat(item, now);
    item.puffAt = now;
  }
  redraw(item);
}
