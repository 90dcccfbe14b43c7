// A bush in the snow: round boughs with pointed leaves, white where snow would lie and green below and between. Its shape
// tells at a glance where one can hide. Like every model it stands on the origin and is about 100 units wide.
import type { Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, type GroundPoint, placeGeometry, shaded, type Tone } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import { type Hoop, Sheet, toward, UP } from '../../scenery/stonework/sheet';
import type { Workbench } from '../../scenery/stonework/workbench';

interface Bough {
  centre: Vector3;
  radius: number;
  /** How much of it the snow covers, as the share of its radius where the cap ends. */
  cap: number;
}

const OUTER = { count: 6, out: 29, height: 9, radius: [20, 24], cap: 0.58 } as const;
const INNER = { count: 2, out: 12, height: 24, radius: [22, 25], cap: 0.62 } as const;
const CAP = { sides: 9, lite: 8, afar: 7, thickness: 3.4, waver: 0.13, rim: 0.12 } as const;
/** Of the innermost boughs with their snow. */
const HEIGHT = 50;
const SNOW_SHADE = 0x6f8fd6;
const LEAVES = { count: 8, lite: 6, afar: 5, length: 0.5, width: 0.27, rise: 0.16 } as const;
const BERRIES = { clusters: 3, each: 3, radius: 3.6, apart: 4.2, out: 43, height: 22 } as const;
const RED: readonly [number, number] = [0xc81e14, 0xff6a34];

/** Returns the height reached. */
export function plantSnowyBush(bench: Workbench, at: GroundPoint, base: number, scale: number): number {
  const sheet = new Sheet();
  growSnowyBush(sheet, bench.growth, bench);
  bench.parts.push(placeGeometry(sheet.part(), [at.x, base, at.y], [0, 0, 0], scale));
  return base + scale * HEIGHT;
}

function growSnowyBush(sheet: Sheet, growth: Growth, bench: Workbench): void {
  const turn = bench.angle();
  for (const { count, out, height, radius, cap } of [OUTER, INNER])
    for (let index = 0; index < count; index++) {
      const bearing = turn + (TAU * index) / count + bench.plusMinus(0.14);
      const centre = toward(bearing, out + bench.plusMinus(2), height + bench.plusMinus(2));
      growBough(sheet, growth, bench, { centre, radius: bench.between(radius[0], radius[1]), cap });
    }
  for (let cluster = 0; cluster < BERRIES.clusters; cluster++)
    hangBerries(sheet, turn + TAU * ((2 * cluster + 0.5) / OUTER.count));
}

/** Only where fighters hide is it asked for single leaves. */
function isClose({ leaves }: Workbench): boolean {
  return leaves > 0;
}

function growBough(sheet: Sheet, growth: Growth, bench: Workbench, bough: Bough): void {
  const { centre, radius } = bough;
  const [dark, base, light] = growth.leaves;
  const hoops: Hoop[] = [
    [radius, -0.2 * radius, shaded(dark, 0.7)],
    [0.86 * radius, 0.5 * radius, base],
    [0, radius, light],
  ];
  sheet.lathe(centre, hoops, { sides: isClose(bench) ? bench.byDetail(7, 6) : 5, turn: bench.angle() });
  const count = isClose(bench) ? bench.byDetail(LEAVES.count, LEAVES.lite) : LEAVES.afar;
  const turn = bench.angle();
  for (let leaf = 0; leaf < count; leaf++)
    addLeaf(sheet, bough, turn + (TAU * leaf) / count, [
      colorMix(dark, base, 0.5),
      colorMix(base, light, 0.7),
    ]);
  if (growth.snow !== undefined) capBough(sheet, bench, bough, growth.snow);
}

/** Points outward and down, past the bough's own edge. */
function addLeaf(
  sheet: Sheet,
  { centre, radius }: Bough,
  bearing: number,
  [root, tip]: readonly [Tone, Tone],
): void {
  const { length, width, rise } = LEAVES;
  const corner = (swing: number, out: number, height: number, tone: Tone) => ({
    at: toward(bearing + swing, out * radius, height * radius).add(centre),
    color: colorMix(tone, tone, 0),
  });
  const [heel, point] = [corner(0, 0.72, 0.66, root), corner(0, 0.72 + length, rise, tip)];
  sheet.face(heel, point, corner(-width, 0.96, 0.42, tip));
  sheet.face(heel, corner(width, 0.96, 0.42, root), point);
}

/** A cushion with a wavering edge that is blue where it turns from the light. */
function capBough(sheet: Sheet, bench: Workbench, { centre, radius, cap }: Bough, snow: number): void {
  const { thickness, waver, rim } = CAP;
  const sides = isClose(bench) ? bench.byDetail(CAP.sides, CAP.lite) : CAP.afar;
  const lobed = bench.angle();
  const ring = (share: number, lift: number, tone: Tone) =>
    times(sides, (side) => {
      const bearing = (-TAU * side) / sides;
      const out =
        cap * share * (1 + waver * Math.sin(3 * bearing + lobed) + 0.5 * waver * (side % 2 ? 1 : -1));
      const at = toward(bearing, out * radius, Math.sqrt(Math.max(0, 1 - out * out)) * radius + lift).add(
        centre,
      );
      return {
        at,
        color: colorMix(tone, tone, 0),
        normal: at.clone().sub(centre).normalize().add(UP).normalize(),
      };
    });
  const [edge, brow] = [ring(1 + rim, 0.6, SNOW_SHADE), ring(1 - rim, thickness, snow)];
  const top = {
    at: centre.clone().setY(centre.y + radius + thickness),
    color: colorMix(snow, snow, 0),
    normal: UP,
  };
  for (let side = 0; side < sides; side++) {
    const next = (side + 1) % sides;
    sheet.face(edge[side], edge[next], brow[next], brow[side]);
    sheet.face(top, brow[side], brow[next]);
  }
}

function hangBerries(sheet: Sheet, bearing: number): void {
  const { each, radius, apart, out, height } = BERRIES;
  const middle = toward(bearing, out, height);
  for (let berry = 0; berry < each; berry++) {
    const foot = toward((TAU * berry) / each, apart).add(middle);
    const hoops: Hoop[] = [
      [radius, 0, RED[0]],
      [0, radius, RED[1]],
    ];
    sheet.lathe(foot, hoops, { sides: 5 });
  }
}
