// The living pieces of the thorn kit: thickets, arching canes, tufts and snares.
import { type Curve, Vector3 } from 'three';
import { smoothstep, times } from '../../../../../game/core/numbers';
import { type ColorRule, colorMix, noiseAt, vnoise3 } from '../../../../kit3d/geometry';
import { TURN, xf } from '../shaping';
import { type Recipe, radial, type Sketch } from './sketch';
import { berry, brambleMound, leaf, type MoundSurface, thornyBranch } from './thorn-parts';

/**
 * Grows the thorn pieces by laying out points for canes, blades and loops and passing them to the
 * part builders. Each exported function takes measurements and returns a recipe, which draws its
 * random numbers from the sketch it is given. Thickets root their canes on a bramble mound,
 * arching canes hand back their curve so that berries can hang from it, and grass blades go
 * straight into the triangle list. The low level gets fewer parts or shorter canes.
 */
type ThicketForm = Record<'radius' | 'height' | 'stretch' | 'stems' | 'whips' | 'leaves', number>;
type CanesForm = Record<'canes' | 'height' | 'reach' | 'footprint', number> & { berryClusters?: number };

/** Stems are thick and low, whips thin and high. Ranges are shares of the thicket's radius and height. */
const CANES = {
  stem: {
    out: 0.05,
    reach: [0.35, 0.85],
    peak: [0.22, 0.62],
    wiggle: 5,
    girth: [7, 10],
    tip: 2.6,
    form: { thorns: 4, thornLength: 13, segments: 5, sides: 4 },
  },
  whip: {
    out: 0.1,
    reach: [0.2, 0.6],
    peak: [0.45, 1],
    wiggle: 12,
    girth: [2.8, 4],
    tip: 1.1,
    form: { thorns: 5, thornLength: 10, segments: 6, sides: 3 },
  },
} as const;

/** The course of an arching cane: how far it has curled, and shares of its reach and its height. */
const ARCH = [
  { curl: 0, out: 0, up: 0 },
  { curl: 0.2, out: 0.12, up: 0.42 },
  { curl: 0.5, out: 0.4, up: 0.88 },
  { curl: 0.9, out: 0.78, up: 1 },
  { curl: 1.2, out: 1.05, up: 0.55 },
  { curl: 1.4, out: 1.15, up: 0.2 },
];

export function thicket(form: ThicketForm): Recipe {
  const { radius, height, stretch, stems, whips, leaves } = form;
  return (sketch) => {
    // The mound comes first because it returns the surface that the canes and leaves are rooted
    // on.
    const surface = brambleMound(sketch, 0.78 * radius, 0.3 * height, stretch);
    times(sketch.halved(stems), () => thicketCane(sketch, surface, form, 'stem'));
    times(sketch.byLevel(whips, Math.ceil(0.3 * whips)), () => thicketCane(sketch, surface, form, 'whip'));
    for (let index = 0; index < sketch.byLevel(leaves, 0); index++) {
      const stalk = surface(sketch.angle(), sketch.between(0.1, 0.9));
      stalk.y += 2 + 0.25 * height * sketch.rng();
      leaf(sketch, stalk, sketch.between(11, 18));
    }
  };
}

export function berryBush({
  radius,
  height,
  berries,
}: Record<'radius' | 'height' | 'berries', number>): Recipe {
  // The thicket is made without leaves because the bush adds its own below, which follow the
  // outline of its dome. It holds no state, so both levels can run it.
  const bush = thicket({ radius, height, stretch: 1, stems: 4, whips: 3, leaves: 0 });
  return (sketch) => {
    bush(sketch);
    for (let index = 0; index < sketch.halved(berries); index++) {
      const [angle, out] = [sketch.angle(), sketch.between(0.2, 0.75)];
      berry(
        sketch,
        radial(angle, radius * out, height * (0.6 - 0.35 * out) + sketch.between(4, 10)),
        sketch.between(2.6, 3.6),
      );
    }
    for (let index = 0; index < sketch.byLevel(9, 3); index++) {
      const [angle, out] = [sketch.angle(), sketch.between(0.1, 0.8)];
      leaf(sketch, radial(angle, radius * out, height * (0.7 - 0.5 * out) + 4), sketch.between(10, 16));
    }
  };
}

