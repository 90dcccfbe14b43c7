// Everything needed to put one frame on the screen: renderer, scene, camera, lights, shadows and the post pipeline.
// A page has one stage for its whole life; matches come and go on it.

import {
  DoubleSide,
  type Material,
  type Object3D,
  PerspectiveCamera,
  Scene,
  Vector2,
  type Vector3,
} from 'three';
import { funFlags } from '../../game/core/flags';
import { clamp } from '../../game/core/numbers';
import { setFields } from '../../game/core/records';
import { report } from '../../game/core/report';
import type { Steps } from '../../game/core/steps';
import { isCompiled, ShaderCompileGate } from './compile-gate';
import { sweepModelGpu } from './models/model-loader';
import { materialsIn } from './models/resources';
import { warmTextures } from './models/warm-textures';
import { PLAIN_GRADE, PostPipeline, type ScreenEffects, type StageGrade } from './post/post-pipeline';
import { gpuFeature } from './power/gpu-switches';
import { smallScreen } from './power/power-caps';
import type { QualityGovernor } from './quality/governor';
import {
  PHONE_PR_CAPS,
  type PixelOverrides,
  QUALITY_TIERS,
  type QualityTier,
  setAnisotropyFor,
  type TierPixels,
  type TierSettings,
  tierPixels,
} from './quality/tiers';
import { KeptPrograms } from './renderer/kept-programs';
import { LightRig, type StageLook } from './renderer/light-rig';
import { createRenderer, type StageRenderer, withTarget } from './renderer/renderer';
import { createShadowPace } from './renderer/shadow-pace';
import { SunShadows } from './renderer/sun-shadows';
import { toneMappingFor } from './renderer/tone-curve';
import { UploadTracker } from './renderer/uploads';
import { mapEffectsOn } from './switches';

export type { StageGrade, StageLook };

/** Puts materials into their other state and returns what puts them back. */
type MaterialVariant = () => () => void;

interface StagePixels extends TierPixels {
  /** The ratio that the tier would have without a phone's limits. */
  readonly finest: number;
}

const LEAST_PIXEL_RATIO = 0.6;
/** Just under .04, so that the governor's step of 4 % from ratio 1 is not lost to rounding. */
const LEAST_RATIO_CHANGE = 0.04 - 1e-9;
/** Each change of the ratio reallocates every target, so changes are gathered this long. */
const RATIO_SETTLE_MS = 350;
const SINGLE_PASS_SWEEP_FRAMES = 60;

export class Stage {
  readonly scene = new Scene();
  readonly camera = new PerspectiveCamera(36, 1, 30, 7000);
  private readonly lights = new LightRig(this.scene);
  readonly sun = this.lights.sun;
  readonly fill = this.lights.fill;
  readonly hemi = this.lights.hemi;
  readonly sunDir = this.lights.sunDir;

  grade: StageGrade = PLAIN_GRADE;
  post: PostPipeline | undefined;
  governor: QualityGovernor | undefined;
  msaa = 0;
  /** In effect or queued. */
  pixelRatio = 1;
  /** Paused or in strong slow motion: a queued pixel ratio may be applied at once. */
  calm = false;
  /** The power policy's factor on the shadow cadence, and its wish for calmer screen effects. */
  shadowK = 1;
  calmFx = false;
  /** Radial blur, colour fringes and their centre on the screen (0 to 1), written before each frame. */
  fxBlur = 0;
  fxFringes = 0;
  readonly fxCentre = new Vector2(0.5, 0.5);
  /** While set, nothing is drawn and no frame is counted. */
  hold = false;
  frameNo = 0;

  private readonly shadows: SunShadows;
  private readonly uploads = new UploadTracker();
  private readonly keptPrograms: KeptPrograms;
  private readonly lateGate = funFlags.on('noHitch3d') ? new ShaderCompileGate() : undefined;
  private readonly variants = new Set<MaterialVariant>();
  private readonly effects: ScreenEffects = {
    blur: 0,
    fringes: 0,
    centre: this.fxCentre,
    hurt: 0,
    dim: 0,
    time: 0,
  };
  private readonly bufferSize = new Vector2();
  private shadowPace: (dt: number) => number;
  private rimMap: Vector2 | undefined;
  private tierPR = 1;
  private powerPR = 0;
  private ratioQueuedAt: number | undefined;
  private lastRenderAt: number | undefined;
  private sweptChildCount = -1;
  /** A live tier change is dropped when this has moved on before its shaders are ready. */
  private tierChanges = 0;

