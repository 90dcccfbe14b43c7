// Heist: pillars, vault daises, speed pads, the shrine, banners, statues and burning braziers.

import { Color, PlaneGeometry } from 'three';
import { HEISTMAP, type HeistArena } from '../../../../game/arenas';
import { setFields } from '../../../../game/core/records';
import { randomStream } from '../../../../game/core/rng';
import type { Circle, Point } from '../../../../game/sim';
import { mergeAll, pointInPoly } from '../../../kit3d/geometry';
import type { OrnamentName } from '../../looks/types';
import { SolidMesh } from '../../scenery/culling';
import { formationMaterial } from '../../scenery/formation-material';
import { GlowSet, groupedBy, laidFlat, markMaterial, markMesh } from '../../scenery/sprites';
import { adorn } from '../../scenery/stonework/ornaments';
import { packParts } from '../../scenery/stonework/packing';
import { Workbench } from '../../scenery/stonework/workbench';
import { crownBarrow } from '../formations/heist/stone-ring';
import { setSpritePath } from '../props/obstacle-art';
import type { ArenaSite } from '../site';
import { pulseGlows } from './glow-pulse';
import { replaceByColumns } from './obstacle-props';
import { type ModeDressing, type ModeMotion, type PropYard, standingOn } from './prop-yard';

/**
 * Widths are multiples of the pillar's radius. Each seed goes to the solid columns that may take
 * the place of that look's sprites.
 */
const PILLARS = [
  { statues: false, path: setSpritePath('ruins', 'pillar_round'), width: 3.8, seed: 1 },
  { statues: true, path: setSpritePath('ruins', 'pillar_square'), width: 4.6, seed: 2 },
];
const DEFAULT_PAD_RADIUS = 44;
/**
 * `flame` is the height above the foot of the brazier at which both the glow and the embers start.
 */
const BRAZIER = { glow: 0.5, color: 0xffb347, embersPerSecond: 7, flame: 36 };
const FURNITURE = {
  seed: 5,
  statue: 0.5,
  brazier: 0.55,
  banner: 0.6,
  cloth: { A: [0x2458b8, 0x5ca8ff], B: [0xa82c34, 0xff7a6c] },
} as const;
/** The share of each picture's height that its disc fills, from the bottom. */
const FLOOR_ART = { dais: 0.8, speedpad: 0.88, plinth: 0.9 };
/** Over flat clutter, under the marks of the fight. */
const FLOOR_ART_ORDER = 1.5;
/**
 * Taken off the wall's height, so that the foot of each piece sits in the stone and shows no gap.
 */
const SUNK_INTO_COPING = 6;
/** Of the box walls on a textured floor. */
const WALL_TOP = 58;

export const dressHeist: ModeDressing = (yard) => {
  addPillars(yard);
  // Vaults, pads and decor come from the layout built anew for this arena kind, whereas the
  // pillars are read from the match state.
  const layout = HEISTMAP.build(HEISTMAP.idOf(yard.site.state.arenaKind));
  addLandmarks(yard, layout);
  furnish(yard, layout);
  // Runs after the furnishing, but takes nothing from it: both work out the same heights from the
  // same places.
  return lightBraziers(yard, layout.decor.braziers);
};

function addPillars(yard: PropYard): void {
  // Pillars that something else already covers are left out here, so they get neither a sprite nor
  // a blob.
  const all = yard.site.state.arena.obstacles.filter(
    (obstacle) => obstacle.kind === 'pillar' && !yard.covered.has(obstacle),
  );
  for (const { statues, path, width, seed } of PILLARS) {
    // Comparing the role with the flag sends each pillar to exactly one of the two looks, a pillar
    // without a role to the round one.
    const pillars = all.filter((pillar) => (pillar.role === 'statue') === statues);
    const sprites = yard.sprites(
      path,
      pillars.map((pillar) => standingOn(pillar, width * pillar.r)),
    );
    // The columns need the sprites they are to replace. If they can't be built, the sprites stay.
    if (sprites) replaceByColumns(yard, sprites, pillars, seed);
  }
  // One call serves both looks, and the blobs stay under a pillar whether it ends up as a sprite
  // or a column.
  yard.blobs(all, 2.6);
}

function addLandmarks(yard: PropYard, { vaults, pads, shrine }: HeistArena): void {
  // The key of each vault is part of its picture's name, so every side is laid as a mesh of its
  // own.
  for (const [side, { x, y, domeR }] of Object.entries(vaults))
    layArt(yard, `dais-${side}`, [{ x, y, r: 1.2 * domeR }], FLOOR_ART.dais);
  // `||` makes a radius of 0 take the default as well as a missing one; such a pad is drawn with
  // 1.2 * 44 = 52.8. The pad's `dir` is carried along and turns the arrow.
  const arrows = pads.map((pad) => ({ ...pad, r: 1.2 * (pad.r || DEFAULT_PAD_RADIUS) }));
  layArt(yard, 'speedpad', arrows, FLOOR_ART.speedpad);
  if (shrine) layArt(yard, 'plinth', [shrine], FLOOR_ART.plinth);
}

