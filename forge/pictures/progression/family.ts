import type { IconPicture } from '../icon-pictures';

/** Drawings by name, as the files of one folder under public/assets. */
export function family(
  folder: string,
  pixels: number,
  drawings: Record<string, () => string>,
): Record<string, IconPicture> {
  const entries = Object.entries(drawings).map(([name, draw]) => [
    `assets/${folder}/${name}.webp`,
    { draw, pixels },
  ]);
  return Object.fromEntries(entries);
}
