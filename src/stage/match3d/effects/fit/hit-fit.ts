// One transform for the whole effects code: what is drawn while it is on is moved and scaled about a centre, so that
// a look covers what its attack really hits. It does not nest, and whoever switches it on switches it off again.
import { funFlags } from '../../../../game/core/flags';
import { clamp } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import type { Point } from '../../../../game/sim';
import type { ParticleSpec } from '../particles/particle';
import {
  PROJECTILE_FIT,
  type ShotFit,
  SUPER_FIT,
  type SuperFit,
  type Warp,
  ZONE_BURST_FIT,
  ZONE_FIT,
} from './tables';

/** Seconds by which a zone's effects may outlive it. */
export const FIT_LIFE_GRACE = 0.3;
export const NO_SUPER_FIT: SuperFit = { factor: 1, warp: [1, 1, 0], cap: 240 };
const NO_SHOT_FIT: ShotFit = [1, 1];
const HEIGHT_FACTOR = { least: 0.6, most: 1.2 } as const;

export const HitFit = {
  enabled: funFlags.on('hitFit'),
  on: false,
  factor: 1,
  centreX: 0,
  centreY: 0,
  /** Cosine and sine of the axis. */
  axisCos: 1,
  axisSin: 0,
  isotropic: true,
  /** Factors along and across the axis, and the shift along it. */
  alongFactor: 1,
  acrossFactor: 1,
  shift: 0,
  maxLife: 0,
  /** The result of the last transform. */
  outX: 0,
  outY: 0,
};

/** Without `isotropic` and a warp, only what lies across the axis is scaled. */
export function beginFit(
  factor: number,
  centre: Readonly<Point>,
  angle: number,
  isotropic: boolean,
  warp?: Warp,
  maxLife = 0,
): void {
  const warped = warp !== undefined && (warp[0] !== 1 || warp[1] !== 1 || warp[2] !== 0);
  HitFit.on = HitFit.enabled && (factor !== 1 || warped || maxLife > 0);
  if (!HitFit.on) return;
  HitFit.factor = factor;
  HitFit.centreX = centre.x;
  HitFit.centreY = centre.y;
  HitFit.axisCos = Math.cos(angle);
  HitFit.axisSin = Math.sin(angle);
  HitFit.isotropic = isotropic;
  HitFit.maxLife = maxLife;
  HitFit.alongFactor = warped ? warp[0] : isotropic ? factor : 1;
  HitFit.acrossFactor = warped ? warp[1] : factor;
  HitFit.shift = warped ? warp[2] : 0;
}

export function endFit(): void {
  HitFit.on = false;
}

/** Like the other transforms, it changes nothing while the fitting is off. */
export function fitVector(dx: number, dy: number): void {
  const { on, axisCos, axisSin } = HitFit;
  const along = (dx * axisCos + dy * axisSin) * HitFit.alongFactor;
  const across = (dy * axisCos - dx * axisSin) * HitFit.acrossFactor;
  HitFit.outX = on ? along * axisCos - across * axisSin : dx;
  HitFit.outY = on ? along * axisSin + across * axisCos : dy;
}

export function fitPoint(x: number, y: number): void {
  if (!HitFit.on) {
    HitFit.outX = x;
    HitFit.outY = y;
    return;
  }
  fitVector(x - HitFit.centreX, y - HitFit.centreY);
  HitFit.outX += HitFit.centreX + HitFit.shift * HitFit.axisCos;
  HitFit.outY += HitFit.centreY + HitFit.shift * HitFit.axisSin;
}

export function fitSize(size: number): number {
  return HitFit.on ? size * HitFit.factor : size;
}

export function fitHeight(height: number): number {
  return HitFit.on ? height * clamp(HitFit.factor, HEIGHT_FACTOR.least, HEIGHT_FACTOR.most) : height;
}

/** A line gets no thinner than `least`, unless it was thinner before. */
export function fitWidth(width: number, least: number): number {
  return Math.max(fitSize(width), Math.min(width, least));
}

export function fitLife(life: number): number {
  return HitFit.on && HitFit.maxLife > 0 ? Math.min(life, HitFit.maxLife) : life;
}

export function fitParticle(particle: ParticleSpec): void {
  if (!HitFit.on) return;
  fitPoint(particle.x, particle.y);
  particle.x = HitFit.outX;
  particle.y = HitFit.outY;
  fitVector(particle.vx, particle.vy);
  particle.vx = HitFit.outX;
  particle.vy = HitFit.outY;
  particle.startSize *= HitFit.factor;
  particle.endSize *= HitFit.factor;
  particle.life = fitLife(particle.life);
}

export function projectileFit(species: string, shape: string, isSuper: boolean, stage: number): ShotFit {
  const key = `${species}:${isSuper ? 'super' : shape}`;
  return own(PROJECTILE_FIT, `${key}#${stage}`) ?? own(PROJECTILE_FIT, key) ?? NO_SHOT_FIT;
}

export function superFit(species: string): SuperFit {
  return (HitFit.enabled && own(SUPER_FIT, species)) || NO_SUPER_FIT;
}

export function zoneFit(species: string, mode: string, radius: number): number {
  return (HitFit.enabled && own(ZONE_FIT, `${species}:${mode}:${Math.round(radius)}`)) || 1;
}

export function zoneBurstFit(species: string, radius: number): number {
  return (HitFit.enabled && own(ZONE_BURST_FIT, `${species}:${Math.round(radius)}`)) || 1;
}
