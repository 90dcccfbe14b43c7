// Muzzle flashes and the rings of spells.
import { own } from '../../../game/core/own';
import { renderServices } from '../../render-services';
import { fillDisc, isLoaded, type Pen, stamp } from '../canvas';
import { strokeArc, strokeWith, traceLine } from '../strokes';
import { tintedSprite } from './sprites';
import type { Projector, VfxMuzzle, VfxRing } from './types';

declare module '../../render-services' {
  interface RenderServices {
    /** Small pictures of the shots by their shape, from whoever paints the shots. */
    shotThumbnails?: Record<string, HTMLImageElement>;
  }
}

/**
 * Counts in world units when it shifts the flash and in canvas pixels when it sets the arms'
 * length.
 */
const MUZZLE_REACH = 14;

export function drawMuzzles(pen: Pen, muzzles: readonly VfxMuzzle[], project: Projector, scale = 1): void {
  for (const muzzle of muzzles) {
    // drawMuzzle leaves its blend mode, opacity and line cap on the pen, so each flash is drawn
    // between a save and a restore.
    pen.save();
    drawMuzzle(pen, muzzle, project, scale);
    pen.restore();
  }
}

export function drawMagicBursts(pen: Pen, rings: readonly VfxRing[], project: Projector, scale = 1): void {
  for (const ring of rings) {
    const { x, y } = project(ring.x, ring.y);
    // `t` starts at `maxT` and runs down, so this share falls from 1 to 0.
    const life = ring.t / ring.maxT;
    pen.save();
    pen.globalAlpha = 0.7 * life;
    strokeArc(pen, ring.col ?? '#e879f9', 3, x, y, ring.r * scale);
    pen.globalAlpha = 0.95 * life;
    if (ring.attackerCol) strokeArc(pen, ring.attackerCol, 2.5, x, y, 0.55 * ring.r * scale);
    pen.restore();
  }
}

function drawMuzzle(pen: Pen, muzzle: VfxMuzzle, project: Projector, scale: number): void {
  const { a = 0, col = '#fff' } = muzzle;
  const life = muzzle.t / muzzle.maxT;
  const reach = MUZZLE_REACH * scale;
  // Asks the record and not the defaulted `a`: a flash without a direction stays on its point,
  // while one with angle 0 and scale 1 moves 14 along x.
  const ahead = muzzle.a === undefined ? 0 : reach;
  const { x, y } = project(muzzle.x + Math.cos(a) * ahead, muzzle.y + Math.sin(a) * ahead);

  // The tinted sprite adds its light to the picture. The blend mode must go back before the shot's
  // own picture is stamped.
  pen.globalCompositeOperation = 'lighter';
  pen.globalAlpha = 0.85 * life;
  stamp(pen, tintedSprite('muzzle_02', col), x, y, 13 * scale * (0.7 + 0.5 * life));
  pen.globalCompositeOperation = 'source-over';
  pen.globalAlpha = 0.9 * life;
  const core = own(renderServices.shotThumbnails ?? {}, muzzle.shape);
  if (isLoaded(core)) stamp(pen, core, x, y, 11 * scale * (0.75 + 0.4 * life));
  pen.lineCap = 'round';
  for (let arm = 0; arm < 4; arm++) {
    // Four arms at quarter turns from `a`. At scale 1 they shrink from 22.4 to 8.4 as life runs
    // out.
    const [angle, length] = [a + (arm * Math.PI) / 2, reach * (0.6 + life)];
    traceLine(pen, x, y, x + Math.cos(angle) * length, y + Math.sin(angle) * length);
    strokeWith(pen, col, 3 * life * scale);
  }
  pen.globalAlpha = 0.6 * life;
  fillDisc(pen, col, x, y, 5 * scale * life + 2);
}
