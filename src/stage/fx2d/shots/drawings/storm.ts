// Lightning.
import { disc, jagged, line, polygon } from '../outlines';
import type { DrawingTable } from './drawing';

export const STORM = {
  bolt: {
    draw(brush) {
      brush.fill(polygon(0, -1.6, -0.5, 0, 0.1, 0, -0.4, 1.6, 0.7, -0.3, 0.1, -0.3), brush.colour('#ffe040'));
      brush.outline(brush.colour('#ffa000'), 1.5);
    },
  },
  thunder: {
    draw(brush) {
      brush.alpha(0.9).fill(disc(1.3), brush.colour('#f0c000')).alpha(0.8);
      for (const angle of brush.around(4, 7)) brush.ray(angle, 1.9, brush.colour('#ffe040'), 2.5);
    },
  },
  surge: {
    draw(brush) {
      brush.alpha(0.95).fill(disc(1), brush.colour('#a3e635')).alpha(0.8);
      // Two rays on opposite sides make one line of 4.4 radii through the middle.
      for (const angle of brush.around(2, 12)) brush.ray(angle, 2.2, brush.colour('#fde047'), 2);
    },
  },
  icebolt: {
    spin: 6,
    draw(brush) {
      brush.layer('icebolt').alpha(0.7);
      for (const angle of brush.around(3, 9)) brush.ray(angle, 1.8, '#fde047', 1.5);
    },
  },
  bounce: {
    draw: (brush) =>
      brush
        .layer('bounce')
        .alpha(0.7)
        .line(jagged(6, 1.35, 1.1, 9 * brush.time), '#fde047', 1.5),
  },
  chainbolt: {
    draw(brush) {
      // Flat pairs of x and y for `line`, going back to 5.2 radii behind the shot.
      const joints = [1, 2, 3, 4].flatMap((joint) => {
        // Stays between 0.1 and 0.9, so odd joints keep to one side and even ones to the other,
        // and the zigzag never goes flat. Adding `joint` shifts them in time: at 0 the first two
        // stand at 0.84 and -0.86.
        const swing = 0.5 + 0.4 * Math.sin(40 * brush.time + joint);
        return [-1.3 * joint, joint % 2 ? swing : -swing];
      });
      brush.rounded().alpha(0.4).fill(disc(1.7), '#c4b5fd').alpha(1);
      // The white disc comes last and covers the line where it crosses the middle.
      brush.line(line(1.2, 0, ...joints), '#fef9c3', 2.5).fill(disc(0.7), '#ffffff');
    },
  },
} satisfies DrawingTable;
