// Draws the scene of the demo strip: the crate, the shot with its trail, and what the hit throws up.
import { clamp, TAU } from '../../../game/core/numbers';
import { fillDisc, fillOval, type Pen } from '../canvas';
import { drawMuzzles, drawParts } from '../feedback';
import { drawShot } from '../shots';
import { type DemoScene, FLIGHT } from './scene';

/**
 * Paints one frame of the demo scene for whatever time the scene has already been advanced to.
 * drawDemo clears the canvas, paints the crate, then lays the muzzle flashes, the flying shot with
 * its trail, the hit particles and the ring over it. The scene's alpha applies to all of these but
 * not to the crate, so a loop fades out to a bare crate.
 */
const RING = { seconds: 0.55, radius: 4, width: 2 };
const HIT_SECONDS = 0.35;
/**
 * At 350 pixels a second a shot is drawn 1.25 times as long; from 672 on, the cap holds it at
 * 1.48.
 */
const STRETCH = { fromSpeed: 120, perSpeed: 1 / 1400, most: 0.48 };
const NEVER_STRETCHED = ['slash', 'feather', 'blade'];

export function drawDemo(pen: Pen, scene: DemoScene): void {
  pen.clearRect(0, 0, scene.width, scene.height);
  drawCrate(pen, scene);
  const { alpha, feedback } = scene;
  if (alpha === 0) return;
  pen.save();
  pen.globalAlpha = alpha;
  drawMuzzles(pen, feedback.muzzles, (x, y) => ({ x, y }));
  if (scene.isFlying) drawFlight(pen, scene);
  // drawFlight returns with the alpha of its last trail dot, so it has to be set again here.
  pen.globalAlpha = alpha;
  drawParts(pen, feedback.parts, (x, y) => ({ x, y }));
  drawRing(pen, scene);
  pen.restore();
}

function drawFlight(pen: Pen, scene: DemoScene): void {
  const { look, alpha, time } = scene;
  const radius = clamp(0.13 * scene.height, 7, 14);
  const trail = scene.trail();
  // Oldest first, so that newer dots cover older ones. With five points the newest has weight 1
  // and the oldest 0.2, which makes its alpha factor 0.11.
  for (const [index, { x, y }] of [...trail.entries()].reverse()) {
    const weight = 1 - index / trail.length;
    pen.globalAlpha = alpha * (0.07 + 0.2 * weight);
    fillDisc(pen, look.colour, x, y, radius * (0.35 + 0.42 * weight));
  }
  const { x, y } = scene.shotAt(time);
  const speed = scene.shotSpeed();
  const pace = Math.hypot(speed.x, speed.y);
  pen.save();
  pen.globalAlpha = alpha;
  // The origin moves to the shot, so turning and stretching happen around its own centre. Turning
  // comes before scaling, which puts the stretch along the flight.
  pen.translate(x, y);
  if (pace > STRETCH.fromSpeed && !NEVER_STRETCHED.includes(look.shape)) {
    pen.rotate(Math.atan2(speed.y, speed.x));
    pen.scale(1 + Math.min(pace * STRETCH.perSpeed, STRETCH.most), 1);
  }
  drawShot(pen, { x: 0, y: 0, radius, ...look, time });
  pen.restore();
}

function drawRing(pen: Pen, { time, impact, reach, look, alpha }: DemoScene): void {
  // Negative until the hit; the ring lives from 1.3 to 1.85 seconds.
  const share = (time - FLIGHT.end) / RING.seconds;
  if (share < 0 || share >= 1) return;
  pen.globalAlpha = alpha * (1 - share) * 0.85;
  pen.strokeStyle = look.colour;
  pen.lineWidth = RING.width;
  pen.beginPath();
  pen.arc(impact.x, impact.y, RING.radius + share * 0.9 * reach, 0, TAU);
  pen.stroke();
}

function drawCrate(pen: Pen, { time, impact, height, look }: DemoScene): void {
  const side = 0.56 * height;
  const half = side / 2;
  // Falls from 1 at the hit to 0 after 0.35 seconds; it drives both the shaking and the white
  // flash.
  const hit = time < FLIGHT.end ? 0 : Math.max(0, 1 - (time - FLIGHT.end) / HIT_SECONDS);
  pen.save();
  // The crate's centre lies right of the impact, so the shot ends inside its left half.
  pen.translate(impact.x + 0.15 * side + Math.sin(90 * time) * hit * 2.2, 0.56 * height);
  fillOval(pen, 'rgb(0 0 0 / 0.35)', 0, half + 2, 0.62 * side, 0.12 * side);
  pen.beginPath();
  pen.roundRect(-half, -half, side, side, 4);
  pen.fillStyle = '#8a5a30';
  pen.fill();
  pen.strokeStyle = look.colour;
  pen.lineWidth = 2;
  pen.stroke();
  drawPlanks(pen, side);
  if (hit > 0) {
    pen.globalAlpha = 0.6 * hit;
    pen.fillStyle = '#fff';
    pen.fillRect(-half, -half, side, side);
  }
  pen.restore();
}

function drawPlanks(pen: Pen, side: number): void {
  const edge = side / 2 - 3;
  pen.beginPath();
  for (const y of [-0.17 * side, 0.17 * side]) {
    pen.moveTo(-edge, y);
    pen.lineTo(edge, y);
  }
  pen.moveTo(-edge, edge);
  pen.lineTo(edge, -edge);
  pen.strokeStyle = 'rgb(50 28 12 / 0.75)';
  pen.lineWidth = 1.5;
  pen.stroke();
}
