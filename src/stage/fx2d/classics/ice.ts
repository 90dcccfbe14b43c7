// Ice, crystal and snow.
import {
  bell,
  beyond,
  type ClassicRecipe,
  clamp01,
  dice,
  drawLine,
  drawTaper,
  easeOut,
  fillCircle,
  fillShape,
  jaggedPath,
  ORIGIN,
  outline,
  polar,
  pose,
  progress,
  SOFT,
  settle,
  shifted,
  TAU,
  times,
  type VectorLayer,
} from './kit';

/**
 * Draws four bursts of ice and snow from plain shapes. In each recipe `make` rolls the random
 * layout once, and the function it returns redraws the picture from that layout for a given
 * `time`. In three of them tinted bodies go to `below`, while light edges, rings and flashes go to
 * `above`. A line style carries over to whatever is drawn next on the same layer, so the order of
 * the calls matters.
 */
export const frostbear: ClassicRecipe = {
  label: 'Ice crystal spikes',
  duration: 0.95,
  reach: 135,
  make({ above, below, random, reach, sprite }) {
    const { between } = dice({ random });
    const spikes = times(9, (index) => ({
      angle: (index / 9) * TAU + between(0, 0.25),
      length: reach * between(0.6, 0.95),
      half: between(9, 14),
      starts: between(0, 0.08),
      sparkle: sprite((['star_06', 'star_07', 'star_02'] as const)[index % 3], 0xdff6ff),
    }));
    return (time) => {
      const left = 1 - progress(time, 0.72, 1);
      const shock = progress(time, 0, 0.6);
      above.lineStyle(10 * (1 - shock) + 1, 0x9fe3ff, 0.5 * (1 - shock)).circle(0, 0, reach * easeOut(shock));
      for (const { angle, length, half, starts, sparkle } of spikes) {
        const grown = length * settle(progress(time, starts, starts + 0.22));
        // Hidden before the length test, so a spike that is skipped shows no sparkle.
        sparkle.alpha = 0;
        if (grown < 1) continue;
        // With 100 grown the foot lies at 18, the widest part at 48 and the tip at 118, so the
        // broad shoulder stays near the foot.
        const [foot, middle, tip] = [18, 18 + 0.3 * grown, 18 + grown].map((far) => polar(angle, far));
        const [near, far] = [half, -half].map((side) => beyond(middle, angle + Math.PI / 2, side));
        fillShape(below, 0x9ed8f5, 0.85 * left, [foot, near, tip, far]);
        // Only three of the four corners are used, which lightens one half of the spike like a
        // facet.
        fillShape(above, 0xe6f9ff, 0.35 * left, [foot, near, tip]);
        above.lineStyle(1.5, 0xffffff, 0.9 * left);
        outline(above, [foot, near, tip, far]);
        // Without this reset the next spike's light half would be filled with a white edge.
        above.lineStyle();
        pose(sparkle, tip.x, tip.y, 26, bell(progress(time, starts + 0.15, starts + 0.6)));
      }
      drawSnowflake(above, 1.2 * time, bell(progress(time, 0, 0.85)));
    };
  },
};

/**
 * `size` scales length and opacity together, so the flake grows and fades as one. At size 1 the
 * arms are 30 long, and two twigs of 9 branch off at 16.5 along each arm.
 */
function drawSnowflake(above: VectorLayer, turn: number, size: number): void {
  above.lineStyle(2.5, 0xffffff, 0.9 * size);
  for (const angle of times(6, (arm) => turn + (arm / 6) * TAU)) {
    const fork = polar(angle, 0.55 * 30 * size);
    drawLine(above, ORIGIN, polar(angle, 30 * size));
    for (const side of [-0.6, 0.6]) drawLine(above, fork, beyond(fork, angle + side, 0.3 * 30 * size));
  }
}

