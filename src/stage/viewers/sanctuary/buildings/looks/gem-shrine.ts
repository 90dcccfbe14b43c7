// The gem shrine: an open rotunda around a great crystal.
import { OctahedronGeometry } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { clamp01, TAU } from '../../../../../game/core/numbers';
import { colorMix, shaded, type Tone } from '../../../../kit3d/geometry';
import type { Colourer } from '../../../../kit3d/props/mesh/mesh-builder';
import { placed, type Triple, UPRIGHT } from '../../../../kit3d/props/mesh/space';
import { glowCrystal } from '../kit/crystal';
import { ledge, plinth } from '../kit/masonry';
import { ringPlan, roundPlan } from '../kit/plans';
import { beam, box } from '../kit/solids';
import { cone, cylinder, knob, type Profile, torus, turned } from '../kit/turned';
import { bannerPole } from '../parts/cloth';
import { landscaping } from '../parts/greenery';
import { lampPost } from '../parts/lights';
import type { FacilityBuildContext } from '../site';

/**
 * The height of the plinth's three steps of 0.06.
 */
const FLOOR = 0.18;
/**
 * Distance of the pillars from the middle. The entablature and the dome use it too, so the three
 * stay above one another.
 */
const RING = 0.6;
/**
 * The top of the upper ledge in `addEntablature`, 1.21 + 0.035. The dome rests there, so the
 * numbers must change together.
 */
const DOME = 1.245;
const DOME_RISE = 0.52;
/** Share of the dome's rise that a roof covers. */
const ROOFED = 0.4;
/**
 * The pillars stand at 30, 90, 150 degrees and so on, which leaves a gap at angle 0, where the
 * crystal is seen from the front.
 */
const PILLARS = [0, 1, 2, 3, 4, 5].map((pillar) => Math.PI / 6 + (pillar * Math.PI) / 3);
const SHAFT: Profile = [
  [0.085, 0],
  [0.07, 0.07],
  [0.062, 0.2],
  [0.056, 0.68],
  [0.064, 0.78],
  [0.09, 0.83],
  [0.1, 0.85],
];
const LILAC = 0xd8a0ff;

/**
 * Level 2 adds the ribs of the dome, 3 the crystals at the pillars, 4 the roof and, in fine
 * detail, the banners, 5 the gilding and 6 the crown.
 */
export function buildGemShrine(site: FacilityBuildContext): void {
  const { level, fine } = site;
  plinth(site, roundPlan(0, 0, 0.98, fine ? 16 : 12), 3, 0.06, 0.07);
  for (const angle of PILLARS) addPillar(site, angle);
  addEntablature(site);
  if (level > 1) addDome(site);
  if (level > 3) addRoof(site);
  addAltar(site);
  addGreatCrystal(site);
  if (fine) addFloatingShards(site);
  if (level > 3 && fine) {
    // The first and the last pillar mirror each other in x, so one position with its sign flipped
    // serves both banners. The factor 1.12 moves the poles outside the pillars.
    const [x, z] = [Math.sin(PILLARS[0]) * RING * 1.12, Math.cos(PILLARS[0]) * RING * 1.12];
    for (const side of [-1, 1]) bannerPole(site, [x * side, 0.432, z], 0.6, { long: 0.46 });
  }
  if (level > 5) addCrown(site);
  if (fine) for (const side of [-1, 1]) lampPost(site, [0.5 * side, FLOOR, 0.8], 0.34, { glow: 1.3 });
  landscaping(site, { radiusX: 1, radiusZ: 0.95, path: 0.99 });
}

/**
 * The parts are stacked by fixed heights: the base from 0.18 to 0.25, the shaft up to 1.10, the
 * capital from 1.08 to 1.14, where the ledge begins. The capital overlaps the shaft by 0.02 to
 * hide its open end.
 */
