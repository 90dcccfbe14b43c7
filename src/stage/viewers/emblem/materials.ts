// Brushed metal, hammered enamel, cut stone and ribbon cloth.

import {
  DataTexture,
  DoubleSide,
  LinearFilter,
  LinearMipmapLinearFilter,
  MeshPhysicalMaterial,
  RepeatWrapping,
  type Texture,
} from 'three';
import { clamp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';

/**
 * Makes the surfaces that emblem parts are drawn with. One call of the factory bakes two noise
 * textures from fixed seeds, and the metals and enamels it hands out share them, while each
 * request returns a new material. The stone, gilt and cloth materials take their colours from the
 * vertices, so their geometry must carry a color attribute.
 */
export type EmblemMaterials = ReturnType<typeof emblemMaterials>;

const NOISE_SIDE = 256;
const GRAINS = {
  brush: { seed: 3, across: 6, down: 0, contrast: 200 },
  hammer: { seed: 9, across: 1, down: 1, contrast: 360 },
};

export function emblemMaterials() {
  const [brush, hammer] = [noiseTexture('brush'), noiseTexture('hammer')];
  return {
    /** Half paint: a full mirror would show the dark studio, and have another look than the drawn icons around it. */
    metal(color: string, { roughness = 0.26, clearcoat = 0.55, isBrushed = true } = {}) {
      // One texture serves twice: as bumps, and as a factor on the roughness. Its mean is about
      // one half, so the default 0.26 becomes 0.42 below and roughly 0.21 on a brushed surface.
      const grain = isBrushed ? { roughnessMap: brush, bumpMap: brush, bumpScale: 0.12 } : {};
      const coat = { clearcoat: 0.6 * clearcoat, clearcoatRoughness: 0.2, envMapIntensity: 0.8 };
      const paint = { metalness: 0.45, emissive: color, emissiveIntensity: 0.16 };
      return new MeshPhysicalMaterial({ color, roughness: roughness + 0.16, ...paint, ...coat, ...grain });
    },
    enamel: (color: string) =>
      new MeshPhysicalMaterial({
        color,
        metalness: 0.25,
        roughness: 0.34,
        clearcoat: 0.55,
        clearcoatRoughness: 0.12,
        envMapIntensity: 0.55,
        bumpMap: hammer,
        bumpScale: 0.5,
        emissive: color,
        emissiveIntensity: 0.18,
      }),
    gem,
    /** Gold whose light and shade are painted on. */
    gilt: () =>
      new MeshPhysicalMaterial({
        vertexColors: true,
        emissive: '#ffb400',
        emissiveIntensity: 0.14,
        metalness: 0.2,
        roughness: 0.4,
        clearcoat: 0.4,
        clearcoatRoughness: 0.2,
        envMapIntensity: 0.6,
      }),
    // Both sides are drawn because a ribbon is a single sheet, which would vanish when seen from
    // behind.
    cloth: () =>
      new MeshPhysicalMaterial({
        roughness: 0.55,
        sheen: 1,
        sheenColor: '#ffffff',
        sheenRoughness: 0.5,
        side: DoubleSide,
        vertexColors: true,
        envMapIntensity: 0.6,
      }),
  };
}

/**
 * Repeatable noise from 0 up to but not including 1: seed 0 starts with 49297 / 233280, about
 * 0.211. Seeds should be whole and not negative, since a negative state would give negative
 * results.
 */
export function grainStream(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 9301 + 49_297) % 233_280;
    return state / 233_280;
  };
}

/** The baked facets show in the glow too. */
function gem(emissive: string, emissiveIntensity: number): MeshPhysicalMaterial {
  const material = new MeshPhysicalMaterial({
    vertexColors: true,
    flatShading: true,
    metalness: 0.05,
    roughness: 0.05,
    emissive,
    emissiveIntensity,
    clearcoat: 1,
    clearcoatRoughness: 0.02,
    iridescence: 0.5,
    iridescenceIOR: 1.6,
    envMapIntensity: 1.9,
  });
  // Without this the glow would be one even colour over all facets. The replacement relies on
  // three's chunk name, and on vertexColors, without which the shader has no vColor.
  material.onBeforeCompile = (shader) => {
    const anchor = '#include <emissivemap_fragment>';
    shader.fragmentShader = shader.fragmentShader.replace(
      anchor,
      `${anchor}\ntotalEmissiveRadiance *= vColor.rgb;`,
    );
  };
  return material;
}

function noiseTexture(kind: keyof typeof GRAINS): Texture {
  const { seed, across, down, contrast } = GRAINS[kind];
  const noise = Array.from({ length: NOISE_SIDE ** 2 }, grainStream(seed * 9301 + 49_297));
  // Neighbours beyond an edge come from the opposite one, -1 becoming 255, so the texture repeats
  // without a seam.
  const wrapped = (place: number) => (place + NOISE_SIDE) % NOISE_SIDE;
  const pixels = new Uint8Array(noise.length * 4).fill(255);
  for (let index = 0; index < noise.length; index++) {
    const [row, column] = [Math.floor(index / NOISE_SIDE), index % NOISE_SIDE];
    let sum = 0;
    // A box average: 13 by 1 texels draws the brush noise out into streaks, 3 by 3 gives the
    // hammer soft dents.
    for (let dy = -down; dy <= down; dy++)
      for (let dx = -across; dx <= across; dx++)
        sum += noise[wrapped(row + dy) * NOISE_SIDE + wrapped(column + dx)];
    const average = sum / ((2 * down + 1) * (2 * across + 1));
    // An average of 0.5 lands on 128, and 0.6 with contrast 200 on 148. The fourth byte is left at
    // 255, so alpha stays opaque.
    pixels.fill(clamp(128 + (average - 0.5) * contrast, 0, 255), index * 4, index * 4 + 3);
  }
  const texture = new DataTexture(pixels, NOISE_SIDE, NOISE_SIDE);
  texture.repeat.set(1.2, 1.2);
  // A DataTexture starts with nearest filtering and no mipmaps, and is not uploaded until
  // needsUpdate is set.
  return setFields(texture, {
    wrapS: RepeatWrapping,
    wrapT: RepeatWrapping,
    anisotropy: 4,
    needsUpdate: true,
    magFilter: LinearFilter,
    minFilter: LinearMipmapLinearFilter,
    generateMipmaps: true,
  });
}
