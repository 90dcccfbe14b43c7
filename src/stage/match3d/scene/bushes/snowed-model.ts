// A modelled bush in the snow. Its own leaves are white there, so of the model only its size is kept.
import { type BufferGeometry, Vector3 } from 'three';
import type { Growth } from '../../looks/types';
import { packParts } from '../../scenery/stonework/packing';
import { Sheet } from '../../scenery/stonework/sheet';
import { BushForm } from './bush-form';
import { growSnowyBush } from './snowy-bush';

/** A model is one unit wide, and a sheet would take its berries for slivers. */
const WORKING_SIZE = 100;
/** A slender bush would hide less than one expects, so it is at least so wide for its height. */
const LEAST_WIDTH = 0.66;

const snowed = new WeakMap<BufferGeometry, BufferGeometry>();

/** The same bush gives the same geometry. */
export function snowedIn(bush: BufferGeometry, leaves: Growth['leaves'], snowfall = 0): BufferGeometry {
  const known = snowed.get(bush);
  if (known) return known;
  if (!bush.boundingBox) bush.computeBoundingBox();
  const { min, max } = bush.boundingBox ?? { min: new Vector3(), max: new Vector3() };
  const height = WORKING_SIZE * max.y;
  const halfWidth = WORKING_SIZE * Math.max(max.x, -min.x);
  const sheet = new Sheet();
  growSnowyBush(
    sheet,
    new BushForm(Math.max(halfWidth, LEAST_WIDTH * height), height),
    leaves,
    'close',
    snowfall,
  );
  const part = sheet.part();
  part.scale(1 / WORKING_SIZE, 1 / WORKING_SIZE, 1 / WORKING_SIZE);
  const { geo } = packParts([part], 0);
  snowed.set(bush, geo);
  return geo;
}
