// The ropes of a bridge: two handrails, two beside the deck and two below it. At a break they hang down and fray.
import { BufferAttribute, type BufferGeometry, CatmullRomCurve3, Color, TubeGeometry, Vector3 } from 'three';
import type { DeckLine, Span } from './deck-line';
import { BROKEN_LOOK, type BridgeLook, WHOLE_LOOK } from './looks';
import { RAIL_OFFSET } from './timbers';

interface Rope {
  aside: number;
  up: number;
  radius: number;
  /** How far a broken end hangs down. */
  droop: number;
  /**
   * A function, so that one table of ropes serves both looks.
   */
  color: (look: BridgeLook) => number;
}

const ROPES: readonly Rope[] = [
  { aside: RAIL_OFFSET, up: 28, radius: 2.6, droop: 78, color: (look) => look.post },
  { aside: RAIL_OFFSET + 2, up: -1, radius: 3.2, droop: 46, color: (look) => look.sideRope },
  { aside: 20, up: -10, radius: 4, droop: 30, color: (look) => look.beam },
];
const STATIONS = 18;
const LOOSE = { stations: 4, step: 9 };
/**
 * Must match the loose end of the handrail: it starts at 28 and droops by 78, to -50, while four
 * steps of 9 carry it 36 out. The strands begin just there.
 */
const FRAY = { strands: [-1, 0, 1], up: -51, out: 36 };

/**
 * Each span has its ropes on both sides, so six tubes, and a broken one six thin strands more.
 */
export function bridgeRopes(line: DeckLine): BufferGeometry[] {
  const look = line.isWhole ? WHOLE_LOOK : BROKEN_LOOK;
  return line.spans.flatMap((span) =>
    [-1, 1].flatMap((side) => [
      ...ROPES.map((rope) =>
        tube(ropePoints(line, span, rope, side), rope.radius, rope.color(look), STATIONS),
      ),
      ...(span.breaks === 0 ? [] : frayedEnd(line, span, side, look)),
    ]),
  );
}

function ropePoints(
  line: DeckLine,
  { from, to, breaks }: Span,
  { aside, up, droop }: Rope,
  side: number,
): Vector3[] {
  const points = Array.from({ length: STATIONS + 1 }, (_, station) =>
    line.point(from + ((to - from) * station) / STATIONS, side * aside, up),
  );
  if (breaks === 0) return points;
  // The loose end is added at the back of the list, so the break has to come last.
  if (breaks === -1) points.reverse();
  // Times `breaks` it points away from the deck that is left, into the gap, at either end.
  const outward = line.tangent(breaks === 1 ? to : from).multiplyScalar(breaks);
  const end = points[points.length - 1];
  for (let station = 1; station <= LOOSE.stations; station++) {
    // The square lets the rope leave the deck almost level and then fall: a droop of 78 gives
    // about 4.9, 19.5, 43.9 and 78.
    const drop = droop * (station / LOOSE.stations) ** 2;
    points.push(
      end
        .clone()
        .addScaledVector(outward, LOOSE.step * station)
        .sub(new Vector3(0, drop, 0)),
    );
  }
  return points;
}

function frayedEnd(
  line: DeckLine,
  { from, to, breaks }: Span,
  side: number,
  look: BridgeLook,
): BufferGeometry[] {
  const share = breaks === 1 ? to : from;
  const outward = line.tangent(share).multiplyScalar(breaks);
  const across = line.across(share);
  const end = line.point(share, side * RAIL_OFFSET, FRAY.up).addScaledVector(outward, FRAY.out);
  return FRAY.strands.map((strand) => {
    // `strand` scales only the way aside, so the three fan out to the left, straight on and to the
    // right.
    const hang = (aside: number, down: number, out: number) =>
      end
        .clone()
        .addScaledVector(across, aside * strand)
        .addScaledVector(outward, out)
        .sub(new Vector3(0, down, 0));
    return tube([end, hang(5, 7, 5), hang(11, 15, 9)], 1.1, look.frayed, 3);
  });
}

function tube(points: Vector3[], radius: number, hex: number, segments: number): BufferGeometry {
  const rope = new TubeGeometry(new CatmullRomCurve3(points), segments, radius, 5).deleteAttribute('uv');
  // `Color` turns the hex value into the linear colours that a vertex attribute has to hold. Each
  // vertex gets the same one, since ropes of several colours share a mesh.
  const { r, g, b } = new Color(hex);
  const colors = new Float32Array(rope.getAttribute('position').count * 3);
  for (let at = 0; at < colors.length; at += 3) colors.set([r, g, b], at);
  return rope.setAttribute('color', new BufferAttribute(colors, 3));
}