function addPillar(site: FacilityBuildContext, angle: number): void {
  const { stone, stoneLo, gold, accent, glass } = site.palette;
  const [x, z] = [Math.sin(angle) * RING, Math.cos(angle) * RING];
  const gilded = site.level > 4;
  box(site, [x, FLOOR, z], [0.2, 0.07, 0.2], colorMix(stone, stoneLo, 0.2), { turn: angle, bevel: 0.012 });
  const fluted: Colourer = ({ p, n, disp: ring, disp2: flute }, colour) => {
    // Every other facet is darker, which reads as fluting. The shaft has ten facets, an even
    // number, so the alternation closes without two equal neighbours.
    const dark = 0.12 + 0.1 * (flute % 2) + (ring === 0 ? 0.15 : 0);
    const light = 0.84 + 0.3 * clamp01((p.y - 0.25) / 0.85) + 0.1 * n.y;
    colour.copy(shaded(colorMix(stone, stoneLo, dark), light));
    return 0;
  };
  // Ten segments would be smooth by default, and the flutes need sharp edges.
  turned(site, [x, 0.25, z], SHAFT, 10, fluted, { flat: true });
  const capital = gilded ? gold : colorMix(stone, stoneLo, 0.1);
  const look = { turn: angle, bevel: 0.014, glow: gilded ? 0.12 : 0 };
  box(site, [x, 1.08, z], [0.22, 0.06, 0.22], capital, look);
  if (site.level < 3) return;
  // 1.34 times the ring puts the crystals outside the pillars, and 0.02 below the floor hides
  // their lower ends.
  const foot: Triple = [1.34 * x, FLOOR - 0.02, 1.34 * z];
  glowCrystal(site, foot, 0.095, 0.52, accent, { glow: 1.1, left: 0.15 });
  if (!site.fine) return;
  glowCrystal(site, [foot[0] + 0.07, foot[1], foot[2] + 0.04], 0.06, 0.3, glass, {
    glow: 1.1,
    left: -0.25,
  });
}

function addEntablature(site: FacilityBuildContext): void {
  const { stone, stoneLo, trim, gold } = site.palette;
  // The start of PI / 6 is the angle of the first pillar, so that the hexagon's corners lie over
  // the pillars.
  const hexagon = ringPlan(0, 0, RING, RING, 6, Math.PI / 6);
  const gilded = site.level > 4;
  ledge(site, hexagon, { y: 1.14, height: 0.07, reach: 0.07 }, colorMix(stone, stoneLo, 0.1));
  ledge(
    site,
    hexagon,
    { y: 1.21, height: 0.035, reach: 0.1 },
    gilded ? gold : colorMix(stone, trim, 0.3),
    gilded ? 0.12 : 0.05,
  );
}

function addDome(site: FacilityBuildContext): void {
  const { roof, roofLo, gold, accent } = site.palette;
  // A point on the dome at a share of its arc: 0 is the foot at `RING`, 1 the top on the axis at
  // `DOME + DOME_RISE`. The two small factors pull the curve slightly inside an ellipse between
  // those ends.
  const at = (angle: number, share: number): Triple => {
    const rise = (share * Math.PI) / 2;
    const reach = RING * Math.cos(rise) * (1 - 0.05 * share);
    const y = DOME + DOME_RISE * Math.sin(rise) * (0.9 + 0.1 * share);
    return [Math.sin(angle) * reach, y, Math.cos(angle) * reach];
  };
  for (const [rib, angle] of PILLARS.entries()) {
    const tone = rib % 2 === 0 ? roof : colorMix(roof, roofLo, 0.5);
    // Six straight beams follow the curve. Each begins where the last ended and is a little
    // thinner, from 0.055 down towards 0.035.
    for (let piece = 0; piece < 6; piece++) {
      const share = piece / 6;
      const size = [0.055 - 0.02 * share, 0.05 - 0.015 * share] as const;
      beam(site, at(angle, share), at(angle, share + 1 / 6), size, tone);
    }
  }
  for (const share of [ROOFED, 0.72]) {
    // The hoops take their radius from the ribs' own curve, so they keep touching the ribs if it
    // changes.
    const [x, y, z] = at(0, share);
    torus(site, [0, y, 0], Math.hypot(x, z), 0.014, gold, { sides: 12, tubeSides: 4, glow: 0.12 });
  }
  // Begins 0.02 below the point where the ribs meet and so covers their ends. The knob in turn
  // covers the tip, at `DOME + 0.7`.
  cone(site, [0, DOME + 0.5, 0], { radius: 0.07, height: 0.2, segments: 8 }, gold, { glow: 0.25 });
  knob(site, [0, DOME + 0.72, 0], 0.04, accent, { sides: 6, glow: 1.5 });
}

