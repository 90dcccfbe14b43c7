// The facilities: their buildings, and the light, sparks and scaffolding that tell how they are doing.
import { TAU } from '../../../../game/core/numbers';
import { isHiddenType } from '../../../../game/meta/sanctuary/catalogue';
import { artRect, baseBox, footLine } from '../../../../game/meta/sanctuary/footprints';
import { shifted } from '../../../../game/meta/sanctuary/shapes';
import type { Facility } from '../../../../game/meta/save/parts/sanctuary';
import { INK, type Pen, withStops } from '../../../../stage/fx2d/canvas';
import { strokeArc, strokeWith, traceLine } from '../../../../stage/fx2d/strokes';
import { type FacilityFacts, factsOf } from '../facts';
import { drawBuilding } from './buildings';
import { drawRising } from './particles';
import { isVisible, type Scene } from './scene';
import { withSquash } from './squash';

/**
 * In map units. A building just outside the view is still drawn, since its glow and sparks may
 * reach into it.
 */
const MARGIN = 120;
/**
 * Sides are shares of the width, counted from the middle; floors are shares of the height, counted
 * up from the foot. The other two are line widths.
 */
const SCAFFOLD = { sides: [-0.56, -0.2, 0.2, 0.56], floors: [0.06, 0.4, 0.74], pole: 5, plank: 8 };
const WOOD = { pole: '#b9844a', plank: '#e0ad67' };

interface FacilityView {
  /** The 3D view shows the building itself. */
  isDrawnIn3d: boolean;
  /**
   * The id of the chosen facility.
   */
  selected: number | null;
  /** The one that follows the finger. */
  moved: number | null;
}

/** From the back to the front. */
export function facilitiesInView(scene: Scene, moved: number | null): Facility[] {
  // The moved facility is left out because the ghost shows it instead. Sorting by y lets buildings
  // further down the map cover those behind them. The labels use this same list, so they belong to
  // the facilities that are drawn.
  return scene.sancMap.facilities
    .filter(({ id, type }) => id !== moved && !isHiddenType(type))
    .filter((facility) => isVisible(scene, shifted(artRect(facility.type, facility.level), facility), MARGIN))
    .toSorted((first, second) => first.y - second.y);
}

export function drawFacilities(scene: Scene, view: FacilityView): void {
  for (const facility of facilitiesInView(scene, view.moved)) drawFacility(scene, facility, view);
}

/**
 * Glows and the ring go under the building, the scaffold and the signs over it. Over the 3D view
 * only the signs remain.
 */
function drawFacility(scene: Scene, facility: Facility, { isDrawnIn3d, selected }: FacilityView): void {
  const { pen, now, time } = scene;
  const facts = factsOf(facility, now);
  if (!isDrawnIn3d) drawGlows(scene, facility, facts);
  // The 3D view outlines the chosen building itself.
  if (selected === facility.id && !isDrawnIn3d) {
    const { width } = baseBox(facility.level);
    // Pulses between 0.56 and 1.
    const opacity = 0.78 + 0.22 * Math.sin(4.5 * time);
    pen.save();
    pen.translate(facility.x, facility.y + 0.12 * width);
    // Flattens the circle so that it seems to lie on the ground: for a base 100 wide the ring
    // reaches 78 sideways and about 56 up and down.
    pen.scale(1, 0.72);
    strokeArc(pen, `rgba(255,206,77,${opacity})`, 5, 0, 0, 0.78 * width);
    pen.restore();
  }
  if (!isDrawnIn3d) {
    // Only the building is squashed; the scaffold is drawn afterwards and keeps its shape.
    withSquash(pen, facility, time, () =>
      drawBuilding(pen, facility, facility, { time, isDimmed: facts.isIdle }),
    );
    if (facts.isBusy) drawScaffold(pen, facility);
  }
  drawSigns(scene, facility, facts, isDrawnIn3d);
}

