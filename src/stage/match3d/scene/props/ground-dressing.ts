// Small things on the floor: the clutter of textured maps, and the props that a compiled map carries.
import { Color, PlaneGeometry } from 'three';
import type { DressingProp } from '../../../../game/arenas';
import { randomStream } from '../../../../game/core/rng';
import type { ArenaLayout } from '../../../../game/sim';
import {
  between,
  distanceBetween,
  mergeAll,
  type Outline,
  pickOne,
  pointInPoly,
  shaded,
} from '../../../kit3d/geometry';
import { calmed, PlantFade, watersOf } from '../../dressing';
import { dressingDir, floorHue, obstacleSpritePath } from '../../looks';
import { GlowSet, groupedBy, laidFlat, type SpriteItem, spriteMesh } from '../../scenery/sprites';
import type { BlockerFader } from '../../scenery/tall-blockers';
import type { ArenaSite } from '../site';
import { picturesOnFloor } from './floor-pictures';

const CLUTTER = { seed: 5, most: 260, fullArea: 2700 * 1500, tries: 6000, margin: 120 };
const REACTIVE_SIZE = 112 * 1.1;
const REACTIVE_STYLE = { lean: 0.55, alphaTest: 0.35, fade: true };
/** Small, since these lie in the lanes, but solid: a faint one looks like a picture that failed to load. */
const DECAL = { size: 24, tint: 0xd0d0d0 };
/** On smooth snow and ice every crumb shows. A few larger things lie there, each at the foot of a wall. */
const DECAL_ON_SNOW = { size: 46, gaps: { wall: 30, pond: 80 }, apart: 300, tint: 0xffffff };

/** Spores glow in a dark cave. On a sunny floor the full light would bleach whoever stands beside it. */
const DAYLIGHT_GLOW = 0.45;

export function buildClutter(site: ArenaSite): void {
  const { W, H, arena } = site.state;
  const waters = watersOf(arena);
  const rng = randomStream(CLUTTER.seed);
  const wanted = Math.round(CLUTTER.most * Math.min(1, (W * H) / CLUTTER.fullArea));
  const items: (SpriteItem & { name: string })[] = [];
  for (let tries = 0; tries < CLUTTER.tries && items.length < wanted; tries++) {
    const x = between(rng, CLUTTER.margin, W - CLUTTER.margin);
    const y = between(rng, CLUTTER.margin, H - CLUTTER.margin);
    if (isOpenGround(arena.obstacles, waters, x, y))
      items.push({ x, y, name: pickOne(rng, site.look.clutter), w: between(rng, 22, 32) });
  }
  const style = { lean: 0.5, alphaTest: 0.5, tint: shaded(site.ambient, 0.85), sway: 1 };
  for (const [name, list] of groupedBy(items, (item) => item.name)) {
    site.group.add(spriteMesh(site, obstacleSpritePath(name), list, style));
  }
}

/** Returns the glows of the reactive props, in the props' order. Those props are tall, so they join `faders`. */
export function buildDressing(site: ArenaSite, faders: BlockerFader[]): GlowSet | undefined {
  const { dressing } = site.state.arena;
  if (!dressing) return undefined;
  const folder = dressingDir(site.mapId);
  const onSnow = floorHue(site.mapId).isSnow;
  const { tint } = onSnow ? DECAL_ON_SNOW : DECAL;
  const shown = onSnow ? fewAtWalls(dressing.props, site.state) : dressing.props;
  const pictures = [...groupedBy(shown, (prop) => prop.k)].map(([variant, props]) => ({
    map: site.textures.sprite(`${folder}prop_${variant}.webp`),
    shape: mergeAll(props.map(decal)),
  }));
  if (pictures.length > 0) site.group.add(picturesOnFloor(pictures, { alphaTest: 0.1, color: tint }));
  if (dressing.react.length === 0) return undefined;

  const standing = dressing.react.map(({ k, x, y, s }) => ({ k, x, y, w: REACTIVE_SIZE * (s || 1) }));
  for (const [variant, items] of groupedBy(standing, (item) => item.k)) {
    const mesh = spriteMesh(site, `${folder}react_${variant}.webp`, items, {
      ...REACTIVE_STYLE,
      tint: site.ambient,
    });
    const fade = new PlantFade(items, mesh.geometry.getAttribute('aFade'));
    faders.push({ fadeBlockers: (_camera, fighters, count, dt) => fade.update(fighters, count, dt) });
    site.group.add(mesh);
  }
  site.contactShadows.push(...standing.map(({ x, y, w }) => ({ x, y, r: 0.35 * w, opacity: 0.6 })));
  const color = new Color(dressing.glow || '#ffb347');
  if (dressing.kind !== 'spore') color.multiplyScalar(DAYLIGHT_GLOW);
  const glows = standing.map(({ x, y, w }, index) => ({
    x,
    y,
    z: 0.42 * w,
    w: 1.5 * w,
    color,
    phase: 1.7 * index,
  }));
  const flames = new GlowSet(site, glows, { opacity: 0.45 });
  site.group.add(flames.mesh);
  return flames;
}

/** How the reactive props glow while no rule drives them. */
export function flicker(flames: GlowSet, clock: number): void {
  for (let index = 0; index < flames.glows.length; index++) {
    const { phase } = flames.glows[index];
    flames.set(index, 0.55 + 0.25 * Math.sin(6 * clock + phase) + 0.1 * Math.sin(13 * clock + 2 * phase));
  }
}

function fewAtWalls(props: readonly DressingProp[], state: ArenaSite['state']): DressingProp[] {
  const { size, gaps, apart } = DECAL_ON_SNOW;
  const few: DressingProp[] = [];
  for (const prop of calmed(props, state, gaps))
    if (few.every((other) => distanceBetween(other, prop) > apart))
      few.push({ ...prop, s: size / DECAL.size, rot: 0 });
  return few;
}

function decal({ x, y, s, rot }: DressingProp) {
  const size = DECAL.size * (s || 1);
  return laidFlat(new PlaneGeometry(size, size).rotateZ(rot), x, y);
}

function isOpenGround(
  obstacles: ArenaLayout['obstacles'],
  waters: readonly Outline[],
  x: number,
  y: number,
): boolean {
  const walled = obstacles.some(
    (wall) =>
      wall.poly &&
      Math.max(Math.abs(x - wall.x), Math.abs(y - wall.y)) < wall.r + 12 &&
      pointInPoly(x, y, wall.poly),
  );
  return !walled && !waters.some((water) => pointInPoly(x, y, water));
}
