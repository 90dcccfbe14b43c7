// A murky pool spreads on the target, and a serpent rises out of it in two coils.
import { times } from '../../../../game/core/numbers';
import {
  bell,
  type EmitterDef,
  easeOut,
  fade,
  fillCap,
  flatten,
  IMPACT,
  markGround,
  onEllipse,
  openingBeats,
  type Point,
  type PoseFrame,
  pose,
  poseBox,
  progress,
  type StrokeSet,
  type SuperContext,
  type SuperRecipe,
  splashCrown,
  TAU,
  together,
} from '../parts';

/** The serpent's measures below are those of its first drawing. */
const SERPENT_SCALE = 1.3;
/**
 * Centres and radii are in drawing units, before the scale. The humps span -96 to -28 and -10 to
 * 46, so a gap of 18 units stays between them.
 */
const HUMPS = [
  { centre: -62, radius: 34 },
  { centre: 18, radius: 28 },
] as const;
/**
 * Thirteen points make twelve steps over half a turn, 15 degrees each.
 */
const HUMP_POINTS = 13;
const RIPPLE_POINTS = 16;
const SKIN = { dark: 0x22401a, middle: 0x3f6a2a, light: 0xc8f08a, head: 0x2f5a22, eye: 0xffe04a };

const MUD: EmitterDef = {
  frames: 'smoke_c',
  blend: 'normal',
  layer: 'normal',
  life: [0.45, 0.7],
  speed: [80, 180],
  lift: 170,
  gravity: 600,
  spin: [-6, 6],
  size: [12, 20],
  colours: [0x4a3a26, 0x3a2e1e],
  alpha: [0, 1, 0.8, 1, 1, 0],
};

export const swampserpent: SuperRecipe = {
  label: 'Swamp pool + serpent coil',
  kit: 'mud',
  duration: 1.7,
  reach: 150,
  anchor: 'zone',
  hollow: 0.3,
  make(context) {
    const { reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { size: [12, 18], radius: 0.7 * reach },
      {
        burst: 'water_crown',
        burstRadius: 0.5 * reach,
        burstTint: 0xb8c890,
        ring: false,
        ringRadius: 0.9 * reach,
        shockAlpha: 0.4,
      },
    );
    const pool = swampPool(context);
    const serpent = risingSerpent(context);
    // Mud splashes up at both feet of both humps, four crowns in all. The feet at -96, -28, -10
    // and 46 units are enlarged here to -124.8, -36.4, -13 and 59.8 px to meet the scaled body.
    const crowns = HUMPS.flatMap(({ centre, radius }) =>
      [centre - radius, centre + radius].map((x) =>
        splashCrown(context, {
          x: SERPENT_SCALE * x,
          y: 20,
          start: IMPACT + 0.05,
          scale: [0.16, 0.2],
          rise: [0.2, 0.25],
          sink: 0.4,
          alpha: 0.85,
          tint: 0x6a5a34,
          layer: 'normal',
        }),
      ),
    );
    at(IMPACT, () => {
      markGround(context, 'fire_scorch', 1.6 * reach, {
        life: 2.6,
        fade: 1.2,
        alpha: 0.55,
        tint: 0x5a5030,
      });
    });
    at(IMPACT + 0.2, () => {
      for (const { centre } of HUMPS) emit(MUD, centre, 12, 0, 4);
    });
    return together(opening, pool, serpent, ...crowns);
  },
};

function swampPool({ reach, sprite, stream }: SuperContext): PoseFrame {
  const pool = sprite('water_swirl', 'normal');
  // Bubbles and pops share this area, so they appear over the same part of the pool: with a reach
  // of 150, up to 82.5 px to the sides and 52.5 px up and down.
  const everywhere = {
    offsetX: [-0.55 * reach, 0.55 * reach],
    offsetY: [-0.35 * reach, 0.35 * reach],
    colours: [0xeef6c8, 0x9ac85a],
  } as const;
  const bubbles: EmitterDef = {
    ...everywhere,
    frames: 'glow',
    rate: 16,
    life: [0.3, 0.5],
    speed: [0, 10],
    lift: 26,
    size: [9, 15],
    alpha: [0, 0, 0.4, 0.9, 1, 0],
    scale: [0, 0.4, 1, 1.2],
  };
  const pops: EmitterDef = {
    ...everywhere,
    frames: 'shock_ring',
    rate: 8,
    life: [0.22, 0.3],
    size: [18, 26],
    alpha: [0, 0.8, 1, 0],
    scale: [0, 0.3, 1, 1],
  };
  return (time, dt) => {
    // One value opens the pool within 0.25 s of the impact and closes it from IMPACT + 1 on; size,
    // alpha and bubbling all follow it.
    const spread = easeOut(progress(time, IMPACT, IMPACT + 0.25)) * fade(time, IMPACT + 1, IMPACT + 1.45);
    const size = 1.6 * reach * (0.5 + 0.5 * spread);
    pose(pool, 0, 4, size, fillCap(spread, size), -0.8 * time, 0x6a7a3a);
    // The pool is posed anew in every frame with a single size, so the flattening has to come
    // after that.
    flatten(pool, 0.62);
    // The threshold holds the bubbles back until the pool has opened far enough, and stops them
    // again while it fades.
    if (spread <= 0.4) return;
    stream(bubbles, 0, 0, -Math.PI / 2, dt);
    // Bursting rings start later than the bubbles, when some of these have had time to rise.
    if (time > IMPACT + 0.5) stream(pops, 0, 0, -Math.PI / 2, dt);
  };
}

