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

/** The lip and the shade are as wide as these shares of a ridge's length. */
const RIDGE = { stations: 6, bow: 0.1, lip: 0.035, shade: 0.13, lift: 0.5, tone: 0.75 } as const;
/** A long ridge with a shorter one below it: lengths, and places along and across the first. */
const GROUP = [
  { size: 1, along: -0.08, across: -0.06 },
  { size: 0.5, along: 0.3, across: 0.16 },
] as const;
const PLACES = { tries: 60, areaEach: 24_000, most: 3, apart: 0.8, leastRoom: 18 } as const;
const LENGTHS = [130, 105, 80, 58] as const;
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
  const { tries, areaEach, most, apart, leastRoom } = PLACES;
  const { minX, maxX, minY, maxY } = boundsOf(snow.flat);
  const places: GroundPoint[] = [...taken];
  const sheet = new Sheet();
  let wanted = Math.min(most, Math.max(1, Math.round(area / areaEach)));
  for (let attempt = 0; attempt < tries && wanted > 0; attempt++) {
    const at = { x: bench.between(minX, maxX), y: bench.between(minY, maxY) };
    if (signedDistance(at.x, at.y, snow.flat) < leastRoom) continue;
    const ridge = longestAt(at, snow.flat);
    if (!ridge || places.some((other) => distanceBetween(other, at) < apart * ridge.length)) continue;
    places.push(at);
    wanted--;
    const { bearing, length } = ridge;
    for (const { size, along, across } of GROUP.slice(0, bench.byDetail(2, 1))) {
      const ahead = pointAround(at, bearing, along * length);
      const middle = pointAround(ahead, bearing + Math.PI / 2, across * length);
      const part = { at: middle, bearing, length: size * length };
      if (roomOf(part, snow.flat) > ROOM[0] / 2) layRidge(sheet, part, snow.top + RIDGE.lift);
    }
  }
  bench.parts.push(sheet.part());
}

function longestAt(at: GroundPoint, flat: Outline): Ridge | undefined {
  for (const length of LENGTHS) {
    const ridges = BEARINGS.map((bearing) => ({ at, bearing: awayFromLight(bearing), length }));
    const rooms = ridges.map((ridge) => Math.min(ROOM[1], roomOf(ridge, flat)));
    const most = Math.max(...rooms);
    if (most >= ROOM[0]) return ridges[rooms.indexOf(most)];
  }
  return undefined;
}

/** How far its ends are from the edge of the snow. */
function roomOf({ at, bearing, length }: Ridge, flat: Outline): number {
  const ends = [-0.5, 0.5].map((end) => pointAround(at, bearing, end * length));
  return Math.min(...ends.map(({ x, y }) => signedDistance(x, y, flat)));
}

/** The same line, walked so that its right hand is the shady one. */
function awayFromLight(bearing: number): number {
  const right = bearing + Math.PI / 2;
  const light = Math.cos(right) * SIDE_LIGHT.x + Math.sin(right) * SIDE_LIGHT.y;
  return light > 0 ? bearing + Math.PI : bearing;
}

function layRidge(sheet: Sheet, { at, bearing, length }: Ridge, height: number): void {
  const { stations, bow, lip, shade, tone } = RIDGE;
  const [cos, sin] = [Math.cos(bearing), Math.sin(bearing)];
  const line = (aside: number) =>
    times(stations + 1, (station) => {
      const share = (2 * station) / stations - 1;
      const [along, across] = [(length * share) / 2, length * (1 - share * share) * (aside - bow)];
      return new Vector3(at.x + along * cos - across * sin, height, at.y + along * sin + across * cos);
    });
  const crest = line(0);
  layBand(sheet, SNOW_TONES.light, 0, line(-lip), crest);
  layBand(sheet, SNOW, tone, crest, line(shade));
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
