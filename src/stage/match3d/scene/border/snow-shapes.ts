// Flat shapes in clear tones, as the snow beyond the wall is drawn: crests in the sun, their shade, and cast shadows.
import { Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, type GroundPoint, mixHex, pointAround, type Tone } from '../../../kit3d/geometry';
import { type Sheet, UP } from '../../scenery/stonework/sheet';
import { SNOW_TONES, SUN } from '../../scenery/stonework/snow-cap';
import type { Side } from './layout';

/** Of the open snow: a little darker and bluer than where the fight is. */
export interface FieldTones {
  land: number;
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
export const LIFTS = { dune: 1.2, layer: 0.5, shadow: 2.8 } as const;

/** How far the land takes the colour of snow, and the snow that of its light and its shade. */
const FIELD = { snow: 0xacb8ec, share: 0.8, sunlit: 0xd6d8f2, light: 0.75, shade: 0.36 } as const;
const DUNE = { stations: 10, lightReach: 0.6 } as const;
const SHADOW = { sides: 11, long: 1.25, wide: 0.92, aside: 0.5 } as const;

export function fieldTones(land: number): FieldTones {
  const field = mixHex(land, FIELD.snow, FIELD.share);
  return {
    land: field,
    light: mixHex(field, FIELD.sunlit, FIELD.light),
    shade: mixHex(field, SNOW_TONES.shade, FIELD.shade),
  };
}

/** A place beyond the side, so far over the snow. */
export function onPlane(side: Side, along: number, out: number, lift: number): Vector3 {
  const { x, y } = side.at(along, out);
  return new Vector3(x, SNOW_PLANE.height + lift, y);
}

/** Seen from above, whichever way round its corners run. */
export function layFlat(sheet: Sheet, tone: Tone, ...points: readonly Vector3[]): void {
  const area = points.reduce((sum, { x, z }, index) => {
    const next = points[(index + 1) % points.length];
    return sum + z * next.x - x * next.z;
  }, 0);
  const color = colorMix(tone, tone, 0);
  const corners = points.map((at) => ({ at, normal: UP, color }));
  sheet.face(...(area < 0 ? corners.reverse() : corners));
}

/** A crest drawn by the wind, with light before it and shade behind. */
export function layDune(
  sheet: Sheet,
  { middle, length, width, bow, turn, layer }: Dune,
  { light, shade }: FieldTones,
): void {
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const line = (aside: number) =>
    times(DUNE.stations + 1, (station) => {
      const share = (2 * station) / DUNE.stations - 1;
      const swell = 1 - share * share;
      const [along, across] = [(share * length) / 2, swell * (aside * width - bow * length)];
      return new Vector3(
        middle.x + along * cos - across * sin,
        SNOW_PLANE.height + LIFTS.dune + LIFTS.layer * layer,
        middle.y + along * sin + across * cos,
      );
    });
  const crest = line(0);
  layRibbon(sheet, light, line(-DUNE.lightReach), crest);
  layRibbon(sheet, shade, crest, line(1));
}

/** Between two lines of as many points. */
function layRibbon(sheet: Sheet, tone: Tone, one: readonly Vector3[], other: readonly Vector3[]): void {
  for (let station = 1; station < one.length; station++)
    layFlat(sheet, tone, one[station - 1], one[station], other[station], other[station - 1]);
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
