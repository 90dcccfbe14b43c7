// All that lies under a fighter's feet, painted by one shader in one draw call:
// soft shadow, glow pool, stage glow, and the team ring round a see-through plate.
import {
  AlwaysDepth,
  type BufferGeometry,
  Color,
  LessEqualDepth,
  Mesh,
  ShaderMaterial,
  Vector2,
  Vector3,
  Vector4,
} from 'three';
import { smoothstep } from '../../../game/core/numbers';
import { floorSquare } from '../../kit3d/floor-square';
import { groundShade, SHADE_COVER } from '../../kit3d/ground-shade';
import { pinResource } from '../../kit3d/models/resources';
import type { FighterSide } from './types';

const HEIGHT = 0.95;
const RING_COLORS = { me: 0x7cff9b, ally: 0x4dd8ff, foe: 0xff1f2e };
const COLORBLIND_RING_COLORS = { me: 0xffffff, ally: 0x3b8cff, foe: 0xff8a1e };
const POOL_OPACITY = { me: 0.62, ally: 0.4, foe: 0 };
/** In fighter radii. */
const REACH = { blob: 1.25, pool: 2.3, ring: 1.15, outermostRing: 1.7, arrowhead: 2.1, sunShadow: 1.15 };
const LOWEST_SUN = 0.4;
/** Red is a dark colour: on dark ground, and to some eyes, a foe's ring shows only when it is paler. */
const PALER_FOE = { most: 0.4, fullyBelow: 0.25, notAbove: 0.5 };
const WHITE = new Color(1, 1, 1);

const square = pinResource(floorSquare());

export class GroundMarks {
  readonly mesh: Mesh<BufferGeometry, ShaderMaterial>;
  /** In world units; a model that is wider than its fighter widens it. */
  blobRadius: number;
  /** Scale of all the marks but the blob. */
  growth = 1;
  private readonly uniforms;
  private readonly awayFromSun = new Vector2();
  private readonly ringColor = new Color();

  constructor(
    private readonly side: FighterSide,
    typeColor: number,
    private readonly usualRadius: number,
  ) {
    this.blobRadius = usualRadius * REACH.blob;
    this.uniforms = {
      /** The middle of the painted patch, and half its sides. */
      uPatch: { value: new Vector4() },
      /** Radius and opacity. */
      uBlob: { value: new Vector2() },
      uShade: { value: groundShade },
      uOnGround: { value: 1 },
      /** Where the shadow that the sun throws ends. */
      uAside: { value: new Vector2() },
      uPool: { value: new Vector2() },
      /** Radius, opacity of the ring, opacity of its base. */
      uRing: { value: new Vector3() },
      /** Radius, opacity of the ring, opacity of the disc. */
      uStage: { value: new Vector3(1, 0, 0) },
      uRingColor: { value: new Color() },
      uTypeColor: { value: new Color(typeColor) },
      uFoe: { value: Number(side === 'foe') },
      uNotched: { value: 0 },
      uTurn: { value: 0 },
      /** Where the arrowhead on the ring points; training targets have none. */
      uAhead: { value: new Vector2() },
    };
    const material = new ShaderMaterial({
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      uniforms: this.uniforms,
      transparent: true,
    });
    this.mesh = new Mesh(square, material);
    this.mesh.renderOrder = 4;
    this.setColorblind(false);
  }

  /** Away from the sun, and as long as it is low. */
  setSun({ x, y, z }: Vector3): void {
    this.awayFromSun.set(-x, -z).divideScalar(Math.max(LOWEST_SUN, y));
  }

  get radius(): number {
    return this.usualRadius * this.growth;
  }

  /** The ring gets an arrowhead on the side that its fighter faces: the body is drawn turned to the viewer. */
  face(angle: number): void {
    this.uniforms.uAhead.value.set(Math.cos(angle), Math.sin(angle));
  }

  set overScenery(on: boolean) {
    this.mesh.material.depthFunc = on ? AlwaysDepth : LessEqualDepth;
  }

  /** Its ring shows through the leaves, but no shadow lies on them. */
  set inBush(on: boolean) {
    this.uniforms.uOnGround.value = Number(!on);
  }

