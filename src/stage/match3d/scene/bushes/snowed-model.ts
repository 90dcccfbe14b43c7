// A modelled bush in the snow: its leaves lie close on soft round boughs, green where they were white, under a cap of snow.
import { type BufferGeometry, Color, Vector3 } from 'three';
import { clamp01, smoothstep, times } from '../../../../game/core/numbers';
import { colorMix, shaded } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import { packParts } from '../../scenery/stonework/packing';
import { type Corner, Sheet } from '../../scenery/stonework/sheet';
import { BushForm, crestAt } from './bush-form';
import { fromSnow, layBushSnow } from './bush-snow';

const SNOW_SIDES = 22;
/** A model is one unit wide, and a sheet would take its berries for slivers. */
const WORKING_SIZE = 100;
/** How much of their own height above or below the others its leaves keep, and how far out they may end. */
const LEAVES = { kept: 0.3, farthest: 1.08 } as const;
/** Berries keep all of it, and hang on the leaves. */
const BERRY_LIFT = -0.03;
/** Between them a leaf turns from the dark of the bush's depth to its own green. */
const DEPTH = [-0.09, 0.05] as const;
/** And between these its tip turns light. */
const TIP = [0.04, 0.16] as const;
/** A slender bush would hide less than one expects, so it is at least so wide for its height. */
const LEAST_WIDTH = 0.66;
/** How much of a normal is the leaf's own. */
const OWN_NORMAL = 0.14;
/** A leaf's face that looks down more than this is left out. */
const LEAST_RISE = -0.4;
/** Snow covers leaves up to this share of the way to its edge, and shades those just beyond it. */
const UNDER_SNOW = 0.88;
const SHADE = { until: 1.4, strength: 0.45 } as const;

const snowed = new WeakMap<BufferGeometry, BufferGeometry>();

/** The same bush gives the same geometry. */
export function snowedIn(bush: BufferGeometry, leaves: Growth['leaves']): BufferGeometry {
  const known = snowed.get(bush);
  if (known) return known;
  const made = coverWithSnow(bush, leaves);
  snowed.set(bush, made);
  return made;
}

function coverWithSnow(bush: BufferGeometry, leaves: Growth['leaves']): BufferGeometry {
  const position = bush.getAttribute('position');
  const points = times(position.count, (corner) =>
    new Vector3().fromBufferAttribute(position, corner).multiplyScalar(WORKING_SIZE),
  );
  const [halfWidth, height] = [
    Math.max(...points.map(({ x }) => Math.abs(x))),
    Math.max(...points.map(({ y }) => y)),
  ];
  const form = new BushForm(Math.max(halfWidth, LEAST_WIDTH * height), height);
  const corners = softened(bush, points, new BushForm(halfWidth, height), form, leaves);
  const index = bush.index ? Array.from(bush.index.array) : times(points.length, (corner) => corner);

  const sheet = new Sheet();
  for (let first = 0; first < index.length; first += 3) {
    const face = [0, 1, 2].map((step) => corners[index[first + step]]);
    if (face.some(({ at, snow }) => at.y > 0 && snow > UNDER_SNOW) && facesUp(face)) sheet.face(...face);
  }
  layBushSnow(sheet, form, SNOW_SIDES);
  const part = sheet.part();
  part.scale(1 / WORKING_SIZE, 1 / WORKING_SIZE, 1 / WORKING_SIZE);
  return packParts([part], 0).geo;
}

/** Or at least sideways: no one ever looks up at a bush. */
function facesUp([{ at: first }, { at: second }, { at: third }]: readonly Corner[]): boolean {
  const normal = second.clone().sub(first).cross(third.clone().sub(first));
  return normal.y > LEAST_RISE * normal.length();
}

/** Each corner where it lies on the soft form, and how far that is from the snow. */
function softened(
  bush: BufferGeometry,
  points: readonly Vector3[],
  model: BushForm,
  form: BushForm,
  [dark, base, light]: Growth['leaves'],
): (Corner & { snow: number })[] {
  const places = points.map((point) => model.locate(point));
  const usual = places.map(({ share }) => share).sort((one, other) => one - other)[places.length >> 1];
  return places.map(({ direction, share }, corner) => {
    const lift = share / usual - 1;
    const snow = fromSnow(direction);
    const own = new Color().fromBufferAttribute(bush.getAttribute('color'), corner);
    const isBerry = own.r > 1.5 * own.g;
    const farthest = snow < 1 ? 1 : LEAVES.farthest;
    const at = form.place(
      direction,
      isBerry ? 1 + BERRY_LIFT + lift : Math.min(farthest, 1 + LEAVES.kept * lift),
    );
    const normal = new Vector3().fromBufferAttribute(bush.getAttribute('normal'), corner);
    normal.multiplyScalar(OWN_NORMAL).add(form.normal(direction)).normalize();

    if (isBerry) return { at, normal, snow, color: own };
    const lit = crestAt(direction) * clamp01(0.4 + direction.y);
    const bright = clamp01(0.6 * lit + 0.25 * smoothstep(...TIP, lift));
    const green = colorMix(shaded(dark, 0.8), colorMix(base, light, bright), smoothstep(...DEPTH, lift));
    const shade = snow > 1 ? SHADE.strength * (1 - smoothstep(1, SHADE.until, snow)) : 0;
    return { at, normal, snow, color: green.multiplyScalar(1 - shade) };
  });
}
