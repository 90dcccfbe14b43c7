// Venom, tides and holes in the world.
import {
  bell,
  beyond,
  type ClassicRecipe,
  dice,
  drawLine,
  drawTaper,
  easeIn,
  easeOut,
  fillCircle,
  fillOval,
  fillShape,
  onEllipse,
  outline,
  polar,
  progress,
  SOFT,
  shifted,
  TAU,
  times,
} from './kit';

export const voidwyrm: ClassicRecipe = {
  label: 'Space rift tear',
  duration: 1.2,
  reach: 190,
  make({ above, below, random, reach }) {
    const { about, between, turn } = dice({ random });
    const tilt = between(-0.5, -0.2);
    // The unevenness is chosen once and shared by both edges, so the rift keeps its ragged shape
    // while it opens and closes, and bulges or narrows alike on both sides.
    const uneven = times(11, () => about(4));
    const motes = times(18, () => ({
      angle: turn(),
      distance: reach * between(0.6, 1.05),
      starts: between(0, 0.3),
    }));
    return (time) => {
      const open = bell(time);
      const edge = (side: number) =>
        uneven.map((jitter, index) => {
          const along = index / 10 - 0.5;
          // The half-width is a parabola: 44 in the middle, 33 half-way to an end and 0 at the
          // ends, where just the jitter is left. All of it is scaled by open, so the rift shuts to
          // a line.
          const half = (44 * (1 - 4 * along * along) + jitter) * open;
          return beyond(polar(tilt, 180 * along), tilt + Math.PI / 2, side * half);
        });
      // The second edge is reversed so that the points run up one side and back down the other.
      // Without it the outline would cross itself.
      const lens = [...edge(1), ...edge(-1).reverse()];
      above.lineStyle(10, 0x9b4dff, 0.35 * open);
      outline(above, lens);
      above.lineStyle();
      fillCircle(above, 0x7a2dff, 0.22 * open, 60 * open);
      fillShape(below, 0x06020c, SOFT * open, lens);
      fillOval(above, 0x5a1aa8, 0.5 * open, 10 * open, 6 * open);
      above.lineStyle(2, 0xe0c0ff, 0.9 * open);
      outline(above, lens);
      for (const { angle, distance, starts } of motes) {
        const drawnIn = progress(time, starts, starts + 0.6);
        if (drawnIn <= 0 || drawnIn >= 1) continue;
        const far = distance * (1 - easeIn(drawnIn));
        // A mote brightens as it falls in, and its streak is 15% of its distance: 15 long at 100
        // out, 3 long at 20. Motes not yet started or already arrived were passed over above.
        above.lineStyle(2, 0xc49bff, 0.7 * drawnIn);
        drawLine(above, polar(angle, far), polar(angle, 1.15 * far));
      }
    };
  },
};

export const mistviper: ClassicRecipe = {
  label: 'Serpent venom cone',
  duration: 1.15,
  reach: 200,
  aimed: true,
  make({ above, below, random, reach }) {
    const { about, between } = dice({ random });
    const drips = times(8, () => ({
      x: 40 + reach * between(0, 0.8),
      slant: about(1),
      starts: between(0.3, 0.7),
    }));
    return (time, seconds) => {
      const grown = reach * easeOut(progress(time, 0, 0.5));
      const left = 1 - progress(time, 0.72, 1);
      // The arguments are shares of the present length, so the cone keeps its shape while it
      // grows. At grown 200 the outer one has corners at x 200, 124 to either side, and its middle
      // point at 210.
      const cone = (length: number, middle: number, half: number) => [
        { x: 0, y: 0 },
        { x: length * grown, y: -half * grown },
        { x: middle * grown, y: 0 },
        { x: length * grown, y: half * grown },
      ];
      fillShape(below, 0x3f7a28, 0.28 * left, cone(1, 1.05, 0.62));
      fillShape(below, 0x7cc23a, 0.18 * left, cone(0.8, 0.85, 0.4));
      const serpent = times(21, (index) => {
        const share = index / 20;
        // The sway grows with share, so the tail stays at the origin while the head swings by up
        // to 16. Subtracting the seconds makes the waves run from tail to head.
        return { x: share * grown, y: 16 * share * Math.sin(9 * share - 14 * seconds) };
      });
      drawTaper(above, serpent, 2, 9, 0x9cff4a, 0.55 * left);
      drawTaper(above, serpent, 0.8, 3, 0xf0ffd0, 0.9 * left);
      // The head sits on the last of the 21 points, so this index has to follow any change of
      // their number.
      fillOval(below, 0x2c5a14, left, 10, 7, shifted(serpent[20], 6));
      for (const { x, slant, starts } of drips) {
        const age = progress(time, starts, starts + 0.35);
        // A drip waits for its own start and also for the venom to reach its x, so none falls
        // ahead of the cone.
        if (age <= 0 || x > grown) continue;
        fillOval(above, 0xc8ff6a, 0.8 * (1 - age), 2.5, 4, { x, y: 0.4 * slant * x + 18 * age });
      }
    };
  },
};