  /** Foes are then told by the shape of their ring as well as by its colour. */
  setColorblind(on: boolean): void {
    const { side } = this;
    this.ringColor.set((on ? COLORBLIND_RING_COLORS : RING_COLORS)[side]);
    this.uniforms.uNotched.value = Number(on && side === 'foe');
  }

  /** `wave` runs from -1 to 1. */
  pulseStageRing(wave: number, alive: boolean): void {
    const shown = Number(alive);
    this.uniforms.uStage.value.set(
      this.radius * (1.55 + 0.1 * wave),
      (0.34 + 0.16 * wave) * shown,
      (0.22 + 0.1 * wave) * shown,
    );
  }

  update(t: number, alive: boolean, death: number, groundLuma: number, glowing: boolean): void {
    const { uniforms, side } = this;
    const shown = Number(alive);
    uniforms.uBlob.value.set(this.blobRadius, 1 - death);
    uniforms.uAside.value.copy(this.awayFromSun).multiplyScalar(REACH.sunShadow * this.radius);
    uniforms.uPool.value.set(this.radius * REACH.pool, glowing ? POOL_OPACITY[side] * shown : 0);
    uniforms.uRing.value.x = this.radius * REACH.ring;
    uniforms.uRing.value.y = shown;
    uniforms.uRing.value.z = (0.7 + 0.2 * smoothstep(0.4, 0.72, groundLuma)) * shown;
    const darkness = 1 - smoothstep(PALER_FOE.fullyBelow, PALER_FOE.notAbove, groundLuma);
    const paler = side === 'foe' ? PALER_FOE.most * darkness : 0;
    uniforms.uRingColor.value.lerpColors(this.ringColor, WHITE, paler);
    uniforms.uTurn.value = 0.4 * t;
    this.cover(Math.max(this.blobRadius, this.radius * (glowing ? REACH.pool : REACH.outermostRing)));
  }

  /** No more of the ground than the shadow to the side, the arrowhead and what lies `around` the fighter. */
  private cover(around: number): void {
    const { uniforms, blobRadius, mesh } = this;
    const { x, y } = uniforms.uAside.value;
    const tip = REACH.arrowhead * this.radius;
    const ahead = uniforms.uAhead.value;
    const left = Math.min(-around, x - blobRadius, tip * ahead.x);
    const right = Math.max(around, x + blobRadius, tip * ahead.x);
    const far = Math.min(-around, y - blobRadius, tip * ahead.y);
    const near = Math.max(around, y + blobRadius, tip * ahead.y);
    mesh.position.set((left + right) / 2, HEIGHT, (far + near) / 2);
    mesh.scale.set((right - left) / 2, 1, (near - far) / 2);
    uniforms.uPatch.value.set(mesh.position.x, mesh.position.z, mesh.scale.x, mesh.scale.z);
  }
}

const VERTEX = /* glsl */ `
uniform vec4 uPatch;
varying vec2 vPlace, vRaised;

// The ring's depth is that of this height, just above the dust and splashes that would bury it.
const float RAISED = 6.5;

void main() {
  vPlace = uPatch.xy + position.xz * uPatch.zw;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
  vec3 world = (modelMatrix * vec4(position, 1.0)).xyz;
  vec3 raised = mix(world, cameraPosition, RAISED / cameraPosition.y);
  vRaised = (projectionMatrix * viewMatrix * vec4(raised, 1.0)).zw;
}`;