  constructor(
    readonly canvas: HTMLCanvasElement,
    public quality: QualityTier,
    private readonly overrides: PixelOverrides = {},
    readonly renderer: StageRenderer = createRenderer(canvas),
  ) {
    this.shadows = new SunShadows(this.scene, this.sun, renderer);
    this.shadowPace = createShadowPace(this);
    this.keptPrograms = new KeptPrograms(renderer);
    this.applyTier();
    window.addEventListener('resize', this.resize);
  }

  get cfg(): TierSettings {
    return QUALITY_TIERS[this.quality];
  }

  /** The ceiling of the pixel ratio: the tier's on this screen, or the power policy's when that is lower. */
  get maxPR(): number {
    return this.powerPR > 0 ? Math.min(this.tierPR, this.powerPR) : this.tierPR;
  }

  get dynamicShadows(): boolean {
    return this.shadows.dynamic;
  }

  render(time: number, hurt = 0, dim = 0): void {
    if (this.hold) return;
    const now = performance.now();
    const dt = this.lastRenderAt === undefined ? 1 / 60 : Math.min(0.1, (now - this.lastRenderAt) / 1000);
    this.lastRenderAt = now;
    this.lateGate?.step(this.scene, this.isCompiled, this.compileObjects);
    this.applyQueuedRatio(now);
    this.renderer.info.reset();
    this.frameNo++;
    this.sweepSinglePass();
    this.renderer.shadowMap.needsUpdate = this.shadows.step(
      this.frameNo,
      dt,
      () => this.shadowPace(dt) * this.shadowK,
    );
    if (this.post) {
      setFields(this.effects, { blur: this.fxBlur, fringes: this.fxFringes, hurt, dim, time });
      this.post.render(this.scene, this.camera, this.effects);
    } else {
      this.renderer.render(this.scene, this.camera);
    }
  }

  setBiome(look: StageLook, grade: StageGrade): void {
    this.grade = grade;
    this.post?.setGrade(grade);
    this.renderer.toneMapping = toneMappingFor(grade.tone);
    this.renderer.toneMappingExposure = grade.exposure;
    this.lights.setLook(look);
    this.invalidateShadows();
  }

  /** The play rectangle; what lies far outside it is drawn softer and darker. */
  setRimMap(width: number, height: number): void {
    this.rimMap = new Vector2(width, height);
    if (this.post) this.post.rimMap = this.rimMap;
  }

  /** Places the sun for the point the camera follows. */
  follow(target: Vector3): void {
    this.shadows.follow(target, this.sunDir);
  }

  invalidateShadows(): void {
    this.shadows.dirty = true;
  }

  setShadowsOff(off: boolean): void {
    if (gpuFeature('shadow')) this.shadows.askedOff = off;
  }

  setPowerPolicy(prCap: number, shadowEveryK: number, calmFx = false): void {
    const before = this.maxPR;
    this.calmFx = calmFx;
    this.powerPR = Math.max(0, prCap);
    this.shadowK = Math.max(1, shadowEveryK || 1);
    if (this.maxPR < this.pixelRatio - 0.01 || this.maxPR > before + 0.01) this.setPixelRatio(this.maxPR);
  }

  /** Small changes are ignored, except the last step up to the ceiling: the governor waits for that one. */
  setPixelRatio(wanted: number): void {
    const ratio = clamp(wanted, LEAST_PIXEL_RATIO, this.maxPR);
    const reachesCeiling = ratio === this.maxPR && ratio > this.pixelRatio + 0.01;
    if (reachesCeiling || Math.abs(ratio - this.pixelRatio) >= LEAST_RATIO_CHANGE) this.queueRatio(ratio);
  }

  /** A live change compiles first and switches afterwards, so that no frame waits for a shader. */
  setTier(tier: QualityTier, live = false): void {
    if (tier === this.quality) return;
    this.quality = tier;
    this.shadowPace = createShadowPace(this);
    if (live) void this.liveTier();
    else this.applyTier();
  }

