// A round-topped opening that shines: a portal, or the mouth of a furnace.
import { lerp } from '../../../../../game/core/numbers';
import { shaded, type Tone } from '../../../../kit3d/geometry';
import { point, type Triple } from '../../../../kit3d/props/mesh/space';
import type { FacilityBuildContext } from '../site';

interface ArchSize {
  radius: number;
  /** Above the foot: where the straight sides end, and where it shines most. */
  spring: number;
  middle: number;
}

/** From the middle to the rim. */
type Shine = readonly { tone: Tone; glow: number }[];

const ARC_STEPS = 12;

/** `at` is the middle of its foot. */
export function glowingArch(
  site: FacilityBuildContext,
  [x, y, z]: Triple,
  { radius, spring, middle }: ArchSize,
  shine: Shine,
): void {
  const arc = Array.from({ length: ARC_STEPS + 1 }, (_, step) => {
    const angle = (step / ARC_STEPS) * Math.PI;
    return point(Math.cos(angle) * radius, spring + Math.sin(angle) * radius, 0);
  });
  const rim = [point(radius, 0, 0), point(radius, spring / 2, 0), ...arc];
  rim.push(point(-radius, spring / 2, 0), point(-radius, 0, 0), point(0, 0, 0));
  const front = point(0, 0, 1);
  const corner = (ring: number, index: number) => {
    const share = ring / (shine.length - 1);
    const { x: aside, y: height } = rim[index % rim.length];
    const { tone, glow } = shine[ring];
    // The inner rings are round, and the outer ones fit the opening.
    const round = lerp(radius / Math.hypot(aside, height - middle), 1, share) * share;
    const at = point(x + aside * round, y + middle + (height - middle) * round, z);
    return { at, colour: shaded(tone, 1), glow };
  };
  site.mesh.detail(() => {
    for (let ring = 1; ring < shine.length; ring++) {
      for (let index = 0; index < rim.length; index++) {
        const [a, b, c, d] = [
          corner(ring - 1, index),
          corner(ring, index),
          corner(ring, index + 1),
          corner(ring - 1, index + 1),
        ];
        site.mesh.triF(a, b, c, front);
        site.mesh.triF(a, c, d, front);
      }
    }
  });
}
