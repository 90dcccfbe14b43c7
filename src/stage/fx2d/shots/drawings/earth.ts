// Rocks and dust.
import { disc, jagged, ROCK } from '../outlines';
import type { DrawingTable, ShotDrawing } from './drawing';

/**
 * One drawing for both meteors, as `drawCore` also gives them one picture.
 */
const meteor = { spin: 4, draw: (brush) => brush.layer('meteor') } satisfies ShotDrawing;

export const EARTH = {
  drop: {
    spin: 6,
    // The outline has to follow the large disc directly, since it strokes the last path; after the
    // small disc it would run around that one.
    draw: (brush) =>
      brush
        .fill(disc(1), '#7a5c3c')
        .outline('#3e2a1a', 3)
        .fill(disc(0.3, -0.28, -0.28), '#5a4030'),
  },
  lob: {
    draw(brush) {
      brush.fill(disc(1), '#7a5c2a').outline('#4a3a18', 2);
      brush.alpha(0.7).fill(disc(0.42, -0.25, -0.25), '#5a4418');
    },
  },
  heavy: { spin: 2.2, draw: (brush) => brush.layer('heavy').line(ROCK, '#2a1c10', 2.5) },
  meteor,
  basicMeteor: meteor,
  pellet: {
    spin: 9,
    draw: (brush) => brush.fill(jagged(5, 1.1, 0.8), '#8a6a44').outline('#2e1f10', 1.5),
  },
  ashblast: {
    draw: (brush) => brush.alpha(0.28).fill(disc(1), '#9ca3af').alpha(0.42).outline('#d1d5db', 2),
  },
  dust: {
    draw(brush) {
      const colour = brush.colour('#888');
      // The second alpha applies to the rim alone, for the disc is already painted.
      brush.alpha(0.35).fill(disc(1), colour).alpha(0.5).outline(colour, 2);
    },
  },
} satisfies DrawingTable;
