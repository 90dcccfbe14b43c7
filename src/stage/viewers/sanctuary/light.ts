// The sun over the sanctuary: its colour by the hour, and its shadows, which are drawn only when something has moved.

import { PCFShadowMap, Vector3 } from 'three';
import { setFields } from '../../../game/core/records';
import { type LightRig, stillLightRig } from '../../kit3d/still-light';
import { applyMood, DAYLIGHT, moodAt } from './mood';
import { DEPTH_SCALE, type Tier } from './shared';
import type { ViewStage } from './view-stage';

const SUN = new Vector3(-420, 900, 520).normalize();
const SUN_DISTANCE = 2400;
const RIM = 0.5;
const FILL_COLOR = 0xb4ccff;
const SHADOW_PIXELS: Record<Tier, number> = { high: 2048, medium: 1024, low: 0 };
const SHADOW = { near: 100, far: 5200, bias: -0.0006, normalBias: 1.2, radius: 3 };
/** Shadows of what stands just outside the view still fall into it. */
const REACH = { share: 0.6, more: 200 };
const QUARTER = 0.05;

export class Daylight {
  private readonly rig: LightRig;
  /**
   * Far enough from any hour of the day that the constructor's first `setHour` is not skipped.
   */
  private hour = -1;

  constructor(
    private readonly stage: ViewStage,
    private readonly exposure: number,
  ) {
    this.rig = stillLightRig(stage.scene);
    const { key, rim, fill } = this.rig;
    // The target has to be in the scene for its world matrix to be updated, and the light's
    // direction is taken from that matrix.
    stage.scene.add(key.target);
    key.intensity = DAYLIGHT.key;
    rim.intensity = RIM;
    fill.color.set(FILL_COLOR);
    this.setHour(12);
    this.setUpShadows();
  }

  setHour(hour: number): void {
    // Steps up to 0.05 hours, three minutes, are skipped. The comparison is with the hour last
    // applied, so slow drift adds up until it counts.
    if (Math.abs(hour - this.hour) <= QUARTER) return;
    this.hour = hour;
    applyMood(moodAt(hour), this.rig, this.stage.renderer, this.exposure, this.stage.uniforms);
  }

  /** For the stage's tier. */
  setUpShadows(): void {
    const { renderer, tier } = this.stage;
    const pixels = SHADOW_PIXELS[tier];
    const { key } = this.rig;
    renderer.shadowMap.enabled = pixels > 0;
    renderer.shadowMap.type = PCFShadowMap;
    // From here on shadows are drawn just when `needsUpdate` is set, as `renewShadows` does.
    renderer.shadowMap.autoUpdate = false;
    key.castShadow = pixels > 0;
    this.stage.shadowsAreStale = true;
    if (pixels === 0) return;
    const { shadow } = key;
    shadow.mapSize.set(pixels, pixels);
    shadow.bias = SHADOW.bias;
    shadow.normalBias = SHADOW.normalBias;
    shadow.radius = SHADOW.radius;
    // The map is made with the size of its time, so the old one must go before a new `mapSize`
    // takes effect.
    shadow.map?.dispose();
    shadow.map = null;
  }

  /** Has the shadows drawn with the next picture, for what that picture shows. */
  renewShadows({ x, y }: { x: number; y: number }): void {
    const { key } = this.rig;
    if (!key.castShadow) return;
    const { left, right, top, bottom } = this.stage.camera;
    // Half the side of the square that casts shadows: if the width of 1000 is the larger measure,
    // it is 800 to each side.
    const reach = Math.max(right - left, (top - bottom) * DEPTH_SCALE) * REACH.share + REACH.more;
    key.target.position.set(x, 0, y * DEPTH_SCALE);
    // The sun moves along with the view at a fixed direction and distance, so shadows keep their
    // slant; 2400 lies well between `near` and `far`.
    key.position.copy(key.target.position).addScaledVector(SUN, SUN_DISTANCE);
    const { camera } = key.shadow;
    setFields(camera, { left: -reach, right: reach, top: reach, bottom: -reach });
    setFields(camera, { near: SHADOW.near, far: SHADOW.far });
    camera.updateProjectionMatrix();
    this.stage.renderer.shadowMap.needsUpdate = true;
  }
}