const FRAGMENT = /* glsl */ `${SHADE_COVER}
uniform vec2 uBlob, uAside, uPool, uAhead;
uniform vec3 uShade, uRing, uStage, uRingColor, uTypeColor;
uniform float uFoe, uNotched, uTurn, uOnGround;
varying vec2 vPlace, vRaised;

// Between the feet, and where the sun throws it, where it gets more of the sky's light.
const float CONTACT = 0.5, THROWN = 0.36;
const vec3 SKYLIT = vec3(1.7, 1.5, 1.0), UNDERFOOT = vec3(2.4, 1.3, 0.6);
// A body is narrower than the ground between its feet.
const float BODY = 0.68;
const float NOTCHES_PER_RADIAN = 8.0 / 6.2831853;

// The ring's edges, in its own radii. A deep tone of its colour lies on both sides, or a pale ring would be lost on snow.
// A foe's is slim: there are nine of them, and the creature on it comes first.
const float INNER = 1.13, FOE_INNER = 1.19, OUTER = 1.3, EDGE = 0.045, EDGE_TONE = 0.1;
// The arrowhead on the ring: its tip, the middle of its foot, and the slopes of its sides and its foot.
const float TIP = 1.72, FOOT = 1.4;
const vec2 SIDE_SLOPE = vec2(0.58, 0.81), FOOT_SLOPE = vec2(-0.96, -0.28);
// The plate within the ring is a tint of the ground, clearest in the middle.
const float PLATE_TONE = 0.5, PLATE_COVER = 0.42, FOE_PLATE_COVER = 0.26;
const vec2 TO_SUN = vec2(-0.7071, -0.7071);

float glow(float r) {
  return r < 0.45 ? mix(1.0, 0.7, r / 0.45) : 0.7 * max(0.0, (1.0 - r) / 0.55);
}

vec4 shadow() {
  float along = clamp(dot(vPlace, uAside) / max(dot(uAside, uAside), 1.0), 0.0, 1.0);
  float across = length(vPlace - along * uAside) / (uBlob.x * BODY);
  float thrown = THROWN * (1.0 - smoothstep(0.8, 1.0, across));
  float contact = CONTACT * (1.0 - smoothstep(0.1, 0.75, length(vPlace) / uBlob.x));
  vec4 faint = vec4(uShade * SKYLIT, 1.0) * shadeCover(thrown);
  return uOnGround * uBlob.y * mix(faint, vec4(uShade * UNDERFOOT, 1.0), shadeCover(contact));
}

float band(float r, float from, float to) {
  float pixel = 0.6 * fwidth(r);
  return smoothstep(from - pixel, from + pixel, r) - smoothstep(to - pixel, to + pixel, r);
}

// How far outside the arrowhead a place lies.
float fromArrowhead() {
  if (uAhead == vec2(0.0)) return 1.0;
  vec2 ahead = vec2(dot(vPlace, uAhead), abs(uAhead.x * vPlace.y - uAhead.y * vPlace.x)) / uRing.x;
  return max(dot(ahead - vec2(TIP, 0.0), SIDE_SLOPE), dot(ahead - vec2(FOOT, 0.0), FOOT_SLOPE));
}

void main() {
  float reach = length(vPlace);
  float notch = uNotched * step(4.0 / 6.0, fract((atan(vPlace.y, vPlace.x) + uTurn) * NOTCHES_PER_RADIAN));
  float halo = uPool.y * glow(reach / uPool.x) + uStage.z * glow(reach / uStage.x) + uStage.y * band(reach / uStage.x, 0.78, 1.0);
  vec4 sum = shadow();
  sum = mix(sum, vec4(uTypeColor, 1.0), min(halo, 1.0));

  float inward = reach / uRing.x;
  float pixel = 0.6 * fwidth(inward);
  float arrowhead = fromArrowhead();
  float inner = mix(INNER, FOE_INNER, uFoe);
  float colored = max(band(inward, inner, OUTER) * (1.0 - notch), 1.0 - smoothstep(-pixel, pixel, arrowhead));
  float plate = uRing.y * mix(PLATE_COVER, FOE_PLATE_COVER, uFoe) * (1.0 - smoothstep(inner - pixel, inner + pixel, inward));
  sum = mix(sum, vec4(PLATE_TONE * uRingColor, 1.0), plate * smoothstep(0.0, 1.1, inward));
  float edged = max(band(inward, inner - EDGE, OUTER + EDGE), 1.0 - smoothstep(EDGE - pixel, EDGE + pixel, arrowhead));
  float base = uRing.z * edged;
  sum = mix(sum, vec4(EDGE_TONE * uRingColor, 1.0), base);
  float lit = smoothstep(-0.9, 0.5, dot(vPlace, TO_SUN) / max(reach, 1.0));
  sum = mix(sum, vec4(uRingColor * mix(0.7, 1.0, lit), 1.0), uRing.y * colored);
  if (sum.a < 0.004) discard;
  gl_FragDepth = base > 0.3 ? 0.5 + 0.5 * vRaised.x / vRaised.y : gl_FragCoord.z;
  gl_FragColor = vec4(sum.rgb / max(sum.a, 1e-4), sum.a);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;
