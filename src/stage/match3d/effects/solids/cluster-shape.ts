// A cluster of crystals or thorns on a rim of loose ground, one unit from its middle to its rim. The camera always looks at it from the same
// side, so its triangles are simply kept in the order in which they cover each other.
import { BufferGeometry, Float32BufferAttribute, Vector3 } from 'three';
import { lerp, TAU, times } from '../../../../game/core/numbers';

/** What a corner belongs to. The shader reads it. */
export const CLUSTER_PARTS = { shadow: 0, snow: 1, line: 2, body: 3 } as const;

interface Crystal {
  x: number;
  z: number;
  leanX: number;
  leanZ: number;
  length: number;
  radius: number;
  turn: number;
}

interface Plan {
  /** From the farthest to the nearest. */
  readonly crystals: readonly Crystal[];
  /** In radii and lengths of the crystal. */
  readonly profile: Readonly<Record<'foot' | 'shoulder' | 'tipAside', number>>;
}

/** Few and large, each with a broad front face between a lit and a shaded one. */
const CRYSTALS: readonly Crystal[] = [
  { x: -0.44, z: -0.16, leanX: -0.42, leanZ: -0.1, length: 2.35, radius: 0.42, turn: 0 },
  { x: 0.12, z: -0.08, leanX: 0.08, leanZ: -0.05, length: 3.5, radius: 0.54, turn: 0 },
  { x: 0.62, z: 0.2, leanX: 0.52, leanZ: 0.04, length: 2, radius: 0.4, turn: 0 },
  { x: -0.2, z: 0.5, leanX: -0.22, leanZ: 0.22, length: 1.15, radius: 0.33, turn: 0 },
];
const SIDES = 6;
/** They lean the way they strike, which is to the right or, mirrored, to the left. */
const THORNS: readonly Crystal[] = [
  { x: -0.55, z: -0.25, leanX: -0.15, leanZ: -0.2, length: 1.9, radius: 0.27, turn: 0.4 },
  { x: 0, z: 0, leanX: 0.22, leanZ: 0, length: 3.3, radius: 0.4, turn: 0.26 },
  { x: 0.58, z: 0.25, leanX: 0.6, leanZ: 0.15, length: 1.8, radius: 0.28, turn: 0.1 },
];
export const CLUSTER_PLANS = {
  ice: { crystals: CRYSTALS, profile: { foot: 0.86, shoulder: 0.7, tipAside: 0.12 } },
  thorns: { crystals: THORNS, profile: { foot: 1.25, shoulder: 0.42, tipAside: 1.2 } },
} satisfies Record<string, Plan>;
/** Towards the camera. Faces that look away from it by more than this are never seen. */
const TO_CAMERA = new Vector3(0, Math.sin((62 * Math.PI) / 180), Math.cos((62 * Math.PI) / 180));
const HIDDEN_FROM = -0.12;

const SHADOW: readonly (readonly [x: number, z: number])[] = [
  [-1, 0.25],
  [-0.75, -0.6],
  [0.2, -0.8],
  [1.25, -0.5],
  [2.1, 0.1],
  [2.55, 0.75],
  [1.9, 0.85],
  [1.2, 1.1],
  [0.2, 1.15],
  [-0.7, 0.95],
];
/** Snow lies round the foot, and a scalloped drift in front covers where it breaks out. Its lit top lies towards the sun. */
const SNOW = { radius: 1, corners: 10, top: { x: -0.04, z: -0.07, height: 0.1, inset: 0.08 } } as const;
const DRIFT = { steps: 12, from: 0.2, to: Math.PI - 0.2, scallops: 4, depth: 0.16, width: 0.5 } as const;

interface Corner {
  at: Vector3;
  /** Where the line round the crystal moves it. */
  out: Vector3;
  /** From the foot, 0, to the tip, 1. */
  along: number;
}

class Builder {
  private readonly positions: number[] = [];
  private readonly normals: number[] = [];
  private readonly outs: number[] = [];
  private readonly parts: number[] = [];
  private readonly edges: number[] = [];

  /** Three corners in a flat tone. `inner` is the corner whose opposite edge lies within a larger face. */
  triangle(corners: readonly Corner[], normal: Vector3, part: number, inner = -1, crystal = 0): void {
    for (const [index, { at, out, along }] of corners.entries()) {
      this.positions.push(at.x, at.y, at.z);
      this.normals.push(normal.x, normal.y, normal.z);
      if (part === CLUSTER_PARTS.line) this.outs.push(out.x, out.y, out.z);
      else this.outs.push(0, 0, 0);
      this.parts.push(part, along, crystal);
      for (let edge = 0; edge < 3; edge++) this.edges.push(edge === index || edge === inner ? 1 : 0);
    }
  }

  build(): BufferGeometry {
    return new BufferGeometry()
      .setAttribute('position', new Float32BufferAttribute(this.positions, 3))
      .setAttribute('aNormal', new Float32BufferAttribute(this.normals, 3))
      .setAttribute('aOut', new Float32BufferAttribute(this.outs, 3))
      .setAttribute('aPart', new Float32BufferAttribute(this.parts, 3))
      .setAttribute('aEdges', new Float32BufferAttribute(this.edges, 3));
  }
}

