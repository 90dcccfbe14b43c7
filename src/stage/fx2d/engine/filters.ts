// Two things that act on a whole layer: a mask that keeps its middle faint, and trembling air.
import { CanvasSource, type Container, DisplacementFilter, Sprite, Texture } from 'pixi.js';
import { latticeHash, valueNoise } from '../../../game/core/noise';
import { newSurface, radialSprite } from '../canvas';

const HOLLOW_SIDE = 512;
/** The mask reaches this many times its radius; beyond that nothing is drawn. */
const HOLLOW_REACH = 6;
const HOLLOW_STOPS = [
  [0, 'rgb(255 255 255 / 0.1)'],
  [0.45 / HOLLOW_REACH, 'rgb(255 255 255 / 0.14)'],
  [0.8 / HOLLOW_REACH, 'rgb(255 255 255 / 0.6)'],
  [1 / HOLLOW_REACH, '#fff'],
  [1, '#fff'],
] as const;

const NOISE_SIDE = 128;
const NOISE_CELLS = 8;
const FAINTEST_SHIMMER = 0.02;

let hollowTexture: Texture | undefined;
let noiseTexture: Texture | undefined;

/** To be set as a mask: faint within `radius` of its centre and whole outside. */
export function hollowMask(radius: number): Sprite {
  hollowTexture ??= paintedTexture(HOLLOW_SIDE, (pen) => radialSprite(pen, 0, HOLLOW_STOPS));
  const sprite = new Sprite(hollowTexture);
  sprite.anchor.set(0.5);
  sprite.width = sprite.height = 2 * HOLLOW_REACH * radius;
  return sprite;
}

export interface Shimmer {
  update(dt: number, amount: number): void;
  destroy(): void;
}

export function shimmer(container: Container, strength: number): Shimmer {
  noiseTexture ??= paintedTexture(NOISE_SIDE, paintNoise, 'repeat');
  const map = new Sprite(noiseTexture);
  map.anchor.set(0.5);
  map.scale.set(3.2);
  container.addChild(map);
  const filter = new DisplacementFilter({ sprite: map, scale: 0, padding: 12, resolution: 0.5 });
  let clock = 0;
  let isOn = false;
  return {
    update(dt, amount) {
      clock += dt;
      map.position.set(Math.sin(2.1 * clock) * 30, -((70 * clock) % 120));
      map.rotation = 0.4 * clock;
      filter.scale.x = filter.scale.y = strength * Math.max(0, amount);
      if (isOn === amount > FAINTEST_SHIMMER) return;
      isOn = !isOn;
      container.filters = isOn ? [filter] : [];
    },
    destroy() {
      container.filters = [];
      filter.destroy();
      map.destroy();
    },
  };
}

function paintedTexture(
  side: number,
  paint: (pen: CanvasRenderingContext2D) => void,
  addressMode: 'clamp-to-edge' | 'repeat' = 'clamp-to-edge',
): Texture {
  const pen = newSurface(side, side);
  if (!pen) return Texture.WHITE;
  paint(pen);
  return new Texture({ source: new CanvasSource({ resource: pen.canvas, addressMode }) });
}

/** Two soft noises that tile: red pushes sideways, green up and down. */
function paintNoise(pen: CanvasRenderingContext2D): void {
  const image = pen.createImageData(NOISE_SIDE, NOISE_SIDE);
  for (let index = 0; index < NOISE_SIDE * NOISE_SIDE; index++) {
    const x = ((index % NOISE_SIDE) / NOISE_SIDE) * NOISE_CELLS;
    const y = (Math.floor(index / NOISE_SIDE) / NOISE_SIDE) * NOISE_CELLS;
    image.data.set([255 * tiledNoise(x, y, 1), 255 * tiledNoise(x, y, 2), 128, 255], index * 4);
  }
  pen.putImageData(image, 0, 0);
}

function tiledNoise(x: number, y: number, seed: number): number {
  return valueNoise(x, y, seed, (column, row) => latticeHash(column % NOISE_CELLS, row % NOISE_CELLS, seed));
}
