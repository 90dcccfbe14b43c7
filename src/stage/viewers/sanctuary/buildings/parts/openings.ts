// Windows and doors. They stand on the wall that they are set in, and shine at night.
import { Matrix4 } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { TAU } from '../../../../../game/core/numbers';
import { colorMix, shaded, type Tone } from '../../../../kit3d/geometry';
import type { Triple } from '../../../../kit3d/props/mesh/space';
import { box } from '../kit/solids';
import { knob, rising, turned } from '../kit/turned';
import { type FacilityBuildContext, standing } from '../site';

interface WindowOptions {
  width?: number;
  height?: number;
  glow?: number;
  arched?: boolean;
  shutters?: boolean;
  pane?: Tone;
}

/**
 * The radius reaches to the corners of the tower, not to the middle of its facets; towerWindow
 * works out the shorter distance itself.
 */
interface TowerRing {
  x: number;
  z: number;
  radius: number;
  sides: number;
}

const ARCH_STONES = 5;
const DOOR_STONES = 7;
const STAINED = [0xff5a7a, 0x5aa8ff, 0xffd24a, 0x7af09a, 0xc07aff, 0xff9a4a];

/** `at` is the middle of its sill. */
export function windowPart(
  site: FacilityBuildContext,
  at: Triple,
  turn = 0,
  options: WindowOptions = {},
): void {
  const { width = 0.15, height = 0.22, glow = 0.9, pane = site.palette.glass, shutters = false } = options;
  // Windows are arched unless the caller says no, but without fine detail even an explicit true
  // gives the flat lintel. The same flag decides both the round pane and the stones over it, so
  // the two always match.
  const arched = (options.arched ?? true) && site.fine;
  const { stone, stoneLo, trim, roof, roofLo, woodLo } = site.palette;
  const frame = colorMix(stone, stoneLo, 0.15);
  const part = () => {
    box(site, [0, 0, -0.012], [width + 0.07, height + 0.02, 0.04], shaded(woodLo, 0.8));
    box(site, [0, 0, 0.012], [width, height, 0.012], pane, { glow, foot: 0.7 });
    if (arched) roundTop(site, [0, height, 0.014], width, pane, 0.05, glow);
    box(site, [0, 0, 0.022], [0.014, 0.98 * height, 0.01], woodLo);
    box(site, [0, 0.55 * height, 0.022], [width, 0.014, 0.01], woodLo);
    for (const side of [-1, 1]) {
      const jamb = height + 0.03;
      box(site, [side * (width / 2 + 0.015), 0, 0.016], [0.03, jamb, 0.04], frame, { bevel: 0.008 });
      if (!shutters) continue;
      const shutter = colorMix(roof, roofLo, 0.3);
      // The shutter's inner edge falls at half the width plus 0.032, just clear of the jamb, which
      // ends at half the width plus 0.03. For a width of 0.15 that is 0.107 against 0.105, so the
      // two never overlap.
      box(site, [side * (0.71 * width + 0.032), 0, 0.02], [0.42 * width, 0.96 * height, 0.02], shutter);
    }
    box(site, [0, -0.035, 0.02], [width + 0.1, 0.035, 0.07], colorMix(stone, trim, 0.2), { top: 0.25 });
    if (arched) archStones(site, [0, height, 0.02], width / 2 + 0.018, ARCH_STONES, [0.05, 0.036, 0.05]);
    else box(site, [0, height, 0.018], [width + 0.1, 0.04, 0.05], stone, { top: 0.2 });
  };
  site.mesh.detail(() => standing(site, at, turn, part));
}

/** A window on the facet of a many-sided tower that is nearest to the angle; 0 is the front. */
export function towerWindow(
  site: FacilityBuildContext,
  { x, z, radius, sides }: TowerRing,
  angle: number,
  y: number,
  options: WindowOptions,
): void {
  // Rounds to a whole number of facets, so the window lies flat on one and never straddles a
  // corner. With 8 sides, an angle of 0.5 is 0.64 facets, which becomes 1, or about 0.785.
  const facet = Math.round((angle * sides) / TAU) * (TAU / sides);
  // The middle of a facet is nearer to the axis than its corners: with 8 sides and radius 1 it is
  // 0.924 away. The added 0.004 lifts the window off the wall, so that the surfaces do not
  // coincide.
  const reach = radius * Math.cos(Math.PI / sides) + 0.004;
  windowPart(site, [x + Math.sin(facet) * reach, y, z + Math.cos(facet) * reach], facet, options);
}

/**
 * Width and height are those of the opening; the jambs, arch and step are added around it. With
 * gold set, the bands, the knob and the keystone change from iron and stone to gilt.
 */
