// Photographs facilities in the light and from the side in which the sanctuary shows them.

import {
  Box3,
  Group,
  Mesh,
  OrthographicCamera,
  PCFShadowMap,
  PlaneGeometry,
  Scene,
  ShadowMaterial,
  Vector3,
  WebGLRenderer,
} from 'three';
import { setFields } from '../../src/game/core/records';
import { contactShadow, stillLightRig, stillRendererSetup } from '../../src/stage/kit3d/still-light';
import {
  type BuildingDetail,
  buildFacility,
  buildingMaterial,
  type FacilityModel,
  inkMaterial,
  selectionMaterial,
} from '../../src/stage/viewers/sanctuary/buildings';
import { installGrade } from '../../src/stage/viewers/sanctuary/grade';
import { applyMood, moodAt } from '../../src/stage/viewers/sanctuary/mood';
import { CAMERA_TILT, newViewUniforms } from '../../src/stage/viewers/sanctuary/shared';
import { buildGrounds, type Lawn } from './grounds';

/**
 * It has to be a `var`, because only that makes the name a property of `globalThis` for the type
 * checker.
 */
declare global {
  var photographFacility: (sitting: Sitting) => string;
}

export interface Sitting {
  type: string;
  level: number;
  /** In pixels; the picture is square. */
  size: number;
  hour?: number;
  detail?: BuildingDetail;
  state?: string;
  /** Model units that the picture shows, and where the ground's middle lies in it, from the top. */
  span?: number;
  foot?: number;
  /** For a picture to be cut out: a soft blot instead of a shadow that leaves the picture. */
  isCutOut?: boolean;
  /** How much taller the building is shown than it is. */
  stretch?: number;
  lawn?: Lawn;
  /** The second of the animation; without it all stands still. */
  time?: number;
}

/**
 * Scaled to 8 units from the origin, which is within the `near` of 1 and the `far` of 16 of the
 * key light's shadow camera.
 */
const SUN = new Vector3(-420, 900, 520).normalize().multiplyScalar(8);
const EXPOSURE = 0.86;
const SEED = 7;

export class FacilityStudio {
  /**
   * One renderer serves all pictures of a studio, as browsers allow only a few WebGL contexts at a
   * time. The kept drawing buffer is what `toDataURL` reads after the rendering.
   */
  private readonly renderer = new WebGLRenderer({
    antialias: true,
    alpha: true,
    preserveDrawingBuffer: true,
  });
  private readonly scene = new Scene();
  private readonly camera = new OrthographicCamera(-1, 1, 1, -1, 0.1, 40);
  private readonly uniforms = newViewUniforms();
  /**
   * A shadow material draws nothing but the shadow that falls on it, so the page shows through the
   * rest of the ground.
   */
  private readonly ground = new Mesh(
    new PlaneGeometry(9, 9).rotateX(-Math.PI / 2),
    new ShadowMaterial({ opacity: 0.3 }),
  );
  private readonly rig;

  constructor() {
    installGrade();
    const { renderer, scene, camera } = this;
    stillRendererSetup(renderer);
    this.rig = stillLightRig(scene);
    const { key, rim, fill } = this.rig;
    key.position.copy(SUN);
    rim.intensity = 0.5;
    fill.color.set(0xb4ccff);
    renderer.shadowMap.enabled = true;
    renderer.shadowMap.type = PCFShadowMap;
    key.castShadow = true;
    key.shadow.mapSize.set(1024, 1024);
    // The shadow is computed for a square of 4.8 units; what stands outside it casts none.
    setFields(key.shadow.camera, { left: -2.4, right: 2.4, top: 2.4, bottom: -2.4, near: 1, far: 16 });
    setFields(key.shadow, { bias: -0.002, normalBias: 0.008, radius: 3 });
    this.ground.receiveShadow = true;
    scene.add(this.ground);
    // At a right angle to the line of sight, and set before `lookAt`, which reads it. The distance
    // of 12 doesn't change the size of anything, since the camera is orthographic; it only has to
    // stay between the camera's `near` and `far`.
    camera.up.set(0, Math.sin(CAMERA_TILT), -Math.cos(CAMERA_TILT));
    camera.position.set(0, Math.cos(CAMERA_TILT), Math.sin(CAMERA_TILT)).multiplyScalar(12);
    camera.lookAt(0, 0, 0);
  }

  /**
   * Runs from building to reading without a pause, so sittings can share one scene, camera and set
   * of uniforms. Whatever a sitting changes in them must be set anew by each one.
   */
  photograph(sitting: Sitting): string {
    const { renderer, scene, camera, uniforms, ground } = this;
    const { type, level, size, hour = 12, detail = 1, state = '', stretch = 1, lawn, time } = sitting;
    const { span = 3, foot = 0.72, isCutOut = false } = sitting;
    applyMood(moodAt(hour), this.rig, renderer, EXPOSURE, uniforms);
    const model = buildFacility(type, level, SEED, detail, state === 'con');
    uniforms.uTime.value = time ?? 0;
    // A `time` of 0 is still a time: the material sways, at its first moment. Only a missing one
    // turns swaying off.
    const building = this.drawn(model, state, time !== undefined);
    // Stretched before it is measured, so that the box is that of the building as shown.
    building.scale.y = stretch;
    const group = new Group().add(building);
    const box = new Box3().setFromObject(building);
    // A lawn takes the place of the blot, even in a picture to be cut out. It gets the building's
    // right edge as half the width taken, which fits a building centred on the origin, and the
    // level as its seed.
    if (lawn) group.add(this.drawn(buildGrounds(lawn, box.max.x, level), state));
    else if (isCutOut) group.add(blotUnder(box));
    ground.visible = !isCutOut;
    scene.add(group);
    // With a span of 3 and a foot of 0.72 the top is at 2.16 and the bottom at -0.84: again 3
    // units, so the square picture isn't distorted.
    setFields(camera, { left: -span / 2, right: span / 2, top: span * foot, bottom: span * (foot - 1) });
    camera.updateProjectionMatrix();
    renderer.setSize(size, size, false);
    renderer.render(scene, camera);
    group.removeFromParent();
    // Buffers on the graphics card aren't freed by garbage collection. The ground isn't part of
    // the group and so keeps its geometry for the next sitting.
    group.traverse((part) => {
      if (part instanceof Mesh) part.geometry.dispose();
    });
    return renderer.domElement.toDataURL();
  }

  private drawn({ geo, ink }: FacilityModel, state: string, sway = false): Group {
    const { uniforms } = this;
    const mesh = new Mesh(geo, buildingMaterial(uniforms, { dim: state === 'dim', sway }));
    mesh.castShadow = true;
    mesh.receiveShadow = true;
    const group = new Group().add(mesh, new Mesh(ink, inkMaterial(uniforms)));
    // The same ink geometry once more, in another material. A lawn is drawn with the same state,
    // so it gets this too.
    if (state === 'chosen') group.add(new Mesh(ink, selectionMaterial(uniforms)));
    return group;
  }
}

/** Small enough to end within the picture. */
function blotUnder({ min, max }: Box3): Mesh {
  // Scales the distance of each side from the origin: a side at 1.5 comes to 1.23.
  const share = 0.82;
  return contactShadow(share * min.x, share * max.x, share * min.z, share * max.z);
}
