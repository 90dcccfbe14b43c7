// Dirt roads from every facility to the HQ, worn and cobbled. What lies along a road is drawn from the road's own
// chance, in a fixed order, so it looks the same on every visit.
import { TAU } from '../../../../../game/core/numbers';
import { BUY_IDS, bridgeEnd, islandOf } from '../../../../../game/meta/sanctuary/islands';
import { facilitiesOn } from '../../../../../game/meta/sanctuary/placement';
import { type Road, roadCourse, sanctuaryRoads } from '../../../../../game/meta/sanctuary/roads';
import { boundsOf } from '../../../../../game/meta/sanctuary/shapes';
import type { SanctuaryMap } from '../../../../../game/meta/save/parts/sanctuary';
import { fillDisc, type Pen } from '../../../../../stage/fx2d/canvas';
import { strokeWith } from '../../../../../stage/fx2d/strokes';
import { isVisible, type Scene } from '../scene';
import { LAND_PALETTES } from './palettes';
import { beside, drawCobbles, drawKerb, drawPlaza } from './road-stones';
import { landEnd } from './shores';

/**
 * Paints the roads in two rounds, first the dirt of all visible roads and then their stones and
 * plants, and hands control back after each road in each round. A caller has to run the generator
 * to its end, or the later roads stay bare. Positions are found by stepping sideways from the
 * points of a road's middle line, and the width and the uneven edges are stored with each point.
 * Both rounds draw from the same stream of the road, so the dirt has to come first for the
 * trimmings to get their usual numbers.
 */
const HALF_TURN = 3.14;
/**
 * From the widest to the narrowest, each laid over the one before so that only its rim stays in
 * sight. A road 20 wide gets ribbons of 28, 22.4, 20 and 11.6.
 */
const RIBBONS = [
  { colour: 'rgba(50,38,10,0.13)', factor: 1.4 },
  { colour: '#4a3519', factor: 1.12 },
  { colour: '#977540', factor: 1 },
  { colour: 'rgba(196,158,96,0.55)', factor: 0.58 },
];
/**
 * The aside is added without regard to the side, so the pale line lies the same way from both dark
 * ruts, like a lip lit from one direction.
 */
const RUTS = [
  { colour: 'rgba(58,38,14,0.34)', width: 1.7, aside: 0, sway: 0.5 },
  { colour: 'rgba(224,188,124,0.22)', width: 0.8, aside: 1.7, sway: 0 },
];
const PLAZAS = { facility: 21, hq: 27 };
/**
 * The bounds cover only the middle line. Plazas, ribbons and plants reach beyond it and would
 * vanish too early at the rim of the view without this allowance.
 */
const MARGIN = 60;

/** Pauses after every road. */
export function* paintRoads(scene: Scene): Generator<void, void> {
  const roads = [...landings(scene.sancMap), ...sanctuaryRoads(scene.sancMap)].filter(({ points }) =>
    isVisible(scene, boundsOf(points), MARGIN),
  );
  // Stones lie over the neighbouring roads too.
  for (const paint of [drawDirt, drawTrimmings]) {
    for (const road of roads) {
      // Set anew for every road, since the pen may have been used for something else during the
      // pause.
      scene.pen.lineCap = 'round';
      scene.pen.lineJoin = 'round';
      paint(scene.pen, road);
      yield;
    }
  }
}

/** From the coast, where the bridge ends, to where the roads of its island begin. */
function landings(map: SanctuaryMap): Road[] {
  const settled = BUY_IDS.filter((id) => facilitiesOn(map, id).length > 0);
  // Ids count down from -1 over the settled islands alone: two of them get -1 and -2.
  return settled.map((id, index) => {
    const inland = bridgeEnd(id, 'earth');
    return roadCourse({ id: -1 - index, ...inland }, landEnd(id, inland, bridgeEnd('earth', id)));
  });
}