export const cryswolf: ClassicRecipe = {
  label: 'Howl rings + crystal shards',
  duration: 1,
  reach: 160,
  make({ above, below, random, reach }) {
    const { between } = dice({ random });
    const shards = times(10, (index) => ({
      angle: (index / 10) * TAU + between(0, 0.3),
      ring: index % 3,
      spin: between(0, 6),
    }));
    return (time) => {
      // The rings start 0.12 apart and take 0.6 each, so the last is done at 0.84. The shards read
      // these same shares, which keeps them on their ring.
      const widened = [0, 0.12, 0.24].map((starts) => progress(time, starts, starts + 0.6));
      for (const share of widened) {
        if (share <= 0 || share >= 1) continue;
        const radius = reach * easeOut(share);
        above.lineStyle(9 * (1 - share) + 1, 0x8fd8ff, 0.4 * (1 - share)).circle(0, 0, radius);
        // Two bright arcs lie on the sides of the ring and leave gaps of roughly 1.4 to 1.5
        // radians ahead and behind.
        for (const [from, to] of [
          [-2.4, -0.7],
          [0.7, 2.4],
        ])
          above.lineStyle(2, 0xe8f8ff, 0.85 * (1 - share)).arc(0, 0, radius, from, to);
      }
      for (const { angle, ring, spin } of shards) {
        const size = 9 * bell(widened[ring]);
        if (size < 0.5) continue;
        const middle = polar(angle, reach * easeOut(widened[ring]));
        const turn = spin + 5 * time;
        // Even corners reach 1.6 times as far as odd ones, so size 9 gives a long diamond with
        // half axes of 14.4 and 9.
        const corners = times(4, (corner) =>
          beyond(middle, turn + (corner * Math.PI) / 2, size * (corner % 2 ? 1 : 1.6)),
        );
        fillShape(below, 0x7fc8f0, 0.9, corners);
        above.lineStyle(1.2, 0xffffff, 0.9);
        outline(above, corners);
      }
    };
  },
};

/** The cells are 33 apart and grow to a radius of 20. */
const HEX = { columnWidth: 33, rowHeight: 22 * Math.sqrt(3), radius: 20 };

export const glacieraptor: ClassicRecipe = {
  label: 'Hex ice tessellation',
  duration: 1.1,
  reach: 160,
  make({ above, below, random, reach }) {
    const grid = times(11, (column) => times(11, (row) => [column - 5, row - 5])).flat();
    // Half a row of shift per column makes the hexagons interlock. Columns 5 away lie at 165, just
    // past a reach of 160, so the grid covers the circle. A much larger reach would need a larger
    // grid.
    const cells = grid
      .map(([column, row]) => ({ x: HEX.columnWidth * column, y: HEX.rowHeight * (row + column / 2) }))
      .filter(({ x, y }) => Math.hypot(x, y) <= reach)
      .map((at) => ({ at, distance: Math.hypot(at.x, at.y), colour: random() < 0.5 ? 0xa8def5 : 0xc8ecfb }));
    return (time) => {
      const left = 1 - progress(time, 0.75, 1);
      if (time < 0.15) fillCircle(above, 0xffffff, SOFT * (1 - time / 0.15), 0.9 * reach);
      const front = reach * easeOut(progress(time, 0.03, 0.45));
      for (const { at, distance, colour } of cells) {
        if (distance > front) continue;
        // A cell grows while the front moves 40 past it: at distance 100, with the front at 120,
        // its size is 10. The front stops at `reach`, so cells in the outer 40 stay smaller.
        const size = HEX.radius * clamp01((front - distance) / 40);
        const corners = times(6, (corner) => beyond(at, (corner / 6) * TAU, size));
        fillShape(below, colour, 0.26 * left, corners);
        above.lineStyle(1.3, 0xffffff, 0.75 * left);
        outline(above, corners);
        above.lineStyle();
      }
    };
  },
};

export const shockglacer: ClassicRecipe = {
  label: 'Electrified blizzard cone',
  duration: 1.05,
  reach: 200,
  aimed: true,
  make({ above, random, reach }) {
    const { about, between } = dice({ random });
    const flakes = times(26, () => ({
      angle: about(0.55),
      starts: between(0, 40),
      speed: between(0.6, 1.2),
      phase: between(0, 6),
      size: between(5, 10),
      isElectric: random() < 0.35,
    }));
    return (time, seconds) => {
      const left = 1 - progress(time, 0.75, 1);
      for (const { angle, starts, speed, phase, size, isElectric } of flakes) {
        const sway = 0.08 * Math.sin(5 * seconds + phase);
        const flake = polar(angle + sway, starts + reach * easeOut(time) * speed);
        for (const arm of [0, 1, 2]) {
          const turn = phase + 4 * seconds + (arm * Math.PI) / 3;
          above.lineStyle(1.6, 0xeaf8ff, 0.9 * left);
          drawLine(above, beyond(flake, turn, -size), beyond(flake, turn, size));
        }
        // Which flakes are electric is fixed in `make`, but this roll is made anew for every
        // frame, so their sparks flicker and jump.
        if (!isElectric || random() >= 0.6) continue;
        const zap = jaggedPath(random, flake, shifted(flake, about(20), about(20)), 3, 10);
        drawTaper(above, zap, 2, 1, 0x7fe8ff, 0.9 * left);
      }
    };
  },
};
