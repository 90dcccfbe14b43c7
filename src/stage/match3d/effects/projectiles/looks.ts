// Chooses a shot's plain look and its colours, and foresees where a lobbed shot lands.
import { own } from '../../../../game/core/own';
import type { Projectile } from '../../../../game/sim';
import { luminance } from '../../../kit3d/geometry/colors';
import { type ElementKit, WHITE } from '../kits';
import {
  ELEMENT_LOOK_PARTS,
  type LookClass,
  MUD_LOB_LOOK,
  makeLook,
  type ProjectileLook,
  SHAPE_LOOKS,
  SPECIES_SHAPE_LOOKS,
  SUPER_LOOKS,
} from './look-tables';

/**
 * Turns a shot's data into a look, an adjusted kit of colours and a forecast of its landing.
 * projectileLook asks the tables first and falls back on a look made from motion and element.
 * Generated looks and adjusted kits stay in maps and are shared, so callers must not change them.
 * landingY needs a time from landingTime and does not check for -1 itself.
 */
const SPEEDS = { standsBelow: 6, beamAbove: 850 } as const;
const HOT_LUMINANCE = { least: 0.45, most: 0.6 } as const;
const LOB = { gravity: 640, landsAtSpeed: 200, lifeToSpare: 0.45 } as const;

const generatedLooks = new Map<string, ProjectileLook>();
const contrastKits = new Map<ElementKit, ElementKit>();

export function isSuperLike({ shape, wave }: Projectile): boolean {
  return shape === 'super' || wave;
}

export function projectileLook(shot: Projectile, species: string): ProjectileLook {
  return listedLook(shot, species) ?? generatedLook(shot);
}

/** The kit with a hot colour that is neither lost on sand nor dull in a cave. */
export function contrastKit(kit: ElementKit): ElementKit {
  let adjusted = contrastKits.get(kit);
  if (!adjusted) {
    const hot = kit.hot.clone().lerp(kit.mid, 0.5);
    const light = luminance(hot.r, hot.g, hot.b);
    if (light > HOT_LUMINANCE.most) hot.multiplyScalar(HOT_LUMINANCE.most / light);
    // Here light is still the value from before any scaling, so at most one of the two corrections
    // runs. A light of 0.8 is scaled by 0.75; one of 0.25 moves about 0.27 of the way to white.
    if (light < HOT_LUMINANCE.least) hot.lerp(WHITE, (HOT_LUMINANCE.least - light) / (1 - light));
    adjusted = { ...kit, hot };
    contrastKits.set(kit, adjusted);
  }
  return adjusted;
}

/** Seconds until it lands; -1 for a shot that does not, or whose life is unknown. */
export function landingTime({
  basicMeteor,
  useHeightArc,
  life,
  meteGrav,
  meteVH,
  meteH,
  vy,
}: Projectile): number {
  if (!basicMeteor || !(life > 0)) return -1;
  const gravity = meteGrav || LOB.gravity;
  // With an arc this solves for height zero: meteVH 0, meteH 320 and gravity 640 give 1 second.
  // Without one it is the time until vy reaches 200, from -440 also 1 second.
  const time = useHeightArc
    ? (meteVH + Math.sqrt(meteVH ** 2 + 2 * gravity * Math.max(0, meteH))) / gravity
    : Math.max(0, (LOB.landsAtSpeed - vy) / gravity);
  // Capped below the remaining life: with a life of 1.2, a fall of 1 second is cut to 0.75.
  return Math.min(time, Math.max(0, life - LOB.lifeToSpare));
}

/** Without a height arc, gravity pulls along the ground's y. */
export function landingY({ y, vy, meteGrav, useHeightArc }: Projectile, time: number): number {
  return y + vy * time + (useHeightArc ? 0 : 0.5 * (meteGrav || LOB.gravity) * time * time);
}

/**
 * A super or wave is looked up by species alone; if that is missing, it gets a generated look and
 * not the row of its shape.
 */
function listedLook(shot: Projectile, species: string): ProjectileLook | undefined {
  if (isSuperLike(shot)) return own(SUPER_LOOKS, species);
  if (species === 'mudgolem' && shot.shape === 'lob' && !shot.useHeightArc) return MUD_LOB_LOOK;
  return own(SPECIES_SHAPE_LOOKS, `${species}:${shot.shape}`) ?? own(SHAPE_LOOKS, shot.shape);
}

function generatedLook(shot: Projectile): ProjectileLook {
  const body = motionClass(shot);
  const { trail, impact, head } = own(ELEMENT_LOOK_PARTS, shot.type) ?? ELEMENT_LOOK_PARTS.fire;
  // The trail can stand for the element because no two elements share one; if two did, the second
  // would get the first one's impact and head.
  const key = `${body}|${trail}`;
  const look =
    generatedLooks.get(key) ??
    makeLook(body, trail, body === 'ground' || body === 'wave' ? 'none' : impact, head);
  generatedLooks.set(key, look);
  return look;
}

function motionClass({ vx, vy, wave, basicMeteor, useHeightArc }: Projectile): LookClass {
  const speed = Math.hypot(vx, vy);
  // Slowness is tested first, so even a wave below 6 counts as ground.
  if (speed < SPEEDS.standsBelow) return 'ground';
  if (wave) return 'wave';
  if (basicMeteor || useHeightArc) return 'lob';
  return speed > SPEEDS.beamAbove ? 'beam' : 'streak';
}
