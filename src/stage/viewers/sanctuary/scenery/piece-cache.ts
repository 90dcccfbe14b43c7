// Every piece is built once for the page, so placing a decoration costs no building.
import type { BufferGeometry } from 'three';
import type { Detail } from '../shared';
import type { SceneryKind } from './catalogue';
import { buildSceneryPiece } from './pieces/build-piece';
import type { Theme } from './themes';

const DENSITY: Record<Detail, number> = { 1: 1, 2: 0.5 };
const built = new Map<string, BufferGeometry>();

export function pieceGeometry(
  kind: SceneryKind,
  theme: Theme,
  variant: number,
  detail: Detail,
): BufferGeometry {
  const key = [kind, theme, variant, detail].join('|');
  const known = built.get(key);
  if (known) return known;
  const geometry = buildSceneryPiece(kind, theme, variant, DENSITY[detail]);
  built.set(key, geometry);
  return geometry;
}
