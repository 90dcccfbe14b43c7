// The floor of the element war: a strip of another map's ground for each element, joined by soft, wavy seams.
// Flat colours show at once; the grounds replace them when they have loaded. No pixel is ever read back.

import type { CanvasTexture } from 'three';
import { smoothstep } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { setFields } from '../../../../game/core/records';
import { report } from '../../../../game/core/report';
import { randomStream } from '../../../../game/core/rng';
import { imageBytes } from '../../../kit3d/page/dispose';
import { loadImage } from '../../../kit3d/page/textures';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { type KindTable, PLATE_SIZES } from '../../looks';
import { paintedTexture } from '../../scenery/textures';

interface ElementPaint {
  texture: CanvasTexture;
  canvas: HTMLCanvasElement;
  /** Settles when the grounds are painted, or given up. */
  ready: Promise<void>;
}

const ELEMENT_GROUNDS: KindTable<string> = {
  fire: 'rubble',
  water: 'tide',
  storm: 'hollow',
  nature: 'bramble',
  ice: 'mirror',
};
const ELEMENT_ZONE_COLOURS: KindTable<string> = {
  fire: '#4a3430',
  water: '#6fb0b0',
  storm: '#2a2448',
  nature: '#6f7c3a',
  ice: '#b9c9ea',
};
/** In zone widths. */
const SEAM = { wobble: 0.075, blend: 0.11 };

export function paintElementZones(
  { elemZones: zones, W, H }: { elemZones: readonly string[]; W: number; H: number },
  tier: QualityTier,
  onRepaint?: (canvas: HTMLCanvasElement) => void,
): ElementPaint {
  const width = PLATE_SIZES[tier];
  const height = Math.max(2, Math.round((width * H) / W));
  const zoneWidth = width / zones.length;
  const texture = paintedTexture(width, height, (context) => {
    zones.forEach((zone, index) => {
      context.fillStyle = own(ELEMENT_ZONE_COLOURS, zone) ?? '#777';
      context.fillRect(Math.floor(index * zoneWidth), 0, Math.ceil(zoneWidth) + 1, height);
    });
  });
  const ready = repaint(texture, zones, onRepaint).catch((error) => report('arena.zonePaint', error));
  return { texture, canvas: texture.image, ready };
}

/** For each seam, how far it is shifted sideways in every row. */
export function seamWobble(zones: readonly string[], rows: number, amplitude: number): number[][] {
  const seed = zones.reduce((sum, zone) => (sum * 31 + 7 * zone.charCodeAt(0) + zone.length) >>> 0, 17);
  const rng = randomStream(seed || 1);
  return zones.slice(1).map(() => {
    const [a, b, c] = [rng() * 6.28, rng() * 6.28, rng() * 6.28];
    const frequency = 0.0035 + rng() * 0.002;
    return Array.from({ length: rows }, (_, row) => {
      const phase = frequency * row;
      return (
        (amplitude *
          (Math.sin(phase + a) + 0.55 * Math.sin(2.7 * phase + b) + 0.3 * Math.sin(6.1 * phase + c))) /
        1.85
      );
    });
  });
}

async function repaint(
  texture: CanvasTexture,
  zones: readonly string[],
  onRepaint?: (canvas: HTMLCanvasElement) => void,
): Promise<void> {
  let abandoned = false;
  texture.addEventListener('dispose', () => {
    abandoned = true;
  });
  const began = performance.now();
  const loaded = await Promise.all(
    zones.map((zone) =>
      loadImage(`/assets/terrain/maps/${own(ELEMENT_GROUNDS, zone) ?? 'coliseum'}_ground.webp`),
    ),
  );
  const grounds = loaded.filter((image) => image !== undefined);
  if (abandoned || grounds.length < zones.length) return;

  const decoded = performance.now();
  const canvas = texture.image;
  compose(canvas, zones, grounds);
  texture.needsUpdate = true;
  onRepaint?.(canvas);
  const { width: w, height: h } = canvas;
  const bytes = Math.round(imageBytes(w, h));
  Reflect.set(window, '__procPlate', {
    w,
    h,
    decodeMs: decoded - began,
    composeMs: performance.now() - decoded,
    bytes,
  });
}

/** Each ground covers everything to the right of its seam, until the next one is laid over it. */
function compose(
  canvas: HTMLCanvasElement,
  zones: readonly string[],
  grounds: readonly HTMLImageElement[],
): void {
  const { width, height } = canvas;
  const sheet = setFields(document.createElement('canvas'), { width, height });
  const floor = canvas.getContext('2d');
  const cut = sheet.getContext('2d');
  if (!floor || !cut) return;

  const zoneWidth = width / zones.length;
  floor.drawImage(grounds[0], 0, 0, width, height);
  seamWobble(zones, height, SEAM.wobble * zoneWidth).forEach((offsets, seam) => {
    cut.globalCompositeOperation = 'source-over';
    cut.clearRect(0, 0, width, height);
    drawSeamMask(cut, (seam + 1) * zoneWidth, offsets, zoneWidth);
    cut.globalCompositeOperation = 'source-in';
    cut.drawImage(grounds[seam + 1], 0, 0, width, height);
    floor.drawImage(sheet, 0, 0);
  });
  sheet.width = 0;
}

function drawSeamMask(
  context: CanvasRenderingContext2D,
  seamX: number,
  offsets: readonly number[],
  zoneWidth: number,
): void {
  const blend = SEAM.blend * zoneWidth;
  const reach = Math.ceil(blend + SEAM.wobble * zoneWidth) + 1;
  const left = Math.floor(seamX) - reach;
  const strip = context.createImageData(2 * reach, offsets.length);
  const { data, width } = strip;
  offsets.forEach((offset, row) => {
    const centre = seamX + offset - left;
    for (let column = 0; column < width; column++)
      data[(row * width + column) * 4 + 3] = 255 * smoothstep(centre - blend, centre + blend, column);
  });
  context.putImageData(strip, left, 0);
  context.fillRect(left + width, 0, context.canvas.width, offsets.length);
}