function drawDirt(pen: Pen, road: Road): void {
  const { points, length, chance } = road;
  for (const { colour, factor } of RIBBONS) {
    pen.fillStyle = colour;
    traceRibbon(pen, road, factor);
    pen.fill();
  }
  for (let count = Math.round(length / 2.2); count > 0; count--) {
    // Rounding down keeps the index below the number of points, as a draw stays under 1.
    const point = points[Math.floor(chance() * points.length)];
    const { x, y } = beside(point, (chance() - 0.5) * 0.9 * point.width);
    pen.fillStyle = chance() < 0.45 ? 'rgba(60,38,14,0.20)' : 'rgba(214,176,112,0.20)';
    pen.beginPath();
    pen.ellipse(x, y, 1.2 + 2.4 * chance(), 0.8 + 1.4 * chance(), chance() * HALF_TURN, 0, TAU);
    pen.fill();
  }
  for (const side of [-1, 1]) {
    for (const { colour, width, aside, sway } of RUTS) {
      pen.beginPath();
      for (const point of points) {
        // With a width of 20 the dark ruts run 3.8 to either side of the middle. The sine bends
        // them by up to 0.5, and adding the side to its angle keeps the two from swaying in step.
        const { x, y } = beside(
          point,
          side * 0.19 * point.width + aside + sway * Math.sin(17 * point.t + side),
        );
        pen.lineTo(x, y);
      }
      strokeWith(pen, colour, width);
    }
  }
}

/**
 * Goes out along one side and comes back along the other, which makes one closed outline. Without
 * the reversal the outline would cross itself. The unevenness of the edges is not scaled by the
 * factor, so all ribbons of a road share the same bumps.
 */
function traceRibbon(pen: Pen, { points }: Road, factor: number): void {
  pen.beginPath();
  for (const point of points) {
    const { x, y } = beside(point, (point.width * factor) / 2 + point.edges[0]);
    pen.lineTo(x, y);
  }
  for (const point of points.toReversed()) {
    const { x, y } = beside(point, (-point.width * factor) / 2 + point.edges[1]);
    pen.lineTo(x, y);
  }
  pen.closePath();
}

/**
 * The order decides what covers what, and also which random numbers each painter gets. Swapping
 * two calls changes the look of both.
 */
function drawTrimmings(pen: Pen, road: Road): void {
  drawPlaza(pen, road.to, PLAZAS.facility, road.chance);
  drawPlaza(pen, road.from, PLAZAS.hq, road.chance);
  drawCobbles(pen, road);
  drawKerb(pen, road);
  drawGravel(pen, road);
  drawGrass(pen, road);
  drawFlowers(pen, road);
}

function drawGravel(pen: Pen, { points, length, chance }: Road): void {
  for (let count = Math.round(length / 3); count > 0; count--) {
    const point = points[Math.floor(chance() * points.length)];
    // Reaches 0.75 of the width to each side, so some gravel spills past the edge at 0.5.
    const { x, y } = beside(point, (chance() - 0.5) * 1.5 * point.width);
    const colour = chance() < 0.5 ? 'rgba(150,134,108,0.75)' : 'rgba(70,52,28,0.6)';
    fillDisc(pen, colour, x, y, 0.5 + 0.8 * chance());
  }
}

/** What grows beside a road is of its island. */
function drawGrass(pen: Pen, { points, chance, to }: Road): void {
  const { growth } = LAND_PALETTES[islandOf(to)];
  for (let index = 1; index < points.length - 1; index += 2) {
    for (const side of [-1, 1]) {
      if (chance() < 0.35) continue;
      const point = points[index];
      const { x, y } = beside(point, side * (point.width / 2 + 1 + 3.2 * chance()));
      const height = 3.2 + 3 * chance();
      // The second draw happens only when the first one misses, giving shares of a half, a quarter
      // and a quarter.
      const colour = growth[chance() < 0.5 ? 0 : chance() < 0.5 ? 1 : 2];
      pen.beginPath();
      // Each blade starts with its own moveTo, so one stroke paints all three. The roots stand
      // close and the tips spread, while the middle blade stays upright.
      for (const blade of [-1, 0, 1]) {
        pen.moveTo(x + 0.9 * blade, y);
        pen.quadraticCurveTo(x + 1.4 * blade, y - 0.55 * height, x + 2.3 * blade, y - height);
      }
      strokeWith(pen, colour, 1.1);
    }
  }
}

function drawFlowers(pen: Pen, { points, chance, to }: Road): void {
  const { spots } = LAND_PALETTES[islandOf(to)];
  const last = points.length - 1;
  // Aims at about six flowers, but never closer than five points. With last at 60 the stride is 10
  // and the flowers stand at 3, 13, 23, 33, 43 and 53; with last at 5 there are none.
  for (let index = 3; index < last - 2; index += Math.max(5, Math.round(last / 6))) {
    const side = chance() < 0.5 ? -1 : 1;
    const point = points[index];
    const { x, y } = beside(point, side * (point.width / 2 + 4 + 3 * chance()));
    fillDisc(pen, chance() < 0.5 ? spots[0] : spots[1], x, y, 1.6);
    fillDisc(pen, 'rgba(255,230,60,0.9)', x, y, 0.7);
  }
}