export function doorPart(
  site: FacilityBuildContext,
  at: Triple,
  { width = 0.3, height = 0.42, gold = false, turn = 0 } = {},
): void {
  const { stone, stoneLo, wood, woodLo, iron, gold: gilt } = site.palette;
  const part = () => {
    box(site, [0, 0, -0.012], [width + 0.04, height + 0.02, 0.03], shaded(woodLo, 0.55));
    // Planks are about 0.07 wide whatever the door's size, but never fewer than three. A door of
    // 0.3 gets 4 planks at a spacing of 0.075, each filling 95% of it so that dark joints show the
    // backing.
    const planks = Math.max(3, Math.round(width / 0.07));
    for (let plank = 0; plank < planks; plank++) {
      // The hash takes the plank's number alone, not the site's random source, so doors with
      // equally many planks show the same pattern and no draws for the greenery are used up.
      const tone = colorMix(wood, woodLo, 0.15 + 0.5 * solidHash(plank, 7, 0));
      const x = ((plank + 0.5) / planks - 0.5) * width;
      box(site, [x, 0, 0.012], [(0.95 * width) / planks, height, 0.025], tone);
    }
    roundTop(site, [0, height, 0.014], width, colorMix(wood, woodLo, 0.3), 0.06);
    for (const share of [0.22, 0.7])
      box(site, [0, share * height, 0.02], [width, 0.03, 0.024], gold ? shaded(gilt, 0.85) : iron);
    knob(site, [0.28 * width, 0.45 * height, 0.04], 0.018, gold ? gilt : iron, { sides: 6 });
    for (const side of [-1, 1]) {
      for (let row = 0; row < 4; row++) {
        // Odd rows are wider and sit further out by about the same amount, so the inner edges stay
        // nearly flush with the opening (0 and 0.002 beyond it) while the outer edges are toothed,
        // at 0.07 and 0.092.
        const across = row % 2 === 0 ? 0.07 : 0.09;
        const x = side * (width / 2 + 0.035 + (row % 2) * 0.012);
        const jamb = colorMix(stone, stoneLo, 0.3 * solidHash(row, 4, 0));
        box(site, [x, (row * height) / 4, 0.02], [across, height / 4.2, 0.06], jamb, { bevel: 0.01 });
      }
    }
    const keystone = gold ? gilt : shaded(stone, 1.1);
    archStones(site, [0, height, 0.02], width / 2 + 0.045, DOOR_STONES, [0.075, 0.075, 0.075], keystone);
    box(site, [0, -0.005, 0.07], [width + 0.14, 0.03, 0.16], colorMix(stone, stoneLo, 0.2), { bevel: 0.01 });
  };
  site.mesh.detail(() => standing(site, at, turn, part));
}

/**
 * Unlike the window and the door, this builds straight in the caller's frame and takes no turn, so
 * it faces the front unless the caller has already turned the mesh.
 */
export function stainedGlass(
  site: FacilityBuildContext,
  [x, y, z]: Triple,
  width: number,
  height: number,
): void {
  const { iron, stone, stoneLo } = site.palette;
  const [columns, rows] = [3, 4];
  site.mesh.detail(() => {
    // The backing rises 0.55 of the width above the panes, a little more than the round top's 0.5,
    // so that a dark rim is left around the glass.
    box(site, [x, y, z - 0.012], [width + 0.05, height + 0.55 * width, 0.03], shaded(iron, 0.9));
    for (let column = 0; column < columns; column++) {
      for (let row = 0; row < rows; row++) {
        // With fewer than five rows, 5 * column + row gives each pane a number of its own: column
        // 1, row 2 is 7. The tones therefore stay the same on every build.
        const tone = STAINED[Math.floor(solidHash(5 * column + row, 9, 0) * STAINED.length)];
        const place: Triple = [
          x + ((column + 0.5) / columns - 0.5) * width,
          y + (row / rows) * height + 0.007,
          z + 0.01,
        ];
        box(site, place, [width / columns - 0.014, height / rows - 0.014, 0.014], tone, { glow: 1.1 });
      }
    }
    roundTop(site, [x, y + height, z + 0.01], width, STAINED[1], 0.03, 1.1);
    for (const side of [-1, 1]) {
      const jamb = colorMix(stone, stoneLo, 0.2);
      box(site, [x + side * (width / 2 + 0.03), y, z], [0.035, height + 0.03, 0.05], jamb, { bevel: 0.008 });
    }
    box(site, [x, y - 0.035, z + 0.01], [width + 0.1, 0.035, 0.06], stone, { top: 0.25 });
  });
}

/** A flat half disc over a window or door. */
function roundTop(
  site: FacilityBuildContext,
  at: Triple,
  width: number,
  tone: Tone,
  depth: number,
  glow = 0,
): void {
  // Half of the outline, from the full half width at the foot to a point on the axis. Turning it
  // gives a dome as deep as it is wide, which the factor depth / width thins to the wanted depth:
  // 0.05 / 0.15 keeps a third.
  const profile = [
    [width / 2, 0],
    [0.36 * width, 0.3 * width],
    [0, 0.5 * width],
  ] as const;
  const paint = rising(tone, at[1], 0.5 * width, { low: 0.9, high: 1.1, glow });
  turned(site, at, profile, 6, paint, { deep: depth / width });
}

function archStones(
  site: FacilityBuildContext,
  [x, y, z]: Triple,
  radius: number,
  count: number,
  size: Triple,
  keystone?: Tone,
): void {
  const { stone, stoneLo } = site.palette;
  for (let index = 0; index < count; index++) {
    // Spreads the stones evenly over the half circle, each in the middle of its share. Five stones
    // stand at -72, -36, 0, 36 and 72 degrees from the top.
    const angle = ((index + 0.5) / count - 0.5) * Math.PI;
    // Only an odd count has a middle stone. With an even count this never matches, and a given
    // keystone tone would not appear.
    const middle = index === (count - 1) / 2;
    const tone =
      middle && keystone !== undefined ? keystone : colorMix(stone, stoneLo, 0.35 * solidHash(index, 9, 0));
    // The rotation tilts each stone to point away from the arch's centre. It must come before
    // setPosition, since makeRotationZ overwrites the whole matrix.
    const place = new Matrix4()
      .makeRotationZ(-angle)
      .setPosition(x + Math.sin(angle) * radius, y + Math.cos(angle) * radius * 0.95, z);
    // A box stands on its foot, so it is lowered by half its height to put its middle on the arch
    // line.
    site.mesh.within(place, () => box(site, [0, -size[1] / 2, 0], size, tone, { bevel: 0.01 }));
  }
}
