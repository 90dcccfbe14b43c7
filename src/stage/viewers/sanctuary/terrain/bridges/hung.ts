// On the map a bridge hangs as it is built. While the overview draws the islands apart, the same bridge still leads from
// coast to coast: ever broader, until the bold one takes its place. Its shadow and its markers stay.
import {
  type BufferGeometry,
  Float32BufferAttribute,
  InstancedBufferAttribute,
  Vector3,
  Vector4,
} from 'three';
import { times } from '../../../../../game/core/numbers';
import { BUY_IDS } from '../../../../../game/meta/sanctuary/islands';
import type { ViewUniforms } from '../../shared';
import type { DeckLine } from './deck-line';
import { hangInOverview } from './overview-hang';

/** In the overview: how much broader a bridge is, and how much longer each plank, so that they lie close. */
const GROWN = { broader: 2.1, longer: 1.6 };
/** One from home to each island, and one between each two neighbours. */
const MOST_BRIDGES = 2 * BUY_IDS.length;

export interface DeckUniforms {
  uOverview: ViewUniforms['uOverview'];
  /** Where each bridge begins and ends now, along the world's x and z. */
  uDecks: { value: Vector4[] };
  /** How much further each bridge hangs in the overview. */
  uHangs: { value: Vector3[] };
}

export function newDeckUniforms({ uOverview }: ViewUniforms): DeckUniforms {
  return {
    uOverview,
    uDecks: { value: times(MOST_BRIDGES, () => new Vector4()) },
    uHangs: { value: times(MOST_BRIDGES, () => new Vector3()) },
  };
}

/** `hung` says where a `point` of the part that belongs at `onMap` is now. */
export const HUNG_GLSL = /* glsl */ `
uniform vec4 uDecks[${MOST_BRIDGES}];
uniform vec3 uHangs[${MOST_BRIDGES}];
uniform float uOverview;
attribute vec4 aDeck;
attribute float aBridge;
vec3 hung(vec3 onMap, vec3 point) {
  vec4 deck = uDecks[int(aBridge + 0.5)];
  vec2 wayOnMap = aDeck.zw - aDeck.xy;
  vec2 way = deck.zw - deck.xy;
  vec2 along = normalize(wayOnMap);
  vec2 across = vec2(-along.y, along.x);
  float share = dot(onMap.xz - aDeck.xy, along) / length(wayOnMap);
  float longer = ${GROWN.longer.toFixed(2)} * length(way) / length(wayOnMap);
  float ahead = dot(point.xz - onMap.xz, along) * mix(1.0, longer, uOverview);
  float aside = dot(point.xz - aDeck.xy, across) * mix(1.0, ${GROWN.broader.toFixed(2)}, uOverview);
  vec2 now = normalize(way);
  vec2 place = deck.xy + share * way + ahead * now + aside * vec2(-now.y, now.x);
  float low = uOverview * pow(sin(3.14159 * clamp(share, 0.0, 1.0)), 1.5);
  return vec3(place.x, point.y, place.y) + low * uHangs[int(aBridge + 0.5)];
}
`;

export function hangVertices(geometry: BufferGeometry, line: DeckLine): BufferGeometry {
  const { count } = geometry.getAttribute('position');
  const ofEach = (values: readonly number[]) => Array.from({ length: count }, () => values).flat();
  return geometry
    .setAttribute('aDeck', new Float32BufferAttribute(ofEach(line.endsOnMap), 4))
    .setAttribute('aBridge', new Float32BufferAttribute(ofEach([line.index]), 1));
}

export function hangInstances(
  geometry: BufferGeometry,
  parts: readonly { line: DeckLine }[],
): BufferGeometry {
  const decks = new Float32Array(parts.flatMap(({ line }) => line.endsOnMap));
  const bridges = new Float32Array(parts.map(({ line }) => line.index));
  return geometry
    .setAttribute('aDeck', new InstancedBufferAttribute(decks, 4))
    .setAttribute('aBridge', new InstancedBufferAttribute(bridges, 1));
}

export function hangBetween(
  lines: readonly DeckLine[],
  { uDecks, uHangs }: DeckUniforms,
  stands: readonly Vector3[],
): void {
  for (const line of lines) {
    const [start, end] = line.endsWhere(stands);
    uDecks.value[line.index].set(start.x, start.z, end.x, end.z);
    uHangs.value[line.index].copy(hangInOverview(line, stands));
  }
}
