// The two beats that nearly every super opens with: power gathers, then the blow lands.
import { type Range, sizeTo } from '../engine';
import type { FrameName } from '../engine/frames';
import type { SuperKit } from './kits';
import { bell, easeIn, easeOut, FILL_MAX, fade, fillCap, IMPACT, progress, smooth } from './timing';
import type { SuperContext } from './types';

/** Poses a beat for one moment. A recipe calls it first on every frame. */
export type Beat = (time: number) => void;

export interface GatheringOptions {
  /** 0.62 of the effect's reach. */
  radius?: number;
  frame?: FrameName;
  size?: Range;
  /** Turns the particles to where they fly, and lengthens them. */
  stretch?: number;
}

/** A rune and a glow grow while particles rush in. */
export function gatheringBeat(context: SuperContext, kit: SuperKit, options: GatheringOptions = {}): Beat {
  const { radius = context.reach * 0.62, frame = 'glow', size = [10, 18], stretch = 0 } = options;
  const rune = context.sprite(kit.rune);
  const glow = context.sprite('glow');
  const inrush = {
    frames: frame,
    life: [0.16, 0.22],
    speed: [-4.2 * radius, -5.4 * radius],
    startRadius: [0.95 * radius, 1.25 * radius],
    size,
    ...(stretch > 0 && { aligned: true, stretch }),
    spin: [-4, 4],
    colours: [kit.hot, kit.mid],
    alpha: [0, 0, 0.3, 1, 1, 0.6],
    scale: [0, 0.6, 1, 1],
  } as const;
  context.at(0, () => context.emit(inrush, 0, 0, 0, 10));
  context.at(0.08, () => context.emit(inrush, 0, 0, 0, 8));

  return (time) => {
    const grown = easeOut(progress(time, 0, IMPACT));
    const going = progress(time, IMPACT + 0.02, IMPACT + 0.32);
    sizeTo(rune, radius * 2 * (0.55 + 0.45 * grown + 0.18 * easeOut(going)));
    rune.rotation = -0.9 + 0.9 * grown + 0.5 * going;
    rune.alpha = 0.95 * grown * (1 - easeIn(going));
    rune.tint = going > 0 ? kit.hot : (kit.runeTint ?? 0xffffff);
    const swell = bell(progress(time, 0, IMPACT + 0.06));
    sizeTo(glow, 30 + 70 * grown);
    glow.tint = kit.mid;
    glow.alpha = 0.8 * swell;
  };
}

export interface ImpactOptions {
  burst?: FrameName;
  burstRadius?: number;
  burstSpin?: number;
  burstTint?: number;
  flashRadius?: number;
  /** Whether the kit's ring shows. */
  ring?: boolean;
  ringRadius?: number;
  ringSpin?: number;
  /** Seconds until the ring starts to go. */
  ringHold?: number;
  shockAlpha?: number;
}

/** A flash, a flare, a burst, a shock ring and the ring of the kit. */
export function impactBeat(context: SuperContext, kit: SuperKit, options: ImpactOptions = {}): Beat {
  const {
    burst: burstFrame = kit.burst,
    burstRadius = context.reach * 1.3,
    burstSpin = 0.8,
    burstTint = 0xffffff,
    flashRadius = context.reach * 2.4,
    ring: hasRing = true,
    ringRadius = context.reach * 1.15,
    ringSpin = 0.6,
    ringHold = 0.45,
    shockAlpha = 0.6,
  } = options;
  const flash = context.sprite('glow', 'top');
  const flare = context.sprite('flare', 'top');
  const burst = context.sprite(burstFrame);
  const shock = context.sprite('shock_ring');
  const ring = hasRing ? context.sprite(kit.ring) : undefined;
  flash.tint = kit.hot;
  flare.tint = kit.hot;
  burst.tint = burstTint;
  shock.tint = kit.mid;
  if (ring) ring.tint = kit.ringTint ?? 0xffffff;

  return (time) => {
    const flashing = progress(time, IMPACT, IMPACT + 0.22);
    sizeTo(flash, flashRadius * (0.5 + 0.5 * easeOut(flashing)));
    flash.alpha = during(flashing, FILL_MAX * (1 - smooth(flashing)));

    const flaring = progress(time, IMPACT, IMPACT + 0.2);
    sizeTo(flare, 150 * (0.4 + 0.8 * easeOut(flaring)) * (1 - 0.5 * flaring));
    flare.rotation = 0.3 + 0.6 * flaring;
    flare.alpha = during(flaring, 1 - easeIn(flaring));

    const bursting = progress(time, IMPACT, IMPACT + 0.26);
    const burstSize = burstRadius * (0.25 + 0.75 * easeOut(bursting));
    sizeTo(burst, burstSize);
    burst.rotation = burstSpin * bursting;
    burst.alpha = during(bursting, fillCap(1 - easeIn(bursting), burstSize));

    const widening = progress(time, IMPACT + 0.02, IMPACT + 0.42);
    sizeTo(shock, ringRadius * 2 * (0.15 + 0.85 * easeOut(widening)));
    shock.alpha = during(widening, shockAlpha * (1 - smooth(widening)));

    if (!ring) return;
    const opening = progress(time, IMPACT, IMPACT + 0.3);
    const leaving = progress(time, IMPACT + ringHold, IMPACT + ringHold + 0.5);
    sizeTo(ring, ringRadius * 2 * (0.3 + 0.7 * easeOut(opening)) * (1 + 0.06 * leaving));
    ring.rotation = time * ringSpin;
    ring.alpha = opening > 0 ? 0.95 * fade(leaving, 0, 1) : 0;
  };
}

/** The alpha while something is under way, and none before and after. */
export function during(share: number, alpha: number): number {
  return share > 0 && share < 1 ? alpha : 0;
}