/** Closes the dome up to its first hoop. The crystal shines out above. */
function addRoof(site: FacilityBuildContext): void {
  const { roof, roofLo } = site.palette;
  // Three rings, the last at the same rise as the first hoop. There the 0.94 equals the factor 0.9
  // + 0.1 * 0.4 in `addDome`, so the edge meets the hoop; another `ROOFED` needs another factor.
  const profile: Profile = [0, 1, 2].map((ring) => {
    const rise = (ROOFED * Math.PI * ring) / 4;
    return [RING * Math.cos(rise) - 0.01, DOME_RISE * Math.sin(rise) * 0.94];
  });
  const paint: Colourer = ({ n, disp: ring, disp2: facet }, colour) => {
    const tiles = 0.2 + 0.4 * (ring % 2) + 0.2 * (facet % 2);
    colour.copy(shaded(colorMix(roof, roofLo, tiles), 0.95 + 0.25 * n.y));
    return 0;
  };
  // Twelve facets start at angle 0, so a corner of the roof falls at every pillar's angle, under
  // the ribs.
  turned(site, [0, DOME, 0], profile, 12, paint, { flat: true });
}

function addAltar(site: FacilityBuildContext): void {
  const { stone, stoneLo, gold } = site.palette;
  cylinder(
    site,
    [0, FLOOR, 0],
    { radius: 0.26, height: 0.16, segments: 12 },
    colorMix(stone, stoneLo, 0.15),
    { topRadius: 0.22 },
  );
  // Lies at the rim of the altar, whose top is at 0.34. Half of the tube is sunk in or nearly so.
  torus(site, [0, 0.345, 0], 0.2, 0.012, gold, { sides: 16, glow: 0.6 });
}

/** It grows with every level. */
function addGreatCrystal(site: FacilityBuildContext): void {
  const { accent } = site.palette;
  // Level 1 gives 0.79 and level 6 gives 1.04. The shards below use the same scale, so the cluster
  // keeps its proportions.
  const scale = 0.74 + 0.05 * site.level;
  glowCrystal(site, [0, 0.34, 0], 0.2 * scale, 1.22 * scale, colorMix(accent, LILAC, 0.4), { glow: 1.5 });
  for (let shard = 0; shard < 5; shard++) {
    const angle = 0.4 + (shard * TAU) / 5;
    const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
    const size = 0.7 + 0.25 * solidHash(shard, 3, 0);
    const tone: Tone = shard % 2 === 0 ? 0x8a9aff : accent;
    // The lean follows the shard's own direction from the middle, cosine for z and sine for x, so
    // that the cluster spreads like a fan.
    const lean = { glow: 1.2, forward: 0.5 * cos, left: -0.5 * sin };
    glowCrystal(site, [0.15 * sin, 0.33, 0.15 * cos], 0.085 * size * scale, 0.56 * size * scale, tone, lean);
  }
  // The position and radius are fixed and do not follow `scale`.
  site.anchors.push({ kind: 'prism', x: 0, y: 0.8, z: 0, r: 0.34, color: 0xc08aff });
}

function addFloatingShards(site: FacilityBuildContext): void {
  for (let shard = 0; shard < 4; shard++) {
    const angle = 1 + (shard * Math.PI) / 2;
    const at: Triple = [Math.sin(angle) * 0.34, shard % 2 === 0 ? 0.6 : 0.68, Math.cos(angle) * 0.34];
    glowCrystal(site, at, 0.025, 0.12, site.palette.glass, { glow: 1.5, left: 0.3 });
  }
  site.mesh.detail(() => {
    for (let ray = 0; ray < 6; ray++) {
      const angle = 0.2 + (ray * Math.PI) / 3;
      const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
      // Each ray climbs from 0.7 to 1.45 while its distance from the axis doubles, so together
      // they widen upwards.
      beam(site, [0.1 * sin, 0.7, 0.1 * cos], [0.2 * sin, 1.45, 0.2 * cos], [0.012, 0.012], 0xf0e0ff, {
        glow: 2,
      });
    }
  });
}

function addCrown(site: FacilityBuildContext): void {
  // Shared by the stone and its anchor, which must stay at one height.
  const y = DOME + 0.92;
  const paint: Colourer = ({ n }, colour) => {
    colour.copy(shaded(LILAC, 0.85 + 0.25 * n.y));
    return 1.6;
  };
  // The stretch of 1.5 along y makes a tall gem of the regular octahedron.
  site.mesh.add(new OctahedronGeometry(0.15), placed([0, y, 0], UPRIGHT, [1, 1.5, 1]), paint, { flat: true });
  site.anchors.push({ kind: 'spin', x: 0, y, z: 0, r: 0.16, color: LILAC });
}
