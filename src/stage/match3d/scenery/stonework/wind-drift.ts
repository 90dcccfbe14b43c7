// A crest of snow drawn by the wind: warm light rises to it on its sunny side, and its blue shade fades behind it.
import { Vector3 } from 'three';
import { colorMix, type GroundPoint, type Tone } from '../../../kit3d/geometry';
import { type Corner, Sheet, UP } from './sheet';
import type { Workbench } from './workbench';

interface WindDrift {
  middle: GroundPoint;
  /** Height of the snow on which it lies. */
  height: number;
  length: number;
  width: number;
  /** Share of its length by which it bends toward the sun. */
  bow: number;
  turn: number;
}

interface DriftTones {
  land: Tone;
  light: Tone;
  shade: Tone;
}

const STATIONS = 12;
/** How far the shade reaches, as a share of the sunny side. */
const SHADE_REACH = 0.7;

export function layWindDrift(
  bench: Workbench,
  { middle, height, length, width, bow, turn }: WindDrift,
  { land, light, shade }: DriftTones,
): void {
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const line = (aside: number, tone: Tone) =>
    Array.from({ length: STATIONS + 1 }, (_, station): Corner => {
      const share = (2 * station) / STATIONS - 1;
      const swell = 1 - share * share;
      const [along, across] = [(share * length) / 2, swell * (aside * width - bow * length)];
      return {
        at: new Vector3(middle.x + along * cos - across * sin, height, middle.y + along * sin + across * cos),
        normal: UP,
        color: colorMix(land, tone, Math.sqrt(swell)),
      };
    });
  const sheet = new Sheet();
  const band = (far: Corner[], near: Corner[]) => {
    for (let station = 0; station < STATIONS; station++)
      sheet.face(near[station], near[station + 1], far[station + 1], far[station]);
  };
  band(line(-1, land), line(0, light));
  band(line(0, shade), line(SHADE_REACH, land));
  bench.parts.push(sheet.part());
}
