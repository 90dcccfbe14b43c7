// Draws the scene into a high-range target, blurs its bright parts into a bloom chain and composites to the screen.

import {
  type Camera,
  CustomBlending,
  HalfFloatType,
  type IUniform,
  Matrix4,
  Mesh,
  NoBlending,
  type Object3D,
  OneFactor,
  OrthographicCamera,
  PlaneGeometry,
  ShaderMaterial,
  Vector2,
  Vector3,
  WebGLRenderTarget,
} from 'three';
import { setFields } from '../../../game/core/records';
import type { TierSettings } from '../quality/tiers';
import { type StageRenderer, withTarget } from '../renderer/renderer';
import { BRIGHT_FRAGMENT, DOWN_FRAGMENT, FULL_SCREEN_VERTEX, UP_FRAGMENT } from './bloom-shaders';
import { COMPOSITE_VERTEX, compositeFragment } from './composite-shader';

/** What the stage reads of an arena's colour grade. */
export interface StageGrade {
  /**
   * 1 leaves colours as they are, 0 makes them grey.
   */
  readonly sat: number;
  readonly con: number;
  /**
   * `setGrade` doesn't read it; the composite takes its exposure from the renderer.
   */
  readonly exposure: number;
  /**
   * Red, green and blue factors for the dark tones, blending into `high` as brightness rises.
   */
  readonly shadow: readonly number[];
  readonly high: readonly number[];
  /**
   * Multiplies the tier's bloom strength; 1 when left out.
   */
  readonly bloomK?: number;
  /** Share of the hue-keeping tone curve. */
  readonly tone?: number;
}

export interface ScreenEffects {
  blur: number;
  fringes: number;
  /**
   * In texture coordinates, so the middle of the screen is (.5, .5).
   */
  centre: Vector2;
  hurt: number;
  /**
   * Darkens the middle more than the corners: .5 leaves half the light in the middle and about .73
   * where the edge mask is full.
   */
  dim: number;
  /**
   * Drives the pulse of the damage tint, as the sine of seven times this value.
   */
  time: number;
}

interface PostOptions
  extends Pick<TierSettings, 'msaa' | 'bloomRatio' | 'bloomLevels' | 'bloomStrength' | 'fxaa' | 'rimFx'> {
  /** How many times as wide and high the screen is as what is drawn. Smoothed edges aren't enlarged. */
  readonly enlargement: number;
}

export const PLAIN_GRADE: StageGrade = {
  sat: 1,
  con: 1.06,
  exposure: 1.05,
  shadow: [1, 1, 1],
  high: [1, 1, 1],
};

/**
 * With the shader's knee of .15, light starts to count at .73 and counts in full, less the
 * threshold, from 1.03.
 */
const BLOOM_THRESHOLD = 0.88;
const VIGNETTE = 0.42;
/** Blur and fringes below it are not seen. */
const LEAST_BLUR = 0.001;

/**
 * Targets start at 4 by 4 pixels, so `setSize` has to come before the first real frame. The number
 * of levels and the sharp program are settled in the constructor; other options for those need a
 * new pipeline.
 */
export class PostPipeline {
  readonly scene: WebGLRenderTarget;
  /**
   * Each is half the size of the one before. Empty when the tier has no bloom.
   */
  readonly levels: WebGLRenderTarget[];
  /** The play rectangle's width and height. */
  rimMap: Vector2 | undefined;

  private readonly bright = bloomPass(BRIGHT_FRAGMENT, {
    uOff: { value: 1 },
    uThr: { value: BLOOM_THRESHOLD },
  });
  private readonly down = bloomPass(DOWN_FRAGMENT);
  private readonly up = bloomPass(UP_FRAGMENT);
  /**
   * One set of uniforms for both composite programs, so a value set once holds whichever of them
   * draws the frame. It must be declared before `blurred`, which takes it.
   */
  private readonly composite = compositeUniforms();
  private readonly sharp: ShaderMaterial;
  private readonly blurred = fullScreenPass(compositeFragment('blurred'), this.composite, COMPOSITE_VERTEX);
  /**
   * Two units wide and high, its corners lie at -1 and 1, which the vertex stages use directly as
   * screen positions.
   */
  private readonly quad = new Mesh(new PlaneGeometry(2, 2), this.blurred);
  private readonly quadCamera = new OrthographicCamera();

