// A closed gate: posts of the map's own stone with golden bars between them, on two timber leaves whose arrows
// show that they part again.
import { BoxGeometry, Vector3 } from 'three';
import {
  type GroundPoint,
  hexColor,
  type Outline,
  pointBetween,
  rectangleOutline,
} from '../../../kit3d/geometry';
import type { StoneName } from '../../looks';
import { type Hoop, Sheet, UP } from '../../scenery/stonework/sheet';
import { SLAB_LOOKS } from '../../scenery/stonework/slab-looks';
import { raiseSlab, type SlabLook } from '../../scenery/stonework/slabs';
import type { Workbench } from '../../scenery/stonework/workbench';
import { type Footprint, footprintOf } from './footprint';

/**
 * Builds a gate from its outline: a plank deck, stone posts with a lamp on each, and bars and
 * rails strung from post to post. Planks, posts and rails go straight onto the bench, while lamps,
 * bars and arrows gather in one sheet, handed over as a single part once all are drawn. Positions
 * are worked out along and across the footprint, so the same steps serve however the gate lies.
 */
const POST = { half: 36, height: 96 };
const DECK = { height: 30, plank: 46 };
const BARS = { apart: 26, rails: [48, 70], thickness: 9 };
/** A narrower gate has one row of bars, a wider one is fenced all round. */
const FENCED_FROM = 150;
const GOLD = { dark: 0x8c5414, bright: 0xffc83c };
const TIMBER: SlabLook = {
  ...SLAB_LOOKS.ruin,
  tops: [0x6c3c2c, 0x80482e],
  edge: 0xa86c40,
  courses: [0x3c2024],
  bevel: 4,
  corner: 3,
};
const BAR: readonly Hoop[] = [
  [5, DECK.height, GOLD.dark],
  [5, 78, GOLD.bright],
  [9, 82, GOLD.bright],
  [0, 102, 0xfff0b0],
];
/** Half an arrow head that points along the gate, as (along, across). */
const ARROW = [
  [26, 0],
  [-6, 40],
  [-28, 40],
  [4, 0],
];

export function buildGate(bench: Workbench, outline: Outline, stone: StoneName): number {
  const footprint = footprintOf(outline);
  const sheet = new Sheet();
  const fenced = footprint.short >= FENCED_FROM;
  const [along, across] = [footprint.long / 2 - POST.half, fenced ? footprint.short / 2 - POST.half : 0];
  // The corners run round the gate, so that each post shares a side with the next; another order
  // would draw fences across the deck.
  const corners = fenced
    ? [
        [-1, -1],
        [1, -1],
        [1, 1],
        [-1, 1],
      ]
    : [
        [-1, 0],
        [1, 0],
      ];
  const posts = corners.map(([end, side]) => footprint.at(end * along, side * across));

  const { tint } = bench;
  // The timber keeps its own colours: the bench's tint is lifted for the deck and put back before
  // the posts are raised.
  bench.tint = undefined;
  layDeck(bench, footprint);
  bench.tint = tint;
  const [halfWidth, , halfDepth] = footprint.size(
    POST.half + 4,
    0,
    fenced ? POST.half + 4 : footprint.short / 2 + 4,
  );
  posts.forEach((post, index) => {
    raiseSlab(bench, rectangleOutline(post, halfWidth, halfDepth), 0, POST.height, SLAB_LOOKS[stone]);
    lamp(sheet, post);
    // The remainder joins the last post to the first. With two posts that would fence the same
    // stretch twice, so only the first does it.
    if (fenced || index === 0) fence(bench, sheet, post, posts[(index + 1) % posts.length]);
  });
  if (fenced) for (const end of [-1, 1]) arrow(sheet, footprint, end);
  bench.parts.push(sheet.part());
  return POST.height + 20;
}

function layDeck(bench: Workbench, footprint: Footprint): void {
  // An even count puts a seam in the middle. A length of 400 gives round(4.35) = 4, so 8 planks of
  // 50; the shift of 3 outward then parts the two leaves.
  const planks = 2 * Math.round(footprint.long / (2 * DECK.plank));
  const [halfWidth, , halfDepth] = footprint.size(footprint.long / planks / 2 + 2, 0, footprint.short / 2);
  for (const along of footprint.bays(planks)) {
    const cell = rectangleOutline(footprint.at(along + 3 * Math.sign(along)), halfWidth, halfDepth);
    raiseSlab(bench, cell, 0, DECK.height, TIMBER);
  }
}

function fence(bench: Workbench, sheet: Sheet, from: GroundPoint, to: GroundPoint): void {
  const [width, depth] = [Math.abs(to.x - from.x), Math.abs(to.y - from.y)];
  const bars = Math.round((width + depth) / BARS.apart);
  // Bars that would stand in a post are left out. Posts 260 apart give 10 steps of 26, with bars
  // from 52 to 208, clear of the stone that reaches 40 from each post's centre.
  for (let bar = 2; bar < bars - 1; bar++) {
    const { x, y } = pointBetween(from, to, bar / bars);
    sheet.lathe(new Vector3(x, 0, y), BAR, { sides: 4, faceted: true });
  }
  for (const lift of BARS.rails) {
    // Width or depth is zero on a straight side, and the added thickness gives the rail its body
    // there.
    const rail = new BoxGeometry(width + BARS.thickness, BARS.thickness, depth + BARS.thickness);
    bench.bake(rail, { at: pointBetween(from, to, 0.5), lift }, { color: 0xe0a030, crease: 30 });
  }
}

function lamp(sheet: Sheet, { x, y }: GroundPoint): void {
  const hoops: Hoop[] = [
    [17, 0, GOLD.dark],
    [15, 8, GOLD.bright, 0.4],
    [0, 22, 0xfff0b0, 0.8],
  ];
  sheet.lathe(new Vector3(x, POST.height, y), hoops, { sides: 4, faceted: true });
}

function arrow(sheet: Sheet, footprint: Footprint, end: number): void {
  for (const side of [-1, 1]) {
    const corners = ARROW.map(([along, across]) => {
      const { x, y } = footprint.at(end * (0.17 * footprint.long + along), side * across);
      return { at: new Vector3(x, DECK.height + 1, y), normal: UP, color: hexColor(GOLD.bright) };
    });
    // Which way round a face is wound depends on how the gate lies.
    sheet.face(...corners);
    // This turns the array itself round, after the first call has already taken the corners in
    // their old order.
    sheet.face(...corners.reverse());
  }
}