/** What stands on the barrow, statues, banners in their side's colours, and braziers, as one solid. */
function furnish(yard: PropYard, { walls, decor: { statues, banners, braziers } }: HeistArena): void {
  const { site } = yard;
  // The fixed seed starts the random stream at the same point on every build, so adding or moving
  // a step that draws from it can change the pieces after it.
  const bench = new Workbench(randomStream(FURNITURE.seed), site.quality === 'low', site.scenery);
  const stand = (place: Point, name: OrnamentName, scale: number) =>
    adorn(bench, name, { at: place, base: heightAt(site, place), scale, yaw: 0 });
  for (const barrow of walls.filter(({ heistRole }) => heistRole === 'monolith'))
    crownBarrow(bench, barrow, heightAt(site, barrow));
  for (const statue of statues) stand(statue, 'obelisk', FURNITURE.statue);
  for (const brazier of braziers) stand(brazier, 'brazier', FURNITURE.brazier);
  for (const [side, alike] of groupedBy(banners, (banner) => banner.side)) {
    // The cloth colours reach the banners through the bench's shared growth setting, so it must be
    // set before each side's banners. It isn't put back afterwards, which is why the statues and
    // braziers come first.
    bench.growth = { ...site.scenery, gem: FURNITURE.cloth[side] };
    for (const banner of alike) stand(banner, 'banner', FURNITURE.banner);
  }
  // A layout without barrows or decor adds no mesh.
  if (bench.parts.length === 0) return;
  const { geo } = packParts(bench.parts, 0);
  const material = formationMaterial('temple', site.uniforms.uTime, site.winter);
  yard.group.add(setFields(new SolidMesh(geo, material), { name: 'furniture', castShadow: true }));
}

/** Fighters walk over these, so they lie on the floor, centred on the place that counts. */
function layArt(
  yard: PropYard,
  name: string,
  places: readonly (Circle & { dir?: number })[],
  fill: number,
): void {
  if (places.length === 0) return;
  const quads = places.map(({ x, y, r, dir = 0 }) => {
    // The picture is taller than its disc, so the quad is deepened until the disc measures 2r.
    // With r 50 and a fill of 0.8 the depth is 125.
    const depth = (2 * r) / fill;
    // The shift puts the disc's centre on the origin: in that example the quad then reaches from
    // -50 to 75. Turning comes after it, so the picture turns about the disc and not about its own
    // middle.
    const quad = new PlaneGeometry(2 * r, depth).translate(0, depth / 2 - r, 0).rotateZ(-dir);
    return laidFlat(quad, x, y, 0.6);
  });
  const material = markMaterial({ map: yard.site.textures.sprite(artPath(name)), color: yard.ambient }, 1);
  yard.group.add(markMesh(mergeAll(quads), material, FLOOR_ART_ORDER));
}

/** Of the coping of the wall at that point. */
function heightAt({ walls }: ArenaSite, { x, y }: Point): number {
  // The first wall whose outline holds the point decides: a wall 80 high gives 74. Points outside
  // all walls get WALL_TOP.
  const wall = walls.find(({ poly }) => pointInPoly(x, y, poly));
  return wall ? wall.h - SUNK_INTO_COPING : WALL_TOP;
}

function lightBraziers(yard: PropYard, braziers: readonly Point[]): ModeMotion | undefined {
  if (braziers.length === 0) return undefined;
  // The same height as the furniture uses, so the fire stays in its bowl. It is worked out once,
  // because the braziers don't move.
  const bowls = braziers.map(({ x, y }) => ({ x, y, z: heightAt(yard.site, { x, y }) }));
  const color = new Color(BRAZIER.color);
  // The phases lie 2.1 apart, so neighbouring fires don't flicker in step.
  const fires = bowls.map(({ x, y, z }, index) => ({
    x,
    y,
    z: z + BRAZIER.flame,
    w: 130,
    color,
    phase: 2.1 * index,
  }));
  const glows = new GlowSet(yard.site, fires, { opacity: BRAZIER.glow });
  yard.group.add(glows.mesh);
  return {
    update(dt, clock) {
      pulseGlows(glows, BRAZIER.glow, clock);
      for (const { x, y, z } of bowls) {
        // Each brazier rolls on its own every frame. At 60 frames a second the chance is about
        // 0.12, which averages 7 embers a second; once a frame lasts longer than a seventh of a
        // second, it gives just one.
        if (Math.random() < BRAZIER.embersPerSecond * dt)
          yard.motes.burst('ember', x, y, z + BRAZIER.flame, 1, 8);
      }
    },
  };
}

function artPath(name: string): string {
  return `/assets/heist/${name}.webp`;
}