  constructor(
    private readonly renderer: StageRenderer,
    readonly options: PostOptions,
  ) {
    // No pass reads the scene's depth, so resolving it from the samples would be wasted work.
    this.scene = new WebGLRenderTarget(4, 4, {
      type: HalfFloatType,
      samples: options.msaa,
      resolveDepthBuffer: false,
    });
    this.levels = Array.from(
      { length: options.bloomLevels },
      () => new WebGLRenderTarget(4, 4, { type: HalfFloatType, depthBuffer: false }),
    );
    // The vertex stages ignore the camera, but culling would not: the quad lies at its very
    // position, nearer than the near plane, and would be dropped.
    this.quad.frustumCulled = false;
    // Replaces `NoBlending`, as this pass adds its light to what the target already holds.
    setFields(this.up, { blending: CustomBlending, blendSrc: OneFactor, blendDst: OneFactor });
    // In pixels of the scene. At a ratio of 4 the four samples sit one pixel from the centre, and
    // with linear filtering each averages four pixels, so all sixteen count.
    this.bright.uniforms.uOff.value = options.bloomRatio * 0.25;
    const sharpReader = options.enlargement > 1 ? 'enlarged' : 'plain';
    const sharpFragment = compositeFragment(options.fxaa ? 'smoothed' : sharpReader);
    this.sharp = fullScreenPass(sharpFragment, this.composite, COMPOSITE_VERTEX);
    // Comes last because it counts the levels.
    this.setGrade(PLAIN_GRADE);
  }

  setGrade(grade: StageGrade): void {
    const { composite, levels } = this;
    const strength = levels.length > 0 ? this.options.bloomStrength : 0;
    // Every level adds light on the way up, so the strength is divided by their number: .6 over
    // four levels gives .6 / 3 = .2. The divisor never falls below 1.
    composite.uBloom.value = (strength * (grade.bloomK ?? 1)) / Math.max(1, levels.length * 0.75);
    composite.uTone.value = grade.tone ?? 0;
    composite.uSat.value = grade.sat;
    composite.uCon.value = grade.con;
    composite.uShadow.value.fromArray(grade.shadow);
    composite.uHigh.value.fromArray(grade.high);
  }

  /** The screen's, in pixels. */
  setSize(width: number, height: number): void {
    const { scene, options } = this;
    const drawn = (side: number) => Math.max(2, Math.floor(side / options.enlargement));
    scene.setSize(drawn(width), drawn(height));
    this.levels.forEach((level, index) => {
      // A scene 1280 wide with a ratio of 2 gives levels 640, 320 and 160 wide.
      const divisor = this.options.bloomRatio * 2 ** index;
      level.setSize(
        Math.max(2, Math.round(scene.width / divisor)),
        Math.max(2, Math.round(scene.height / divisor)),
      );
    });
  }

  /**
   * An estimate from the sizes. A scene of 1000 by 500 with 4 samples counts 60 bytes a pixel, 30
   * million in all; a bloom pixel is four half floats, 8 bytes.
   */
  bytes(): number {
    const sceneBytes = this.scene.width * this.scene.height * (12 + 12 * this.options.msaa);
    return this.levels.reduce((sum, level) => sum + 8 * level.width * level.height, sceneBytes);
  }

  render(scene: Object3D, camera: Camera, effects: ScreenEffects): void {
    this.renderer.setRenderTarget(this.scene);
    this.renderer.render(scene, camera);
    this.drawBloom();
    this.setEffects(effects);
    this.setRim(camera);
    // Fringes alone need the blurred program too, since no other reader shifts red and blue. A
    // null target is the screen.
    this.run(Math.max(effects.blur, effects.fringes) > LEAST_BLUR ? this.blurred : this.sharp, null);
  }

  /** Compiles each pass for the target it draws into. */
  warm(): Promise<unknown> {
    const compiles = [this.bright, this.down, this.up, this.sharp, this.blurred].map((material) => {
      this.quad.material = material;
      const target = material === this.sharp || material === this.blurred ? null : this.scene;
      // The next turn swaps the quad's material while this compile is pending, so `compileAsync`
      // must have taken the material up before it returns.
      return withTarget(this.renderer, target, () => this.renderer.compileAsync(this.quad, this.quadCamera));
    });
    return Promise.all(compiles);
  }

  dispose(): void {
    const owned = [
      this.scene,
      ...this.levels,
      this.bright,
      this.down,
      this.up,
      this.sharp,
      this.blurred,
      this.quad.geometry,
    ];
    for (const thing of owned) thing.dispose();
  }

