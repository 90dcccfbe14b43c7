/*
 * Maps a painted shot's name to its picture's place, which may be absent.
 */
import type { PaintedShot, PicturePlace } from './painted-table';

export const PICTURE_PLACES: Partial<Readonly<Record<PaintedShot, PicturePlace>>> = {};
