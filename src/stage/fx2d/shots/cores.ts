// Small glowing pictures that stand in for the body of some shots, each with a touch of glitter.
import { assetUrl } from '../../../base/platform/assets';
import { cachedImage } from '../../../base/ui/art/image-cache';
import { own } from '../../../game/core/own';
import { renderServices } from '../../render-services';
import { isLoaded, type Pen, stamp } from '../canvas';
import { tintedSprite } from '../feedback/sprites';
import type { Shot } from './shot';
import { SPARKLES } from './sparkle-table';
import { drawSparkle } from './sparkles';

/**
 * Takes the place of the shot's body. `side` is the full width of the picture, so 2.55 on a radius
 * of 10 gives 25.5 at stage 0.
 */
export interface Core {
  /** Of the shot's radius. */
  side: number;
  /** Radians a second. */
  spin?: number;
  /**
   * Where it is set, `drawCore` leaves out the shape's entry in `SPARKLES`; where it is missing,
   * that entry is drawn if there is one.
   */
  glint?: Glint;
}

/** A fainter glitter than the shot's own, which it replaces. */
interface Glint {
  form: 'static' | 'pulse' | 'streak';
  mask: string;
  /**
   * For `static` and `pulse` this is half the mask's width in units of the radius, unlike `side`,
   * which is a whole width.
   */
  size: number;
}

const CORE_GROWTH_PER_STAGE = 0.08;
const CORE_ALPHA = 0.98;
const GLINT_GROWTH_PER_STAGE = 0.1;
const GLINT_ALPHA = { static: 0.26, pulse: 0.3, streak: 0.28 };

// biome-ignore format: a line a shot
export const CORES = {
  ink: { side: 2.55, glint: { form: 'static', mask: 'circle_03', size: 0.76 } },
  puff: { side: 2.45, spin: 0.45, glint: { form: 'pulse', mask: 'flame_03', size: 0.82 } },
  dust: { side: 2.45, spin: 1.1, glint: { form: 'streak', mask: 'dirt_01', size: 0.68 } },
  heavy: { side: 2.55, spin: 1.25, glint: { form: 'static', mask: 'dirt_01', size: 0.52 } },
  burst: { side: 2.55, spin: 0.65, glint: { form: 'pulse', mask: 'flame_06', size: 0.76 } },
  meteor: { side: 2.85, glint: { form: 'streak', mask: 'fire_02', size: 0.62 } },
  solarorbit: { side: 2.75, spin: 3 },
  lunge: { side: 3 },
  fork: { side: 2.65 },
  bounce: { side: 2.5, spin: 2 },
  feather: { side: 2.5 },
  blade: { side: 2.7 },
  howl: { side: 2.26, spin: 2.1 },
  stomp: { side: 2.32 },
  twin: { side: 2.61 },
  embers: { side: 2.19 },
  wave: { side: 2.32 },
  frostclaw: { side: 2.31, spin: 1.75 },
  lob: { side: 2.3 },
  rift: { side: 2.47, spin: 1.12 },
  blaze: { side: 2.32, spin: 1.75 },
  torrent: { side: 2.62, spin: 2.8 },
  thornvolley: { side: 2.47, spin: 1.93 },
  icebolt: { side: 2.75, spin: 2.1 },
  phantom: { side: 2.6, spin: 2.1 },
  magma: { side: 2.62, spin: 1.23 },
} as const satisfies Record<string, Core>;

/** For every shape without a drawing of its own. Like the body it replaces, it keeps the element's glitter. */
export const ELEMENT_CORES = {
  water: { side: 2.7, spin: 2.2 },
  ice: { side: 2.7, spin: 1.6 },
} as const satisfies Record<string, Core>;

export function corePath(shapeOrElement: string): string {
  return `assets/vfx/cores/${shapeOrElement}.webp`;
}

export function warmCore(shape: string): void {
  if (own(CORES, shape)) cachedImage(assetUrl(corePath(shape)));
}

/** False, with nothing drawn, for a shape without a core and while its picture is on its way. */
export function drawCore(pen: Pen, shot: Shot): boolean {
  // Both meteors share one picture, and the lookups below must use the same name.
  const shape = shot.shape === 'basicMeteor' ? 'meteor' : shot.shape;
  const core: Core | undefined = own(CORES, shape);
  // The picture comes first: without it no glitter may be drawn, since the caller then draws the
  // whole shot in another way.
  if (!core || !drawPicture(pen, shape, core, shot)) return false;
  const sparkle = own(SPARKLES, shape);
  if (core.glint) drawGlint(pen, core.glint, shot);
  else if (sparkle) drawSparkle(pen, sparkle, shot, false);
  return true;
}

/**
 * Stage 0 keeps the picture from growing with the shot's stage. The glitter isn't drawn here.
 */
export function drawElementCore(pen: Pen, shot: Shot): boolean {
  const core = own(ELEMENT_CORES, shot.element);
  return core !== undefined && drawPicture(pen, shot.element, core, { ...shot, stage: 0 });
}

function drawPicture(
  pen: Pen,
  name: string,
  { side, spin = 0 }: Core,
  { x, y, radius, time = 0, stage = 0 }: Shot,
): boolean {
  const picture = cachedImage(assetUrl(corePath(name)));
  if (!isLoaded(picture)) return false;
  // Leaves each loaded picture under its shape or element for whoever reads `shotThumbnails`; the
  // table is made with the first one.
  renderServices.shotThumbnails ??= {};
  renderServices.shotThumbnails[name] = picture;
  pen.save();
  pen.globalAlpha = CORE_ALPHA;
  // Radius 10, side 2.5 and stage 1 give 0.5 * 10 * 2.5 * 1.08 = 13.5 to each side of the middle.
  const half = 0.5 * radius * side * (1 + CORE_GROWTH_PER_STAGE * stage);
  stamp(pen, picture, x, y, half, spin * time);
  pen.restore();
  return true;
}

function drawGlint(pen: Pen, { form, mask, size }: Glint, shot: Shot): void {
  const { x, y, radius, colour, time = 0, stage = 0 } = shot;
  const sprite = tintedSprite(mask, colour || '#fff');
  // Without its mask only the glint is left out; `drawCore` still counts the shot as drawn.
  if (!sprite) return;
  const half = radius * size * (1 + GLINT_GROWTH_PER_STAGE * stage);
  pen.save();
  pen.globalCompositeOperation = 'lighter';
  pen.globalAlpha = GLINT_ALPHA[form];
  // The streak is centred on the shot: with `half` at 10 it runs from 6 left to 6 right and from
  // 15 above to 15 below. A pulse swings between 0.76 and 1 times `half`.
  if (form === 'streak') pen.drawImage(sprite, x - 0.6 * half, y - 1.5 * half, 1.2 * half, 3 * half);
  else stamp(pen, sprite, x, y, half * (form === 'pulse' ? 0.88 + 0.12 * Math.sin(7 * time) : 1));
  pen.restore();
}
