// The shining shards of the sanctuary: on towers, in shrines and in the ground.
import { Matrix4 } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { colorMix, shaded, type Tone } from '../../../../kit3d/geometry';
import type { Colourer } from '../../../../kit3d/props/mesh/mesh-builder';
import { placed, type Triple } from '../../../../kit3d/props/mesh/space';
import type { FacilityBuildContext } from '../site';
import { type Profile, turned } from './turned';

interface CrystalOptions {
  glow?: number;
  /** Tips the point to the front, and to the left. */
  forward?: number;
  left?: number;
  sides?: number;
}

/** Stands on `at`. Every facet has its own tone, which makes it look cut. */
export function glowCrystal(
  site: FacilityBuildContext,
  at: Triple,
  radius: number,
  height: number,
  tone: Tone,
  { glow = 1, forward = 0, left = 0, sides = 6 }: CrystalOptions = {},
): void {
  const profile: Profile = [
    [0.72 * radius, 0],
    [radius, 0.22 * height],
    [0.86 * radius, 0.7 * height],
    [0, height],
  ];
  const paint: Colourer = ({ p, disp2: facet }, colour) => {
    const light = solidHash(facet, 5, 0);
    const shine = light > 0.72 ? 0.5 : 0.1;
    colour.copy(colorMix(shaded(tone, 0.6 + 0.5 * light), 0xffffff, shine * (0.4 + (0.6 * p.y) / height)));
    return glow * (0.5 + 0.5 * light);
  };
  const tilt = new Matrix4().makeRotationX(forward).multiply(new Matrix4().makeRotationZ(left));
  site.mesh.detail(() => {
    site.mesh.within(placed(at).multiply(tilt), () => {
      turned(site, [0, 0, 0], profile, sides, paint, { flat: true });
    });
  });
}
