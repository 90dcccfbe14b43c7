// What burns in front of a building: lanterns and fire bowls.
import { TAU } from '../../../../../game/core/numbers';
import { colorMix, shaded, type Tone } from '../../../../kit3d/geometry';
import type { Triple } from '../../../../kit3d/props/mesh/space';
import { beam, box } from '../kit/solids';
import { cone, cylinder, knob, rising, turned } from '../kit/turned';
import { type FacilityBuildContext, standing } from '../site';

const FLAME = { foot: 0xff7a18, tip: 0xffe28a, ember: 0xff9a30 };

/**
 * Post, lantern and roof are stacked from the foot upward in a local frame, which standing then
 * moves to at. It all runs inside detail, so the lamp gets no outline. Callers can change the
 * glass and its glow, while the ironwork keeps the palette's tones.
 */
export function lampPost(
  site: FacilityBuildContext,
  at: Triple,
  height = 0.4,
  { glow = 1.3, glass = site.palette.glass }: { glow?: number; glass?: Tone } = {},
): void {
  const { woodLo, iron, gold } = site.palette;
  const part = () => {
    cylinder(site, [0, 0, 0], { radius: 0.022, height, segments: 6 }, woodLo, { topRadius: 0.016 });
    box(site, [0, height, 0], [0.075, 0.012, 0.075], iron, { turn: 0.4 });
    box(site, [0, height + 0.012, 0], [0.055, 0.075, 0.055], glass, { turn: 0.4, glow, foot: 0.9 });
    for (let corner = 0; corner < 4; corner++) {
      // The lantern is turned by 0.4, so its corners lie an eighth of a turn further on. The iron
      // bars stand 0.042 out, just beyond the glass corner at about 0.039 (half of 0.055 times the
      // root of 2).
      const angle = 0.4 + Math.PI / 4 + (corner * TAU) / 4;
      const place: Triple = [Math.sin(angle) * 0.042, height + 0.012, Math.cos(angle) * 0.042];
      box(site, place, [0.01, 0.075, 0.01], iron, { turn: 0.4 });
    }
    cone(site, [0, height + 0.087, 0], { radius: 0.062, height: 0.05, segments: 4 }, iron, {
      start: 0.4 + Math.PI / 4,
    });
    knob(site, [0, height + 0.142, 0], 0.012, gold, { sides: 5 });
  };
  site.mesh.detail(() => standing(site, at, 0, part));
}

export function brazier(site: FacilityBuildContext, at: Triple, legs = 0.3, scale = 1): void {
  const { iron } = site.palette;
  const part = () => {
    for (let leg = 0; leg < 3; leg++) {
      const angle = (leg * TAU) / 3;
      // Scale widens the stance but leaves legs alone, so legs is the true height of the bowl's
      // foot at any scale.
      const [sin, cos] = [Math.sin(angle) * scale, Math.cos(angle) * scale];
      beam(site, [0.075 * sin, 0, 0.075 * cos], [0.03 * sin, legs, 0.03 * cos], [0.016, 0.016], iron);
    }
    // Pairs of radius and height: up the outside to the lip at 0.065, then inward and down to
    // 0.04, the height at which the flame is set.
    const bowl = [
      [0.03, 0],
      [0.085, 0.02],
      [0.12, 0.065],
      [0.1, 0.065],
      [0.06, 0.04],
    ].map(([radius, height]) => [radius * scale, height * scale] as const);
    turned(site, [0, legs, 0], bowl, 8, rising(iron, legs, 0.07 * scale, { low: 0.7, high: 1.4 }));
    flame(site, [0, legs + 0.04 * scale, 0], scale);
  };
  site.mesh.detail(() => standing(site, at, 0, part));
}

function flame(site: FacilityBuildContext, at: Triple, scale: number): void {
  const height = 0.23 * scale;
  const tongue = [
    [0.06, 0],
    [0.085, 0.3],
    [0.05, 0.65],
    [0, 1],
  ].map(([radius, share]) => [radius * scale, share * height] as const);
  turned(site, at, tongue, 6, ({ p }, colour) => {
    // Subtracting the foot makes the blend run from 0 at the base to 1 at the tip, wherever the
    // fire stands.
    colour.copy(colorMix(FLAME.foot, FLAME.tip, (p.y - at[1]) / height));
    return 2;
  });
  knob(site, at, 0.04 * scale, shaded(FLAME.ember, 1), { sides: 6, glow: 1.6 });
}