  /** Finishes what a live change put off. For the loading screen, since it may recompile every material. */
  settleTier(): void {
    if (this.shadows.tierOff || this.renderer.shadowMap.enabled !== this.cfg.shadow > 0) this.applyTier();
  }

  readonly resize = (): void => {
    const { innerWidth, innerHeight } = window;
    if (innerWidth < 1 || innerHeight < 1) return;
    this.renderer.setSize(innerWidth, innerHeight, false);
    this.camera.aspect = innerWidth / innerHeight;
    this.camera.updateProjectionMatrix();
    this.renderer.getDrawingBufferSize(this.bufferSize);
    this.post?.setSize(this.bufferSize.x, this.bufferSize.y);
  };

  /** The variant's other state is compiled along with the scene from now on. */
  addVariant(variant: MaterialVariant): () => void {
    this.variants.add(variant);
    return () => void this.variants.delete(variant);
  }

  compileScene(extra?: () => Promise<unknown>): Promise<unknown> {
    const compile = () => this.renderer.compileAsync(this.scene, this.camera);
    return withTarget(this.renderer, this.post?.scene ?? null, () => {
      const restores = [...this.variants].map((variant) => variant());
      const variantsCompiled = restores.length > 0 ? compile() : undefined;
      for (const restore of restores) restore();
      return Promise.all([variantsCompiled, compile(), extra?.()]);
    });
  }

  warm(): Promise<void> {
    return settle('stage.warm', () => this.compileScene(async () => this.post?.warm()));
  }

  /** For what has come since `warm`: only the arena has variants, and they are compiled by then. */
  warmNew(): Promise<void> {
    const { renderer, scene, camera, post } = this;
    return settle('stage.warmNew', () =>
      withTarget(renderer, post?.scene ?? null, () => renderer.compileAsync(scene, camera)),
    );
  }

  /**
   * The first use of a program waits for the driver's answers about it. Asking for them behind the loading screen
   * spares that wait to the frame in which an effect first shows.
   */
  *primePrograms(): Steps<void> {
    const { renderer, scene, camera } = this;
    for (const program of renderer.info.programs ?? []) {
      program.getUniforms();
      yield;
    }
    withTarget(renderer, this.post?.scene ?? null, () => this.keptPrograms.keep(scene, camera));
  }

  /** Compiles the shaders and uploads the textures of objects that are not shown yet. */
  warmObject(objects: Object3D | readonly Object3D[]): Promise<void> {
    return settle('stage.warmObject', () => this.compileObjects([objects].flat()));
  }

  /** Estimated bytes of all render targets. */
  targetBytes(): number {
    return (this.post?.bytes() ?? 0) + this.shadows.mapBytes + this.bufferSize.x * this.bufferSize.y * 4 * 2;
  }

  /** Frees the graphics card's copy of all but recently used models; with `force`, of those too. */
  releaseGpu(force = false): void {
    sweepModelGpu(force);
    this.uploads.release(this.scene.background);
    this.shadows.rescan();
  }

  /** The renderer is the page's to dispose. */
  dispose(): void {
    window.removeEventListener('resize', this.resize);
    this.tierChanges++;
    this.post?.dispose();
    this.uploads.dispose();
  }

  private applyTier(): void {
    const { renderer, shadows } = this;
    this.tierChanges++;
    setAnisotropyFor(this.quality);
    shadows.tierOff = false;
    if (!shadows.askedOff) this.sun.shadow.intensity = 1;
    const shadowsOn = this.cfg.shadow > 0;
    if (renderer.shadowMap.enabled !== shadowsOn)
      for (const material of materialsIn(this.scene)) material.needsUpdate = true;
    renderer.shadowMap.enabled = shadowsOn;
    this.sun.castShadow = shadowsOn;
    shadows.resizeMap(this.cfg.shadow);
    const pixels = this.tierPx();
    this.install(this.makePost(pixels), pixels);
    this.pixelRatio = this.maxPR;
    this.applyRatio();
  }