export function archingCanes(form: CanesForm): Recipe {
  const { canes, footprint, berryClusters = 0 } = form;
  const earth: ColorRule = (x, y, z, ny) => {
    const moss = ny > 0.5 ? 0.55 * vnoise3(0.07 * x + 3, 0, 0.07 * z) : 0;
    return colorMix(colorMix(0x1c140c, 0x3a2d18, noiseAt(0.1, x, y, z)), 0x4d5a22, moss).multiplyScalar(
      0.55 + 0.45 * smoothstep(0, footprint, y + 2),
    );
  };
  return (sketch) => {
    const count = sketch.byLevel(canes, Math.max(2, canes - 1));
    const start = sketch.angle();
    for (let index = 0; index < count; index++) {
      // The canes share the circle evenly from a random start, and the jitter of 0.3 keeps the
      // spacing from looking regular.
      const cane = archingCane(sketch, form, start + (index / count) * TURN + sketch.plusMinus(0.3));
      // Clusters hang on the outer part of the cane, measured along its length. The curve comes
      // back at both levels, so the low one carries berries too.
      times(berryClusters, () => berryCluster(sketch, cane.getPointAt(sketch.between(0.62, 0.95))));
    }
    // The stump covers the roots: it is scaled to 1.7 footprints, while the canes start between
    // 0.4 and 1 footprint from the middle.
    const stump = xf(sketch.rock(sketch.byLevel(1, 0), 0.4, 0.55, -0.1, 2), {
      at: [0, 1, 0],
      yaw: sketch.yaw(),
      scale: [1.7 * footprint, 1.1 * footprint, 1.7 * footprint],
    });
    sketch.put(stump, earth, 40);
  };
}

export function tuft({ blades, height, branches }: Record<'blades' | 'height' | 'branches', number>): Recipe {
  return (sketch) => {
    times(sketch.halved(blades), () => blade(sketch, height));
    for (let branch = 0; branch < branches; branch++) {
      const [angle, top] = [sketch.angle(), height * sketch.between(0.7, 1.2)];
      const points = [
        radial(angle, 4),
        radial(angle, 8, 0.6 * top),
        radial(angle, 20, top),
        radial(angle, 30, 0.5 * top),
      ];
      thornyBranch(sketch, points, { radii: [3, 1], thorns: 6, thornLength: 9, barkSpan: height });
    }
  };
}

/** Thorny loops that coil along the ground. */
export function snare({ radius, height }: Record<'radius' | 'height', number>): Recipe {
  return (sketch) => {
    for (let loop = 0; loop < sketch.byLevel(2, 1); loop++) {
      const [start, turns] = [sketch.angle(), sketch.between(1.7, 2.3)];
      // Nine points wind around 1.7 to 2.3 times while the distance swings between 0.15 and 0.95
      // of the radius. The height follows half a sine wave, so both ends stay near the ground at
      // 0.15 of the height or less. Adding the loop number shifts the swing, so that two loops do
      // not run in parallel.
      const points = times(9, (step) =>
        radial(
          start + (step / 8) * turns * TURN,
          radius * (0.55 + 0.4 * Math.sin(0.9 * step + loop)),
          height * (0.15 + 0.85 * Math.sin((Math.PI * step) / 8)) * sketch.between(0.7, 1),
        ),
      );
      thornyBranch(sketch, points, { radii: [3.8, 2], thorns: 10, thornLength: 10, barkSpan: height });
    }
  };
}

function thicketCane(
  sketch: Sketch,
  surface: MoundSurface,
  { radius, height, stretch }: ThicketForm,
  kind: keyof typeof CANES,
): void {
  const cane = CANES[kind];
  const within = ([least, most]: readonly [number, number]) => sketch.between(least, most);
  const angle = sketch.angle();
  // The square root spreads the roots evenly over the mound. Stems start between 0.05 and 0.75 of
  // the way out, whips between 0.1 and 0.8.
  const root = surface(angle, cane.out + 0.7 * Math.sqrt(sketch.rng()));
  // In a stretched thicket the canes turn towards the long x axis along with the mound.
  const outward = new Vector3(Math.cos(angle) * stretch, 0, Math.sin(angle)).normalize();
  const across = new Vector3(-outward.z, 0, outward.x);
  // Three canes in ten grow backwards, across the middle, which tangles the thicket.
  const reach = (sketch.rng() < 0.3 ? -radius : radius) * within(cane.reach);
  const [peak, wiggle, phase] = [height * within(cane.peak), cane.wiggle + 12 * sketch.rng(), sketch.angle()];
  const points = times(cane.form.segments + 1, (step) => {
    const along = step / cane.form.segments;
    // The bow is zero at both ends, so the sideways wiggle leaves the root and the tip where they
    // are.
    const bow = Math.sin(Math.PI * along);
    const point = root
      .clone()
      .addScaledVector(outward, reach * along)
      .addScaledVector(across, wiggle * Math.sin(phase + 5 * along) * bow);
    // The power makes the cane rise fast and stay high: a fifth of the way along it has 0.69 of
    // its peak. The tip comes down to 1, which is also the least height, so no point lies below
    // the ground.
    return point.setY(Math.max(1, root.y * (1 - along) + peak * bow ** 0.7));
  });
  thornyBranch(sketch, points, { ...cane.form, radii: [within(cane.girth), cane.tip], barkSpan: height });
}

