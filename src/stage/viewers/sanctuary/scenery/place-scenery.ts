// Puts the obstacles that still stand, and the player's decorations, into a layer.
import type { BufferGeometry } from 'three';
import { isOwnKey } from '../../../../game/core/own';
import type { DecorKind } from '../../../../game/meta/sanctuary/catalogue';
import type { SanctuaryScene, SceneDecoration } from '../../protocol/sanctuary';
import { DECOR_PIECES, DECOR_SHAPES, landmarkFor, pieceKind } from './landmarks';
import { buildSceneryPiece } from './pieces/build-piece';
import type { SceneryLayer } from './scenery-layer';

/** Below this radius nobody sees the finer shape. */
const SMALL_OBSTACLE = 45;
/**
 * A share of the decoration's width: one that is 80 wide casts a shadow of radius 24, which
 * `addShape` then stretches into an ellipse.
 */
const SHADOW_SHARE = 0.3;
const SHAPE_SHARE = { pond: 1.1, other: 0.9 };

/**
 * Kept for as long as the page lives and shared by all layers, so whoever disposes a layer must
 * leave these geometries alone.
 */
const shapes = new Map<string, BufferGeometry>();

/**
 * Cleared obstacles leave nothing behind. The calls only place orders in the layer; meshes appear
 * once it is committed, so this has to run before `commit`.
 */
export function placeScenery(layer: SceneryLayer, { obstacles, decor }: SanctuaryScene): void {
  for (const { isl, kind: obstacleKind, x, y, r, cleared, seed } of obstacles) {
    if (cleared) continue;
    const [kind, theme] = landmarkFor(isl, obstacleKind);
    // An obstacle of radius 44 is built at detail 2, the coarse one; from 45 on the layer's own
    // detail counts.
    const detail = r < SMALL_OBSTACLE ? 2 : layer.options.detail;
    layer.addPiece({
      kind: pieceKind(kind, theme, seed),
      theme,
      seed,
      x,
      y,
      size: r,
      group: isl,
      detail,
    });
  }
  for (const decoration of decor) placeDecoration(layer, decoration);
}

function placeDecoration(layer: SceneryLayer, { n, x, y, w, seed }: SceneDecoration): void {
  // Only own keys count, so a name that every object inherits, such as `constructor`, matches
  // neither table and draws nothing.
  if (isOwnKey(DECOR_SHAPES, n)) {
    const isPond = n === 'pond';
    const scale = w * (isPond ? SHAPE_SHARE.pond : SHAPE_SHARE.other);
    // The key makes all decorations of one kind a single instanced draw. `decorShape` is passed as
    // a callback and runs only when the layer needs the geometry.
    layer.addShape(`decor:${n}`, () => decorShape(n), { x, y, scale, shadow: isPond ? 0 : w * SHADOW_SHARE });
  } else if (isOwnKey(DECOR_PIECES, n)) {
    const piece = DECOR_PIECES[n];
    if (!piece) return;
    layer.addPiece({
      kind: pieceKind(piece.kind, 'meadow', seed),
      theme: 'meadow',
      seed,
      x,
      y,
      size: w * piece.size,
    });
  }
}

/** The shape of a decoration that always looks alike, a unit wide. */
function decorShape(kind: DecorKind & keyof typeof DECOR_SHAPES): BufferGeometry {
  const known = shapes.get(kind);
  if (known) return known;
  const factor = DECOR_SHAPES[kind];
  // `scale` changes the geometry itself, so it must happen before the shape is stored: a known
  // shape is returned above and is never scaled twice.
  const shape = buildSceneryPiece(kind, 'meadow', 0, 1).scale(factor, factor, factor);
  shapes.set(kind, shape);
  return shape;
}