function risingSerpent(context: SuperContext): PoseFrame {
  const body = context.strokes('normal');
  const shine = context.strokes();
  const head = context.shape('disc', 'normal');
  const eye = context.shape('disc');
  head.tint = SKIN.head;
  eye.tint = SKIN.eye;
  // The ripple around the neck keeps its shape, so its points are worked out once; only its alpha
  // follows the serpent. Its centre at 66 and 14 lands at 85.8 and 18.2 px.
  const ripple = scaled(
    times(RIPPLE_POINTS, (index) => onEllipse((index / RIPPLE_POINTS) * TAU, 12, 4)),
    66,
    14,
  );

  return (time) => {
    // A single bell carries both the rise and the sinking, with its top halfway, so there is no
    // separate way out to keep in step.
    const risen = bell(progress(time, IMPACT + 0.05, IMPACT + 1.1));
    const shows = risen > 0.02;
    body.begin();
    shine.begin();
    // Screen y points down, so a smaller number is higher: the head climbs from 12 units, the
    // level of the water, to -22.
    const headHeight = 12 - 34 * risen;
    // The strokes are opened and closed outside this test, so a frame without the serpent still
    // ends with an empty set instead of the last drawing.
    if (shows) {
      for (const hump of HUMPS) drawHump(hump, risen, body, shine);
      const neck = scaled([
        { x: 64, y: 12 },
        { x: 68, y: headHeight + 6 },
      ]);
      drawStroke(body, neck, 15, SKIN.dark, 1);
      drawStroke(shine, ripple, 2, SKIN.light, 0.5 * risen, true);
    }
    body.end();
    shine.end();
    const headY = SERPENT_SCALE * headHeight;
    poseBox(head, SERPENT_SCALE * 76, headY, SERPENT_SCALE * 42, SERPENT_SCALE * 26, shows ? 1 : 0);
    const eyeY = headY - SERPENT_SCALE * 4;
    pose(eye, SERPENT_SCALE * 84, eyeY, SERPENT_SCALE * 6.8, shows ? 0.95 : 0);
  };
}

function drawHump(
  { centre, radius }: (typeof HUMPS)[number],
  risen: number,
  body: StrokeSet,
  shine: StrokeSet,
): void {
  const height = 1.4 * radius * risen;
  // Angles from half a turn to a full turn trace the upper half of the ellipse, since y points
  // down: from the left foot over the top to the right foot. Fully risen, the larger hump is 47.6
  // units high, about 62 px.
  const points = times(HUMP_POINTS, (index) =>
    onEllipse(Math.PI * (1 + index / (HUMP_POINTS - 1)), radius, height),
  );
  // The 12 is the water line, the same height from which the neck starts; coils and neck must
  // share it to look like one body.
  const coil = scaled(points, centre, 12);
  // The dark stroke goes first and is 8 units wider than the middle one, so a rim of 4 units shows
  // on either side of the skin.
  drawStroke(body, coil, 20, SKIN.dark, 1);
  drawStroke(body, coil, 12, SKIN.middle, 1);
  drawStroke(shine, coil, 3, SKIN.light, 0.55 * risen);
}

/** The points moved and then enlarged, as strokes take them. */
function scaled(points: readonly Point[], x = 0, y = 0): number[] {
  // The shift is added before the scale, so it counts in drawing units too. The result is a flat
  // list of x and y in turn.
  return points.flatMap((point) => [SERPENT_SCALE * (point.x + x), SERPENT_SCALE * (point.y + y)]);
}

function drawStroke(
  strokes: StrokeSet,
  points: readonly number[],
  width: number,
  tint: number,
  alpha: number,
  closed = false,
): void {
  const thickness = SERPENT_SCALE * width;
  // The list holds two numbers for a point, so half its length is the count. The same thickness at
  // both ends draws a line that doesn't taper.
  strokes.stroke(points, points.length / 2, thickness, thickness, tint, alpha, closed);
}