function archingCane(
  sketch: Sketch,
  { height, reach, footprint }: CanesForm,
  heading: number,
): Curve<Vector3> {
  const [curling, top, span] = [
    sketch.plusMinus(0.8),
    height * sketch.between(0.72, 1.1),
    reach * sketch.between(0.7, 1.2),
  ];
  const root = radial(heading, footprint * sketch.between(0.4, 1));
  // The low level drops the last point, so its cane ends at 0.55 of the top height instead of
  // drooping to 0.2. With a top of 100 the full course runs through 0, 42, 88, 100, 55 and 20.
  const points = ARCH.slice(0, sketch.byLevel(6, 5)).map(({ curl, out, up }) =>
    radial(heading + curling * curl, out * span, up * top).add(root),
  );
  const cane = thornyBranch(sketch, points, {
    radii: [sketch.between(6.2, 8.6), 1.4],
    thorns: 15,
    thornLength: 13,
    barkSpan: height,
  });
  // The side shoot and the leaves are left out at the low level, but the caller still needs the
  // curve.
  if (sketch.low) return cane;

  if (sketch.rng() < 0.7) {
    const fork = cane.getPointAt(sketch.between(0.35, 0.65));
    const angle = heading + curling * (1.6 + sketch.rng());
    const shoot = [
      fork,
      radial(angle, 16, 12).add(fork),
      radial(angle, 36, sketch.between(20, 34)).add(fork),
    ];
    thornyBranch(sketch, shoot, { radii: [2.6, 1], thorns: 5, thornLength: 9, barkSpan: height });
  }
  times(4, () => leaf(sketch, cane.getPointAt(sketch.between(0.3, 0.9)), sketch.between(10, 16)));
  return cane;
}

function berryCluster(sketch: Sketch, stalk: Vector3): void {
  times(3, () =>
    berry(
      sketch,
      new Vector3(sketch.plusMinus(5.5), sketch.plusMinus(4) - 3, sketch.plusMinus(5.5)).add(stalk),
      sketch.between(2.6, 3.5),
    ),
  );
  times(sketch.byLevel(3, 1), () =>
    leaf(sketch, new Vector3(sketch.plusMinus(3), 0, sketch.plusMinus(3)).add(stalk), sketch.between(9, 14)),
  );
}

function blade(sketch: Sketch, tuftHeight: number): void {
  const root = radial(sketch.angle(), Math.sqrt(sketch.rng()) * 14);
  const [heading, height, lean, halfWidth] = [
    sketch.angle(),
    tuftHeight * sketch.between(0.45, 1.05),
    sketch.between(8, 28),
    sketch.between(3.4, 5.4),
  ];
  const [dark, pale] = [
    colorMix(0x1c2a0e, 0x3a4a18, sketch.rng()),
    colorMix(0x8a7a30, 0xb89a40, sketch.rng()),
  ];
  // Takes shares of the lean, the height and the half width; 1.57 is a quarter turn, which sets
  // the width across the heading. With a height of 40 and a lean of 20 the middle is 20 up but 6
  // out, so the blade bends more towards its tip.
  const corner = (out: number, up: number, aside: number) => ({
    at: radial(heading, out * lean, up * height)
      .add(radial(heading + 1.57, aside * halfWidth))
      .add(root),
    color: colorMix(dark, pale, up),
  });
  const [footLeft, footRight, left, right] = [
    corner(0, 0, -1),
    corner(0, 0, 1),
    corner(0.3, 0.5, -0.6),
    corner(0.3, 0.5, 0.6),
  ];
  // Two triangles make the lower half and one the pointed upper half. As sheets they are stored
  // twice, six in total, so the blade shows from behind.
  sketch.facets.sheet(footLeft, footRight, right);
  sketch.facets.sheet(footLeft, right, left);
  sketch.facets.sheet(left, right, corner(1, 1, 0));
}
