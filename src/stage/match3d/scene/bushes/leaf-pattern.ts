// Leaves painted onto bushes that stand by the hundred: they cost a look-up where modelled ones cost triangles.
import {
  DataTexture,
  LinearFilter,
  LinearMipmapLinearFilter,
  type Material,
  RedFormat,
  RepeatWrapping,
} from 'three';
import { between } from '../../../../game/core/chance';
import { smoothstep, TAU } from '../../../../game/core/numbers';
import { randomStream } from '../../../../game/core/rng';
import { pinResource } from '../../../kit3d/models/resources';
import { patchInWorld } from '../../../kit3d/shading/world-patch';

/** In pixels of the picture, which repeats on all sides. */
const PICTURE = { side: 256, leaves: 150, length: [50, 66], width: 0.3, seed: 5 } as const;
const TONES = { gap: 0.2, edge: 0.3, spine: 0.12, least: 0.5, most: 0.95 };
/** How much of a bush, in its own units, one picture covers. */
const REACH = 62;

let picture: DataTexture | undefined;

/** Seen from above, so the leaves lie flat on the bush. */
export function addLeafPattern(material: Material): void {
  picture ??= pinResource(paintLeaves());
  patchInWorld(material, {
    key: '|leaves',
    uniforms: { uLeaves: { value: picture } },
    vertexHead: 'varying vec2 vLeaves;',
    vertex: `vLeaves = position.xz / ${REACH}.0;`,
    head: 'uniform sampler2D uLeaves; varying vec2 vLeaves;',
    after: { color_fragment: 'diffuseColor.rgb *= 0.2 + 1.5 * texture2D(uLeaves, vLeaves).r;' },
  });
}

function paintLeaves(): DataTexture {
  const { side, leaves, length, width, seed } = PICTURE;
  const random = randomStream(seed);
  const pixels = new Uint8Array(side * side).fill(255 * TONES.gap);
  for (let leaf = 0; leaf < leaves; leaf++) {
    const [x, y, turn] = [side * random(), side * random(), TAU * random()];
    const [long, tone] = [between(random, ...length), between(random, TONES.least, TONES.most)];
    const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
    const reach = Math.ceil(long / 2);
    for (let down = -reach; down <= reach; down++)
      for (let across = -reach; across <= reach; across++) {
        const ahead = (across * cos + down * sin) / long + 0.5;
        const aside = Math.abs(down * cos - across * sin) / long;
        const room = width * leafWidth(ahead) - aside;
        if (room <= 0) continue;
        const column = (Math.floor(x) + across + side) % side;
        const row = (Math.floor(y) + down + side) % side;
        const lit = tone * (0.75 + 0.25 * ahead) + (aside < 0.015 ? TONES.spine : 0);
        const shade = TONES.edge + (1 - TONES.edge) * smoothstep(0, 0.05, room);
        pixels[row * side + column] = 255 * Math.min(1, lit * shade);
      }
  }
  const texture = new DataTexture(pixels, side, side, RedFormat);
  texture.wrapS = texture.wrapT = RepeatWrapping;
  texture.magFilter = LinearFilter;
  texture.minFilter = LinearMipmapLinearFilter;
  texture.generateMipmaps = true;
  texture.needsUpdate = true;
  return texture;
}

/** Broad near its foot and pointed at its tip: `ahead` runs from 0 to 1. */
function leafWidth(ahead: number): number {
  return ahead <= 0 || ahead >= 1 ? 0 : Math.sin(Math.PI * ahead ** 0.7);
}
