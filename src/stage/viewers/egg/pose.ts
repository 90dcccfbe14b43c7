// How an egg stands at a moment: its sway, the kick of a tap, its loose fragments and its burst.
import { Color } from 'three';
import { clamp01 } from '../../../game/core/numbers';
import { EGG_SIZE, type EggViewEgg } from '../protocol/eggs';
import type { EggView } from './egg-view';
import { resolveEggPalette, UNCRACKED } from './palettes';

/** Window pixels from the top left. */
interface DrawingBox {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

interface Moment {
  now: number;
  dt: number;
  windowHeight: number;
  pixelRatio: number;
  /** For a still: the egg does not sway. */
  isAtRest: boolean;
}

const BURST_SECONDS = 0.45;
/** The art's middle lies this far below the shell's, in units of its size. */
const LIFT = 0.0786;
/**
 * Room beyond the shell in egg widths; flying fragments need more than sway and glow.
 */
const MARGIN = { whole: 0.5, bursting: 1.4 };
const SWAY = { ripening: { reach: 0.025, pace: 1.3 }, ready: { reach: 0.11, pace: 5.2 } };
const GLOWS_FROM = 0.12;
const SHELL_FADES_FROM = 0.55;
const YOLK = new Color('#ffb25a');

/** From 0 to 1 and beyond; null until it bursts. */
export function burstOf({ burstAt }: EggView, now: number): number | null {
  return burstAt === null ? null : (now - burstAt) / BURST_SECONDS;
}

/** Null when nothing of it is left to draw. */
export function drawingBox({ cx, cy, ew, clip }: EggViewEgg, burst: number | null): DrawingBox | null {
  if (burst !== null && burst >= 1) return null;
  const margin = burst === null ? MARGIN.whole : MARGIN.bursting;
  const [across, down] = [ew * (0.5 + margin), ew * (EGG_SIZE.height / 2 + margin)];
  const [left, top, right, bottom] = clip ?? [-Infinity, -Infinity, Infinity, Infinity];
  const box = {
    left: Math.max(left, cx - across),
    top: Math.max(top, cy - LIFT * ew - down),
    right: Math.min(right, cx + across),
    bottom: Math.min(bottom, cy - LIFT * ew + down),
  };
  // A clip that misses the egg leaves a negative width or height, which ends here too.
  return box.right - box.left > 1 && box.bottom - box.top > 1 ? box : null;
}

/**
 * All but the baby is worked out afresh from `now`, so nothing drifts when frames are dropped or
 * uneven.
 */
export function poseEgg(view: EggView, { now, dt, windowHeight, pixelRatio, isAtRest }: Moment): void {
  const { cx, cy, ew, rot, p, frac, fade } = view.info;
  // At rest the phase is dropped too, so that it makes no difference between stills; kick and
  // burst still follow `now`.
  const time = isAtRest ? 0 : now + view.phase;
  const burst = burstOf(view, now);
  const sway = p >= 1 ? SWAY.ready : SWAY.ripening;
  const age = now - view.kickAt;
  // Cut off where little is left of the swing: e^-4.5 is about 0.011.
  const rock = age < 0.9 ? (0.06 + 0.14 * frac) * Math.exp(-5 * age) * Math.sin(24 * age) : 0;
  const twist = age < 0.8 ? (0.15 + 0.4 * frac) * Math.exp(-6 * age) * Math.sin(11 * age) : 0;
  view.pivot.position.set(cx, windowHeight - cy + LIFT * ew, 0);
  view.pivot.scale.setScalar(ew);
  // Negated because the scene's y points up: a positive `rot` leans the egg clockwise in the
  // window.
  view.pivot.rotation.z = -(rot + sway.reach * Math.sin(time * sway.pace) + rock);
  view.body.rotation.x = 0.1 + 0.05 * Math.sin(0.9 * time);
  view.body.rotation.y = 0.5 * Math.sin(0.7 * time) + 0.2 * Math.sin(0.31 * time) + twist;
  // Rows from the window's top become device rows from the bottom: in a window 800 high at ratio
  // 2, 500 and 600 become 600 and 400. Without `fade` both are 0, which turns the fading off.
  const [from, to] = fade?.map((row) => (windowHeight - row) * pixelRatio) ?? [0, 0];
  view.fade.value.set(from, to);
  light(view, time, burst ?? 0);

  const isCracked = frac > UNCRACKED || burst !== null;
  view.whole.visible = !isCracked;
  view.pieces.visible = view.core.visible = isCracked;
  if (isCracked) poseCracked(view, time, burst);
  if (typeof view.baby !== 'object') return;
  view.baby.group.visible = isCracked && (burst ?? 0) < 0.7;
  if (isCracked) view.baby.update(dt, frac);
}

function light({ info: { p }, materials, glow, textures }: EggView, time: number, burst: number): void {
  const pulse = p >= 1 ? Math.sin(4 * time) : 0;
  glow.visible = p > GLOWS_FROM;
  // Rises to 0.9 at a burst of about 0.36 and is gone by 0.72.
  const flare = 0.9 * Math.sin(Math.min(1, 1.4 * burst) * Math.PI);
  materials.glow.opacity = (0.55 * p + 0.12 * pulse) * (1 - burst) + flare;
  const ownLight = textures?.isPainted ? 0.5 : 0.04 + 0.28 * p;
  const readyLight = p >= 1 ? 0.1 * (1 + pulse) : 0;
  // The last term flashes up to 0.9 at half the burst and is 0 at both ends.
  materials.shell.emissiveIntensity = ownLight + readyLight + 0.9 * (1 - Math.abs(2 * burst - 1));
  // Opaque up to 0.55 of the burst, half at 0.775, gone at 1.
  for (const material of [materials.shell, materials.inner, materials.rim])
    material.opacity = clamp01((1 - burst) / (1 - SHELL_FADES_FROM));
}

/** A loose fragment creeps outward and trembles; in the burst it flies, falls and spins. */
function poseCracked(
  { info, materials, core, pieces, kit }: EggView,
  time: number,
  burst: number | null,
): void {
  const { frac } = info;
  const flight = burst ?? 0;
  const brightness = 0.12 + 0.7 * frac ** 2 + (burst === null ? 0 : 0.6);
  materials.core.color.set(resolveEggPalette(info).c3).lerp(YOLK, 0.75).multiplyScalar(brightness);
  // Full until 0.05 of the burst and gone at 0.3.
  materials.core.opacity = clamp01(1 - (flight - 0.05) / 0.25);
  core.scale.setScalar(0.9 + 0.25 * flight);
  kit.fragments.forEach(({ centre, direction, axis, spin, release }, index) => {
    const loose = Math.max(0, frac - release);
    // The small constant opens a gap as soon as the fragment is loose: at `frac` 0.5 and a release
    // of 0.3 it creeps 0.16 * 0.04 + 0.003 = 0.0094.
    const creep = loose > 0 ? 0.16 * loose ** 2 + 0.003 : 0;
    const tremble = 0.0035 * Math.sin(38 * time + 2.1 * index) * Math.min(1, 4 * loose);
    // One of five speeds from 0.9 to 1.3, fixed by index, so that the pieces spread.
    const speed = 0.9 + 0.1 * ((37 * index) % 5);
    const piece = pieces.children[index];
    // Starts again from the resting place each frame, so offsets do not add up.
    piece.position.copy(centre).addScaledVector(direction, creep + tremble + flight * speed);
    piece.position.y -= 1.1 * flight ** 2;
    piece.setRotationFromAxisAngle(axis, flight * spin + 0.7 * loose);
  });
}
