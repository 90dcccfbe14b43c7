// Thorns, vines, seeds and what rises from the forest floor.
import { curve, disc, halfOval, line, oval, polygon } from '../outlines';
import type { DrawingTable, ShotDrawing } from './drawing';

/**
 * Multiplies the sideways coordinates, so that one half of a drawing serves for both.
 */
const SIDES = [-1, 1] as const;

const thorns: ShotDrawing = {
  spin: 5.5,
  sparkle: 'thornvolley',
  draw(brush) {
    const colour = brush.colour('#4ade80');
    // Without a rate the thorns turn by `spin` alone.
    for (const angle of brush.around(6)) {
      brush.alpha(0.9).ray(angle, 2.2, colour, 2.5);
      brush.alpha(0.85).bead(angle, 1.8, 0.35, colour);
    }
    // Full strength again, and over the roots of the rays.
    brush.alpha(1).fill(disc(0.55), '#166534');
  },
};

export const PLANTS = {
  briar: thorns,
  thornvolley: thorns,
  spinedive: {
    spin: 3.5,
    draw(brush) {
      const colour = brush.colour('#8bc34a');
      // Each bead covers its ray's tip, since 1.7 + 0.38 reaches past 2.
      for (const angle of brush.around(8)) brush.ray(angle, 2, colour, 2.5).bead(angle, 1.7, 0.38, colour);
    },
  },
  vine: {
    draw(brush) {
      brush.alpha(0.78).fill(disc(0.85), brush.colour('#4a8a1a'));
      // Strokes the disc's edge before the rays replace the path; the last alpha is theirs.
      brush.alpha(0.9).outline(brush.colour('#2d5a0a'), 3).alpha(0.85);
      for (const angle of brush.around(3, 2.5)) brush.ray(angle, 1.4, brush.colour('#6ab82a'), 2);
    },
  },
  root: {
    spin: 0.5,
    draw: (brush) => brush.fill(polygon(0, -1.3, 0.4, 0.5, -0.4, 0.5), '#7a4a22').outline('#3e2a16', 2),
  },
  seed: {
    spin: 5,
    draw(brush) {
      brush.fill(disc(1), '#78350f').outline('#4d7c0f', 2);
      // Sits off the middle, from 1.8 to 0.4 above it, so it overlaps the seed's edge and circles
      // with the spin.
      brush.alpha(0.8).fill(oval(0.4, 0.7, 0, -1.1), '#86efac');
    },
  },
  seedmarker: {
    draw(brush) {
      // Runs from 0 to 1 and back about every two seconds. The ring grows from 1.15 to 1.5 while
      // its alpha rises from 0.35 to 0.6.
      const pulse = brush.swing(0.5, 0.5, 3.2);
      brush.alpha(0.35 + 0.25 * pulse).line(disc(1.15 + 0.35 * pulse), '#4d7c0f', 1.5);
      brush.alpha(1).fill(oval(0.62, 0.5), '#5b3a1a').outline('#2d5a0a', 1.5).alpha(0.75);
      for (const side of SIDES)
        brush.line(curve(0, 0.35, 0.5 * side, 0.7, 0.75 * side, 1.05), '#6ab82a', 1.5);
    },
  },
  thornline1: {
    draw: (brush) => brush.alpha(0.92).fill(oval(1.9, 0.32), '#a7f3a0').outline('#2d5a0a', 1),
  },
  thornline2: {
    draw(brush) {
      brush.alpha(0.85).fill(polygon(-1.3, 0, 0, -0.7, 1.3, 0, 0, 0.7), '#3f6212');
      brush.alpha(0.9).outline('#86efac', 1.5);
      for (const side of SIDES) brush.line(line(0, 0, 0.6 * side, 0.9 * side), '#4d7c0f', 2);
    },
  },
  fork: {
    draw(brush) {
      for (const side of SIDES)
        brush.fill(polygon(0, 0.5, 0.55 * side, -1.3, 0.15 * side, -0.9), brush.colour('#4ade80'));
      // Hides the point where both prongs start.
      brush.fill(disc(0.35, 0, 0.4), '#166534');
    },
  },
  antler: {
    draw(brush) {
      const beam = (side: number) => curve(-0.3, 0.35 * side, 0.7, 0.55 * side, 1.05, 1.1 * side);
      brush
        .rounded()
        .alpha(0.28)
        .fill(halfOval(0.9, 1.4, -0.2), brush.colour('#6ee07a'))
        .alpha(1);
      for (const side of SIDES) {
        brush.line(beam(side), '#3b2a18', 4.5);
        brush.line(line(0.35, 0.6 * side, 0.8, 0.35 * side), '#3b2a18', 4.5);
      }
      // Painted over both dark beams: 2 of their 4.5 pixels turn light and 1.25 stay dark on
      // either side. The side branches get no light line.
      for (const side of SIDES) brush.line(beam(side), '#f3e6c8', 2);
    },
  },
  spore: {
    draw(brush) {
      // Between 0.75 and 1.5 radii, so the cloud never shrinks inside the core of 0.7.
      brush.alpha(0.55).fill(disc(1.5 * brush.swing(0.75, 0.25, 7)), brush.colour('#b4e664'));
      brush.alpha(0.7).fill(disc(0.7), brush.colour('#365314'));
    },
  },
} satisfies DrawingTable;
