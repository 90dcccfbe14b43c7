// Makes the pieces of the glowing kits: parts with their own colour and light, darkened toward their feet.
import type { BufferGeometry } from 'three';
import { lerp, smoothstep } from '../../../../../game/core/numbers';
import { type FormationPart, hexColor, mergeAll, type Random } from '../../../../kit3d/geometry';
import { Level, measure } from '../shaping';
import type { KitPiece, KitRole } from '../types';

export type Part = (level: Level) => FormationPart[];
export type GlowRow = readonly [name: string, role: KitRole, build: Part];

export function row(name: string, role: KitRole, ...parts: Part[]): GlowRow {
  return [name, role, (level) => parts.flatMap((part) => part(level))];
}

export function glowPieces(kitStream: Random, rows: readonly GlowRow[]): KitPiece[] {
  return rows.map(([name, role, build]) => {
    const seed = Math.floor(kitStream() * 2 ** 32) || 1;
    const [high, low] = [false, true].map((isLow) => standing(mergeAll(build(new Level(seed, isLow)))));
    const { radius, top } = measure([high, low]);
    return { name, role, geo: high, geoLow: low, radius, height: top };
  });
}

/** Darkens the part to `floor` at y = 0 and shifts it toward `tint` there; from `height` up it is untouched. */
export function bakeAO(part: FormationPart, height: number, floor: number, tint: number): FormationPart {
  const positions = part.getAttribute('position').array;
  const colors = part.getAttribute('color').array;
  const shadow = hexColor(tint).toArray();
  for (let at = 0; at < colors.length; at += 3) {
    const light = lerp(floor, 1, smoothstep(0, height, positions[at + 1]));
    for (let channel = 0; channel < 3; channel++)
      colors[at + channel] = colors[at + channel] * light + shadow[channel] * (1 - light) * 0.2;
  }
  return part;
}

function standing(geometry: BufferGeometry): BufferGeometry {
  return geometry.translate(0, -measure([geometry]).bottom, 0);
}
