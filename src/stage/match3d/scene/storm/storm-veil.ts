// The storm: clouds piled up along a burning edge, over everything outside the ring.
// It lies on the ground but ignores depth, so walls, bushes and water darken with the floor, on every tier.
// Fighters and attacks are drawn after it and stay bright.

import {
  type Camera,
  Color,
  CustomBlending,
  Mesh,
  OneFactor,
  RingGeometry,
  ShaderMaterial,
  Vector3,
} from 'three';
import { smoothstep } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import type { DuelState } from '../../../../game/sim';
import { STORM_ORDER } from '../../../kit3d/draw-order';
import { reduceMotionOn } from '../../../kit3d/switches';
import type { ScenerySite } from '../../scenery/site';
import { STORM_FRAGMENT, STORM_VERTEX } from './storm-shader';

/** Lightness and saturation of the map's storm hue in each of its uses, and how far that turns to the night's violet. */
const SHADES = {
  haze: [0.17, 0.65, 0.9],
  cloud: [0.34, 0.56, 0.9],
  lit: [0.51, 0.51, 0.8],
  edge: [0.69, 1, 0],
} as const;
const NIGHT_HUE = 0.71;
const SEGMENTS = 96;
/** The veil fades in while the ring closes by this much, so that it does not pop up around the corners. */
const FADE_IN_DISTANCE = 40;
/** The clouds part for a player who is this far in the storm, and do so at this rate a second. */
const CLEARING = { depth: 50, rate: 5 };

/** The screen's. */
const CORNERS = [
  [-1, -1],
  [1, -1],
  [-1, 1],
  [1, 1],
] as const;
/** The edge's glow reaches into the ring by less than this. */
const EDGE_ROOM = 80;

const corner = new Vector3();

type Ring = Pick<DuelState['ring'], 'cx' | 'cy' | 'r'>;

export class StormVeil {
  readonly mesh: Mesh;
  private readonly uniforms;
  private readonly openRadius: number;
  private inView = true;

  constructor({ look, state, group, uniforms }: ScenerySite) {
    const { h: hue } = new Color(look.gasTint).getHSL({ h: 0, s: 0, l: 0 }, 'srgb');
    const shade = ([lightness, saturation, night]: readonly [number, number, number]) => ({
      value: new Color()
        .setHSL(hue, saturation, lightness)
        .lerp(new Color().setHSL(NIGHT_HUE, saturation, lightness), night),
    });
    this.openRadius = state.ring.startR;
    this.uniforms = {
      uRing: uniforms.uRing,
      uDrift: { value: 0 },
      uStrength: { value: 0 },
      uClearing: { value: new Vector3() },
      uHaze: shade(SHADES.haze),
      uCloud: shade(SHADES.cloud),
      uLit: shade(SHADES.lit),
      uEdge: shade(SHADES.edge),
    };
    const material = new ShaderMaterial({
      vertexShader: STORM_VERTEX,
      fragmentShader: STORM_FRAGMENT,
      uniforms: this.uniforms,
      transparent: true,
      depthTest: false,
      depthWrite: false,
      blending: CustomBlending,
      blendSrc: OneFactor,
    });
    this.mesh = new Mesh(new RingGeometry(1, 2, SEGMENTS).rotateX(-Math.PI / 2), material);
    setFields(this.mesh, { name: 'storm', renderOrder: STORM_ORDER, frustumCulled: false });
    group.add(this.mesh);
  }

  /** Every frame before the update: it is left out while all the ground on the screen lies within the ring. */
  cull(camera: Camera): void {
    const { x, y, z: radius } = this.uniforms.uRing.value;
    camera.updateMatrixWorld();
    this.inView = CORNERS.some(([across, up]) => {
      const sight = corner.set(across, up, 0.5).unproject(camera).sub(camera.position);
      if (sight.y >= 0) return true;
      const ground = sight.multiplyScalar(-camera.position.y / sight.y).add(camera.position);
      return Math.hypot(ground.x - x, ground.z - y) > radius - EDGE_ROOM;
    });
  }

  /** Every frame: keeps what is around the player in sight. Without a player the clouds close again. */
  clearAround(player: Vector3 | undefined, dt: number): void {
    const { uRing, uClearing } = this.uniforms;
    const clearing = uClearing.value;
    let open = 0;
    if (player) {
      const { x: cx, y: cy, z: radius } = uRing.value;
      clearing.set(player.x, player.z, clearing.z);
      open = smoothstep(0, CLEARING.depth, Math.hypot(player.x - cx, player.z - cy) - radius);
    }
    clearing.z += (open - clearing.z) * Math.min(1, CLEARING.rate * dt);
  }

  update(ring: Ring | null | undefined, clock: number): void {
    const { uRing, uStrength, uDrift } = this.uniforms;
    if (ring) uRing.value.set(ring.cx, ring.cy, ring.r);
    uStrength.value = smoothstep(0, FADE_IN_DISTANCE, this.openRadius - uRing.value.z);
    uDrift.value = reduceMotionOn() ? 0 : clock;
    this.mesh.visible = this.inView && uStrength.value > 0;
  }
}
