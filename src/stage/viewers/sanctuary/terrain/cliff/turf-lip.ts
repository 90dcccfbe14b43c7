// The mat of turf that hangs over an island's edge in round tongues: a light rim, and shade where it curls under.
import { lerp } from '../../../../../game/core/numbers';
import { colorMix, shaded } from '../../../../kit3d/geometry';
import type { Detail } from '../../shared';
import type { IslandLook } from '../looks';
import type { CliffMesh, SheetPoint } from './cliff-mesh';
import type { RockFace } from './rock-face';

const TONGUE = { width: [20, 52], hang: [10, 34], least: 9 } as const;
const STEPS: Record<Detail, number> = { 1: 5, 2: 3 };

export function addTurfLip(
  mesh: CliffMesh,
  face: RockFace,
  look: IslandLook,
  detail: Detail,
  random: () => number,
): void {
  // Every tongue begins at one cut and leaves its end to the next tongue, so no point of the edge
  // is doubled.
  const cuts = face.cuts(TONGUE.width, random);
  const edge = cuts.slice(1).flatMap((to, tongue) => {
    // Squaring favours short tongues: a draw of 0.5 hangs 16, not 22.
    const hang = lerp(TONGUE.hang[0], TONGUE.hang[1], random() ** 2);
    const steps = STEPS[detail];
    return Array.from({ length: steps }, (_, step) => {
      const share = step / steps;
      // Zero where tongues meet and 1 in the middle. The power fills out the shoulders: a fifth of
      // the way along, 0.59 becomes 0.73.
      return { along: lerp(cuts[tongue], to, share), round: Math.sin(Math.PI * share) ** 0.6, hang };
    });
  });
  // Closes the ring: the sheet does not join its last point to its first, so the first is repeated
  // one full round further on.
  edge.push({ ...edge[0], along: face.length });

  // A beach reaches to the very edge.
  const [high, low] = look.pattern === 'beach' ? [look.sand, look.cliffMid] : [look.grassHi, look.grassLo];
  const tones = {
    flat: shaded(high, 1),
    rim: colorMix(high, look.grassDry, 0.3).multiplyScalar(1.25),
    front: colorMix(high, low, 0.35),
    low: shaded(low, 0.9),
    under: shaded(low, 0.4),
  };
  const row = (
    color: SheetPoint['color'],
    place: (round: number, hang: number) => [reach: number, y: number],
  ) =>
    edge.map(({ along, round, hang }): SheetPoint => {
      const [reach, y] = place(round, hang);
      return { at: face.spot(along, reach, y), color };
    });
  // Rows go from the top inwards edge, over the rim and down to the curled hem, as the sheet
  // expects. A tongue with hang 34 ends at -47 in its middle. Between tongues the hem still
  // reaches -13, below the columns' top at -7.
  mesh.sheet([
    row(tones.flat, () => [-7, 0.4]),
    row(tones.rim, (round) => [9 + 3 * round, 0]),
    row(tones.front, (round) => [15 + 4 * round, -5]),
    row(tones.low, (round, hang) => [15 + 4 * round, -TONGUE.least - 0.7 * hang * round]),
    row(tones.under, (round, hang) => [11 + 2 * round, -TONGUE.least - 4 - hang * round]),
  ]);
}