export const phantomfang: ClassicRecipe = {
  label: 'Abyssal fang tide',
  duration: 1.1,
  reach: 240,
  aimed: true,
  make({ above, below, reach }) {
    return (time, seconds) => {
      const head = 10 + reach * easeOut(progress(time, 0, 0.8));
      const left = 1 - progress(time, 0.72, 1);
      const front = times(17, (index) => {
        const across = index / 16 - 0.5;
        // The front bulges: its middle runs 22 ahead of its ends, which lie at y -80 and 80. At a
        // quarter of the width the lead is 16.5.
        return { x: head + 22 * (1 - (2 * across) ** 2), y: 160 * across };
      });
      const back = front.map((at, index) => shifted(at, -60, 4 * Math.sin(index + 8 * seconds)));
      // The back is reversed to close the outline in order. Reversing changes the array in place,
      // which does no harm here because map made a new one and the front is still needed in its
      // own order for the fangs.
      fillShape(below, 0x12081f, SOFT * left, [...front, ...back.reverse()]);
      drawTaper(above, front, 6, 6, 0x8f5cff, 0.5 * left);
      // The stations are places in the 17 points of the front, three apart and centred on the
      // middle point 8. The fang's own number sets its flicker phase and tips it up or down by
      // turns.
      for (const [fang, station] of [2, 5, 8, 11, 14].entries()) {
        const foot = front[station];
        const flickering = 0.7 + 0.3 * Math.sin(10 * seconds + fang);
        const tip = shifted(foot, 18, fang % 2 ? 3 : -3);
        fillShape(above, 0xf2e8ff, 0.85 * left * flickering, [
          shifted(foot, -4, -7),
          tip,
          shifted(foot, -4, 7),
        ]);
      }
    };
  },
};

export const voidgale: ClassicRecipe = {
  label: 'Black hole accretion ring',
  duration: 1.25,
  reach: 160,
  make({ above, below, random, reach }) {
    const { between, turn } = dice({ random });
    const motes = times(24, () => ({
      angle: turn(),
      distance: reach * between(0.5, 1.1),
      starts: between(0, 0.4),
    }));
    return (time, seconds) => {
      const size = bell(time);
      for (const ring of [0, 1, 2]) {
        const radius = (84 + 20 * ring) * size;
        const start = 3 * seconds * (1 + 0.3 * ring);
        // The last of the 41 points comes round to the first, closing the ellipse. The line tapers
        // along the way, so the turn shows as a thick end circling. Outer rings are wider,
        // thinner, fainter and faster.
        const line = times(41, (index) => onEllipse(start + (index / 40) * TAU, radius, 0.32 * radius));
        const colour = ring === 0 ? 0xffb8ff : 0x7a4dff;
        drawTaper(above, line, 6 - 1.5 * ring, 2, colour, (0.7 - 0.15 * ring) * size);
      }
      fillCircle(above, 0x7a4dff, 0.3 * size, 62 * size);
      fillCircle(below, 0x000000, 0.8 * size, 34 * size);
      above.lineStyle(3, 0xffe0ff, 0.9 * size).circle(0, 0, 35 * size);
      above.lineStyle();
      for (const { angle, distance, starts } of motes) {
        const drawnIn = progress(time, starts, starts + 0.55);
        if (drawnIn <= 0 || drawnIn >= 1) continue;
        const far = distance * (1 - easeIn(drawnIn));
        // While it falls in, a mote also winds 4 radians around the centre, on an ellipse half as
        // high as it is wide, so it spirals. It brightens as it nears the middle.
        fillCircle(above, 0xd8b8ff, drawnIn, 2, onEllipse(angle + 4 * drawnIn, far, 0.5 * far));
      }
    };
  },
};
