// Heist: pillars, vault daises, speed pads, the shrine, banners, statues and burning braziers.
import { Color } from 'three';
import { HEISTMAP, type HeistArena } from '../../../../game/arenas';
import type { Point } from '../../../../game/sim';
import { setSpritePath } from '../props/obstacle-art';
import { GlowSet, groupedBy, type SpriteItem } from '../sprites';
import { pulseGlows } from './glow-pulse';
import { replaceByColumns } from './obstacle-props';
import { type ModeDressing, type ModeMotion, type PropYard, standingOn } from './prop-yard';

const PILLARS = [
  { statues: false, path: setSpritePath('ruins', 'pillar_round'), width: 3.8, seed: 1 },
  { statues: true, path: setSpritePath('ruins', 'pillar_square'), width: 4.6, seed: 2 },
];
const DEFAULT_PAD_RADIUS = 44;
const BRAZIER = { glow: 0.5, color: 0xffb347, embersPerSecond: 7 };

export const dressHeist: ModeDressing = (yard) => {
  addPillars(yard);
  const layout = HEISTMAP.build(HEISTMAP.idOf(yard.site.state.arenaKind));
  addLandmarks(yard, layout);
  const statues = layout.decor.statues.map(({ x, y }) => ({ x, y: y + 22, w: 74, z: 56 }));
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
    addArt(yard, `dais-${side}`, [{ x, y: y + 24, w: 2.5 * domeR }], 0.55);
  for (const [mirrored, alike] of groupedBy(pads, (pad) => Math.cos(pad.dir) < 0)) {
    const items = alike.map(({ x, y, r }) => {
      const radius = r || DEFAULT_PAD_RADIUS;
      return { x, y: y + 0.5 * radius, w: 2.7 * radius };
    });
    addArt(yard, 'speedpad', items, 0.2, mirrored);
  }
  if (shrine) addArt(yard, 'plinth', [{ x: shrine.x, y: shrine.y + 0.4 * shrine.r, w: 2.5 * shrine.r }], 0.2);
  for (const [side, banners] of groupedBy(decor.banners, (banner) => banner.side)) {
    addArt(
      yard,
      `banner-${side}`,
      banners.map(({ x, y }) => ({ x, y, w: 64, z: 58 })),
      0.1,
    );
  }
}

function lightBraziers(yard: PropYard, braziers: readonly Point[]): ModeMotion | undefined {
  if (braziers.length === 0) return undefined;
  addArt(
    yard,
    'brazier',
    braziers.map(({ x, y }) => ({ x, y, w: 58, z: 60 })),
    0.1,
  );
  const color = new Color(BRAZIER.color);
  const fires = braziers.map(({ x, y }, index) => ({ x, y, z: 96, w: 130, color, phase: 2.1 * index }));
  const glows = new GlowSet(yard.site, fires, { opacity: BRAZIER.glow });
  yard.group.add(glows.mesh);
  return {
    update(dt, clock) {
      pulseGlows(glows, BRAZIER.glow, clock);
      for (const { x, y } of braziers) {
        if (Math.random() < BRAZIER.embersPerSecond * dt) yard.motes.burst('ember', x, y, 66, 1, 8);
      }
    },
  };
}

function addArt(
  yard: PropYard,
  name: string,
  items: readonly SpriteItem[],
  lean: number,
  mirrored = false,
): void {
  yard.sprites(`/assets/heist/${name}.webp`, items, { lean, alphaTest: 0.35, mirrored });
}
