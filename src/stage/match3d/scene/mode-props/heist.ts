// Heist: pillars, vault daises, speed pads, the shrine, banners, statues and burning braziers.
import { Color, PlaneGeometry } from 'three';
import { HEISTMAP, type HeistArena } from '../../../../game/arenas';
import type { Circle, Point } from '../../../../game/sim';
import { mergeAll, pointInPoly } from '../../../kit3d/geometry';
import { GlowSet, groupedBy, laidFlat, markMaterial, markMesh, type SpriteItem } from '../../scenery/sprites';
import { setSpritePath } from '../props/obstacle-art';
import { pulseGlows } from './glow-pulse';
import { replaceByColumns } from './obstacle-props';
import { type ModeDressing, type ModeMotion, type PropYard, standingOn } from './prop-yard';

const PILLARS = [
  { statues: false, path: setSpritePath('ruins', 'pillar_round'), width: 3.8, seed: 1 },
  { statues: true, path: setSpritePath('ruins', 'pillar_square'), width: 4.6, seed: 2 },
];
const DEFAULT_PAD_RADIUS = 44;
const BRAZIER = { glow: 0.5, color: 0xffb347, embersPerSecond: 7, flame: 36 };
/** The share of each picture's height that its disc fills, from the bottom. */
const FLOOR_ART = { dais: 0.8, speedpad: 0.88, plinth: 0.9 };
/** Over flat clutter, under the marks of the fight. */
const FLOOR_ART_ORDER = 1.5;
const SUNK_INTO_COPING = 6;
/** Of the box walls on a textured floor. */
const WALL_TOP = 58;

export const dressHeist: ModeDressing = (yard) => {
  addPillars(yard);
  const layout = HEISTMAP.build(HEISTMAP.idOf(yard.site.state.arenaKind));
  addLandmarks(yard, layout);
  const statues = layout.decor.statues.map((statue) => onWall(yard, statue, 74));
  yard.sprites(setSpritePath('ruins', 'pillar_square'), statues, { lean: 0.4 });
  return lightBraziers(yard, layout.decor.braziers);
};

function addPillars(yard: PropYard): void {
  const all = yard.site.state.arena.obstacles.filter(
    (obstacle) => obstacle.kind === 'pillar' && !yard.covered.has(obstacle),
  );
  for (const { statues, path, width, seed } of PILLARS) {
    const pillars = all.filter((pillar) => (pillar.role === 'statue') === statues);
    const sprites = yard.sprites(
      path,
      pillars.map((pillar) => standingOn(pillar, width * pillar.r)),
    );
    if (sprites) replaceByColumns(yard, sprites, pillars, seed);
  }
  yard.blobs(all, 2.6);
}

function addLandmarks(yard: PropYard, { vaults, pads, shrine, decor }: HeistArena): void {
  for (const [side, { x, y, domeR }] of Object.entries(vaults))
    layArt(yard, `dais-${side}`, [{ x, y, r: 1.2 * domeR }], FLOOR_ART.dais);
  const arrows = pads.map((pad) => ({ ...pad, r: 1.2 * (pad.r || DEFAULT_PAD_RADIUS) }));
  layArt(yard, 'speedpad', arrows, FLOOR_ART.speedpad);
  if (shrine) layArt(yard, 'plinth', [shrine], FLOOR_ART.plinth);
  for (const [side, banners] of groupedBy(decor.banners, (banner) => banner.side)) {
    standArt(
      yard,
      `banner-${side}`,
      banners.map((banner) => onWall(yard, banner, 64)),
    );
  }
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
    const depth = (2 * r) / fill;
    const quad = new PlaneGeometry(2 * r, depth).translate(0, depth / 2 - r, 0).rotateZ(-dir);
    return laidFlat(quad, x, y, 0.6);
  });
  const material = markMaterial({ map: yard.site.textures.sprite(artPath(name)), color: yard.amb }, 1);
  yard.group.add(markMesh(mergeAll(quads), material, FLOOR_ART_ORDER));
}

/** A sprite on the coping of the wall at that point. */
function onWall({ site }: PropYard, { x, y }: Point, width: number): Required<SpriteItem> {
  const wall = site.walls.find(({ poly }) => pointInPoly(x, y, poly));
  return { x, y, w: width, z: wall ? wall.h - SUNK_INTO_COPING : WALL_TOP };
}

function lightBraziers(yard: PropYard, braziers: readonly Point[]): ModeMotion | undefined {
  if (braziers.length === 0) return undefined;
  const bowls = braziers.map((brazier) => onWall(yard, brazier, 58));
  standArt(yard, 'brazier', bowls);
  const color = new Color(BRAZIER.color);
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
        if (Math.random() < BRAZIER.embersPerSecond * dt)
          yard.motes.burst('ember', x, y, z + BRAZIER.flame, 1, 8);
      }
    },
  };
}

function standArt(yard: PropYard, name: string, items: readonly SpriteItem[]): void {
  yard.sprites(artPath(name), items, { lean: 0.4, alphaTest: 0.35 });
}

function artPath(name: string): string {
  return `/assets/heist/${name}.webp`;
}