  private async liveTier(): Promise<void> {
    const change = ++this.tierChanges;
    setAnisotropyFor(this.quality);
    const pixels = this.tierPx();
    const post = this.makePost(pixels);
    const shadowsOn = this.renderer.shadowMap.enabled;
    this.shadows.tierOff = shadowsOn && this.cfg.shadow === 0;
    if (shadowsOn) this.shadows.resizeMap(this.cfg.shadow);
    const compile = () => Promise.all([this.renderer.compileAsync(this.scene, this.camera), post?.warm()]);
    await settle('stage.tier', () => withTarget(this.renderer, post?.scene ?? null, compile));
    if (change !== this.tierChanges) {
      post?.dispose();
      return;
    }
    const before = this.canvasRatio;
    this.install(post, pixels);
    if (Math.abs(this.maxPR - this.pixelRatio) >= 0.01 || this.canvasRatio !== before)
      this.queueRatio(this.maxPR);
    this.resize();
  }

  private install(post: PostPipeline | undefined, pixels: StagePixels): void {
    this.post?.dispose();
    this.post = post;
    post?.setGrade(this.grade);
    if (post) post.rimMap = this.rimMap;
    this.msaa = pixels.msaa;
    this.tierPR = pixels.pixelRatio;
    this.shadows.rescan();
  }

  private tierPx(): StagePixels {
    const { innerWidth, innerHeight, devicePixelRatio } = window;
    const phone = mapEffectsOn() && smallScreen(innerWidth, innerHeight);
    const phoneSamples = gpuFeature('fxaa') ? 0 : 2;
    const phoneLimits = {
      maxPR: PHONE_PR_CAPS[this.quality],
      ...(this.cfg.msaa > 2 && { samples: phoneSamples }),
    };
    const pixelsFor = (overrides: PixelOverrides): TierPixels =>
      tierPixels(innerWidth, innerHeight, devicePixelRatio, this.cfg, { ...overrides, ...this.overrides });
    return { ...pixelsFor(phone ? phoneLimits : {}), finest: pixelsFor({}).pixelRatio };
  }

  private makePost({ msaa, finest, pixelRatio }: StagePixels): PostPipeline | undefined {
    if (!this.cfg.post) return undefined;
    const fxaa = (this.cfg.fxaa || gpuFeature('fxaa')) && msaa === 0;
    const enlargement = fxaa ? 1 : finest / pixelRatio;
    return new PostPipeline(this.renderer, { ...this.cfg, msaa, fxaa, enlargement });
  }

  /** Finer than what is drawn where that is enlarged: phones hold the scene back, not its edges. */
  private get canvasRatio(): number {
    return this.pixelRatio * (this.post?.options.enlargement ?? 1);
  }

  private queueRatio(ratio: number): void {
    this.pixelRatio = ratio;
    this.ratioQueuedAt ??= performance.now();
  }

  private applyQueuedRatio(now: number): void {
    if (this.ratioQueuedAt === undefined) return;
    if (this.calm || now - this.ratioQueuedAt >= RATIO_SETTLE_MS) this.applyRatio();
  }

  private applyRatio(): void {
    this.ratioQueuedAt = undefined;
    this.renderer.setPixelRatio(this.canvasRatio);
    this.resize();
  }

  /** Two-sided see-through materials would be drawn twice; without depth writes once looks the same. */
  private sweepSinglePass(): void {
    const childCount = this.scene.children.length;
    if (this.frameNo % SINGLE_PASS_SWEEP_FRAMES !== 1 && childCount === this.sweptChildCount) return;
    this.sweptChildCount = childCount;
    for (const material of materialsIn(this.scene)) {
      if (material.transparent && material.side === DoubleSide && !material.depthWrite)
        material.forceSinglePass = true;
    }
  }

  private readonly isCompiled = (material: Material): boolean => isCompiled(this.renderer, material);

  /** Only these, in the scene's light: going through the whole scene in mid-fight would be a hitch of its own. */
  private readonly compileObjects = (objects: readonly Object3D[]): Promise<unknown> => {
    const { renderer, scene, camera } = this;
    warmTextures(renderer, objects);
    return withTarget(renderer, this.post?.scene ?? null, () =>
      Promise.all(objects.map((object) => renderer.compileAsync(object, camera, scene))),
    );
  };
}

/** A failed compile is reported; play goes on with whatever programs are ready. */
async function settle(tag: string, compile: () => Promise<unknown>): Promise<void> {
  try {
    await compile();
  } catch (error) {
    report(tag, error);
  }
}
