// The shot of each element, for every shape that has no drawing of its own.
import type { ElementId } from '../../../../game/rules/creatures';
import { disc, line, NUGGET, oval } from '../outlines';
import type { ShotDrawing } from './drawing';

/**
 * Also the shot of ice, and the only drawing here that asks for the shooter's colour.
 */
export const PLAIN_SHOT: ShotDrawing = {
  draw: (brush) => brush.fill(disc(1), brush.colour('#fff')),
};

/**
 * Keyed by `ElementId`, so a new element doesn't compile without a drawing.
 */
export const ELEMENT_SHOTS: Readonly<Record<ElementId, ShotDrawing>> = {
  fire: {
    draw(brush) {
      // Painted under the ball; the beads reach 0.75 + 0.7 = 1.45 radii from the middle.
      for (const angle of brush.around(3, 9)) brush.bead(angle, 0.75, 0.7, 'rgba(255,140,40,.5)');
      brush.layer('fireball');
    },
  },
  water: {
    draw(brush) {
      brush.fill(disc(1.05), '#f5fbff').outline('rgba(176,222,255,.9)', 2);
      for (const bubble of [disc(0.2, -0.3, -0.2), disc(0.14, 0.28, 0.16)])
        brush.fill(bubble, 'rgba(150,200,240,.65)');
    },
  },
  shadow: {
    draw(brush) {
      // The ring turns by its own angle, as this drawing has no spin. Its short side of 0.7
      // vanishes under the disc of 0.95 painted next, and only the long ends stand out.
      brush.line(oval(1.55, 0.7, 0, 0, 4.5 * brush.time), 'rgba(168,120,255,.9)', 3);
      brush.fill(disc(0.95), '#0a0712').outline('rgba(180,140,255,.6)', 1.5);
    },
  },
  storm: {
    draw(brush) {
      brush.layer('stormball');
      for (const angle of brush.around(3, 22)) brush.ray(angle, 1.7, '#fff7a0', 1.5);
    },
  },
  nature: {
    draw: (brush) => brush.layer('leafball').line(line(-0.6, 0, 0.6, 0), 'rgba(20,90,30,.7)', 1.5),
  },
  earth: { spin: 3, draw: (brush) => brush.layer('nugget').line(NUGGET, '#5a3a1a', 1.5) },
  ice: PLAIN_SHOT,
};
