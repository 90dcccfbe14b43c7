// The player's own island as a picture: what they have built, what still grows wild, and who works there.
import { assetUrl } from '../../../base/platform/assets';
import { S } from '../../../base/save';
import { artStageFor, artThumbFor } from '../../../base/ui/art/creature-pictures';
import { cachedImage, loadedImage } from '../../../base/ui/art/image-cache';
import { drawing, type Markup } from '../../../base/ui/html';
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { COSTS, DECOR_WIDTHS, isHiddenType } from '../../../game/meta/sanctuary/catalogue';
import { ISLANDS, islandOf, onIsland } from '../../../game/meta/sanctuary/islands';
import { blockRadius, standingObstacles } from '../../../game/meta/sanctuary/land';
import { headquarters } from '../../../game/meta/sanctuary/placement';
import { workersOf } from '../../../game/meta/sanctuary/rates';
import { facilitiesOf } from '../../../game/meta/sanctuary/records';
import { cheapest, distance, type Point } from '../../../game/meta/sanctuary/shapes';
import type { Facility, SanctuaryMap } from '../../../game/meta/save/parts/sanctuary';
import { islandPath } from '../common/island-path';
import { buildingPath, decorationPath, wildDecoration } from '../common/looks';

interface Piece extends Point {
  /** Its width; the picture stands with its middle on the point. */
  width: number;
  address: string;
  /** Where in the picture its foot lies, from 0 at the top. */
  foot: number;
}

/** In map units, like everything in the picture. */
const VIEW = { x: 150, y: 40, width: 1900, height: 1520 };
/** Larger than on the map, to be known at this size; each level adds a little. */
const SIZE = { building: 410, level: 12, wild: 1.8, creature: 215 };
const FOOT = { still: 0.82, painted: 0.97 };
/** Where a building's creatures can stand, from its middle: before it, or beside it. */
const MEADOWS = [
  { x: 0, y: 215 },
  { x: -265, y: 130 },
  { x: 265, y: 130 },
  { x: -250, y: -60 },
  { x: 250, y: -60 },
];
/** Neighbours farther away than this are no crowd. */
const ROOMY = 330;

export function islandHTML(): Markup {
  const pieces = piecesInOrder().filter(({ address }) => loadedImage(address));
  const { x, y, width, height } = VIEW;
  return drawing(`<svg class="sh-island" viewBox="${x} ${y} ${width} ${height}" aria-hidden="true">
    ${groundImage()}${paths()}${pieces.map(imageOf).join('')}</svg>`);
}

function groundImage(): string {
  const { x1, y1 } = ISLANDS.earth.rect;
  return `<image href="${urlOf(assetUrl(islandPath('earth')))}" width="${x1}" height="${y1}"/>`;
}

function urlOf(address: string): URL {
  return new URL(address, location.href);
}

/** Those behind come first. */
function piecesInOrder(): Piece[] {
  return S.sancMap ? piecesOf(S.sancMap).sort((first, second) => first.y - second.y) : [];
}

/** Fetches the island's pictures; it is then worth drawing again. */
export async function warmIsland(): Promise<void> {
  const addresses = new Set(piecesInOrder().map(({ address }) => address));
  await Promise.allSettled([...addresses].map((address) => cachedImage(address).decode()));
}

/** Trodden from the HQ's door to all the others. */
function paths(): string {
  const home = facilitiesOf(S).filter((facility) => islandOf(facility) === 'earth');
  const hq = headquarters(home);
  if (!hq) return '';
  const place = ({ x, y }: Point) => `${Math.round(x)} ${Math.round(y + 70)}`;
  const ways = home.map((facility) => {
    const bend = { x: (hq.x + facility.x) / 2, y: Math.max(hq.y, facility.y) };
    return `M${place(hq)} Q${place(bend)} ${place(facility)}`;
  });
  const stroke = (colour: string, width: number) =>
    `<path d="${ways.join('')}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round"/>`;
  return stroke('#4f8a35', 54) + stroke('#dcb873', 38);
}

function piecesOf(map: SanctuaryMap): Piece[] {
  const home = map.facilities.filter(
    (facility) => own(COSTS, facility.type) && !isHiddenType(facility.type) && islandOf(facility) === 'earth',
  );
  const wild = standingObstacles(map).filter(({ isl }) => !isl);
  const decorations = map.decor.filter(({ n }) => own(DECOR_WIDTHS, n));
  return [
    ...home.flatMap((facility) => [building(facility), ...residents(facility, home)]),
    ...wild.map((obstacle) =>
      standing(obstacle, wildDecoration(obstacle.type), blockRadius(obstacle) * SIZE.wild),
    ),
    ...decorations.map((decoration) => standing(decoration, decoration.n, (decoration.w ?? 70) * SIZE.wild)),
  ];
}

function building({ x, y, type, level }: Facility): Piece {
  const width = SIZE.building + SIZE.level * level;
  const foot = funFlags.on('sanc3d') ? FOOT.still : FOOT.painted;
  return { x, y: y + 60, width, address: assetUrl(buildingPath(type, level)), foot };
}

function standing({ x, y }: Point, kind: string, width: number): Piece {
  return { x, y, width, address: assetUrl(decorationPath(kind)), foot: FOOT.painted };
}

/** Side by side on the meadow by their building. */
function residents(facility: Facility, home: readonly Facility[]): Piece[] {
  const workers = workersOf(S, facility);
  const meadow = freeMeadow(facility, home);
  return workers.flatMap((creature, index) => {
    const address = artThumbFor(creature.sp, artStageFor(creature));
    const aside = (index - (workers.length - 1) / 2) * SIZE.creature * 0.72;
    const spot = { x: meadow.x + aside, y: meadow.y + 12 * (index % 2) };
    return address ? [{ ...spot, width: SIZE.creature, address, foot: 0.9 }] : [];
  });
}

/** Where no other building hides them. */
function freeMeadow(facility: Facility, home: readonly Facility[]): Point {
  const others = home.filter((other) => other !== facility);
  const meadows = MEADOWS.map(({ x, y }) => ({ x: facility.x + x, y: facility.y + y }));
  const crowding = (meadow: Point) =>
    onIsland('earth', meadow)
      ? Math.max(0, ...others.map((other) => ROOMY - distance(other, meadow)))
      : Number.POSITIVE_INFINITY;
  return cheapest(meadows, crowding) ?? facility;
}

function imageOf({ x, y, width, address, foot }: Piece): string {
  const [left, top] = [x - width / 2, y - width * foot].map(Math.round);
  const side = Math.round(width);
  return `<image href="${urlOf(address)}" x="${left}" y="${top}" width="${side}" height="${side}" preserveAspectRatio="xMidYMax"/>`;
}
