// What hovers over a broken bridge: a badge with a hammer above the gap and, near by, a warm glow at both broken ends.

import {
  InstancedBufferAttribute,
  InstancedMesh,
  Matrix4,
  PlaneGeometry,
  ShaderMaterial,
  type Texture,
  type Vector3,
} from 'three';
import { setFields } from '../../../../../game/core/records';
import { bridgeBadgeShare, bridgeBadgeUp } from '../../../protocol/sanctuary-overview';
import { blankPen, colorTexture } from '../../../runtime/canvas-texture';
import type { ViewUniforms } from '../../shared';
import type { DeckLine } from './deck-line';
import { type DeckUniforms, HUNG_GLSL, hangInstances } from './hung';

interface Marker {
  /**
   * On the map, before hanging. The shader adds `moves` and the hang of the deck.
   */
  at: Vector3;
  size: number;
  line: DeckLine;
  /** How far it moves in the overview. */
  moves?: Vector3;
  look: Look;
}

type Look = keyof typeof LOOKS;

/** In the order in which they are drawn, and stand in the picture. `least` is a share of the screen's shorter half. */
const LOOKS = {
  glow: { cell: 0, least: 0.14 },
  badge: { cell: 1, least: 0.165 },
};
const BADGE = { size: 100 };
/**
 * `y` is a height of its own and not counted from the deck: it replaces the one that the line
 * gives.
 */
const GLOW = { y: -20, size: 115 };
const ON_TOP = 6;
const CELL = 128;

/**
 * A marker is a point that hangs with its deck, and the plane is spread around it only in view
 * space, so it faces the screen from any side. With an orthographic projection `halfScreen` is
 * half the view in world units: at 1000 the badge grows from 100 to 165, at 500 its least size is
 * 82.5 and it stays at 100. `uTaller` is divided out of the height.
 */
const VERTEX_GLSL = /* glsl */ `
${HUNG_GLSL}
attribute vec2 aLook;
attribute vec3 aMoves;
uniform float uTime, uTaller;
varying vec2 vSpot;
varying float vCell, vPhase;
void main() {
  vec2 halfScreen = vec2(1.0 / projectionMatrix[0][0], uTaller / projectionMatrix[1][1]);
  vec3 onMap = instanceMatrix[3].xyz + uOverview * aMoves;
  vec4 middle = vec4(hung(onMap, onMap), 1.0);
  vSpot = uv;
  vCell = aLook.x;
  float isBadge = step(0.5, vCell);
  vPhase = dot(middle.xz, vec2(0.013, 0.007));
  // Never so small that it could not be read, by the shorter half of the screen.
  float size = max(length(instanceMatrix[0].xyz), aLook.y * min(halfScreen.x, halfScreen.y));
  float pulse = 1.0 + mix(0.12 * sin(2.4 * uTime + vPhase), 0.06 * sin(3.2 * uTime + vPhase), isBadge);
  vec4 seen = modelViewMatrix * middle;
  seen.xy += position.xy * size * pulse / vec2(1.0, uTaller);
  seen.y += isBadge * 0.07 * size * sin(2.0 * uTime + vPhase);
  gl_Position = projectionMatrix * seen;
}`;

/**
 * `vCell` picks the left or right half of the picture. The ring is not in the picture: it is
 * worked out from the distance to the middle, fades on its way, and brings its own opacity, since
 * the badge's cell is transparent there.
 */
const FRAGMENT_GLSL = /* glsl */ `
uniform sampler2D uPicture;
uniform float uTime, uOverview;
varying vec2 vSpot;
varying float vCell, vPhase;
void main() {
  vec4 color = texture2D(uPicture, vec2((vSpot.x + vCell) / 2.0, vSpot.y));
  // From far the glow would be a smudge.
  float glow = (1.0 - uOverview) * (0.7 + 0.3 * sin(2.2 * uTime + vPhase));
  color.a *= mix(glow, 1.0, step(0.5, vCell));
  // A ring that runs outwards from the badge.
  float way = fract(0.7 * uTime + vPhase);
  float ring = step(0.5, vCell) * (1.0 - way) * (1.0 - smoothstep(0.0, 0.035, abs(length(vSpot - 0.5) - mix(0.4, 0.5, way))));
  gl_FragColor = vec4(mix(color.rgb, vec3(1.0, 0.88, 0.35), ring), max(color.a, 0.9 * ring));
  #include <colorspace_fragment>
}`;

