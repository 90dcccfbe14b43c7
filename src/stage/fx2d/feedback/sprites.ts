// The effect masks as the 2D painters use them, each tinted once and kept.
import { assetUrl } from '../../../base/platform/assets';
import { cachedImage } from '../../../base/ui/art/image-cache';
import { funFlags } from '../../../game/core/flags';
import { isLoaded, radialSprite, type Sprite, spriteCache } from '../canvas';

/** Those that the feedback needs. */
const MASKS = ['star_02', 'muzzle_02'] as const;
const MASK_SIDE = { capped: 256, full: 512 };
const GLOW_SIDES = [16, 32, 64, 128, 256];

const sprite = spriteCache();
const warmed = new Set<string>();

/** Null while the mask is on its way. */
export function tintedSprite(name: string, colour = '#ffffff'): Sprite {
  const mask = cachedImage(assetUrl(`assets/vfx/varnel/${name}.webp`));
  if (!isLoaded(mask)) return null;
  const side = funFlags.on('spriteCap') ? MASK_SIDE.capped : MASK_SIDE.full;
  return sprite(`${name}|${colour}`, side, (pen) => {
    pen.drawImage(mask, 0, 0, side, side);
    pen.globalCompositeOperation = 'source-atop';
    pen.fillStyle = colour;
    pen.fillRect(0, 0, side, side);
  });
}

export function glowDisc(colour: string, size: number): Sprite {
  const side = GLOW_SIDES.find((offered) => offered >= size) ?? MASK_SIDE.capped;
  return sprite(`${colour}|${side}`, side, (pen) =>
    radialSprite(pen, 0, [
      [0, colour],
      [1, 'rgba(0,0,0,0)'],
    ]),
  );
}

/** Tints one sprite at most, so that a caller can spread the work over frames. False when all are ready. */
export function warmSprites(colours: readonly string[] = []): boolean {
  const [next] = coldPairs(colours);
  if (!next) return false;
  // Reading a pixel back makes the browser draw it now.
  if (tintedSprite(next.name, next.colour)?.getContext('2d')?.getImageData(0, 0, 1, 1)) warmed.add(next.key);
  return true;
}

export function warmPending(colours: readonly string[] = []): boolean {
  return coldPairs(colours).length > 0;
}

function coldPairs(colours: readonly string[]) {
  const pairs = colours.flatMap((colour) =>
    MASKS.map((name) => ({ name, colour, key: `${name}|${colour}` })),
  );
  return pairs.filter(({ key }) => !warmed.has(key));
}