export function clusterGeometry({ crystals, profile }: Plan): BufferGeometry {
  const builder = new Builder();
  fan(
    builder,
    SHADOW.map(([x, z]) => corner(x, 0, z)),
    corner(0.6, 0, 0.2),
    CLUSTER_PARTS.shadow,
  );
  addSnow(builder);
  for (const [index, crystal] of crystals.entries()) addCrystal(builder, crystal, profile, index);
  addDrift(builder);
  return builder.build();
}

function corner(x: number, y: number, z: number, along = 0): Corner {
  return { at: new Vector3(x, y, z), out: new Vector3(), along };
}

function fan(builder: Builder, rim: readonly Corner[], middle: Corner, part: number): void {
  const up = new Vector3(0, 1, 0);
  for (const [index, from] of rim.entries())
    builder.triangle([middle, from, rim[(index + 1) % rim.length]], up, part);
}

/** A corner of the shaded side, or of the lit top. */
function snowCorner(angle: number, reach: number, lit: number): Corner {
  const { x, z, height } = SNOW.top;
  return corner(Math.cos(angle) * reach + lit * x, lit * height, Math.sin(angle) * reach + lit * z, lit);
}

function addSnow(builder: Builder): void {
  for (const lit of [0, 1]) {
    const rim = times(SNOW.corners, (index) =>
      snowCorner((index / SNOW.corners) * TAU, SNOW.radius - lit * SNOW.top.inset, lit),
    );
    fan(builder, rim, snowCorner(0, 0, lit), CLUSTER_PARTS.snow);
  }
}

function addDrift(builder: Builder): void {
  const up = new Vector3(0, 1, 0);
  const { steps, from, to, scallops, depth, width } = DRIFT;
  for (const lit of [0, 1]) {
    const rows = times(steps + 1, (step) => {
      const share = step / steps;
      const angle = lerp(from, to, share);
      const bulge = Math.sin(Math.PI * share);
      const outer =
        SNOW.radius + depth * Math.abs(Math.sin(scallops * Math.PI * share)) - lit * SNOW.top.inset;
      const inner = outer - width * bulge * (1 - 0.25 * Math.abs(Math.cos(scallops * Math.PI * share)));
      return [snowCorner(angle, inner, lit), snowCorner(angle, outer, lit)];
    });
    for (let step = 0; step < steps; step++) {
      const [inner, outer] = rows[step];
      const [nextInner, nextOuter] = rows[step + 1];
      builder.triangle([inner, outer, nextOuter], up, CLUSTER_PARTS.snow);
      builder.triangle([inner, nextOuter, nextInner], up, CLUSTER_PARTS.snow);
    }
  }
}

function addCrystal(builder: Builder, crystal: Crystal, profile: Plan['profile'], index: number): void {
  const faces = facesOf(crystal, profile);
  for (const part of [CLUSTER_PARTS.line, CLUSTER_PARTS.body])
    for (const { corners, normal } of faces) {
      const [first, second, third, fourth] = corners;
      builder.triangle([first, second, third], normal, part, fourth ? 1 : -1, index);
      if (fourth) builder.triangle([first, third, fourth], normal, part, 2, index);
    }
}

interface Face {
  corners: readonly Corner[];
  normal: Vector3;
}

/** Those that the camera may see, the most averted first. */
function facesOf({ x, z, leanX, leanZ, length, radius, turn }: Crystal, profile: Plan['profile']): Face[] {
  const axis = new Vector3(leanX, 1, leanZ).normalize();
  const across = new Vector3(1, 0, 0).addScaledVector(axis, -axis.x).normalize();
  const beside = new Vector3().crossVectors(across, axis);
  const foot = new Vector3(x, 0, z);
  const ring = (share: number, width: number) =>
    times(SIDES, (side): Corner => {
      const angle = turn + (side / SIDES) * TAU;
      const out = new Vector3()
        .addScaledVector(across, Math.cos(angle))
        .addScaledVector(beside, Math.sin(angle));
      const at = foot
        .clone()
        .addScaledVector(axis, share * length)
        .addScaledVector(out, width * radius);
      return { at, out, along: share };
    });
  const low = ring(0, profile.foot);
  const high = ring(profile.shoulder, 1);
  const tip: Corner = {
    at: foot
      .clone()
      .addScaledVector(axis, length)
      .addScaledVector(across, profile.tipAside * radius),
    out: axis.clone().multiplyScalar(1.8),
    along: 1,
  };
  const middle = foot.addScaledVector(axis, 0.5 * length);
  return times(SIDES, (side) => {
    const next = (side + 1) % SIDES;
    return [
      face([low[side], low[next], high[next], high[side]], middle),
      face([high[side], high[next], tip], middle),
    ];
  })
    .flat()
    .filter(({ normal }) => normal.dot(TO_CAMERA) > HIDDEN_FROM)
    .sort((one, other) => one.normal.dot(TO_CAMERA) - other.normal.dot(TO_CAMERA));
}

function face(corners: readonly Corner[], middle: Vector3): Face {
  const [first, second, third] = corners;
  const normal = new Vector3()
    .crossVectors(second.at.clone().sub(first.at), third.at.clone().sub(first.at))
    .normalize();
  if (normal.dot(first.at.clone().sub(middle)) < 0) normal.negate();
  return { corners, normal };
}
