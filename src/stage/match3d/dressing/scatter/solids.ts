// Debris, landmarks and low props as one mesh, which ducks wherever it would hide a fighter.

import { type IUniform, type Material, Mesh, Vector3 } from 'three';
import type { LookId } from '../../../../game/arenas/ids';
import { own } from '../../../../game/core/own';
import { setFields } from '../../../../game/core/records';
import { randomStream } from '../../../../game/core/rng';
import {
  bakePiece,
  colorMix,
  type FormationPart,
  mergeAll,
  placeGeometry,
  type Random,
  rockGeometry,
  vnoise3,
} from '../../../kit3d/geometry';
import { heroRef } from '../../../kit3d/page/hero-ref';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { patchInWorld } from '../../../kit3d/shading/world-patch';
import { fighterShown } from '../../../kit3d/shown';
import { formationStyleOf, isWinterMap, sceneryLook } from '../../looks';
import { formationMaterial } from '../../scenery/formation-material';
import type { ArenaFighter } from '../../scenery/site';
import { LOOSE_STONE } from '../../scenery/stonework/snow-cap';
import { RESTRAINT, shownLandmarkSize } from '../restraint';
import { compositionString, MAP_COMPOSITION } from './compositions';
import type { ScatterPiece } from './draft';
import { DEBRIS_LOOKS, type DebrisLook, LANDMARK_PALETTES, LOW_PALETTES, type StoryPalette } from './recipes';
import { buildStoryProp } from './story-props';

/**
 * Derived from the factory, so the two cannot drift apart.
 */
type SightUniforms = ReturnType<typeof sightUniforms>;

/**
 * Sizes both the shader's array and the vectors behind it; the two must be equal, so change it
 * only here.
 */
const WATCHED = 12;
const CHEST_HEIGHT = 30;
/**
 * Share of the stone tone in a snowy colour: three quarters stone, one quarter the land's own.
 */
const STONINESS = 0.75;
/** As shares of their width. Snow settles on flat faces, and would leave nothing of a low stone. */
const STONE_HEIGHT = { usual: 0.75, inSnow: 1.3 } as const;

/**
 * Within 45 units of a watched spot a vertex keeps 15 percent of its height, beyond 95 all of it,
 * and at 70 units 57.5 percent. With several fighters the nearest decides. The loop stops at
 * uSeenCount, so leftover vectors past it have no effect.
 */
const SIGHT = /* glsl */ `
uniform vec3 uSeen[${WATCHED}];
uniform int uSeenCount;

// Measured on the ground, from a spot before the fighter: that is where a thing hides them from the camera.
float heightKept(vec2 place) {
  float kept = 1.0;
  for (int i = 0; i < uSeenCount; i++) kept = min(kept, smoothstep(45.0, 95.0, distance(place, uSeen[i].xz + vec2(0.0, 25.0))));
  return mix(0.15, 1.0, kept);
}`;

/**
 * The count starts at 0, so everything stands at full height until watchFighters has run. The
 * vectors are made once and overwritten after that, which spares new objects on each update.
 */
export function sightUniforms() {
  return { uSeen: { value: Array.from({ length: WATCHED }, () => new Vector3()) }, uSeenCount: { value: 0 } };
}

/** Ducking would give away a fighter who is hiding, so nothing ducks for those. */
export function watchFighters({ uSeen, uSeenCount }: SightUniforms, fighters: readonly ArenaFighter[]): void {
  let count = 0;
  const hero = fighters[heroRef.i];
  // Fighters past the twelfth that qualifies are passed over. A living fighter who is revealed
  // counts even when fighterShown says no.
  for (const fighter of fighters) {
    if (
      count < WATCHED &&
      (fighterShown(fighter, hero, fighter === hero) || (fighter.alive && fighter.reveal))
    )
      uSeen.value[count++].set(fighter.x, CHEST_HEIGHT, fighter.y);
  }
  // Written after the vectors and never above WATCHED, so the shader's index stays in range.
  uSeenCount.value = count;
}

/**
 * Returns undefined when there is nothing to build, and the caller must allow for that. The
 * `sight` given here has to be the object that watchFighters updates, or the props will not duck.
 */
export function solidsMesh(
  mapId: LookId,
  tier: QualityTier,
  pieces: readonly ScatterPiece[],
  uTime: IUniform<number>,
  sight: SightUniforms,
): Mesh | undefined {
  const parts = solidParts(mapId, tier, pieces);
  if (parts.length === 0) return undefined;
  const high = tier === 'high';
  const style = own(formationStyleOf, mapId) ?? 'granite';
  // Below the high tier the material gets a time of its own that stays at 0.
  const material = duckForSight(
    formationMaterial(style, high ? uTime : { value: 0 }, isWinterMap(mapId)),
    sight,
  );
  const traits = { name: 'scatter-debris', castShadow: high, receiveShadow: true, frustumCulled: false };
  return setFields(new Mesh(mergeAll(parts), material), traits);
}

