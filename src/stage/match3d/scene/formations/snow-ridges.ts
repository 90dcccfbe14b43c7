// Ridges that the wind has carved into deep snow: crescents with a lit lip and a blue shade.
import { Vector3 } from 'three';
import { times } from '../../../../game/core/numbers';
import {
  boundsOf,
  colorMix,
  distanceBetween,
  type GroundPoint,
  type Outline,
  pointAround,
  signedDistance,
} from '../../../kit3d/geometry';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import type { Slab } from '../../scenery/stonework/slabs';
import { SIDE_LIGHT, SNOW, SNOW_TONES } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';

/** The lip, the shade under it and the half shade beyond are as wide as these shares of a ridge's length. */
const RIDGE = {
  stations: 12,
  liteStations: 6,
  bow: 0.14,
  lip: 0.04,
  shade: 0.085,
  halfShade: 0.2,
  lift: 0.5,
  tones: [0.85, 0.42],
  /** Its broadest place lies toward one end, and the other runs out in a long tail. */
  head: 0.74,
} as const;
/** A long ridge with a shorter one below it: lengths, and places along and across the first. */
const GROUP = [
  { size: 1, along: 0, across: 0 },
  { size: 0.5, along: 0.36, across: 0.22 },
] as const;
const PLACES = { tries: 70, areaEach: 16_000, most: 3, reach: 0.47, leastRoom: 16 } as const;
const LENGTHS = [210, 165, 130, 105, 80, 58] as const;
/** A ridge lies the way in which it has most room, at first across the wind. */
const BEARINGS = times(8, (step) => -0.5 + (Math.PI * step) / 8);
/** Its ends keep so far from the edge of the snow; more room than the second makes no difference. */
const ROOM = [12, 50] as const;

interface Ridge {
  at: GroundPoint;
  bearing: number;
  length: number;
}

/** Groups of ridges with calm snow between them, and clear of what is `taken`. */
export function carveRidges(bench: Workbench, snow: Slab, area: number, taken: readonly GroundPoint[]): void {
  const { areaEach, most, reach } = PLACES;
  const places = taken.map((place) => ({ ...place, reach: 0 }));
  const sheet = new Sheet();
  const wanted = Math.min(most, Math.max(1, Math.round(area / areaEach)));
  for (let group = 0; group < wanted; group++) {
    const ridge = longestRidge(bench, snow.flat, places);
    if (!ridge) break;
    places.push({ ...ridge.at, reach: reach * ridge.length });
    layGroup(bench, sheet, snow, ridge);
  }
  bench.parts.push(sheet.part());
}

function longestRidge(
  bench: Workbench,
  flat: Outline,
  places: readonly (GroundPoint & { reach: number })[],
): Ridge | undefined {
  const { tries, reach, leastRoom } = PLACES;
  const { minX, maxX, minY, maxY } = boundsOf(flat);
  let longest: Ridge | undefined;
  for (let attempt = 0; attempt < tries && longest?.length !== LENGTHS[0]; attempt++) {
    const at = { x: bench.between(minX, maxX), y: bench.between(minY, maxY) };
    if (signedDistance(at.x, at.y, flat) < leastRoom) continue;
    const lengths = LENGTHS.filter(
      (length) =>
        length > (longest?.length ?? 0) &&
        places.every((other) => distanceBetween(other, at) > other.reach + reach * length),
    );
    longest = longestAt(at, flat, lengths) ?? longest;
  }
  return longest;
}

function layGroup(bench: Workbench, sheet: Sheet, { flat, top }: Slab, { at, bearing, length }: Ridge): void {
  const stations = bench.byDetail(RIDGE.stations, RIDGE.liteStations);
  for (const { size, along, across } of GROUP.slice(0, bench.byDetail(2, 1))) {
    const ahead = pointAround(at, bearing, along * length);
    const middle = pointAround(ahead, bearing + Math.PI / 2, across * length);
    const part = { at: middle, bearing, length: size * length };
    if (roomOf(part, flat) > ROOM[0] / 2) layRidge(sheet, stations, part, top + RIDGE.lift);
  }
}

function longestAt(at: GroundPoint, flat: Outline, lengths: readonly number[]): Ridge | undefined {
  for (const length of lengths) {
    const ridges = BEARINGS.map((bearing) => ({ at, bearing: awayFromLight(bearing), length }));
    const rooms = ridges.map((ridge) => Math.min(ROOM[1], roomOf(ridge, flat)));
    const most = Math.max(...rooms);
    if (most >= ROOM[0]) return ridges[rooms.indexOf(most)];
  }
  return undefined;
}

/** How far its ends and its crest are from the edge of the snow. */
function roomOf({ at, bearing, length }: Ridge, flat: Outline): number {
  const ends = [-0.5, 0.5].map((end) => pointAround(at, bearing, end * length));
  const crest = pointAround(at, bearing - Math.PI / 2, RIDGE.bow * length);
  return Math.min(...[...ends, crest].map(({ x, y }) => signedDistance(x, y, flat)));
}

/** The same line, walked so that its right hand is the shady one. */
function awayFromLight(bearing: number): number {
  const right = bearing + Math.PI / 2;
  const light = Math.cos(right) * SIDE_LIGHT.x + Math.sin(right) * SIDE_LIGHT.y;
  return light > 0 ? bearing + Math.PI : bearing;
}

function layRidge(sheet: Sheet, stations: number, { at, bearing, length }: Ridge, height: number): void {
  const { bow, lip, shade, halfShade, tones, head } = RIDGE;
  const [cos, sin] = [Math.cos(bearing), Math.sin(bearing)];
  const line = (aside: number) =>
    times(stations + 1, (station) => {
      const share = station / stations;
      const arch = 4 * share * (1 - share);
      const across = length * (aside * Math.sin(Math.PI * share ** head) - bow * arch);
      const along = length * (share - 0.5);
      return new Vector3(at.x + along * cos - across * sin, height, at.y + along * sin + across * cos);
    });
  const [crest, foot] = [line(0), line(shade)];
  layBand(sheet, SNOW_TONES.light, 0, line(-lip), crest);
  layBand(sheet, SNOW, tones[0], crest, foot);
  layBand(sheet, SNOW, tones[1], foot, line(halfShade));
}

/** Between two lines that share their ends. */
function layBand(sheet: Sheet, tone: number, shade: number, upper: Vector3[], lower: Vector3[]): void {
  const color = colorMix(tone, SNOW_TONES.shade, shade);
  const corner = (at: Vector3): Corner => ({ at, normal: UP, color });
  for (let station = 1; station < upper.length; station++)
    sheet.face(
      corner(lower[station - 1]),
      corner(lower[station]),
      corner(upper[station]),
      corner(upper[station - 1]),
    );
}
