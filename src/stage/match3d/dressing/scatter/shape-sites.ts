// Where the shapes on the ground lie, and the low props around those of the middle field.
import { own } from '../../../../game/core/own';
import { between, type GroundPoint } from '../../../kit3d/geometry';
import type { MapTable } from '../../looks';
import { around } from '../ground-shapes';
import type { Composer } from './composer';
import type { FloorShapeEntry } from './compositions';
import { pointIn, pointInside, type ScatterPiece, stand, TURN } from './draft';
import { apart, MARGIN } from './field';
import { LOW_PIECE_SIZE } from './recipes';

/**
 * Upper limits for each tier; a crowded map may end up with fewer, since the tries run out.
 */
const MIDDLE_SHAPES = { high: 3, medium: 3, low: 2 };
const LOOSE_SHAPES = { high: 5, medium: 4, low: 3 };
/**
 * Tries around each disc. Maps not listed get 7, and the low tier uses 3 whatever the map.
 */
const LOW_PROPS: MapTable<number> = { hollow: 3, coliseum: 3, bramble: 5, rubble: 5 };
/** The ridge strip is long, so its ends are tried too: this many radii along it. */
const RIDGE = { shape: 8, stations: [-1.4, -0.7, 0.7, 1.4] };

/**
 * Draws random sites and keeps those that pass. Each accepted shape is also recorded in `discs`,
 * which the low props and the signature read, so this has to run before them.
 */
export function layMiddleShapes(composer: Composer): void {
  const { draft, shapes, discs } = composer;
  const { rng, field } = draft;
  const entries = entriesAt(shapes, 'mid');
  if (entries.length === 0) return;
  for (let tries = 0; tries < 800 && discs.length < MIDDLE_SHAPES[draft.tier]; tries++) {
    // Width, site and rotation are drawn before any test. Changing the order of the draws changes
    // the layout that a given seed produces.
    const w = between(rng, 190, 270);
    const site = pointIn(draft, 0.34, 0.32, 0.3, 0.4);
    const rot = rng() * TURN;
    // Takes the entries in turn: with two of them, three shapes use the first, the second and the
    // first again.
    const k = entries[discs.length % entries.length];
    if (!field.free(site) || field.freeArms(site, 0.6 * w) < 2 || field.spawnWithin(site, 300 + w / 2))
      continue;
    // For a strip of width 200, this tests points 280 and 140 units out on both sides of the
    // centre, along its rotation.
    if (
      shapes[k].shape === RIDGE.shape &&
      RIDGE.stations.some((along) => !field.free(around(site, rot, along * w)))
    )
      continue;
    if (draft.pieces.some(overlapping(site, w))) continue;
    draft.pieces.push({ kind: 'gd', k, ...site, w, rot });
    discs.push({ ...site, r: w });
  }
}

/**
 * Each index gets a single try, so blocked sites simply leave fewer props. Without discs nothing
 * is placed.
 */
export function standLowProps({ draft, composition, discs }: Composer): void {
  const { rng, field, tier, mapId } = draft;
  const size = own(LOW_PIECE_SIZE, mapId) ?? 100;
  const count = tier === 'low' ? 3 : (own(LOW_PROPS, mapId) ?? 7);
  for (const disc of discs.slice(0, tier === 'low' ? 1 : 2)) {
    for (let index = 0; index < count; index++) {
      const angle = rng() * TURN;
      // Between 0.1 and 0.65 of the radius: 20 to 130 units out on a disc of 200, so props stay
      // inside the shape.
      const reach = disc.r * (0.1 + 0.55 * rng());
      const site = around(disc, angle, reach, reach * 0.8);
      if (
        !field.free(site) ||
        field.crowded(site) ||
        field.nearCover(site, 80) ||
        field.spawnWithin(site, 170 + size / 4)
      )
        continue;
      // The letters of the low props follow those of the protos, so with 5 protos and 2 low
      // letters `k` is 5 or 6. Odd indexes are smaller: at size 100 they get a width of 55 to 105,
      // even ones 100 to 150.
      stand(draft, {
        kind: 'lo',
        k: composition.protos.length + Math.floor(rng() * composition.low.length),
        ...site,
        w: size * ((index % 2 ? 0.55 : 1) + 0.5 * rng()),
        rot: rng() * TURN,
        c: 0.9 + 0.2 * rng(),
      });
    }
  }
}

/** Takes the place of the shapes that it would overlap. */
export function laySignatureShape(
  { draft, shapes }: Composer,
  site: GroundPoint,
  w: number,
  rot: number,
): void {
  const k = entriesAt(shapes, 'sig').at(0);
  if (k === undefined) return;
  const inTheWay = overlapping(site, w);
  // Assigns a new array, so a reference to `draft.pieces` taken before this call goes stale.
  draft.pieces = [...draft.pieces.filter((piece) => !inTheWay(piece)), { kind: 'gd', k, ...site, w, rot }];
}

export function layLooseShapes(composer: Composer): void {
  const { draft, shapes } = composer;
  const { rng, field } = draft;
  const entries = entriesAt(shapes, undefined);
  if (entries.length === 0) return;
  // `laid` rises just when a shape is accepted, so rejected tries use up the 300 but not the
  // tier's share.
  for (let tries = 0, laid = 0; tries < 300 && laid < LOOSE_SHAPES[draft.tier]; tries++) {
    const w = between(rng, 120, 230);
    const site = pointInside(draft, MARGIN + w);
    if (!field.free(site) || field.freeArms(site, 0.7 * w) < 4) continue;
    // Keeps 260 units from anchors, so the landmarks must have found their places first.
    if (composer.toNearestAnchor(site) < 260 || draft.pieces.some(overlapping(site, w))) continue;
    draft.pieces.push({ kind: 'gd', k: entries[laid++ % entries.length], ...site, w, rot: rng() * TURN });
  }
}

/**
 * Returns positions in the full `shapes` list, since a piece's `k` refers to that list and not to
 * the filtered one. Passing undefined selects the entries that name no place.
 */
function entriesAt(shapes: readonly FloorShapeEntry[], place: FloorShapeEntry['place']): number[] {
  return shapes.flatMap((entry, index) => (entry.place === place ? [index] : []));
}

/**
 * Widths count as radii here: two shapes of width 200 must lie at least 500 units apart.
 */
function overlapping(site: GroundPoint, radius: number): (piece: ScatterPiece) => boolean {
  return (piece) => piece.kind === 'gd' && apart(piece, site) < (piece.w + radius) * 1.25;
}
