// The ground: its tiles, the land's height and light, the dusk beyond the border and the border's glow.
import { groundArt } from '../../../../base/ui/art/ground-art';
import { setFields } from '../../../../game/core/records';
import type { Spot } from '../../../../game/meta/world/field';
import { newSurface, type Pen } from '../../../../stage/fx2d/canvas';
import { GROUND_TILE } from '../../../../stage/viewers/protocol/explore-art';
import type { Terrace } from '../../../../stage/viewers/protocol/explore-cliff';
import { traceOutline } from '../../../../stage/viewers/protocol/explore-outline';
import { paintRelief, RELIEF_MARGIN, terracesIn } from '../../../../stage/viewers/protocol/explore-relief';
import { type Exploration, project } from '../state';
import { isArriving, pictureAt } from './art';

/** Strokes of falling width make a soft glow, far cheaper than a blur. */
const BORDER = { width: 10, opacity: 0.08, halos: [36, 18, 0] };

interface Relief {
  terraces: readonly Terrace[];
  sheet: HTMLCanvasElement | null;
}

/**
 * Keyed weakly by the walk, so a relief can go when its walk does and no one has to clear it.
 */
const reliefs = new WeakMap<Exploration, Relief>();
/** What the region's loading screen hides: the plants of the relief go on from the ground's picture, which is on its way. */
const NOTHING_YET: Relief = { terraces: [], sheet: null };
const restingGrounds = new WeakMap<Exploration, { key: string; pen: Pen | null }>();

/** While the camera rests the ground is painted once, and then copied. */
export function drawGround(walk: Exploration, isCameraAtRest: boolean): void {
  // Where no second surface can be had this is undefined, and the ground is painted directly even
  // at rest.
  const copy = isCameraAtRest && restingGround(walk);
  // The copy is as large as the canvas in device pixels but is laid out in view units: at a ratio
  // of 2, 800 pixels go into a width of 400.
  if (copy) walk.pen.drawImage(copy, 0, 0, walk.view.width, walk.view.height);
  else paintGround(walk.pen, walk);
}

function restingGround(walk: Exploration): HTMLCanvasElement | undefined {
  const { cam, view, place } = walk;
  const { width, height } = walk.pen.canvas;
  const ground = groundArt(place.id);
  // Everything that changes the painting without a new walk. pictureAt must come before
  // isArriving, since asking starts the load. Both are needed: a picture that fails stays absent,
  // but it stops arriving, and the relief has to appear then.
  const key = [cam.x, cam.y, width, height, Boolean(pictureAt(ground)), isArriving(ground)].join();
  const kept = restingGrounds.get(walk) ?? { key: '', pen: newSurface(width, height) };
  restingGrounds.set(walk, { ...kept, key });
  if (kept.pen && kept.key !== key) {
    // Setting a canvas's size clears it and resets its transform. Without that the next line would
    // scale on top of the last scale, and a ratio of 2 would become 4 at the second repaint.
    setFields(kept.pen.canvas, { width, height });
    kept.pen.scale(view.pixelRatio, view.pixelRatio);
    paintGround(kept.pen, walk);
  }
  return kept.pen?.canvas;
}

function paintGround(pen: Pen, walk: Exploration): void {
  const { view, place, W, H } = walk;
  const corner = project(walk, { x: 0, y: 0 });
  const ground = groundArt(place.id);
  const tile = pictureAt(ground);
  // reliefOf keeps its first result for the whole walk, so it must not be asked while the tile is
  // on its way: a relief made without the tile would stay. After a failed load it is made without
  // one.
  const { sheet, terraces } = isArriving(ground) ? NOTHING_YET : reliefOf(walk, tile);
  if (tile) {
    // Each overlaps the next by a pixel, which hides the seams.
    for (const y of tileStarts(corner.y, view.height)) {
      for (const x of tileStarts(corner.x, view.width))
        pen.drawImage(tile, x, y, GROUND_TILE + 1, GROUND_TILE + 1);
    }
    layTerraces(pen, terraces, tile, corner);
  } else {
    pen.fillStyle = place.ground;
    pen.fillRect(0, 0, view.width, view.height);
  }
  // The sheet reaches past the field by the margin on each side. With a margin of 40, a field 1000
  // wide gets a sheet 1080 wide that starts 40 to the left.
  const beyond = 2 * RELIEF_MARGIN;
  if (sheet) pen.drawImage(sheet, corner.x - RELIEF_MARGIN, corner.y - RELIEF_MARGIN, W + beyond, H + beyond);
  // Under the even-odd rule the overlap of the two rectangles counts twice and stays clear, so the
  // dusk falls only on what lies outside the field.
  pen.beginPath();
  pen.rect(0, 0, view.width, view.height);
  pen.rect(corner.x, corner.y, W, H);
  pen.fillStyle = 'rgba(6,8,16,.55)';
  pen.fill('evenodd');
  pen.strokeStyle = place.color;
  pen.globalAlpha = BORDER.opacity;
  // At a scale of 1 the strokes are 46, 28 and 10 wide. The middle gets all three and comes to
  // about 0.22 opacity, while the outer edge has 0.08.
  for (const halo of BORDER.halos) {
    pen.lineWidth = BORDER.width * view.controls.s + halo;
    pen.strokeRect(corner.x, corner.y, W, H);
  }
  // Whatever is drawn next with this pen would otherwise be almost invisible.
  pen.globalAlpha = 1;
}

function reliefOf(walk: Exploration, tile: HTMLImageElement | null): Relief {
  const known = reliefs.get(walk);
  if (known) return known;
  const land = { ...walk, ...walk.place };
  const made = { terraces: terracesIn(land), sheet: paintRelief(land, tile ?? undefined) };
  reliefs.set(walk, made);
  return made;
}

/** From the lowest up. `corner` is the field's own. */
function layTerraces(pen: Pen, terraces: readonly Terrace[], tile: HTMLImageElement, corner: Spot): void {
  const ground = terraces.length > 0 && pen.createPattern(tile, 'repeat');
  if (!ground) return;
  const scale = GROUND_TILE / tile.naturalWidth;
  for (const { edge, shift } of terraces) {
    // A pattern starts at the canvas's origin in the picture's natural size. This ties it to the
    // field and brings it to the size of the tiles below, moved by the terrace's shift. All
    // terraces share the one pattern, so it is set before each fill.
    ground.setTransform(new DOMMatrix().translate(corner.x + shift.x, corner.y + shift.y).scale(scale));
    pen.fillStyle = ground;
    pen.beginPath();
    traceOutline(pen, edge, corner.x, corner.y);
    pen.fill();
  }
}

function tileStarts(origin: number, length: number): number[] {
  // Brings the start to 0 or less than one tile before it, so no gap is left at the near edge.
  // With tiles of 200, an origin of 350 gives -50, and a length of 390 then needs three tiles:
  // -50, 150 and 350. Rounding down keeps them on whole units.
  const first = Math.floor(origin - Math.ceil(origin / GROUND_TILE) * GROUND_TILE);
  return Array.from(
    { length: Math.ceil((length - first) / GROUND_TILE) },
    (_, index) => first + index * GROUND_TILE,
  );
}
