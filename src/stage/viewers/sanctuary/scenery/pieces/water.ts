// Ponds, with and without ice, and the whirlpool.
import { CircleGeometry, CylinderGeometry, RingGeometry, SphereGeometry, TorusGeometry } from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, smoothstep, TAU, times } from '../../../../../game/core/numbers';
import type { Corner } from '../../../../kit3d/props/mesh/mesh-builder';
import { weldPositions } from '../../../../kit3d/props/mesh/shapes';
import { placed, point, UP } from '../../../../kit3d/props/mesh/space';
import { blend, type PieceContext, plain, raw, tone, WHITE } from './context';
import { branch } from './growth';
import { smallRock } from './rocks';

/**
 * Flat shapes are built facing z. This quarter turn about x makes them face up, and their own y
 * then runs along the ground. That is why the ponds put their depth into the second scale.
 */
const LYING = -TAU / 4;
const POND = {
  water: raw(0.18, 0.62, 0.9),
  shore: tone(0x7fd8ff),
  deep: tone(0x1f66b4),
  depth: 0.72,
  foam: tone(0xd6f4ff),
  /** Inner and outer radius, and height. */
  ripples: [
    [0.82, 0.86, 0.045],
    [0.5, 0.52, 0.046],
  ],
} as const;
const REED_HEAD = raw(0.42, 0.24, 0.12);

function pond(context: PieceContext): void {
  const { builder, rng, palette } = context;
  const lying = placed([0, 0.04, 0], [LYING, 0, 0], [1, POND.depth, 1]);
  builder.add(new RingGeometry(0, 0.95, 20, 5), lying, ({ p }, colour) => {
    // The pond is squeezed in z, and dividing by the depth undoes that. A point at z 0.684 counts
    // as 0.95, the same as the rim at the side, so the bands of colour follow the oval.
    const out = Math.hypot(p.x, p.z / POND.depth);
    blend(colour, POND.deep, POND.water, smoothstep(0.1, 0.55, out));
    colour.lerp(POND.shore, 0.75 * smoothstep(0.6, 0.95, out));
    return 0.12;
  });
  for (const [inner, outer, height] of POND.ripples) {
    const ripple = placed([0, height, 0], [LYING, 0, 0], [1, POND.depth, 1]);
    builder.add(new RingGeometry(inner, outer, 24), ripple, plain(POND.foam, 0.1));
  }
  // The stones follow an oval of 1 by 0.74, just outside the water's 0.95 by 0.68, and cover its
  // edge.
  times(14, (index) => {
    const angle = (index / 14) * TAU;
    const radius = 0.11 + rng() * 0.07;
    const place = placed([Math.cos(angle), 0.04, 0.74 * Math.sin(angle)], [0, rng() * 3, 0], [1, 0.6, 1]);
    builder.add(new SphereGeometry(radius, 7, 4), place, ({ p, n }, colour) => {
      // The draw happens at each call of the colourer, so the shade varies over one stone. It also
      // means that a change in the sphere's detail shifts all later draws from this rng.
      blend(colour, palette.rock[0], palette.rock[1], rng() * 0.5);
      colour.multiplyScalar(0.7 + 0.3 * clamp01(p.y / radius + 0.5));
      // Faces that look up take some leaf green, like moss.
      if (n.y > 0.6) colour.lerp(palette.leaf[1], 0.4);
      return 0;
    });
  });
  // Even numbers bear a head, so four of the seven reeds do.
  times(7, (index) => {
    pondReed(context, index % 2 === 0);
  });
  for (const [x, z] of [
    [-0.25, 0.1],
    [0.3, -0.12],
  ]) {
    // The gap of 0.7 in the circle is the notch of a lily pad.
    const pad = new CircleGeometry(0.17, 8, 0.4, TAU - 0.7);
    const leaf = plain(palette.leaf[1].clone().multiplyScalar(0.9));
    // The pad is laid flat in its own geometry first, so the random turn spins it on the water
    // instead of tipping it.
    builder.add(pad.rotateX(LYING), placed([x, 0.06, z], [0, rng() * 3, 0]), leaf);
  }
}

function pondReed({ builder, rng, palette }: PieceContext, hasHead: boolean): void {
  const angle = 0.4 + rng() * 1.6;
  // The angle stays between 0.4 and 2.0, where the sine is positive. The reeds therefore stand on
  // the far side, at z from about -0.33 to -0.7.
  const [x, z] = [0.82 * Math.cos(angle), -0.6 * Math.sin(angle) - 0.1];
  const height = 0.5 + rng() * 0.4;
  const lean = (rng() - 0.5) * 0.2;
  const stem = placed([x, height / 2, z], [0, 0, lean]);
  builder.add(branch(0.012, 0.018, height, 3), stem, plain(palette.leaf[1]), { sway: 1 });
  if (!hasHead) return;
  // The stem turns about its middle, so its top moves by half its height times the lean. A reed
  // 0.8 high with a lean of 0.1 has its head 0.04 to the side.
  const top = placed([x - (lean * height) / 2, height, z]);
  builder.add(new CylinderGeometry(0.035, 0.035, 0.16, 7), top, plain(REED_HEAD), { sway: 1 });
}

const ICE = {
  radius: 0.95,
  depth: 0.74,
  middle: raw(0.42, 0.68, 0.92),
  rim: tone(0xcfe9fb),
  deep: tone(0x2f6fb8),
  bank: tone(0x9ab8e0),
  crack: tone(0x6a9ed0),
};

