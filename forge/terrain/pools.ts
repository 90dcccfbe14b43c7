// The ponds and lava pools of a walk, from above. What blocks the way is the inner 77 % of the picture.
import { createCanvas } from '@napi-rs/canvas';
import sharp from 'sharp';
import { lerp, smoothstep, TAU } from '../../src/game/core/numbers';
import { hashSeed, randomStream } from '../../src/game/core/rng';
import type { Pen } from '../../src/stage/fx2d/canvas';
import { layPebble } from '../../src/stage/viewers/protocol/explore-cliff';
import { alongTones, blend, rgb, type Tones } from './colour';
import { cobbles, newCell, noise } from './noise';
import type { Picture } from './picture';

interface Pool {
  /** From the middle out to the shallows. */
  liquid: Tones;
  shore: Tones;
  /** The line where they meet, and the net of light or crust on the liquid. */
  edge: number;
  net: number;
  /** The larger stones around it. */
  stones?: string[];
}

const SIZE = 384;
const WATERLINE = 0.76;
/** Pixels, but for the part of the way round that each stone and the gap beside it take. */
const RIM = { radius: 156, stray: 9, smallest: 11, largest: 31, apart: 0.8, gap: 0.45 };
const LOOKS: Record<string, Pool> = {
  water: {
    liquid: [0x1878c8, 0x2cb0e0, 0x8ce8e8],
    shore: [0xa88850, 0xc8ac74, 0xe4d0a0],
    edge: 0xffffff,
    net: 0xc8f8ff,
    stones: ['#cbb48c', '#b9a48a', '#d9c8a4', '#a99a8c'],
  },
  lava: {
    liquid: [0xffd84c, 0xff8c1c, 0xe0401c],
    shore: [0x24141c, 0x40282c, 0x6c4844],
    edge: 0x8c1c14,
    net: 0xfff0a0,
  },
};
const cell = newCell();

export const POOLS: Picture[] = Object.entries(LOOKS).map(([name, look]) => ({
  path: `assets/terrain/obstacle/${name}.webp`,
  async make() {
    const across = (step: number) => ((step + 0.5) / SIZE) * 2 - 1;
    const pixels = Array.from({ length: SIZE * SIZE }, (_, index) =>
      pixelOf(look, across(index % SIZE), across(Math.floor(index / SIZE))),
    );
    const pool = sharp(Uint8ClampedArray.from(pixels.flat()), {
      raw: { width: SIZE, height: SIZE, channels: 4 },
    });
    if (look.stones) pool.composite([{ input: layRim(look.stones) }]);
    return pool.webp({ quality: 86 }).toBuffer();
  },
}));

/** Stones of all sizes, some of them alone: those in the front lie on those behind. */
function layRim(colours: readonly string[]): Buffer {
  const canvas = createCanvas(SIZE, SIZE);
  // The two canvases differ in what no pebble needs.
  const pen = canvas.getContext('2d') as unknown as Pen;
  const chance = randomStream(hashSeed('rim'));
  const stones = [];
  for (let angle = 0; angle < TAU; ) {
    const size = lerp(RIM.smallest, RIM.largest, chance() ** 1.4);
    angle += (RIM.apart * size) / RIM.radius;
    const away = RIM.radius + lerp(-RIM.stray, RIM.stray, chance());
    const colour = colours[Math.floor(colours.length * chance())];
    stones.push({
      x: SIZE / 2 + away * Math.cos(angle),
      y: SIZE / 2 + away * Math.sin(angle),
      size,
      colour,
    });
    angle += (RIM.apart * size) / RIM.radius + RIM.gap * chance() ** 4;
  }
  for (const { x, y, size, colour } of stones.sort((one, other) => one.y - other.y))
    layPebble(pen, { x, y }, size, colour);
  return canvas.toBuffer('image/png');
}

function pixelOf({ liquid, shore, edge, net }: Pool, x: number, y: number): number[] {
  const out = Math.hypot(x, y) * (0.95 + 0.14 * noise(x * 2.2 + 9, y * 2.2 + 9, 3));
  cobbles(
    x + 9 + 0.16 * noise(x * 4 + 9, y * 4 + 9, 5),
    y + 9 + 0.16 * noise(x * 4 + 9, y * 4 + 9, 6),
    0.36,
    2,
    cell,
  );
  const netted = blend(
    alongTones(liquid, (out / WATERLINE) ** 2),
    rgb(net),
    0.4 * smoothstep(0.022, 0.004, cell.edge),
  );
  const rimmed = blend(netted, rgb(edge), 0.85 * smoothstep(WATERLINE - 0.05, WATERLINE - 0.03, out));
  cobbles(x + 9, y + 9, 0.17, 4, cell);
  const stone = alongTones(shore, smoothstep(0, 0.03, cell.edge) * (0.45 + 0.5 * cell.lot));
  const colour = blend(rimmed, stone, smoothstep(WATERLINE - 0.006, WATERLINE + 0.006, out));
  const shoreEnds = 0.86 + Math.min(0.06, cell.edge);
  return [...colour, 255 * smoothstep(shoreEnds + 0.015, shoreEnds - 0.015, out)];
}
