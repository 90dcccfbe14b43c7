// Rope bridges between the islands: whole where one may walk, broken and grey where an island is still to be bought.
import { type Bridge, bridges } from '../../../../../game/meta/sanctuary/islands';
import { distance, type Point } from '../../../../../game/meta/sanctuary/shapes';
import { INK, type Pen } from '../../../../../stage/fx2d/canvas';
import { strokeWith } from '../../../../../stage/fx2d/strokes';
import { atLeastPx, isVisible, type Scene } from '../scene';
import { landEnd } from './shores';

/**
 * Draws the bridges that are in view, each as a deck hanging between two points on the shores. The
 * list of bridges gives the pairs and whether each is open; both ends are first moved to where the
 * land ends, and the drawing works from these moved points alone. One function of share, sideways
 * offset and drop then yields the points of shadow, planks and rails, so all of them follow the
 * same sag. Within a span the shadow goes down first, then planks, then rails, and the posts come
 * last to cover the ends.
 */
const HALF_WIDTH = 22;
const PLANK = { every: 27, fewest: 6, width: 17 };
const SAG = { share: 0.07, most: 90 };
const RAIL = { up: 12, width: 4, points: 16 };
const EDGE = 5;
const SHADOW = { down: 70, width: 44, points: 12, colour: 'rgba(20,50,90,0.18)' };
/**
 * Spans are shares of the way from one end to the other. The broken look leaves out the middle,
 * from 0.36 to 0.64.
 */
const LOOKS = {
  open: { spans: [[0, 1]], planks: ['#8a5629', '#9a6232'], rail: '#e3c089', post: '#6b4423' },
  broken: {
    spans: [
      [0, 0.36],
      [0.64, 1],
    ],
    planks: ['#5d4e41', '#6b5a4a'],
    rail: '#8c8272',
    post: '#4d4540',
  },
};

export function drawBridges(scene: Scene): void {
  for (const bridge of bridges(scene.sancMap)) {
    const from = landEnd(bridge.a, bridge.from, bridge.to);
    const to = landEnd(bridge.b, bridge.to, bridge.from);
    // There is more room below than above, since sag and shadow both reach downwards.
    const room = {
      x0: Math.min(from.x, to.x) - 60,
      x1: Math.max(from.x, to.x) + 60,
      y0: Math.min(from.y, to.y) - 60,
      y1: Math.max(from.y, to.y) + 120,
    };
    if (isVisible(scene, room, 20)) drawBridge(scene, { ...bridge, from, to });
  }
}

function drawBridge(scene: Scene, { from, to, open }: Bridge): void {
  const { pen } = scene;
  const look = open ? LOOKS.open : LOOKS.broken;
  const length = distance(from, to);
  // A vector of length 1 at right angles to the bridge, so offsets along it are in map units. The
  // two ends must not coincide, or this divides by zero.
  const across = { x: -(to.y - from.y) / length, y: (to.x - from.x) / length };
  // A bridge 1000 long sags by 70; from about 1286 on it stays at 90.
  const sag = Math.min(SAG.most, SAG.share * length);
  // The sine is 0 at both ends and 1 in the middle, so the deck meets both shores whatever the
  // sag.
  const at = (share: number, aside = 0, down = 0): Point => ({
    x: from.x + (to.x - from.x) * share + across.x * aside,
    y: from.y + (to.y - from.y) * share + Math.sin(share * Math.PI) * sag + across.y * aside + down,
  });
  pen.lineCap = 'butt';
  for (const [start, end] of look.spans) {
    const stretch = (points: number, aside: number, down: number) =>
      Array.from({ length: points + 1 }, (_, index) =>
        at(start + ((end - start) * index) / points, aside, down),
      );
    traceThrough(pen, stretch(SHADOW.points, 0, SHADOW.down));
    strokeWith(pen, SHADOW.colour, SHADOW.width);
    // Counted over the whole length and not per span, so spacing and alternating colours run on
    // across the gap. A length of 270 gives 10 steps and 11 planks; when broken, those at 0.4, 0.5
    // and 0.6 are left out.
    const count = Math.max(PLANK.fewest, Math.round(length / PLANK.every));
    for (let index = 0; index <= count; index++) {
      const share = index / count;
      if (share < start || share > end) continue;
      // Looks random but depends on the index alone, so a plank keeps its tilt at every repaint.
      // Index 1 gives 37 % 7 = 2, hence -0.8; the range is -2.4 to 2.4.
      const tilt = open ? 0 : (((37 * index) % 7) - 3) * 0.8;
      traceThrough(pen, [at(share, HALF_WIDTH, tilt), at(share, -HALF_WIDTH, -tilt)]);
      strokeWith(pen, INK, PLANK.width + EDGE);
      strokeWith(pen, look.planks[index % 2], PLANK.width);
    }
    for (const side of [-HALF_WIDTH, HALF_WIDTH]) {
      traceThrough(pen, stretch(RAIL.points, side, -RAIL.up));
      strokeWith(pen, INK, atLeastPx(scene, RAIL.width + EDGE, 1));
      strokeWith(pen, look.rail, atLeastPx(scene, RAIL.width, 1));
    }
  }
  for (const end of [from, to]) {
    for (const side of [-HALF_WIDTH, HALF_WIDTH])
      drawPost(pen, end.x + across.x * side, end.y + across.y * side, look.post);
  }
}

function drawPost(pen: Pen, x: number, y: number, colour: string): void {
  pen.fillStyle = INK;
  pen.fillRect(x - 8, y - 32, 16, 38);
  pen.fillStyle = colour;
  pen.fillRect(x - 5, y - 29, 10, 32);
}

function traceThrough(pen: Pen, points: readonly Point[]): void {
  pen.beginPath();
  // On an empty path the first lineTo acts as a moveTo. The path is left open for the caller to
  // stroke.
  for (const { x, y } of points) pen.lineTo(x, y);
}
