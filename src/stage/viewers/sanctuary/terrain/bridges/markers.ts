// What hovers over a broken bridge: a badge with a hammer above the gap, and a warm glow at both broken ends.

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
import { bridgeBadgeShare } from '../../../protocol/sanctuary-overview';
import { blankPen, colorTexture } from '../../../runtime/canvas-texture';
import type { ViewUniforms } from '../../shared';
import { TIED_GLSL, type Tie, tieInstances } from '../shading/tied';
import type { DeckLine } from './deck-line';

interface Marker {
  at: Vector3;
  size: number;
  tie: Tie;
  /** How far it moves in the overview. */
  moves?: Vector3;
  isBadge: boolean;
}

const BADGE = { up: 100, size: 100 };
const GLOW = { y: -20, size: 115 };
const ON_TOP = 6;
const CELL = 128;

const VERTEX_GLSL = /* glsl */ `
${TIED_GLSL}
attribute float aBadge;
attribute vec3 aMoves;
uniform float uTime, uTaller, uOverview;
varying vec2 vSpot;
varying float vBadge, vPhase;
void main() {
  vec4 middle = vec4(tied(instanceMatrix[3].xyz + uOverview * aMoves), 1.0);
  vSpot = uv;
  vBadge = aBadge;
  vPhase = dot(middle.xz, vec2(0.013, 0.007));
  // Never so small that it could not be read, by the shorter half of the screen.
  float nearHalf = min(1.0 / projectionMatrix[0][0], uTaller / projectionMatrix[1][1]);
  float size = max(length(instanceMatrix[0].xyz), mix(0.14, 0.165, aBadge) * nearHalf);
  float pulse = 1.0 + mix(0.12 * sin(2.4 * uTime + vPhase), 0.06 * sin(3.2 * uTime + vPhase), aBadge);
  vec4 seen = modelViewMatrix * middle;
  seen.xy += position.xy * size * pulse / vec2(1.0, uTaller);
  seen.y += aBadge * 0.07 * size * sin(2.0 * uTime + vPhase);
  gl_Position = projectionMatrix * seen;
}`;

const FRAGMENT_GLSL = /* glsl */ `
uniform sampler2D uPicture;
uniform float uTime;
varying vec2 vSpot;
varying float vBadge, vPhase;
void main() {
  vec4 color = texture2D(uPicture, vec2((vSpot.x + vBadge) * 0.5, vSpot.y));
  color.a *= mix(0.7 + 0.3 * sin(2.2 * uTime + vPhase), 1.0, vBadge);
  // A ring that runs outwards from the badge.
  float way = fract(0.7 * uTime + vPhase);
  float ring = vBadge * (1.0 - way) * (1.0 - smoothstep(0.0, 0.035, abs(length(vSpot - 0.5) - mix(0.4, 0.5, way))));
  gl_FragColor = vec4(mix(color.rgb, vec3(1.0, 0.88, 0.35), ring), max(color.a, 0.9 * ring));
  #include <colorspace_fragment>
}`;

export function buildMarkers(
  lines: readonly DeckLine[],
  { uTime, uTaller, uOverview, uStands }: ViewUniforms,
): InstancedMesh {
  // The badges lie over every glow.
  const markers = lines.flatMap(markersOf).sort((one, other) => Number(one.isBadge) - Number(other.isBadge));
  const geometry = tieInstances(
    new PlaneGeometry(),
    markers.map(({ tie }) => tie),
  );
  const badges = new Float32Array(markers.map(({ isBadge }) => Number(isBadge)));
  geometry.setAttribute('aBadge', new InstancedBufferAttribute(badges, 1));
  const moves = new Float32Array(markers.flatMap((marker) => marker.moves?.toArray() ?? [0, 0, 0]));
  geometry.setAttribute('aMoves', new InstancedBufferAttribute(moves, 3));
  const material = new ShaderMaterial({
    vertexShader: VERTEX_GLSL,
    fragmentShader: FRAGMENT_GLSL,
    uniforms: { uPicture: { value: markerPicture() }, uTime, uTaller, uOverview, uStands },
    transparent: true,
    depthWrite: false,
    depthTest: false,
  });
  const mesh = new InstancedMesh(geometry, material, markers.length);
  markers.forEach(({ at, size }, index) => {
    mesh.setMatrixAt(index, new Matrix4().makeScale(size, size, size).setPosition(at));
  });
  return setFields(mesh, { frustumCulled: false, renderOrder: ON_TOP });
}

function markersOf(line: DeckLine): Marker[] {
  const ends = line.spans.map(({ from, to, breaks }) => line.point(breaks === 1 ? to : from).setY(GLOW.y));
  const [at, inOverview] = [0, 1].map((overview) =>
    line.point(bridgeBadgeShare({ x: line.along.x, y: line.along.z }, overview), 0, BADGE.up),
  );
  const markers = [
    { at, size: BADGE.size, isBadge: true, moves: inOverview.sub(at) },
    ...ends.map((at) => ({ at, size: GLOW.size, isBadge: false })),
  ];
  return markers.map((marker) => ({ ...marker, tie: line.tieAt(marker.at) }));
}

/** The glow on the left, the badge on the right. */
function markerPicture(): Texture {
  const pen = blankPen(2 * CELL, CELL);
  const glow = pen.createRadialGradient(64, 64, 0, 64, 64, 64);
  glow.addColorStop(0, 'rgba(255, 196, 96, 0.95)');
  glow.addColorStop(0.35, 'rgba(255, 150, 50, 0.45)');
  glow.addColorStop(1, 'rgba(255, 120, 30, 0)');
  pen.fillStyle = glow;
  pen.fillRect(0, 0, CELL, CELL);

  pen.translate(1.5 * CELL, CELL / 2);
  const disc = new Path2D();
  disc.arc(0, 0, 40, 0, 2 * Math.PI);
  pen.fillStyle = 'rgb(12, 28, 62)';
  pen.fill(disc);
  pen.strokeStyle = '#fde047';
  pen.lineWidth = 7;
  pen.stroke(disc);
  pen.rotate(-0.7);
  pen.fillStyle = '#e8d5a8';
  pen.fillRect(-3.5, -4, 7, 30);
  pen.fillStyle = '#fde68a';
  pen.beginPath();
  pen.roundRect(-15, -17, 30, 14, 3);
  pen.fill();
  return colorTexture(pen);
}
