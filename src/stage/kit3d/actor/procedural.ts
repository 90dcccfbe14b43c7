// Brings a model without skeleton and clips to life: the body bobs and leans as a whole,
// and the vertex shader moves legs, tail, head and wings by weights computed once.

import {
  Box3,
  type BufferGeometry,
  Float32BufferAttribute,
  Group,
  Mesh,
  type Object3D,
  SkinnedMesh,
  Vector3,
} from 'three';
import { clamp, clamp01, smoothstep, TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { materialsIn, meshesIn } from '../models/resources';
import { after, patchMaterial } from '../shading/patch';
import type { ActorPose } from './pose';

/**
 * Legs, tail and head move unless switched off with false, while wings must be switched on.
 * Weights painted into the model win over these switches.
 */
export interface ProcOptions {
  readonly legs?: boolean;
  readonly tail?: boolean;
  readonly head?: boolean;
  readonly wings?: boolean;
  readonly flapHz?: number;
}

/**
 * Call `update` once a frame, since it adds `dt` to running phases. It overwrites the position,
 * rotation and scale of `root`, so an owner who wants to place the body does so on a parent.
 */
export interface ProcAnimator {
  readonly root: Group;
  readonly height: number;
  /** Half the depth over the height: how far a fallen body is lifted. */
  readonly halfZ: number;
  update(pose: ActorPose): void;
}

/**
 * The order of the components must match what `weighRegions` packs: aR holds up, forward, across
 * and wing, aR2 holds legs, tail and head.
 */
const DECLARATIONS = /* glsl */ `
attribute vec4 aR, aR2; // height, forward, across, wing; legs, tail, head
uniform float uStride, uStrideAmp, uTail, uTailPh, uHead, uFlap, uFlapPh;`;

/**
 * Each step function gives 0 or 1, so diagonal legs share a phase: front on the positive side gets
 * 2 PI, back on the negative side 0, and the other two PI. That makes a trot. The `max` lifts a
 * foot in only half of its cycle and leaves it on the ground in the other.
 */
const DISPLACEMENT = /* glsl */ `
float legPhase = uStride + PI * (step(0.0, aR.z) + step(0.0, aR.y));
transformed.xy += vec2(sin(legPhase), 0.45 * max(0.0, cos(legPhase))) * uStrideAmp * aR2.x;
transformed.zy += vec2(sin(uTailPh + 4.0 * aR.y), 0.4 * cos(0.7 * uTailPh + 3.0 * aR.y)) * uTail * aR2.y;
transformed.xy += vec2(0.5, 1.0) * uHead * aR2.z;
transformed.yz += vec2(sin(uFlapPh) * abs(aR.z), 0.8 * sign(aR.z) * (1.0 - cos(0.9 * sin(uFlapPh)))) * uFlap * aR.w;`;

export function buildProcAnimator(model: Object3D, options: ProcOptions = {}): ProcAnimator {
  // World matrices must be current before `flattened` bakes them into the copied corners.
  model.updateMatrixWorld(true);
  const body = new Group();
  for (const source of meshesIn(model)) if (!(source instanceof SkinnedMesh)) body.add(flattened(source));
  const bounds = new Box3().setFromObject(body, true);
  // The tiny floor keeps a perfectly flat model from causing a division by zero in `weighRegions`
  // and `halfZ`.
  const size = bounds.getSize(new Vector3()).max(new Vector3(1e-6, 1e-6, 1e-6));
  const foot = bounds.getCenter(new Vector3()).setY(bounds.min.y);
  for (const mesh of meshesIn(body)) weighRegions(mesh.geometry, foot, size, options);
  // The middle of the footprint, at the lowest height, moves to the origin of `root`, so that
  // squashing and tilting happen around the point on the ground.
  body.position.copy(foot).negate();
  const uniforms = limbUniforms();
  for (const material of materialsIn(body)) {
    // The chunk `begin_vertex` declares `transformed`, so the displacement can only come after it.
    patchMaterial(material, 'procanim1', (shader) => {
      setFields(shader.uniforms, uniforms);
      shader.vertexShader = after(
        after(shader.vertexShader, 'common', DECLARATIONS),
        'begin_vertex',
        DISPLACEMENT,
      );
    });
  }
  const root = new Group().add(body);
  const animator: ProcAnimator = {
    root,
    height: size.y,
    halfZ: size.z / 2 / size.y,
    update(pose) {
      const shares = sharesOf(pose);
      moveBody(animator, pose, shares);
      moveLimbs(uniforms, pose, shares, size.y, options.flapHz ?? 1);
    },
  };
  return animator;
}

/**
 * Everything starts at 0. `moveLimbs` changes only the `value` inside each entry and keeps the
 * entries themselves, as they are handed to the shaders of all the body's materials.
 */
function limbUniforms() {
  const zero = () => ({ value: 0 });
  return {
    uStride: zero(),
    uStrideAmp: zero(),
    uTail: zero(),
    uTailPh: zero(),
    uHead: zero(),
    uFlap: zero(),
    uFlapPh: zero(),
  };
}

function sharesOf(pose: ActorPose) {
  return {
    moving: clamp01(pose.mv),
    cheer: clamp01(pose.victory),
    hit: clamp01(pose.hit),
    lunge: clamp01(pose.lunge),
    dash: clamp01(pose.dash),
    alive: 1 - clamp01(pose.dead),
    fall: smoothstep(0, 1, pose.dead),
  };
}

function moveBody(
  { root, height, halfZ }: ProcAnimator,
  { t, phase }: ActorPose,
  shares: ReturnType<typeof sharesOf>,
): void {
  const { moving, cheer, hit, lunge, dash, alive, fall } = shares;
  const breath = Math.sin(2.3 * t) * 0.012 * (1 - 0.6 * moving);
  const bounce = Math.abs(Math.sin(phase)) * 0.035 * moving + Math.abs(Math.sin(7.5 * t)) * 0.08 * cheer;
  // Running squashes and stretches twice per stride, because of the doubled phase.
  const tall = 1 + breath + Math.sin(2 * phase) * 0.02 * moving - 0.1 * fall - 0.04 * hit;
  // Width makes up for height so that the volume stays about the same: at tall = 0.9 the body is
  // 1.054 times as wide. The floor of 0.5 bounds the widening and keeps the root real.
  const wide = 1 / Math.sqrt(Math.max(0.5, tall));
  const surge = (0.16 * lunge - 0.07 * hit - 0.02 * dash) * alive;
  const pitch = (-0.05 * moving - 0.1 * dash - 0.14 * lunge + 0.1 * hit + 0.2 * cheer) * alive;
  const roll = (Math.sin(phase) * 0.035 * moving + Math.sin(60 * t) * 0.03 * hit) * alive + 1.5 * fall;
  // A fallen body rolls by 1.5 radians onto its side around a point on the ground. Lifting it by
  // half its depth keeps the lower flank from sinking in.
  root.position.set(surge * height, (bounce * alive + fall * halfZ) * height, 0);
  // With this order the roll acts around the body's own long axis first and the pitch tilts the
  // result.
  root.rotation.set(roll, 0, pitch, 'ZYX');
  root.scale.set(wide, tall, wide);
}

function moveLimbs(
  uniforms: ReturnType<typeof limbUniforms>,
  pose: ActorPose,
  shares: ReturnType<typeof sharesOf>,
  height: number,
  flapHz: number,
): void {
  const { moving, cheer, hit, lunge, alive, fall } = shares;
  // The phase is summed up instead of computed from `t`, so a change of rate never makes the wings
  // jump. At flapHz 1 a resting creature makes 0.9 flaps a second, a running one 2.7.
  uniforms.uFlapPh.value += pose.dt * TAU * flapHz * (0.9 + 1.8 * moving + 2.4 * cheer) * (0.3 + 0.7 * alive);
  uniforms.uTailPh.value += pose.dt * (2.2 + 2 * moving);
  uniforms.uStride.value = pose.phase;
  uniforms.uStrideAmp.value = 0.09 * moving * alive * height;
  uniforms.uTail.value = (0.05 + 0.07 * moving + 0.05 * cheer) * alive * height;
  uniforms.uHead.value =
    (Math.sin(1.7 * pose.t) * 0.012 - 0.06 * lunge + 0.05 * hit + 0.04 * cheer) * alive * height;
  // Legs, tail and head stop entirely in death, but the wings keep 15 percent of their swing.
  uniforms.uFlap.value = (0.05 + 0.1 * moving + 0.25 * cheer) * (1 - 0.85 * fall) * height;
}

/** A copy in model space. Quantised positions become floats first, or the transform would not fit into them. */
function flattened(source: Mesh): Mesh {
  const geometry = source.geometry.clone();
  for (const name of ['position', 'normal'].filter((known) => geometry.hasAttribute(known))) {
    const stored = geometry.getAttribute(name);
    const floats = new Float32BufferAttribute(stored.count * 3, 3);
    for (let i = 0; i < stored.count; i++) floats.setXYZ(i, stored.getX(i), stored.getY(i), stored.getZ(i));
    geometry.setAttribute(name, floats);
  }
  const { name, castShadow, receiveShadow } = source;
  const mesh = new Mesh(geometry.applyMatrix4(source.matrixWorld), source.material);
  // The shader moves corners beyond the bounds known to the library, which could otherwise cull a
  // body still in sight.
  return setFields(mesh, { name, castShadow, receiveShadow, frustumCulled: false });
}

/** A model may paint its own weights into the attributes "_region_legs", "_region_tail" and so on. */
function weighRegions(geometry: BufferGeometry, foot: Vector3, size: Vector3, options: ProcOptions): void {
  const position = geometry.getAttribute('position');
  const places = new Float32BufferAttribute(position.count * 4, 4);
  const regions = new Float32BufferAttribute(position.count * 4, 4);
  const point = new Vector3();
  for (let i = 0; i < position.count; i++) {
    // Places become shares of the size: x and z run from -0.5 to 0.5 and are doubled below, y runs
    // from 0 to 1. The clamps catch rounding.
    point.fromBufferAttribute(position, i).sub(foot).divide(size);
    const [forward, up, across] = [clamp(2 * point.x, -1, 1), clamp01(point.y), clamp(2 * point.z, -1, 1)];
    const painted = (region: string): number | undefined => geometry.attributes[`_region_${region}`]?.getX(i);
    const legs = options.legs === false ? 0 : 1 - smoothstep(0.22, 0.36, up);
    // What already counts as leg is taken out, so low hind parts do not swing with the tail.
    const tail = options.tail === false ? 0 : smoothstep(0.4, 0.95, -forward) * (1 - legs);
    const head = options.head === false ? 0 : smoothstep(0.45, 0.9, forward) * smoothstep(0.4, 0.7, up);
    const wing = options.wings ? smoothstep(0.35, 0.75, Math.abs(across)) * smoothstep(0.35, 0.55, up) : 0;
    places.setXYZW(i, up, forward, across, painted('wing') ?? wing);
    // A painted 0 counts too, as only a missing attribute falls back to the computed weight.
    regions.setXYZW(i, painted('legs') ?? legs, painted('tail') ?? tail, painted('head') ?? head, 0);
  }
  geometry.setAttribute('aR', places).setAttribute('aR2', regions);
}
