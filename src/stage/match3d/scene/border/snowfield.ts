// The land around a snowy arena: banks heaped against the wall, one calm plane with a few long drifts, and now and
// then a group of firs and bushes.
import { Vector3 } from 'three';
import { funFlags } from '../../../../game/core/flags';
import { lerp, smoothstep } from '../../../../game/core/numbers';
import { colorMix, type GroundPoint, vnoise3 } from '../../../kit3d/geometry';
import type { SceneryLook } from '../../looks';
import { adorn } from '../../scenery/stonework/ornaments';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import type { Workbench } from '../../scenery/stonework/workbench';
import { isBeforeLandmark, SNOW_PLANE, type Span } from './land';
import type { Side } from './layout';

/** A bank rises beyond the play area from one distance to the next, and falls again between the other two. */
const BANK = {
  step: 28,
  rise: [74, 112],
  fall: [112, 250],
  /** Crests as shares of the wall's height: most stay below it, and some spill over. */
  crest: [0.1, 1.6],
  wave: 150,
  /** How far the foot of a bank wanders, and how long its bends are. */
  wander: 52,
  bend: 90,
  /** So long before its ends it sinks. */
  ends: 170,
  /** So high over the plane a bank is in full light. */
  brightAt: 46,
} as const;
const DRIFT = {
  every: 330,
  out: [210, 640],
  length: [420, 700],
  width: [50, 90],
  stations: 12,
  slant: -0.22,
  light: 0.55,
  shade: 0.42,
} as const;
const GROUPS = { every: 760, out: [215, 330], spread: 96 } as const;
const SCALES: Record<'tall' | 'low', readonly [number, number]> = { tall: [1.25, 1.75], low: [1.1, 1.6] };
const BLUE_SHADE = 0x5c84d0;
const SNOW_LIGHT = 0xd2e6ff;

/** `wallHeight` is that of the wall before it, from which the bank's own follows. */
export function layBank(
  bench: Workbench,
  side: Side,
  [from, to]: Span,
  { land }: SceneryLook,
  wallHeight: (along: number) => number,
): void {
  const { step, rise, fall, crest, wave, wander, bend, brightAt } = BANK;
  const lit = colorMix(land, SNOW_LIGHT, 0.45);
  const [near, far] = [rise[0] - wander / 2, fall[1] + wander / 2];
  const outline = [side.at(from, near), side.at(to, near), side.at(to, far), side.at(from, far)];
  bench.mound(outline, {
    step,
    fn(x, y) {
      const { along, out } = placeBeside(side, { x, y });
      const wandered = out + wander * (vnoise3(x / bend, y / bend, 8) - 0.5);
      const profile = smoothstep(...rise, wandered) * (1 - smoothstep(...fall, wandered));
      const swell = lerp(...crest, smoothstep(0.36, 0.78, vnoise3(x / wave, y / wave, 3)));
      // Two banks that met, above all in a corner, would cut through each other.
      const open = smoothstep(0, BANK.ends, Math.min(along - from, to - along));
      return SNOW_PLANE.height - 3 + profile * open * swell * wallHeight(along);
    },
    col: (_x, height) => colorMix(land, lit, (height - SNOW_PLANE.height) / brightAt),
  });
}

/** The other way round than `side.at`. */
function placeBeside(side: Side, { x, y }: GroundPoint): { along: number; out: number } {
  const corner = side.at(0, 0);
  const towards = (point: GroundPoint) =>
    (x - corner.x) * (point.x - corner.x) + (y - corner.y) * (point.y - corner.y);
  return { along: towards(side.at(1, 0)), out: towards(side.at(0, 1)) };
}

/** What lies and grows on the plane beyond a stretch of the wall. */
export function dressSnow(bench: Workbench, side: Side, [from, to]: Span, scenery: SceneryLook): void {
  for (let along = from + DRIFT.every * bench.between(0.1, 0.6); along < to; along += DRIFT.every)
    layDrift(bench, side.at(along, bench.between(...DRIFT.out)), scenery.land);
  if (!funFlags.on('mapRim3d')) return;
  for (let along = from + GROUPS.every * bench.between(0.15, 0.7); along < to; along += GROUPS.every)
    if (!isBeforeLandmark(side, along, scenery))
      plantGroup(bench, side, side.at(along, bench.between(...GROUPS.out)), scenery);
}

function plantGroup(bench: Workbench, side: Side, middle: GroundPoint, { skyline }: SceneryLook): void {
  const turn = bench.angle();
  // Nothing tall stands between the camera and the play area.
  const tall = side.name === 'near' ? 0 : 1 + Number(bench.chance(0.5));
  for (let plant = 0; plant < 3; plant++) {
    const isTall = plant < tall;
    const bearing = turn + 2.1 * plant;
    const reach = GROUPS.spread * bench.between(0.6, 0.95);
    const at = { x: middle.x + reach * Math.cos(bearing), y: middle.y + reach * Math.sin(bearing) };
    const scale = bench.between(...SCALES[isTall ? 'tall' : 'low']) * (plant === 2 ? 0.72 : 1);
    adorn(bench, isTall ? bench.pick(skyline) : 'leafyBush', { at, base: SNOW_PLANE.height - 2, scale });
  }
}

/** A crest drawn by the wind: light on its sunny side, shade behind it, and both fade into the plane. */
function layDrift(bench: Workbench, middle: GroundPoint, land: number): void {
  const { stations, slant } = DRIFT;
  const [length, width, bow] = [
    bench.between(...DRIFT.length),
    bench.between(...DRIFT.width),
    bench.between(0.05, 0.1),
  ];
  const turn = slant + bench.plusMinus(0.14);
  const height = SNOW_PLANE.height + 1.5;
  const colors = {
    land: colorMix(land, land, 0),
    light: colorMix(land, SNOW_LIGHT, DRIFT.light),
    shade: colorMix(land, BLUE_SHADE, DRIFT.shade),
  };
  const line = (aside: number, color: Corner['color']) =>
    Array.from({ length: stations + 1 }, (_, station): Corner => {
      const share = (2 * station) / stations - 1;
      const [along, across] = [(share * length) / 2, (1 - share * share) * (aside * width - bow * length)];
      const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
      return {
        at: new Vector3(middle.x + along * cos - across * sin, height, middle.y + along * sin + across * cos),
        normal: UP,
        color,
      };
    });
  const sheet = new Sheet();
  const band = (far: Corner[], near: Corner[]) => {
    for (let station = 0; station < stations; station++)
      sheet.face(near[station], near[station + 1], far[station + 1], far[station]);
  };
  band(line(-1, colors.land), line(0, colors.light));
  band(line(0, colors.shade), line(0.9, colors.land));
  bench.parts.push(sheet.part());
}