/**
 * Debris is built first, then landmarks and low props, all from one random stream. Adding a piece
 * or reordering them therefore changes the form of those that come later. A map without a debris
 * look gets no solids at all, landmarks included.
 */
function solidParts(mapId: LookId, tier: QualityTier, pieces: readonly ScatterPiece[]): FormationPart[] {
  const look = own(DEBRIS_LOOKS, mapId);
  if (!look) return [];
  const inSnow = sceneryLook(mapId).snow !== undefined;
  // The seed depends on the length of the map's name and not on the match: 'bramble' gives 48,
  // 'hollow' 47.
  const rng = randomStream(41 + mapId.length);
  const parts: FormationPart[] = [];
  for (const piece of pieces) {
    if (piece.kind !== 'debris') continue;
    if (inSnow) addDebris(parts, rng, piece, asSnowyStone(look), STONE_HEIGHT.inSnow);
    else addDebris(parts, rng, piece, look);
  }

  const composition = own(MAP_COMPOSITION, mapId);
  const letters = composition ? compositionString(composition) : '';
  const landmarkPalette = own(LANDMARK_PALETTES, mapId) ?? look;
  for (const { kind, k, x, y, w, rot, c = 1 } of pieces) {
    if (kind !== 'lm' && kind !== 'lo') continue;
    // Low props fall back to the landmark palette, which in turn falls back to the debris look.
    const palette = kind === 'lo' ? (own(LOW_PALETTES, mapId) ?? landmarkPalette) : landmarkPalette;
    // `k` counts through the same string for both kinds. An index past its end yields no letter,
    // and buildStoryProp then adds nothing.
    const letter = letters.charAt(k);
    const size = kind === 'lo' ? RESTRAINT.lowProps * w : shownLandmarkSize(letter, w);
    const detail = Number(tier !== 'low');
    buildStoryProp(parts, rng, letter, {
      x,
      y,
      size,
      yaw: rot,
      palette: inSnow ? asSnowyStone(palette) : palette,
      brightness: c,
      detail,
    });
  }
  return parts;
}

/** White only on top: paler stones would be lost on the snow. None shines, or it would pass for the crystals of an attack. */
function asSnowyStone<Palette extends StoryPalette>(palette: Palette): Palette {
  // Pairs the first stone tone with `lo` and the second with `hi`, then turns the mixed colours
  // back into hex numbers, as palettes hold them.
  const [lo, hi] = LOOSE_STONE.map((tone, index) =>
    colorMix([palette.lo, palette.hi][index], tone, STONINESS).getHex(),
  );
  return { ...palette, lo, hi, emit: 0 };
}

function addDebris(
  parts: FormationPart[],
  rng: Random,
  { x, y, w, rot, c = 1 }: ScatterPiece,
  look: DebrisLook,
  height: number = STONE_HEIGHT.usual,
): void {
  const { lo, hi, top, emit = 0 } = look;
  const size = RESTRAINT.debris * w;
  const form = { detail: 0, amplitude: look.amp, squash: look.flat, floorY: -0.3, cuts: look.cut };
  const rock = rockGeometry(rng, form);
  // The rock is moved to its place before it is coloured, so the colour functions see positions on
  // the map and neighbouring stones do not repeat one pattern. Any glow is full at the ground,
  // half at height 4.5 and gone at 9.
  bakePiece(
    parts,
    placeGeometry(rock, [x, 0, y], [0, rot, 0], [size, height * size, size]),
    (east, up, south, ny) => {
      const flank = colorMix(lo, hi, 0.25 + 0.75 * vnoise3(east / 10, up / 10, south / 10));
      // A normal above 0.62 means a face tilted less than about 52 degrees from level; those take
      // 55 percent of the top colour.
      return colorMix(flank, top, ny > 0.62 ? 0.55 : 0).multiplyScalar(c);
    },
    30,
    (_east, up) => Math.max(0, 1 - up / 9) * emit,
  );
}

/**
 * Props stand on height 0, so scaling y sinks them toward the ground instead of shifting them.
 * Each vertex is judged by its own place, so a wide prop can duck on one side alone.
 */
function duckForSight(material: Material, uniforms: SightUniforms): Material {
  return patchInWorld(material, {
    key: '|sight',
    uniforms,
    vertexHead: SIGHT,
    vertex: 'transformed.y *= heightKept(vWorld.xz);',
  });
}
