// Half-timbered walls, and the scaffold of a building site.
import { TAU } from '../../../../../game/core/numbers';
import { colorMix, type Tone } from '../../../../kit3d/geometry';
import type { Triple } from '../../../../kit3d/props/mesh/space';
import type { FacilityBuildContext } from '../site';
import { beam, box } from './solids';
import { cylinder } from './turned';

const POLE = 0xb08a5a;
const PLANK = 0xd8b078;
const SCAFFOLD_POLES = 6;

/** Its frame shows on the front. */
export function timberWall(
  site: FacilityBuildContext,
  [x, y, z]: Triple,
  [width, height, depth]: Triple,
  tone: Tone = site.palette.plaster,
): void {
  const { wood, woodLo } = site.palette;
  box(site, [x, y, z], [width, height, depth], colorMix(tone, wood, 0.08), { foot: 0.82 });
  // The middle of the frame's timbers. A stud 0.024 deep sinks 0.006 into the wall and stands out
  // by 0.018, so no faces coincide.
  const front = z + depth / 2 + 0.006;
  // A width of 1 gives five bays and six studs; a narrow wall still gets two bays.
  const bays = Math.max(2, Math.round(width / 0.2));
  // Taking one stud's width off the span keeps the outermost studs flush with the wall's edges.
  const studAt = (stud: number) => x + (stud / bays - 0.5) * (width - 0.04);
  for (let stud = 0; stud <= bays; stud++)
    box(site, [studAt(stud), y, front], [0.04, height, 0.024], woodLo, { foot: 0.9 });
  // Each value is a rail's lower edge, hence the 0.02 that centres the middle rail and the 0.04
  // that keeps the upper one below the top. Rails are 0.002 deeper than studs, which keeps their
  // fronts apart where they cross.
  for (const rail of [0, height / 2 - 0.02, height - 0.04])
    box(site, [x, y + rail, front], [width, 0.04, 0.026], woodLo, { foot: 0.9, top: 0.3 });
  if (!site.fine) return;
  for (let bay = 0; bay < bays; bay++) {
    const ends = [studAt(bay), studAt(bay + 1)];
    // Every other brace leans the opposite way. `reverse` changes the array in place, which is
    // harmless as `ends` is new for each bay.
    const [low, high] = bay % 2 === 0 ? ends : ends.reverse();
    beam(site, [low, y + 0.04, front], [high, y + height / 2 - 0.02, front], [0.03, 0.018], woodLo);
  }
}

/** Stands around a building, with its planks on the sides that the player sees. */
export function scaffold(site: FacilityBuildContext, radius: number, height: number): void {
  // A point on a circle about the model's middle; angle 0 lies towards +z.
  const at = (angle: number, y: number, reach = radius): Triple => [
    Math.sin(angle) * reach,
    y,
    Math.cos(angle) * reach,
  ];
  const top = 0.72 * height;
  site.mesh.detail(() => {
    for (let pole = 0; pole < SCAFFOLD_POLES; pole++) {
      const angle = (pole / SCAFFOLD_POLES) * TAU + 0.3;
      const next = angle + TAU / SCAFFOLD_POLES;
      cylinder(site, at(angle, 0), { radius: 0.018, height: top + 0.1, segments: 5 }, POLE);
      // The cosine belongs to the middle of the bay between this pole and the next. With six
      // poles, bays 0, 4 and 5 pass and get rails and planks; the three behind keep bare poles.
      if (Math.cos((angle + next) / 2) < 0.1) continue;
      // For a height of 1, `top` is 0.72 and the levels are 0.4 and 0.792, below the poles' end at
      // 0.82.
      for (const level of [0.4, 0.4 + 0.6 * (top - 0.4) + 0.2]) {
        beam(site, at(angle, level), at(next, level), [0.022, 0.022], POLE);
        const outside = 1.06 * radius;
        beam(
          site,
          at(angle + 0.04, level - 0.03, outside),
          at(next - 0.04, level - 0.03, outside),
          [0.12, 0.02],
          PLANK,
        );
      }
    }
  });
}
