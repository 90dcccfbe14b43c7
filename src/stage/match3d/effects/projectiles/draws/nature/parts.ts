// What the shots of several nature species share.
import { Color } from 'three';
import { HitFit } from '../../../fit/hit-fit';
import type { Shot } from '../../shot';
import type { Burst } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';

/** Green thorns would pass for grass. Brighter than white, since it multiplies a brown picture. */
export const IVORY = new Color(2.2, 2.8, 3.6);

export const LEAVES: Burst = {
  sprite: 'slash_01',
  from: PALETTE.leaf,
  to: PALETTE.feather,
  speed: 110,
  life: 0.55,
  size: 19,
  solid: true,
  gravity: 230,
  spin: 12,
};
export const THORNS: Burst = {
  sprite: 'trace_06',
  from: PALETTE.bramble,
  to: PALETTE.brambleDark,
  speed: 180,
  life: 0.33,
  size: 17,
  solid: true,
};

/** A line on the ground between two places of the simulation, which no fit may move. */
export function trueLine(
  shot: Shot,
  fromX: number,
  fromY: number,
  toX: number,
  toY: number,
  z: number,
  width: number,
  color: number,
): void {
  const fitted = HitFit.on;
  HitFit.on = false;
  shot.streaks.push(toX, z, toY, toX - fromX, 0, toY - fromY, width, color, false);
  HitFit.on = fitted;
}
