// Rifts, voids and ghosts.
import { disc, oval } from '../outlines';
import type { DrawingTable, ShotDrawing } from './drawing';

const lance: ShotDrawing = {
  spin: 2.5,
  sparkle: 'voidlance',
  draw(brush) {
    // The ring swings between 0.6 and 1.5 radii, and the core is painted over it.
    brush.alpha(0.7).line(disc(1.5 * brush.swing(0.7, 0.3, 8)), '#c4b5fd', 3);
    brush.alpha(0.85).layer('voidcore').alpha(0.5);
    // The rays have a rate of their own besides the spin, and the alpha of 0.5 set above.
    for (const angle of brush.around(6, 4)) brush.ray(angle, 1.4, '#a78bfa', 1.5);
  },
};

export const SHADOW = {
  voidburst: lance,
  voidlance: lance,
  rift: {
    spin: 3.2,
    draw(brush) {
      brush.alpha(0.9).layer('rift').alpha(0.65);
      for (const angle of brush.around(6)) brush.ray(angle, 1.3, '#a855f7', 1.5);
    },
  },
  stalk: {
    spin: 4.5,
    draw(brush) {
      // The alpha swings between 0.1 and 1 and isn't set again, so disc and ring fade together.
      brush.alpha(brush.swing(0.55, 0.45, 12)).fill(disc(1), '#1a0a2e');
      brush.line(oval(1.55, 0.65), 'rgba(160,100,255,0.9)', 2.5);
    },
  },
  phantom: { spin: 6, draw: (brush) => brush.alpha(brush.swing(0.5, 0.4, 10)).layer('phantom') },
} satisfies DrawingTable;