export function buildMarkers(
  lines: readonly DeckLine[],
  { uTime, uTaller }: ViewUniforms,
  decks: DeckUniforms,
): InstancedMesh {
  // Without a depth test, instances cover one another in the order of their index, so the glows
  // must come before the badges. Sort before anything is filled in: the attributes and matrices
  // below all rely on this order.
  const markers = lines
    .flatMap(markersOf)
    .sort((one, other) => LOOKS[one.look].cell - LOOKS[other.look].cell);
  const geometry = hangInstances(new PlaneGeometry(), markers);
  const looks = new Float32Array(markers.flatMap(({ look }) => [LOOKS[look].cell, LOOKS[look].least]));
  geometry.setAttribute('aLook', new InstancedBufferAttribute(looks, 2));
  // A glow has no `moves` and gets zeros, which leaves it at its broken end in the overview.
  const moves = new Float32Array(markers.flatMap((marker) => marker.moves?.toArray() ?? [0, 0, 0]));
  geometry.setAttribute('aMoves', new InstancedBufferAttribute(moves, 3));
  // No depth test and a late `renderOrder` keep the markers in front of islands and bridges that
  // would otherwise hide them.
  const material = new ShaderMaterial({
    vertexShader: VERTEX_GLSL,
    fragmentShader: FRAGMENT_GLSL,
    uniforms: { uPicture: { value: markerPicture() }, uTime, uTaller, ...decks },
    transparent: true,
    depthWrite: false,
    depthTest: false,
  });
  const mesh = new InstancedMesh(geometry, material, markers.length);
  markers.forEach(({ at, size }, index) => {
    // Only scale and place: the shader reads both back out of the matrix and applies no turn.
    mesh.setMatrixAt(index, new Matrix4().makeScale(size, size, size).setPosition(at));
  });
  return setFields(mesh, { frustumCulled: false, renderOrder: ON_TOP });
}

function markersOf(line: DeckLine): Marker[] {
  // The badge's place on the map and in the full overview. The shader adds the difference times
  // `uOverview`, so at 0.5 it has gone half the way.
  const [at, inOverview] = [0, 1].map((overview) =>
    line.point(bridgeBadgeShare(overview), 0, bridgeBadgeUp(overview)),
  );
  const markers: Omit<Marker, 'line'>[] = [
    { at, size: BADGE.size, look: 'badge', moves: inOverview.sub(at) },
    ...line.spans.map(({ from, to, breaks }) => ({
      at: line.point(breaks === 1 ? to : from).setY(GLOW.y),
      size: GLOW.size,
      look: 'glow' as const,
    })),
  ];
  return markers.map((marker) => ({ ...marker, line }));
}

/** A cell for each look. */
function markerPicture(): Texture {
  const pen = blankPen(2 * CELL, CELL);
  // 64 is half of `CELL`, so these numbers have to change along with it.
  const glow = pen.createRadialGradient(64, 64, 0, 64, 64, 64);
  glow.addColorStop(0, 'rgba(255, 196, 96, 0.95)');
  glow.addColorStop(0.35, 'rgba(255, 150, 50, 0.45)');
  glow.addColorStop(1, 'rgba(255, 120, 30, 0)');
  pen.fillStyle = glow;
  pen.fillRect(0, 0, CELL, CELL);

  // From here on the origin is the middle of the second cell. With its outline the disc reaches
  // 43.5 from there, and the shader's ring runs from 51.2 to 64, clear of the disc.
  pen.translate(1.5 * CELL, CELL / 2);
  const disc = new Path2D();
  disc.arc(0, 0, 40, 0, 2 * Math.PI);
  pen.fillStyle = 'rgb(12, 28, 62)';
  pen.fill(disc);
  pen.strokeStyle = '#fde047';
  pen.lineWidth = 7;
  pen.stroke(disc);
  // Tilts the hammer only, as the disc is already drawn. The head comes after the handle and
  // covers its top.
  pen.rotate(-0.7);
  pen.fillStyle = '#e8d5a8';
  pen.fillRect(-3.5, -4, 7, 30);
  pen.fillStyle = '#fde68a';
  pen.beginPath();
  pen.roundRect(-15, -17, 30, 14, 3);
  pen.fill();
  return colorTexture(pen);
}
