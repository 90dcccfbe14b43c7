// The floor of the element war: the fields of its elements side by side, each framed by its own stone.
// Flat colours show at once; the grounds replace them when they have loaded. No pixel is ever read back.

import type { CanvasTexture } from 'three';
import { own } from '../../../../game/core/own';
import { report } from '../../../../game/core/report';
import { imageBytes } from '../../../kit3d/page/dispose';
import { loadImage } from '../../../kit3d/page/textures';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { type KindTable, PLATE_SIZES } from '../../looks';
import { paintedTexture } from '../../scenery/textures';

interface ElementPaint {
  texture: CanvasTexture;
  /**
   * The same canvas that backs `texture`, so a later repaint shows in both.
   */
  canvas: HTMLCanvasElement;
  /** Settles when the grounds are painted, or given up. */
  ready: Promise<void>;
}

/**
 * Also serves as the list of known elements: `repaint` loads an element's own ground only for
 * names found here, and the coliseum's for others.
 */
const ELEMENT_ZONE_COLOURS: KindTable<string> = {
  fire: '#946a60',
  water: '#e6d4a8',
  storm: '#5c84b0',
  nature: '#78b44a',
  ice: '#ccdcf4',
};

/**
 * Returns at once with flat colours on the canvas; the caller need not wait for `ready`.
 * `onRepaint` runs only if the grounds really replace them.
 */
export function paintElementZones(
  { elemZones: zones, W, H }: { elemZones: readonly string[]; W: number; H: number },
  tier: QualityTier,
  onRepaint?: (canvas: HTMLCanvasElement) => void,
): ElementPaint {
  const width = PLATE_SIZES[tier];
  // Keeps the arena's proportions, with at least 2 pixels for a very flat one.
  const height = Math.max(2, Math.round((width * H) / W));
  const zoneWidth = width / zones.length;
  const texture = paintedTexture(width, height, (context) => {
    zones.forEach((zone, index) => {
      context.fillStyle = own(ELEMENT_ZONE_COLOURS, zone) ?? '#777';
      // Rounds outward so that no gap opens between zones. With a width of 1000 and three zones,
      // the second starts at 333 and is 335 wide; the third then paints over the surplus.
      context.fillRect(Math.floor(index * zoneWidth), 0, Math.ceil(zoneWidth) + 1, height);
    });
  });
  // A failure is reported and swallowed here, so waiting for `ready` does not throw and the flat
  // colours stay.
  const ready = repaint(texture, zones, onRepaint).catch((error) => report('arena.zonePaint', error));
  return { texture, canvas: texture.image, ready };
}

async function repaint(
  texture: CanvasTexture,
  zones: readonly string[],
  onRepaint?: (canvas: HTMLCanvasElement) => void,
): Promise<void> {
  // Loading may outlast the match. The flag keeps a disposed texture from being painted and
  // uploaded again.
  let abandoned = false;
  texture.addEventListener('dispose', () => {
    abandoned = true;
  });
  const began = performance.now();
  const loaded = await Promise.all(
    zones.map((zone) => {
      const ground = own(ELEMENT_ZONE_COLOURS, zone) ? `element_${zone}` : 'coliseum';
      return loadImage(`/assets/terrain/maps/${ground}_ground.webp`);
    }),
  );
  const grounds = loaded.filter((image) => image !== undefined);
  // All or nothing: one missing ground leaves every zone flat. It also keeps the indexes right,
  // since the filtered list matches the zones only when nothing was dropped.
  if (abandoned || grounds.length < zones.length) return;

  const decoded = performance.now();
  const canvas = texture.image;
  const { width, height } = canvas;
  const zoneWidth = width / zones.length;
  const floor = canvas.getContext('2d');
  for (const [zone, ground] of grounds.entries())
    floor?.drawImage(ground, zone * zoneWidth, 0, zoneWidth, height);
  // Without this the GPU would keep the flat colours uploaded earlier.
  texture.needsUpdate = true;
  onRepaint?.(canvas);
  const bytes = Math.round(imageBytes(width, height));
  Reflect.set(window, '__procPlate', {
    w: width,
    h: height,
    decodeMs: decoded - began,
    composeMs: performance.now() - decoded,
    bytes,
  });
}