function frozenPond(context: PieceContext): void {
  const { builder, palette } = context;
  const { radius, depth } = ICE;
  builder.add(
    new RingGeometry(0, radius, 28, 4),
    placed([0, 0.045, 0], [LYING, 0, 0], [1, depth, 1]),
    ({ p }, colour) => {
      const out = Math.hypot(p.x, p.z / depth) / radius;
      // The middle colour holds up to about 0.37 of the way out, then grows to 0.95 of the rim's.
      // The darker patches of the next step stay within 0.55.
      blend(colour, ICE.middle, ICE.rim, clamp01(1.5 * out - 0.55));
      colour.lerp(ICE.deep, 0.45 * clamp01(0.55 - out) * fbm3(3 * p.x, 0, 3 * p.z, 9, 2));
      return 0.1;
    },
  );
  const snow = palette.cap ?? WHITE;
  // The snow ring runs at 0.969 with a thickness of 0.16, so it covers the ice from about 0.81
  // outward and hides its edge. Its third scale halves the height, because that axis points up
  // once the ring lies flat.
  const bank = weldPositions(new TorusGeometry(1.02 * radius, 0.16, 10, 36));
  builder.add(bank, placed([0, 0.03, 0], [LYING, 0, 0], [1, depth, 0.5]), ({ n }, colour) => {
    blend(colour, snow, ICE.bank, 0.6 * clamp01(0.55 - n.y)).multiplyScalar(0.94 + 0.08 * n.y);
    return 0;
  });
  times(3, () => iceCrack(context));
}

/**
 * The crack is a chain of three thin triangles. Each starts 0.02 wide and ends in a point, and the
 * next begins at that point with a heading changed by up to 0.55. It lies at 0.058, just above the
 * ice at 0.045. The step is shorter in z because the pond is squeezed that way.
 */
function iceCrack({ builder, rng }: PieceContext): void {
  let at = point((rng() - 0.5) * 0.4, 0.058, (rng() - 0.5) * 0.3);
  let heading = rng.angle();
  times(3, () => {
    const next = point(at.x + 0.24 * Math.cos(heading), at.y, at.z + 0.17 * Math.sin(heading));
    const [dx, dz] = [-0.01 * Math.sin(heading), 0.01 * Math.cos(heading)];
    const left = { at: point(at.x + dx, at.y, at.z + dz), colour: ICE.crack };
    const right = { at: point(at.x - dx, at.y, at.z - dz), colour: ICE.crack };
    builder.triF(left, right, { at: next, colour: ICE.crack }, UP);
    at = next;
    heading += (rng() - 0.5) * 1.1;
  });
}

const WHIRL = {
  /** So far above the ground that its deepest point still lies on it. */
  rise: 0.23,
  rings: 6,
  sectors: 20,
  radius: 0.82,
  twist: 2.4,
  deep: tone(0x0a3f86),
  bright: tone(0x2aa0e0),
  foam: tone(0xf0fbff),
  spray: tone(0xe8f6ff),
};

/** A basin that winds down to its middle, in a ring of wet rocks. */
function whirlpool(context: PieceContext): void {
  // The basin is a grid of rings and sectors around one middle point. Its corners are computed
  // anew for each triangle and depend on nothing random, so shared corners coincide.
  const { builder, rng } = context;
  const corner = (ring: number, sector: number): Corner => {
    const out = ring / WHIRL.rings;
    const turn = (sector / WHIRL.sectors) * TAU;
    // The outer ring is turned 2.4 further than the middle, which bends the spokes into a spiral.
    const angle = turn + WHIRL.twist * out;
    // The lip lifts the outermost ring alone: the one before it is at 0.833, below the 0.85 where
    // it starts, while the last one rises by 0.063.
    const lip = Math.max(0, 0.07 * 6 * (out - 0.85));
    // The middle lies at 0.03 and the rim, with its lip, at 0.293. The power makes the slope
    // steeper near the rim than at the bottom.
    const y = WHIRL.rise - 0.2 * (1 - out) ** 1.6 + lip;
    const reach = WHIRL.radius * out;
    // The factor of 2 gives two arms of foam, and as a whole number it lets the last sector meet
    // the first without a seam.
    const wave = 0.5 + 0.5 * Math.sin(2 * turn + 11 * out);
    const colour = WHIRL.deep.clone().lerp(WHIRL.bright, clamp01(1.3 * out + 0.3 * wave));
    // The first ring out from the middle is at 0.167, so foam begins with the second.
    if (wave > 0.82 && out > 0.2) colour.lerp(WHIRL.foam, 0.8);
    return { at: point(reach * Math.cos(angle), y, 0.9 * reach * Math.sin(angle)), colour, glow: 0.15 };
  };
  times(WHIRL.rings, (ring) => {
    times(WHIRL.sectors, (sector) => {
      builder.triF(corner(ring, sector), corner(ring + 1, sector), corner(ring + 1, sector + 1), UP);
      // In the innermost ring both inner corners are the same point, so this second triangle would
      // have no area.
      if (ring > 0)
        builder.triF(corner(ring, sector), corner(ring + 1, sector + 1), corner(ring, sector + 1), UP);
    });
  });
  times(11, (index) => {
    const angle = (index / 11) * TAU + rng() * 0.2;
    // Every third rock is a big one, four of the eleven, and the others vary from 0.17 to 0.25.
    const size = index % 3 === 0 ? 0.28 : 0.17 + rng() * 0.08;
    smallRock(context, {
      x: 1.08 * WHIRL.radius * Math.cos(angle),
      z: WHIRL.radius * Math.sin(angle),
      size,
      flatness: 0.8,
      cap: WHIRL.spray,
    });
  });
}

export const WATER = { pond, frozenPond, whirlpool };
