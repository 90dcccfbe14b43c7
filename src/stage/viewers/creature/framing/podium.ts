// A round stone podium as wide as the host's platform, with the key light's shadow fitted to it.

import {
  type Camera,
  CylinderGeometry,
  type DirectionalLight,
  Group,
  Mesh,
  MeshStandardMaterial,
  TorusGeometry,
  Vector3,
} from 'three';
import { TAU } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { STILL_KEY_DIR } from '../../../kit3d/still-light';
import type { ScreenEllipse } from './footprint';
import { brickTexture, stoneTopTextures } from './stone-textures';

const SEGMENTS = 96;
const SLAB = { foot: 1.02, height: 0.07 };
const SKIRT = { foot: 1.09, height: 0.22 };
/**
 * Reaches out to 0.995 + 0.03 = 1.025 and stands 0.03 - 0.012 = 0.018 above the top.
 */
const RIM = { radius: 0.995, tube: 0.03, sunk: 0.012 };
/** Lengths are in podium radii. */
const SHADOW = { pixels: 1024, bias: -0.0004, normalBias: 0.02, distance: 6, half: 1.4, near: 0.5, far: 12 };
const RADIUS = { points: 72, rounds: 7 };

export class Podium {
  readonly group = buildPodium();

  constructor(private readonly light: DirectionalLight) {
    light.castShadow = true;
    light.shadow.mapSize.setScalar(SHADOW.pixels);
    setFields(light.shadow, { bias: SHADOW.bias, normalBias: SHADOW.normalBias });
  }

  /**
   * Needs the camera already set for this ellipse. Light distance and shadow box grow with the
   * podium: a radius of 1.5 gives a half width of 2.1 and depths from 0.75 to 18, so the shadow
   * map covers the same part of the podium at any size.
   */
  place(camera: Camera, ellipse: ScreenEllipse): void {
    const radius = podiumRadius(camera, ellipse);
    const half = SHADOW.half * radius;
    this.group.scale.setScalar(radius);
    this.light.position.copy(STILL_KEY_DIR).multiplyScalar(radius * SHADOW.distance);
    const sides = { left: -half, right: half, top: half, bottom: -half };
    setFields(this.light.shadow.camera, sides, { near: SHADOW.near * radius, far: SHADOW.far * radius });
    this.light.shadow.camera.updateProjectionMatrix();
  }
}

/** Of the ground circle that looks as wide as the ellipse. */
function podiumRadius(camera: Camera, { ox, rx }: ScreenEllipse): number {
  // Perspective makes the width seen grow out of step with the radius, so the guess is corrected
  // in rounds. With `rx` 0.4 and a half width of 0.25 at radius 1, the next guess is 1.6, and
  // later rounds correct what is left.
  const seen = new Vector3();
  let radius = 1;
  for (let round = 0; round < RADIUS.rounds; round++) {
    let halfWidth = 0;
    for (let i = 0; i < RADIUS.points; i++) {
      seen.setFromCylindricalCoords(radius, (i / RADIUS.points) * TAU, 0).project(camera);
      halfWidth = Math.max(halfWidth, Math.abs(seen.x - ox));
    }
    // A circle that seems to have no width would divide by zero.
    if (halfWidth > 1e-6) radius *= rx / halfWidth;
  }
  return radius;
}

/** Of radius 1, its top at height 0. */
function buildPodium(): Group {
  const plain = new MeshStandardMaterial({ color: '#6b6258', roughness: 0.85 });
  const stone = new MeshStandardMaterial({ ...stoneTopTextures(), bumpScale: 2.2, roughness: 0.92 });
  const brick = new MeshStandardMaterial({ map: brickTexture(), roughness: 0.95 });
  const slab = new CylinderGeometry(1, SLAB.foot, SLAB.height, SEGMENTS).translate(0, -SLAB.height / 2, 0);
  const rim = new TorusGeometry(RIM.radius, RIM.tube, 10, SEGMENTS)
    .rotateX(Math.PI / 2)
    .translate(0, -RIM.sunk, 0);
  // Open at both ends and as wide at its top as the slab's foot, it goes on from -0.07 down to
  // -0.29.
  const skirt = new CylinderGeometry(SLAB.foot, SKIRT.foot, SKIRT.height, SEGMENTS, 1, true);
  skirt.translate(0, -SLAB.height - SKIRT.height / 2, 0);
  // A cylinder takes its materials in the order side, top, bottom.
  const parts = [new Mesh(slab, [plain, stone, brick]), new Mesh(rim, plain), new Mesh(skirt, brick)];
  for (const part of parts) part.receiveShadow = true;
  return setFields(new Group(), { name: 'podium' }).add(...parts);
}
