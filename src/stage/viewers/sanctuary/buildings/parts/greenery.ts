// Shrubs, grass, paths and grown props around a building. They follow the seed, which all facilities of one kind share.
import { TAU } from '../../../../../game/core/numbers';
import { colorMix, shaded } from '../../../../kit3d/geometry';
import { procProp } from '../../../../kit3d/props';
import { placed, point, type Triple, UPRIGHT } from '../../../../kit3d/props/mesh/space';
import { box } from '../kit/solids';
import { knob } from '../kit/turned';
import type { FacilityBuildContext } from '../site';

/**
 * Grows the green surroundings of a building: shrubs in an arc before it and, on fine models only,
 * a ring of grass and a stone path. Shrubs, tufts and stones all draw from the one `site.rng`, so
 * the order and number of draws matter: one more draw anywhere changes everything drawn after it.
 * Grown props take their seed from `site.seed` instead and leave that sequence alone.
 */
export const BLOSSOMS = [0xff6f91, 0xffd24d, 0xffffff, 0xb18cff];

/**
 * `arc` is in radians and centred on the front, so shrubs stand up to 1.35, about 77 degrees, to
 * either side.
 */
const GARDEN = { arc: 2.7, shrubs: 10, fewShrubs: 5, flowering: 0.45, tufts: 16, stones: 5, path: 0.28 };

export function shrub(site: FacilityBuildContext, [x, y, z]: Triple, size: number, flowers = 0): void {
  const { rng, palette } = site;
  site.mesh.detail(() => {
    // Gives two balls for a draw below about 0.36, and otherwise three.
    const balls = 2 + Math.round(1.4 * rng());
    for (let ball = 0; ball < balls; ball++) {
      const [left, ahead] = [x + 1.1 * size * (rng() - 0.5), z + 0.7 * size * (rng() - 0.5)];
      const radius = size * (0.55 + 0.3 * rng());
      const tone = colorMix(palette.leaf, palette.leafHi, 0.1 + 0.4 * rng());
      knob(site, [left, y + 0.5 * radius, ahead], radius, tone, {
        tall: 0.8,
        sides: 7,
        low: 0.6,
        flat: true,
      });
    }
    for (let flower = 0; flower < flowers; flower++) {
      const at: Triple = [
        x + 1.4 * size * (rng() - 0.5),
        y + size * (0.7 + 0.3 * rng()),
        z + 0.9 * size * (rng() - 0.3),
      ];
      knob(site, at, 0.024, rng.pick(BLOSSOMS), { sides: 5, glow: 0.1 });
    }
  });
}

export function grassTufts(
  site: FacilityBuildContext,
  [x, y, z]: Triple,
  radius: number,
  count: number,
): void {
  const { rng, palette, mesh } = site;
  mesh.detail(() => {
    for (let tuft = 0; tuft < count; tuft++) {
      const angle = TAU * rng();
      // Tufts stand in a ring from 0.9 to 1.15 of the radius and leave the inside bare.
      const reach = radius * (0.9 + 0.25 * rng());
      const root = point(x + Math.sin(angle) * reach, y, z + Math.cos(angle) * reach * 0.9);
      // Three blades share a root, each turned and leaning its own way, so that the tuft fans out.
      for (let blade = -1; blade <= 1; blade++) {
        const turn = 0.9 * blade;
        const side = point(Math.cos(turn), 0, Math.sin(turn)).multiplyScalar(0.015);
        const tone = colorMix(palette.leaf, palette.leafHi, rng());
        const tip = root.clone().add(point((rng() - 0.5) * 0.06 + 0.03 * blade, 0.08 + 0.07 * rng(), 0));
        const foot = shaded(tone, 0.7);
        mesh.triF(
          { at: root.clone().sub(side), colour: foot },
          { at: root.clone().add(side), colour: foot },
          { at: tip, colour: shaded(tone, 1.15) },
          point(0, 0.3, 1),
          0.8,
        );
      }
    }
  });
}

export function pathStones(site: FacilityBuildContext, from: Triple, to: Triple, count: number): void {
  const { rng, palette } = site;
  site.mesh.detail(() => {
    for (let index = 0; index < count; index++) {
      // A single stone lies at `from`; without this check its share would be 0 / 0, and its place
      // NaN.
      const share = count > 1 ? index / (count - 1) : 0;
      const length = 0.08 + 0.025 * rng();
      const x = from[0] + (to[0] - from[0]) * share + (rng() - 0.5) * 0.06;
      const z = from[2] + (to[2] - from[2]) * share;
      const turn = 3 * rng();
      const tone = colorMix(palette.stone, palette.stoneLo, 0.3 + 0.3 * rng());
      // Every stone takes its height from `from`; that of `to` is ignored.
      box(site, [x, from[1], z], [1.4 * length, 0.02, length], tone, { turn, bevel: 0.008 });
    }
  });
}

/** An arc of shrubs in front, grass all round and a path to the door. */
export function landscaping(
  site: FacilityBuildContext,
  { radiusX, radiusZ, z = 0, path = 0 }: { radiusX: number; radiusZ: number; z?: number; path?: number },
): void {
  const { rng, fine } = site;
  for (let index = 0; index < (fine ? GARDEN.shrubs : GARDEN.fewShrubs); index++) {
    const angle = GARDEN.arc * (rng() - 0.5);
    const reach = radiusZ * (0.95 + 0.1 * rng());
    const size = 0.1 + 0.07 * rng();
    // Drawn before the shrub is built, as `shrub` goes on with the same random sequence.
    const flowers = rng() < GARDEN.flowering ? 3 : 0;
    shrub(site, [Math.sin(angle) * radiusX, 0, z + Math.cos(angle) * reach], size, flowers);
  }
  // Coarse models stop here and have made fewer draws, so whatever uses `rng` afterwards gets
  // other numbers than on a fine one.
  if (!fine) return;
  grassTufts(site, [0, 0, z], 0.98 * radiusX, GARDEN.tufts);
  pathStones(site, [0, 0, path], [0.05, 0, path + GARDEN.path], GARDEN.stones);
}

/** A grown prop, merged into the building. */
export function placeProp(
  site: FacilityBuildContext,
  kind: string,
  theme: string,
  seedOffset: number,
  at: Triple,
  scale: number,
): void {
  const prop = procProp(kind, theme, site.seed + seedOffset, Math.max(1, site.detail));
  // `applyMatrix4` changes a geometry in place, so the prop is copied first and stays as
  // `procProp` returned it.
  const shape = prop.geo.clone().applyMatrix4(placed(at, UPRIGHT, scale));
  site.mesh.detail(() => site.mesh.merge(shape));
  // The copy serves only the merge, so it is released once that is done.
  shape.dispose();
}
