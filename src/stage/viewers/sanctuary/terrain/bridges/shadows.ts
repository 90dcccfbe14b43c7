// The soft shade of the bridges on the clouds below.
import { type BufferGeometry, DoubleSide, PlaneGeometry, ShaderMaterial } from 'three';
import { deform } from '../../../../kit3d/geometry';
import { CLOUD_DECK_Y } from '../sky/cloud-deck';
import type { DeckLine } from './deck-line';
import { type DeckUniforms, HUNG_GLSL } from './hung';

const HALF_WIDTH = 46;
/**
 * Pieces along each span, so that the strip can follow the bend of the deck.
 */
const STATIONS = 12;

export function bridgeShadows(line: DeckLine): BufferGeometry[] {
  return line.spans.map(({ from, to }) =>
    // The plane's own places, from -0.5 to 0.5, say where on the deck each point belongs.
    deform(new PlaneGeometry(1, 1, 1, STATIONS), (vertex) => {
      // At `vertex.y` 0 this is the middle of the span, and `vertex.x` of 0.5 lies 46 aside. Both
      // are read before `copy` overwrites them, and only then is the height set, or it would be
      // lost.
      vertex.copy(line.point(from + (to - from) * (vertex.y + 0.5), 2 * HALF_WIDTH * vertex.x));
      vertex.y = CLOUD_DECK_Y + 6;
    }),
  );
}

/**
 * The strip follows its bridge sideways, but its height is put back after hanging; otherwise the
 * sag would pull it off the clouds. The spread copies only the record: the uniforms in it stay the
 * same objects.
 */
export function bridgeShadowMaterial(decks: DeckUniforms): ShaderMaterial {
  return new ShaderMaterial({
    uniforms: { ...decks },
    vertexShader: /* glsl */ `
      ${HUNG_GLSL}
      varying float vAcross;
      void main() {
        vAcross = abs(2.0 * uv.x - 1.0);
        vec3 onClouds = hung(position, position);
        onClouds.y = position.y;
        gl_Position = projectionMatrix * modelViewMatrix * vec4(onClouds, 1.0);
      }`,
    fragmentShader: /* glsl */ `
      varying float vAcross;
      void main() {
        gl_FragColor = vec4(0.14, 0.21, 0.42, 0.22 * (1.0 - vAcross));
      }`,
    transparent: true,
    depthWrite: false,
    side: DoubleSide,
  });
}
