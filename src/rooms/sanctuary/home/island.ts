// The player's own island as a picture: what they have built, what still grows wild, and who works there.
import { assetUrl } from '../../../base/platform/assets';
import { S } from '../../../base/save';
import { artStageFor, artThumbFor } from '../../../base/ui/art/creature-pictures';
import { cachedImage, loadedImage } from '../../../base/ui/art/image-cache';
import { drawing, type Markup } from '../../../base/ui/html';
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { COSTS, DECOR_WIDTHS, isHiddenType } from '../../../game/meta/sanctuary/catalogue';
import { baseBox } from '../../../game/meta/sanctuary/footprints';
import { EARTH_COAST, islandOf } from '../../../game/meta/sanctuary/islands';
import { blockRadius, standingObstacles } from '../../../game/meta/sanctuary/land';
import { workersOf } from '../../../game/meta/sanctuary/rates';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import type { Facility, SanctuaryMap } from '../../../game/meta/save/parts/sanctuary';
import { buildingPath, decorationPath } from '../common/looks';

interface Piece extends Point {
  /** Its width; the picture stands with its middle on the point. */
  width: number;
  address: string;
  /** Where in the picture its foot lies, from 0 at the top. */
  foot: number;
}

/** Seen at a slant, so that the island lies down and its buildings stand. */
const SLANT = 0.66;
const VIEW = { x: 290, y: -30, width: 1640, height: 1100 };
const SIZE = { building: 2.8, wild: 1.7, creature: 190 };
const FOOT = { still: 0.82, painted: 0.97 };
const MIDDLE: Point = { x: 1090, y: 770 };
/** The rock under the grass, from the lowest layer up: how far down, how wide, and its colour. */
const ROCK = [
  [256, 0.44, '#4a2f2a'],
  [208, 0.62, '#5f3d30'],
  [156, 0.78, '#7a5038'],
  [102, 0.9, '#95663f'],
  [48, 0.975, '#b5824c'],
] as const;
const WILD_PICTURES = { tree: 'sapling', rock: 'boulder', bush: 'bush' };

export function islandHTML(): Markup {
  const pieces = piecesInOrder().filter(({ address }) => loadedImage(address));
  const { x, y, width, height } = VIEW;
  return drawing(`<svg class="sh-island" viewBox="${x} ${y} ${width} ${height}" aria-hidden="true">
    ${ROCK.map(([down, scale, colour]) => layer(down, scale, colour)).join('')}
    ${grass()}${pieces.map(imageOf).join('')}</svg>`);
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

function coast(scale: number, down: number): string {
  const place = ({ x, y }: Point) => {
    const across = MIDDLE.x + (x - MIDDLE.x) * scale;
    const along = (MIDDLE.y + (y - MIDDLE.y) * scale) * SLANT + down;
    return `${Math.round(across)},${Math.round(along)}`;
  };
  return EARTH_COAST.map(place).join(' ');
}

function layer(down: number, scale: number, colour: string): string {
  return `<polygon points="${coast(scale, down)}" fill="${colour}" stroke="#2a1710" stroke-width="9" stroke-linejoin="round"/>`;
}

/** Light from the upper left: a bright rim, the meadow, and a sunny clearing round the HQ. */
function grass(): string {
  return `<defs><linearGradient id="sh-grass" x1="0" y1="0" x2=".7" y2="1">
      <stop offset="0" stop-color="#b4e25c"/><stop offset=".55" stop-color="#7cc544"/><stop offset="1" stop-color="#4e9c3c"/>
    </linearGradient></defs>
    <polygon points="${coast(1, 14)}" fill="#3f7f35" stroke="#2a1710" stroke-width="11" stroke-linejoin="round"/>
    <polygon points="${coast(1, 0)}" fill="#d3f07f"/><polygon points="${coast(0.985, 5)}" fill="url(#sh-grass)"/>
    <ellipse cx="1080" cy="${840 * SLANT}" rx="420" ry="${300 * SLANT}" fill="#c9e86f" opacity=".55"/>`;
}

function piecesOf(map: SanctuaryMap): Piece[] {
  const home = map.facilities.filter(
    (facility) => own(COSTS, facility.type) && !isHiddenType(facility.type) && islandOf(facility) === 'earth',
  );
  const wild = standingObstacles(map).filter(({ isl }) => !isl);
  const decorations = map.decor.filter(({ n }) => own(DECOR_WIDTHS, n));
  return [
    ...home.flatMap((facility) => [building(facility), ...residents(facility)]),
    ...wild.map((obstacle) => {
      const kind = own(WILD_PICTURES, obstacle.type ?? '') ?? WILD_PICTURES.tree;
      return standing(obstacle, kind, blockRadius(obstacle) * SIZE.wild);
    }),
    ...decorations.map((decoration) => standing(decoration, decoration.n, (decoration.w ?? 70) * SIZE.wild)),
  ];
}

function building({ x, y, type, level }: Facility): Piece {
  const width = baseBox(level).width * SIZE.building;
  const foot = funFlags.on('sanc3d') ? FOOT.still : FOOT.painted;
  return { x, y: y + 60, width, address: assetUrl(buildingPath(type, level)), foot };
}

function standing({ x, y }: Point, kind: string, width: number): Piece {
  return { x, y, width, address: assetUrl(decorationPath(kind)), foot: FOOT.painted };
}

/** In front of their building, side by side. */
function residents(facility: Facility): Piece[] {
  const workers = workersOf(S, facility);
  return workers.flatMap((creature, index) => {
    const address = artThumbFor(creature.sp, artStageFor(creature));
    const aside = (index - (workers.length - 1) / 2) * SIZE.creature * 0.72;
    const spot = { x: facility.x + aside, y: facility.y + 185 + 12 * (index % 2) };
    return address ? [{ ...spot, width: SIZE.creature, address, foot: 0.9 }] : [];
  });
}

function imageOf({ x, y, width, address, foot }: Piece): string {
  const [left, top] = [x - width / 2, y * SLANT - width * foot].map(Math.round);
  const side = Math.round(width);
  return `<image href="${new URL(address, location.href)}" x="${left}" y="${top}" width="${side}" height="${side}" preserveAspectRatio="xMidYMax"/>`;
}
