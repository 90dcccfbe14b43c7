// One transform for the whole effects code: what is drawn while it is on is moved and scaled about a centre, so that
// a look covers what its attack really hits. It does not nest, and whoever switches it on switches it off again.
import { clamp } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { funoffMentions } from '../../../kit3d/switches';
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
export const NO_SUPER_FIT: SuperFit = { k: 1, warp: [1, 1, 0], cap: 240 };
const NO_SHOT_FIT: ShotFit = [1, 1];
const HEIGHT_FACTOR = { least: 0.6, most: 1.2 } as const;

export const HitFit = {
  enabled: !funoffMentions('hitfit'),
  on: false,
  k: 1,
  cx: 0,
  cy: 0,
  /** Cosine and sine of the axis. */
  ca: 1,
  sa: 0,
  iso: true,
  /** Factors along and across the axis, and the shift along it. */
  wf: 1,
  wl: 1,
  du: 0,
  maxLife: 0,
  /** The result of the last transform. */
  ox: 0,
  oy: 0,
};

/** Without `iso` and a warp, only what lies across the axis is scaled. */
export function beginFit(
  k: number,
  cx: number,
  cy: number,
  angle: number,
  iso: boolean,
  warp?: Warp,
  maxLife = 0,
): void {
  const warped = warp !== undefined && (warp[0] !== 1 || warp[1] !== 1 || warp[2] !== 0);
  HitFit.on = HitFit.enabled && (k !== 1 || warped || maxLife > 0);
  if (!HitFit.on) return;
  HitFit.k = k;
  HitFit.cx = cx;
  HitFit.cy = cy;
  HitFit.ca = Math.cos(angle);
  HitFit.sa = Math.sin(angle);
  HitFit.iso = iso;
  HitFit.maxLife = maxLife;
  HitFit.wf = warped ? warp[0] : iso ? k : 1;
  HitFit.wl = warped ? warp[1] : k;
  HitFit.du = warped ? warp[2] : 0;
}

export function endFit(): void {
  HitFit.on = false;
}

/** Like the other transforms, it changes nothing while the fitting is off. */
export function fitVector(dx: number, dy: number): void {
  const { on, ca, sa } = HitFit;
  const along = (dx * ca + dy * sa) * HitFit.wf;
  const across = (dy * ca - dx * sa) * HitFit.wl;
  HitFit.ox = on ? along * ca - across * sa : dx;
  HitFit.oy = on ? along * sa + across * ca : dy;
}

export function fitPoint(x: number, y: number): void {
  if (!HitFit.on) {
    HitFit.ox = x;
    HitFit.oy = y;
    return;
  }
  fitVector(x - HitFit.cx, y - HitFit.cy);
  HitFit.ox += HitFit.cx + HitFit.du * HitFit.ca;
  HitFit.oy += HitFit.cy + HitFit.du * HitFit.sa;
}

export function fitSize(size: number): number {
  return HitFit.on ? size * HitFit.k : size;
}

export function fitHeight(height: number): number {
  return HitFit.on ? height * clamp(HitFit.k, HEIGHT_FACTOR.least, HEIGHT_FACTOR.most) : height;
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
  particle.x = HitFit.ox;
  particle.y = HitFit.oy;
  fitVector(particle.vx, particle.vy);
  particle.vx = HitFit.ox;
  particle.vy = HitFit.oy;
  particle.s0 *= HitFit.k;
  particle.s1 *= HitFit.k;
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