  private drawBloom(): void {
    const { levels, renderer } = this;
    for (let i = 0; i < levels.length; i++) {
      // Three levels run scene to 0, 0 to 1, 1 to 2, then back up 2 to 1 and 1 to 0. Level 0 ends
      // with the light of all.
      if (i === 0) this.filter(this.bright, this.scene, levels[0]);
      else this.filter(this.down, levels[i - 1], levels[i]);
    }
    // Clearing would wipe the light that each level holds before the wider blur is added to it.
    renderer.autoClear = false;
    for (let i = levels.length - 2; i >= 0; i--) this.filter(this.up, levels[i + 1], levels[i]);
    renderer.autoClear = true;
  }

  private setEffects(effects: ScreenEffects): void {
    const { composite, scene } = this;
    composite.tScene.value = scene.texture;
    // Without levels the scene's own texture fills the slot; `setGrade` has set the strength to 0,
    // so it adds nothing.
    composite.tBloom.value = (this.levels.at(0) ?? scene).texture;
    // Steps are measured in pixels of the drawn scene, which may be larger than the screen's.
    composite.uPx.value.set(1 / scene.width, 1 / scene.height);
    composite.uCtr.value.copy(effects.centre);
    composite.uRad.value = effects.blur;
    composite.uCA.value = effects.fringes;
    composite.uHurt.value = effects.hurt;
    composite.uDim.value = effects.dim;
    composite.uTime.value = effects.time;
    composite.toneMappingExposure.value = this.renderer.toneMappingExposure;
  }

  private setRim(camera: Camera): void {
    const { composite } = this;
    const rimMap = this.options.rimFx ? this.rimMap : undefined;
    composite.uRimK.value = rimMap ? 1 : 0;
    // At `uRimK` 0 the shader's mask returns at once, so the other rim values may stay stale.
    if (!rimMap) return;
    composite.uRimMap.value.copy(rimMap);
    composite.uCamPos.value.setFromMatrixPosition(camera.matrixWorld);
    // The inverse of projection times view is the camera's world matrix times the inverse
    // projection, in that order.
    composite.uInvVP.value.multiplyMatrices(camera.matrixWorld, camera.projectionMatrixInverse);
  }

  private filter(pass: ShaderMaterial, from: WebGLRenderTarget, to: WebGLRenderTarget): void {
    pass.uniforms.tSrc.value = from.texture;
    // The shaders step through the picture they read, so this is the source's pixel size, not the
    // target's.
    pass.uniforms.uPx.value.set(1 / from.width, 1 / from.height);
    this.run(pass, to);
  }

  private run(pass: ShaderMaterial, target: WebGLRenderTarget | null): void {
    this.quad.material = pass;
    this.renderer.setRenderTarget(target);
    this.renderer.render(this.quad, this.quadCamera);
  }
}

function fullScreenPass(
  fragmentShader: string,
  uniforms: Record<string, IUniform>,
  vertexShader = FULL_SCREEN_VERTEX,
): ShaderMaterial {
  // The composite applies the tone curve itself, and the bloom passes must keep their light
  // unchanged, so the renderer's own tone mapping stays off.
  const plain = { depthTest: false, depthWrite: false, toneMapped: false, blending: NoBlending };
  return new ShaderMaterial({ vertexShader, fragmentShader, uniforms, ...plain });
}

function bloomPass(fragmentShader: string, uniforms: Record<string, IUniform> = {}): ShaderMaterial {
  return fullScreenPass(fragmentShader, {
    tSrc: { value: null },
    uPx: { value: new Vector2() },
    ...uniforms,
  });
}

/**
 * The names must match the uniforms declared in the composite's two shader stages. Vectors and the
 * matrix are filled in place later, while the textures start as null and are set before each draw.
 */
function compositeUniforms() {
  const texture = (): IUniform => ({ value: null });
  return {
    tScene: texture(),
    tBloom: texture(),
    uPx: { value: new Vector2() },
    uCtr: { value: new Vector2(0.5, 0.5) },
    uBloom: { value: 0 },
    uRad: { value: 0 },
    uCA: { value: 0 },
    uVig: { value: VIGNETTE },
    uHurt: { value: 0 },
    uDim: { value: 0 },
    uSat: { value: 1 },
    uCon: { value: 1 },
    uShadow: { value: new Vector3() },
    uHigh: { value: new Vector3() },
    uTime: { value: 0 },
    uTone: { value: 0 },
    uRimK: { value: 0 },
    uCamPos: { value: new Vector3() },
    uInvVP: { value: new Matrix4() },
    uRimMap: { value: new Vector2(1, 1) },
    toneMappingExposure: { value: 1 },
  };
}
