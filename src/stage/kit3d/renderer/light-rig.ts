// The fixed lights of a match, with the sky and the fog that an arena's look sets.
import {
  Color,
  DataTexture,
  DirectionalLight,
  Fog,
  HemisphereLight,
  LinearFilter,
  type Scene,
  SRGBColorSpace,
  Texture,
  Vector3,
} from 'three';
import { lerp } from '../../../game/core/numbers';

/** What the stage reads of an arena's look. */
export interface StageLook {
  readonly fog: number;
  readonly hemiSky: number;
  readonly hemiGround: number;
  readonly hemiPower: number;
  readonly sunColor: number;
  readonly sunPower: number;
  readonly sunDir: readonly number[];
}

const SKY = { rows: 256, columns: 4, top: 0.5, bottom: 1.15 };
const FOG = { shade: 0.95, near: 2300, far: 5600 };

const FILL_POWER = 0.9;

export class LightRig {
  readonly sun = new DirectionalLight(0xffffff, 3);
  /** From the camera's side, or every wall would show the player its dark face. */
  readonly fill = new DirectionalLight(0xbfd0ff, FILL_POWER);
  readonly hemi = new HemisphereLight(0xffffff, 0x444444, 1);
  /** From the ground toward the sun. */
  readonly sunDir = new Vector3(-0.6, 0.78, -0.35).normalize();

  constructor(private readonly scene: Scene) {
    this.fill.position.set(500, 700, 1100);
    scene.add(this.sun, this.sun.target, this.hemi, this.fill);
  }

  setLook(look: StageLook): void {
    const { scene, sun, hemi } = this;
    if (scene.background instanceof Texture) scene.background.dispose();
    scene.background = skyGradient(look.fog);
    scene.fog = new Fog(new Color(look.fog).multiplyScalar(FOG.shade), FOG.near, FOG.far);
    // The mood of the last match may have dimmed these two.
    scene.backgroundIntensity = 1;
    this.fill.intensity = FILL_POWER;
    this.fill.color.set(look.hemiSky);
    sun.color.set(look.sunColor);
    sun.intensity = look.sunPower;
    hemi.color.set(look.hemiSky);
    hemi.groundColor.set(look.hemiGround);
    hemi.intensity = look.hemiPower;
    this.sunDir.fromArray(look.sunDir).normalize();
  }
}

function skyGradient(fog: number): DataTexture {
  const pixels = new Uint8Array(SKY.rows * SKY.columns * 4);
  const color = new Color();
  for (let row = 0; row < SKY.rows; row++) {
    const hex = color
      .set(fog)
      .multiplyScalar(lerp(SKY.bottom, SKY.top, row / (SKY.rows - 1)))
      .getHex();
    const pixel = [hex >> 16, (hex >> 8) & 255, hex & 255, 255];
    for (let column = 0; column < SKY.columns; column++) pixels.set(pixel, (row * SKY.columns + column) * 4);
  }
  const sky = new DataTexture(pixels, SKY.columns, SKY.rows);
  sky.colorSpace = SRGBColorSpace;
  sky.magFilter = LinearFilter;
  sky.needsUpdate = true;
  return sky;
}
