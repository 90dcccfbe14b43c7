// Flat shapes in clear tones, as the snow beyond the wall is drawn: crests in the sun, their shade, and cast shadows.
import { type Color, Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import {
  colorMix,
  distanceBetween,
  type GroundPoint,
  mixHex,
  pointAround,
  type Tone,
} from '../../../kit3d/geometry';
import { type Sheet, UP } from '../../scenery/stonework/sheet';
import { SNOW_TONES, SUN } from '../../scenery/stonework/snow-cap';
import type { Side } from './layout';

/** Of the open snow: a little darker and bluer than where the fight is. */
export interface FieldTones {
  land: number;
  /** The same beside the wall, where it may lie in the shade. */
  foot: Tone;
  light: number;
  shade: number;
}

interface Dune {
  middle: GroundPoint;
  length: number;
  width: number;
  /** Share of its length by which it bends toward the sun. */
  bow: number;
  turn: number;
  /** Those that could overlap lie a little higher than one another. */
  layer: number;
}

/** Snow lies lower than the wall, and reaches under it. */
export const SNOW_PLANE = { height: 20, from: 112 } as const;
/** Over the plane: so far apart that none flickers through another. */
export const LIFTS = { dune: 1.2, layer: 0.5, print: 2.5, shadow: 2.8 } as const;

/** How far the land takes the colour of snow, and the snow that of its light and its shade. */
const FIELD = { snow: 0xacb8ec, share: 0.8, sunlit: 0xd6d8f2, light: 0.75, shade: 0.36 } as const;
const DUNE = {
  stations: 12,
  lightReach: 1.1,
  lip: 0.06,
  lipLight: 0.4,
  shadeReach: 0.7,
  shadeDepth: 0.5,
  rise: 1.8,
} as const;
const PRINTS = { pace: 19, aside: 6, sway: 26, length: 6, width: 3.6, sides: 7 } as const;
const SHADOW = { sides: 16, long: 1.25, wide: 0.92, aside: 0.5 } as const;

export function fieldTones(land: number): FieldTones {
  const field = mixHex(land, FIELD.snow, FIELD.share);
  return {
    land: field,
    foot: field,
    light: mixHex(field, FIELD.sunlit, FIELD.light),
    shade: mixHex(field, SNOW_TONES.shade, FIELD.shade),
  };
}

/** A place beyond the side, so far over the snow. */
export function onPlane(side: Side, along: number, out: number, lift: number): Vector3 {
  const { x, y } = side.at(along, out);
  return new Vector3(x, SNOW_PLANE.height + lift, y);
}

interface Spot {
  at: Vector3;
  color: Color;
}

/** Seen from above, whichever way round its corners run. */
function laySurface(sheet: Sheet, ...spots: readonly Spot[]): void {
  const area = spots.reduce((sum, { at: { x, z } }, index) => {
    const next = spots[(index + 1) % spots.length].at;
    return sum + z * next.x - x * next.z;
  }, 0);
  const corners = spots.map((spot) => ({ ...spot, normal: UP }));
  sheet.face(...(area < 0 ? corners.reverse() : corners));
}

/** In one tone. */
export function layFlat(sheet: Sheet, tone: Tone, ...points: readonly Vector3[]): void {
  const color = colorMix(tone, tone, 0);
  laySurface(sheet, ...points.map((at) => ({ at, color })));
}

/** A drift that the wind has left: it rises softly out of the land to a lip in the sun, and its shade fades out behind. */
export function layDune(
  sheet: Sheet,
  { middle, length, width, bow, turn, layer }: Dune,
  { light, shade }: FieldTones,
  landAt: (place: GroundPoint) => Tone,
): void {
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const height = SNOW_PLANE.height + LIFTS.dune + LIFTS.layer * layer;
  const line = (aside: number, tone?: Tone, depth = 1) =>
    times(DUNE.stations + 1, (station): Spot => {
      const share = (2 * station) / DUNE.stations - 1;
      const swell = 1 - share * share;
      const [along, across] = [(share * length) / 2, swell * (aside * width - bow * length)];
      const place = { x: middle.x + along * cos - across * sin, y: middle.y + along * sin + across * cos };
      const land = landAt(place);
      // Toward its ends it sinks into the land.
      const color = colorMix(land, tone ?? land, depth * Math.min(1, DUNE.rise * swell));
      return { at: new Vector3(place.x, height, place.y), color };
    });
  const lip = colorMix(light, SNOW_TONES.light, DUNE.lipLight);
  layRibbon(sheet, line(-DUNE.lightReach), line(-DUNE.lip, light));
  layRibbon(sheet, line(-DUNE.lip, lip), line(0, lip));
  layRibbon(sheet, line(0, shade, DUNE.shadeDepth), line(DUNE.shadeReach));
}

/** Between two lines of as many spots. */
export function layRibbon(sheet: Sheet, one: readonly Spot[], other: readonly Spot[]): void {
  for (let station = 1; station < one.length; station++)
    laySurface(sheet, one[station - 1], one[station], other[station], other[station - 1]);
}

/** Small prints in pairs, from one place to another. */
export function layTracks(sheet: Sheet, from: GroundPoint, to: GroundPoint, { shade }: FieldTones): void {
  const { pace, aside, sway, length, width, sides } = PRINTS;
  const course = Math.atan2(to.y - from.y, to.x - from.x);
  const across = course + Math.PI / 2;
  const steps = Math.floor(distanceBetween(from, to) / pace);
  for (let step = 0; step < steps; step++) {
    const bend = sway * Math.sin((TAU * step) / steps) + (step % 2 ? aside : -aside);
    const middle = pointAround(pointAround(from, course, step * pace), across, bend);
    const rim = times(sides, (side) => {
      const ahead = pointAround(middle, course, length * Math.cos((TAU * side) / sides));
      const { x, y } = pointAround(ahead, across, width * Math.sin((TAU * side) / sides));
      return new Vector3(x, SNOW_PLANE.height + LIFTS.print, y);
    });
    layFlat(sheet, shade, ...rim);
  }
}

/** Away from the low sun, of something round. */
export function castShadow(sheet: Sheet, tone: Tone, at: GroundPoint, radius: number, tallness = 1): void {
  const { sides, long, wide, aside } = SHADOW;
  const away = Math.atan2(-SUN.y, -SUN.x);
  const middle = pointAround(at, away, aside * radius * tallness);
  const rim = times(sides, (side) => {
    const angle = (TAU * side) / sides;
    const ahead = pointAround(middle, away, long * radius * tallness * Math.cos(angle));
    const { x, y } = pointAround(ahead, away + Math.PI / 2, wide * radius * Math.sin(angle));
    return new Vector3(x, SNOW_PLANE.height + LIFTS.shadow, y);
  });
  layFlat(sheet, tone, ...rim);
}