function drawGlows({ pen, time }: Scene, facility: Facility, { isActive, glow }: FacilityFacts): void {
  const { width } = baseBox(facility.level);
  // Opacity swings between 0.04 and 0.22, so the glow never goes out entirely while the facility
  // is active.
  if (isActive) drawGlow(pen, facility, glow, 0.13 + 0.09 * Math.sin(2.4 * time), 0.1 * width, 1.05 * width);
  // The golden glow depends on the level alone and comes on top of the active one.
  if (facility.level >= 6)
    drawGlow(pen, facility, '255,215,0', 0.12 + 0.08 * Math.sin(2.8 * time), 0, 0.9 * width);
}

function drawGlow(
  pen: Pen,
  { x, y }: Facility,
  colour: string,
  opacity: number,
  inner: number,
  outer: number,
): void {
  // The colour is a bare "r,g,b" triple so that an opacity can be appended. The gradient reaches
  // zero exactly at the rim of the disc, which leaves no visible edge.
  pen.fillStyle = withStops(pen.createRadialGradient(x, y, inner, x, y, outer), [
    [0, `rgba(${colour},${opacity})`],
    [1, `rgba(${colour},0)`],
  ]);
  pen.beginPath();
  pen.arc(x, y, outer, 0, TAU);
  pen.fill();
}

/** Poles and planks around the building. */
function drawScaffold(pen: Pen, facility: Facility): void {
  const { width, height } = baseBox(facility.level);
  const foot = facility.y + footLine(facility.level);
  const { sides, floors, pole, plank } = SCAFFOLD;
  // Poles first, so that the planks run across them.
  for (const side of sides) {
    traceLine(pen, facility.x + side * width, foot + 4, facility.x + side * width, foot - 0.92 * height);
    strokeWood(pen, WOOD.pole, pole);
  }
  for (const floor of floors) {
    const y = foot - floor * height;
    traceLine(pen, facility.x - 0.62 * width, y, facility.x + 0.62 * width, y);
    strokeWood(pen, WOOD.plank, plank);
  }
}

function strokeWood(pen: Pen, colour: string, width: number): void {
  // Strokes the path that `traceLine` left, twice: the wider ink line shows 2 on each side of the
  // wood. Butt ends stop both strokes at the same point, so the ends carry no ink.
  pen.lineCap = 'butt';
  strokeWith(pen, INK, width + 4);
  strokeWith(pen, colour, width);
}

function drawSigns(
  { pen, time }: Scene,
  { x, y, type, level }: Facility,
  { isIdle, isActive, isUpgrading, glow }: FacilityFacts,
  isDrawnIn3d: boolean,
): void {
  const { height } = baseBox(level);
  if (isIdle)
    drawRising(pen, time, {
      count: 3,
      speed: 0.55,
      stagger: 0.38,
      colour: '160,180,220',
      opacity: 0.6,
      fadeIn: 0.25,
      fadeOut: 0.25,
      // Three puffs start side by side at -10, 0 and 10 and climb 28 in the course of their age.
      at: (index, age) => ({ x: x + 10 * (index - 1), y: y - height / 2 - 28 * age }),
      radius: (index, age) => (2 + 0.8 * index) * (0.6 + 0.4 * age),
    });
  // Defaults for both kinds of sparks. They are spread first, so a later key wins, as the shorter
  // stagger of the upgrade does.
  const sparks = { stagger: 0.28, fadeIn: 0.2, fadeOut: 0.3, radius: (_: number, age: number) => 2.2 - age };
  if (type === 'hq' && isActive)
    drawRising(pen, time, {
      ...sparks,
      count: 4,
      speed: 0.7,
      colour: glow,
      opacity: 0.75,
      // The remainder scatters the sparks without chance, so each keeps its column from frame to
      // frame: -14, 23, 10 and -3 from the middle.
      at: (index, age) => ({
        x: x + ((37 * index + 11) % 50) - 25,
        y: y - 0.5 * height - 0.9 * age * height,
      }),
    });
  if (isUpgrading && !isDrawnIn3d)
    drawRising(pen, time, {
      ...sparks,
      count: 5,
      speed: 0.8,
      stagger: 0.21,
      colour: '253,224,71',
      opacity: 0.8,
      // Scattered in the same way, here at -23, 6, -25, 4 and -27.
      at: (index, age) => ({ x: x + ((29 * index + 7) % 60) - 30, y: y - 0.2 * height - 0.7 * age * height }),
    });
}
