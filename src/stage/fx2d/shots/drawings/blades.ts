// Claws, wings and other edges.
import { arc, disc, jagged, oval, polygon } from '../outlines';
import type { DrawingTable, ShotDrawing } from './drawing';

/**
 * Taken to both sides of zero, it gives each arc of `gust` its half circle.
 */
const HALF_TURN = Math.PI / 2;

/** Arcs that bulge ahead, on a soft glow. */
interface Swipe {
  radius: number;
  /**
   * Half the angle of a full arc, in radians.
   */
  reach: number;
  /**
   * The glow's width is in units of the shot's radius, while those of claws and shine are in
   * pixels.
   */
  glow: readonly [alpha: number, width: number];
  /**
   * How far each claw's arc is moved ahead of the glow's.
   */
  claws: readonly number[];
  clawWidth: number;
  shine: readonly [alpha: number, width: number];
}

function swipe(sparkle: string, { radius, reach, glow, claws, clawWidth, shine }: Swipe): ShotDrawing {
  return {
    sparkle,
    draw(brush) {
      const colour = brush.colour('#ff8a3d');
      // The arc's centre lies 0.55 of its radius behind the shot, so the front of a bow with
      // radius 1.35 stands at 0.61, and `ahead` moves it from there.
      const bow = (share: number, ahead = 0) =>
        arc(radius, -reach * share, reach * share, ahead - 0.55 * radius, 0);
      brush
        .rounded()
        .alpha(glow[0])
        .line(bow(1), colour, glow[1] * brush.radius);
      brush.alpha(0.95);
      for (const ahead of claws) brush.line(bow(0.9, ahead), colour, clawWidth);
      // With 0.6 of the reach against the claws' 0.9, the shine leaves their ends in the shot's
      // colour.
      brush.alpha(shine[0]).line(bow(0.6), '#fff6d8', shine[1]);
    },
  };
}

const gust: ShotDrawing = {
  spin: 7,
  sparkle: 'windblade',
  draw(brush) {
    brush.alpha(0.75);
    for (const angle of brush.around(4)) {
      // Only the centres are spread around the middle; the four half circles all bulge the same
      // way.
      const [x, y] = [0.8 * Math.cos(angle), 0.8 * Math.sin(angle)];
      brush.line(arc(0.6, -HALF_TURN, HALF_TURN, x, y), brush.colour('#9e8a70'), 2.5);
    }
  },
};

export const BLADES = {
  slash: {
    draw(brush) {
      brush.rounded();
      // Each arc spans 1 radian and the next starts 0.6 later, so they overlap by 0.4 and make one
      // curve of 2.2 radians.
      for (const lag of [-0.6, 0, 0.6]) {
        const middle = 0.5 * brush.time + lag;
        brush.line(arc(0.85, middle - 0.5, middle + 0.5), brush.colour('#fff'), 3);
      }
    },
  },
  swipe: swipe('slash', {
    radius: 1.35,
    reach: 0.95,
    glow: [0.22, 0.8],
    claws: [-0.14, 0.14],
    clawWidth: 3,
    shine: [0.7, 1.5],
  }),
  swipe3: swipe('clawslash', {
    radius: 1.25,
    reach: 1.25,
    glow: [0.35, 1.1],
    claws: [-0.28, 0, 0.28],
    clawWidth: 5,
    shine: [0.95, 2.5],
  }),
  clawslash: {
    spin: 0.5,
    draw(brush) {
      const colour = brush.colour('#86efac');
      for (const angle of brush.around(3, 2)) {
        brush.alpha(0.85).ray(angle, 2.1, colour, 3.5);
        // Ends exactly where the ray does: 1.7 + 0.4 = 2.1.
        brush.alpha(0.7).bead(angle, 1.7, 0.4, colour);
      }
    },
  },
  frostclaw: {
    spin: 5,
    draw(brush) {
      for (const angle of brush.around(3)) brush.ray(angle, 2, '#a8e4ff', 3.5);
      brush.fill(disc(0.5), '#e0f4ff');
    },
  },
  feather: {
    spin: 2,
    draw: (brush) => brush.alpha(0.88).fill(oval(0.45, 1.4), brush.colour('#fff')),
  },
  blade: { draw: (brush) => brush.fill(oval(0.32, 2.2), brush.colour('#fff')) },
  wingblade: {
    spin: 4,
    draw(brush) {
      const colour = brush.colour('#4ade80');
      for (const angle of brush.around(2, 3)) {
        // The shorter tip stands 0.6 radians further round, so each wing is a slanted triangle
        // with tips at 2 and 1.3.
        const back = angle + 0.6;
        const tips = [2 * Math.cos(angle), 2 * Math.sin(angle), 1.3 * Math.cos(back), 1.3 * Math.sin(back)];
        brush.alpha(0.75).fill(polygon(0, 0, ...tips), colour);
        brush.alpha(0.9).outline(colour, 1.5);
      }
    },
  },
  gust,
  windblade: gust,
  boomerang: {
    spin: 16,
    sparkle: 'embers',
    draw(brush) {
      brush.alpha(0.35).fill(disc(1.5), '#ff7a1a').alpha(1).rounded();
      brush.line(arc(1.05, 0.2, 1.25 * Math.PI), '#b3300a', 0.75 * brush.radius);
      // Starts later and ends sooner than the dark arc and is less than half as wide, so a dark
      // rim stays around it.
      brush.line(arc(1.05, 0.3, 1.15 * Math.PI), '#ffd27a', 0.35 * brush.radius);
    },
  },
  spit: {
    spin: 8,
    draw(brush) {
      brush.alpha(0.92).fill(oval(0.3, 1.9), brush.colour('#50c878'));
      brush.outline(brush.colour('#2d9a50'), 1);
    },
  },
  pierce: {
    draw(brush) {
      brush.fill(polygon(0, -2, 0.35, 0, 0, 2, -0.35, 0), brush.colour('#7c4dff'));
      brush.outline(brush.colour('#caa8ff'), 1);
    },
  },
  howl: {
    spin: 6,
    draw: (brush) =>
      brush
        .alpha(0.88)
        .fill(jagged(5, 1, 1), '#a8d8f0')
        .outline('#60c0ff', 1.5),
  },
} satisfies DrawingTable;
