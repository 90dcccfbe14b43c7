// Flames, embers and glowing rock.
import { arc, disc } from '../outlines';
import type { DrawingTable } from './drawing';

/** A flickering layer is painted anew for each of so many sizes. */
const BLAZE_STEPS = 40;

export const FIRE = {
  stomp: { draw: (brush) => brush.layer('stomp') },
  embers: { draw: (brush) => brush.alpha(0.9).layer('embers') },
  dive: {
    spin: 8,
    draw(brush) {
      brush.alpha(0.95).fill(disc(1.2), brush.colour('#ff8c00')).alpha(0.7);
      for (const angle of brush.around(3, 6)) brush.ray(angle, 1.8, brush.colour('#ff6a00'), 2);
    },
  },
  veil: {
    spin: 4,
    draw(brush) {
      const colour = brush.colour('#f97316');
      brush.alpha(0.55).line(disc(1.5), colour, 3).alpha(0.8).fill(disc(0.8), colour);
    },
  },
  blaze: {
    spin: 5,
    // The swell runs from 0.4 to 1 and is rounded to fortieths, so one radius needs at most 25
    // sizes: 0.7123 becomes 28 / 40 = 0.7.
    draw: (brush) =>
      brush.alpha(0.85).layer('blaze', Math.round(brush.swing(0.7, 0.3, 10) * BLAZE_STEPS) / BLAZE_STEPS),
  },
  solarorbit: {
    spin: 9,
    // Multiplied by the radius, the arc's width grows with the shot, where a plain number would
    // stay the same in pixels.
    draw: (brush) =>
      brush
        .alpha(0.92)
        .layer('solarorbit')
        .rounded()
        .alpha(0.85)
        .line(arc(0.9, -1.15, 1.15), '#fffdf0', 0.22 * brush.radius),
  },
  magma: {
    spin: 3.5,
    draw: (brush) =>
      brush
        .layer('magma')
        .line(disc(1.1), '#7f1d1d', 2)
        .alpha(0.5)
        .fill(disc(0.3, -0.3, -0.3), '#ff8c00'),
  },
  puff: {
    draw(brush) {
      // Turns add up on the pen, so each lobe turns only by the difference to the one before: at
      // time 2 the angles 3, 5.1 and 7.2 need turns of 3, 2.1 and 2.1.
      let before = 0;
      for (const angle of brush.around(3, 1.5, 2.1)) {
        brush.turn(angle - before).layer('puffLobe');
        before = angle;
      }
    },
  },
  twin: { draw: (brush) => brush.layer('twin') },
  burst: {
    spin: 3,
    draw: (brush) =>
      brush
        .layer('burst')
        .alpha(0.6)
        .fill(disc(0.25, 0.3, 0.3), '#2a0a00'),
  },
} satisfies DrawingTable;
