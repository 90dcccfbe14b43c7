// The sparkles that puff from a tapped creature, one for each element. They are drawn additively, so they are all light.
import { mapValues } from '../../src/game/core/records';
import { TYPES } from '../../src/game/rules/creatures';
import { sparkle } from './hats/materials';

/**
 * Sets the pixel size only. The viewBox below has its own 96 units written out, so another value
 * here scales the picture without changing its layout.
 */
const SIDE = 96;

/** Around the origin, within 30 units. */
const SHAPES = {
  fire: 'M2 -30C6 -14 19 -8 18 8A18 18 0 0 1 -18 8C-18 -2 -13 -6 -11 -14Q-7 -9 -5 -8Q-6 -20 2 -30Z',
  water: 'M0 -28C6 -14 17 -4 17 8A17 17 0 0 1 -17 8C-17 -4 -6 -14 0 -28Z',
  nature: 'M-20 22C-28 -8 -4 -24 24 -24C24 4 8 26 -20 22Z',
  storm: 'M9 -30L-17 4H-3L-9 30L17 -6H3Z',
  earth: 'M0 -26L19 -10L14 16L0 26L-17 12L-19 -10Z',
  shadow: 'M6 -24A24.5 24.5 0 1 0 24 8A19 19 0 0 1 6 -24Z',
};

/**
 * Every key of SHAPES must also be a key of TYPES, which supplies the colour.
 */
export const SPARKLES = mapValues(SHAPES, (shape, type) => sparkleSvg(shape, TYPES[type].color));

function sparkleSvg(shape: string, colour: string): string {
  // The viewBox puts the origin in the centre, 48 units from each edge. Shapes that keep within 30
  // leave 18 units for the blurred glow; a larger shape would have its glow cut off at the border.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${SIDE}" height="${SIDE}" viewBox="-48 -48 96 96">
    <filter id="glow" x="-60%" y="-60%" width="220%" height="220%"><feGaussianBlur stdDeviation="5.5"/></filter>
    <radialGradient id="core"><stop stop-color="#fff"/><stop offset="1" stop-color="#fff" stop-opacity=".1"/></radialGradient>
    <path d="${shape}" fill="${colour}" stroke="${colour}" stroke-width="5" filter="url(#glow)"/>
    <path d="${shape}" fill="${colour}"/>
    <path d="${shape}" fill="url(#core)" stroke="#fff" stroke-opacity=".7" stroke-width="1.6" stroke-linejoin="round"/>
    ${sparkle(24, -24, 13)}${sparkle(-25, 22, 8)}
  </svg>`;
}
