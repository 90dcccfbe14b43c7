// A many-sided masonry tower with its windows, bands and roof.
import { colorMix, scalePoly, type Tone } from '../../../../kit3d/geometry';
import { bannerPole } from '../parts/cloth';
import { towerWindow } from '../parts/openings';
import type { FacilityBuildContext } from '../site';
import { battlements, ledge, masonryWall, stoneFloor } from './masonry';
import { roundPlan, widerPlan } from './plans';
import { coneRoof } from './roofs';
import { cylinder, knob } from './turned';

/**
 * `radius` is that of the foot. With the taper the wall narrows to `radius * (1 - taper)` at
 * `top`, so whatever sits on the tower has to be sized from the smaller plan.
 */
interface TowerShape {
  x: number;
  z: number;
  radius: number;
  bottom: number;
  top: number;
}

interface TowerOptions {
  sides?: number;
  taper?: number;
  tint?: Tone;
  /** Heights of thin bands, as shares of the tower's. */
  bands?: readonly number[];
  /** Gilds the bands and the cornice. */
  gold?: boolean;
  /** Heights of windows above the ground. */
  windows?: readonly number[];
  /**
   * Swaps the windows of 0.075 by 0.12 for narrower, taller ones of 0.04 by 0.15 without an arch.
   */
  slits?: boolean;
  /** Without a roof the tower ends in battlements. */
  roof?: { height: number; light?: Tone; dark?: Tone; sag?: number };
  /**
   * Read in `addRoof` alone, as is `flag`, so both have no effect on a tower that ends in
   * battlements. The finial is on by default, the flag off.
   */
  finial?: boolean;
  flag?: boolean;
}

const SIDE_WINDOWS = 0.85;

export function roundTower(site: FacilityBuildContext, shape: TowerShape, options: TowerOptions = {}): void {
  const { x, z, radius, bottom, top } = shape;
  // The default for `taper` is repeated in `addRoof`. Change both together, or the eaves no longer
  // fit the top of the wall.
  const { sides = site.fine ? 8 : 6, taper = 0.1, tint, bands = [0.5], gold = false } = options;
  const { stone, stoneLo, trim, gold: gilt } = site.palette;
  const plan = roundPlan(x, z, radius, sides);
  const crown = scalePoly(plan, 1 - taper);
  // The stone size is half a side of a regular polygon with its corners at `radius`: 0.17 with 8
  // sides gives about 0.065. The seed comes from the position, so a tower keeps its pattern from
  // build to build.
  masonryWall(site, plan, bottom, top, {
    stone: radius * Math.sin(Math.PI / sides),
    seed: Math.round(31 * x + 17 * z),
    taper,
    tint,
  });
  ledge(site, plan, { y: bottom, height: 0.06, reach: 0.028 }, colorMix(stone, stoneLo, 0.25));
  for (const share of bands) {
    const tone = gold ? gilt : colorMix(stone, trim, 0.25);
    // Shrinks the outline as far as the wall has narrowed at that height: share 0.5 with taper 0.1
    // gives 0.95.
    const ring = scalePoly(plan, 1 - taper * share);
    ledge(
      site,
      ring,
      { y: bottom + share * (top - bottom), height: 0.032, reach: 0.014 },
      tone,
      gold ? 0.12 : 0,
    );
  }
  ledge(
    site,
    crown,
    { y: top - 0.05, height: 0.05, reach: 0.05 },
    gold ? gilt : colorMix(stone, stoneLo, 0.2),
    gold ? 0.14 : 0,
  );
  if (site.fine) addWindows(site, shape, sides, options);
  if (options.roof) {
    addRoof(site, shape, sides, options);
    return;
  }
  const deck = widerPlan(crown, 0.04);
  stoneFloor(site, deck, top);
  if (site.fine) battlements(site, deck, top, { merlon: 0.07, thick: 0.06 });
}

function addWindows(
  site: FacilityBuildContext,
  { x, z, radius }: TowerShape,
  sides: number,
  { windows = [], slits = false }: TowerOptions,
): void {
  // With fewer than eight sides there is just the front window.
  const angles = sides >= 8 ? [-SIDE_WINDOWS, 0, SIDE_WINDOWS] : [0];
  const size = slits ? { width: 0.04, height: 0.15, arched: false } : { width: 0.075, height: 0.12 };
  for (const y of windows)
    for (const angle of angles) towerWindow(site, { x, z, radius, sides }, angle, y, { ...size, glow: 0.9 });
}

function addRoof(
  site: FacilityBuildContext,
  { x, z, radius, top }: TowerShape,
  sides: number,
  { taper = 0.1, roof, finial = true, flag = false }: TowerOptions,
): void {
  if (!roof) return;
  // The tapered wall's radius plus an overhang: 0.17 becomes 0.153 and then 0.228.
  const eaves = radius * (1 - taper) + 0.075;
  coneRoof(site, [x, top, z], [eaves, eaves, roof.height], sides, {
    rows: site.fine ? 5 : 3,
    lip: 0.06,
    tile: 0.14,
    seed: Math.round(5 * x + 3 * z),
    light: roof.light,
    dark: roof.dark,
    sag: roof.sag,
  });
  const tip = top + roof.height;
  if (finial) {
    // Starts 0.03 below the tip, so that the stick is rooted in the roof; it ends at `tip + 0.07`,
    // inside the knob.
    cylinder(site, [x, tip - 0.03, z], { radius: 0.012, height: 0.1, segments: 5 }, site.palette.woodLo);
    knob(site, [x, tip + 0.08, z], 0.03, site.palette.gold, { sides: 6, glow: 0.25 });
  }
  if (flag) bannerPole(site, [x, tip - 0.02, z], 0.22, { wide: 0.14, long: 0.24 });
}
