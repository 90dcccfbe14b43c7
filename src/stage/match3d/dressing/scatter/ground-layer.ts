// The floor shapes of a layout and, on the high tier, the map's motes: one translucent mesh.

import { type Color, DoubleSide, type Mesh } from 'three';
import type { LookId } from '../../../../game/arenas/ids';
import { funFlags } from '../../../../game/core/flags';
import { own } from '../../../../game/core/own';
import { setFields } from '../../../../game/core/records';
import { randomStream } from '../../../../game/core/rng';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { AMBIENT_MOTES } from '../../looks';
import { markMaterial, markMesh } from '../../scenery/sprites';
import { RESTRAINT } from '../restraint';
import { RIM_PALETTES } from './compositions';
import type { ScatterPiece } from './draft';
import { buildRimFormation } from './floor-shapes';
import { GroundBuffer } from './ground-buffer';
import { buildAmbientMotes, type MoteUniforms, patchMoteShader } from './motes';
import { GROUND_PULSE } from './recipes';

/**
 * W and H are the size of the ground on which the motes are spread.
 */
interface GroundLayerRequest {
  mapId: LookId;
  tier: QualityTier;
  W: number;
  H: number;
  pieces: readonly ScatterPiece[];
  tint: Color;
  uniforms: MoteUniforms;
}

/**
 * Motes in the open keep this distance from each edge of the map; those at landmarks do not heed
 * it.
 */
const MOTE_MARGIN = 220;

/** Nothing for a layout without floor shapes. */
export function groundLayerMesh(request: GroundLayerRequest): Mesh | undefined {
  const { mapId, tier, pieces, tint, uniforms } = request;
  const entries = own(RIM_PALETTES, mapId);
  const shapes = pieces.filter(({ kind }) => kind === 'gd');
  // Without a palette or a floor shape there is no mesh at all, so on the high tier the motes go
  // missing too.
  if (!entries || shapes.length === 0) return undefined;

  const buffer = new GroundBuffer();
  // All shapes draw from this one stream in list order, so a changed order or an added piece
  // alters the shapes after it.
  const rng = randomStream(53 + mapId.length);
  for (const { k, x, y, w, rot } of shapes) {
    // The piece's number wraps around the palette: with 3 entries, k = 5 takes entry 2.
    const { shape, c1, c2, a } = entries[k % entries.length];
    buildRimFormation(buffer, rng, shape, { x, y, radius: w, rotation: rot, c1, c2, alpha: a });
  }
  // This must come before the motes are added. It scales all alpha in the buffer, and the motes
  // are to keep their own.
  buffer.fade(RESTRAINT.floorShapes);

  const material = markMaterial({ color: tint, vertexColors: true }, 2);
  if (tier === 'high') {
    // The wind may turn a mote over.
    setFields(material, { side: DoubleSide, forceSinglePass: true });
    addMotes(buffer, request);
    patchMoteShader(
      material,
      uniforms,
      own(AMBIENT_MOTES, mapId)?.[0].wind ?? [0, 0],
      own(GROUND_PULSE, mapId) ?? 0,
    );
  }
  // The shader carries motes away from the positions in the buffer, so bounds computed from those
  // could cull the mesh while motes are in view.
  return setFields(markMesh(buffer.toGeometry(), material), {
    name: 'scatter-ground',
    frustumCulled: false,
  });
}

/** A map's first layer is its motes, a second one its haze. */
function addMotes(buffer: GroundBuffer, { mapId, W, H, pieces }: GroundLayerRequest): void {
  // Each layer has its own stream, so a changed count in the first leaves the second as it was. An
  // id of 7 letters gives 146 and 166. Two seeds serve two layers at most.
  const seeds = [97 + 7 * mapId.length, 131 + 5 * mapId.length];
  const field = { W, H, margin: MOTE_MARGIN, landmarks: pieces.filter(({ kind }) => kind === 'lm') };
  own(AMBIENT_MOTES, mapId)?.forEach((layer, index) => {
    // The flag halves the drifting motes, rounded up, so 7 become 4. The glints of the layer keep
    // their number.
    const n = funFlags.on('readMotes3d') ? Math.ceil(layer.n / 2) : layer.n;
    buildAmbientMotes(buffer, { ...layer, n }, field, randomStream(seeds[index]));
  });
}
