// The part of the WebGL renderer that the stage relies on, so that a match can also run without a graphics card.
import {
  ACESFilmicToneMapping,
  type Camera,
  type Object3D,
  PCFShadowMap,
  type Scene,
  SRGBColorSpace,
  type Texture,
  type ToneMapping,
  type Vector2,
  WebGLRenderer,
  type WebGLRenderTarget,
} from 'three';
import { installSoftShoulder } from './tone-curve';

export interface StageRenderer {
  autoClear: boolean;
  toneMapping: ToneMapping;
  toneMappingExposure: number;
  readonly shadowMap: { enabled: boolean; needsUpdate: boolean };
  readonly info: {
    readonly render: { calls: number; triangles: number };
    readonly memory: { geometries: number; textures: number };
    readonly programs?: readonly { usedTimes: number; getUniforms(): unknown }[] | null;
    reset(): void;
  };
  readonly properties: { get(object: unknown): unknown };
  setPixelRatio(ratio: number): void;
  setSize(width: number, height: number, updateStyle: boolean): void;
  getDrawingBufferSize(target: Vector2): Vector2;
  getRenderTarget(): WebGLRenderTarget | null;
  setRenderTarget(target: WebGLRenderTarget | null): void;
  render(scene: Object3D, camera: Camera): void;
  /** `litBy`: the scene that `objects` are part of. */
  compileAsync(objects: Object3D, camera: Camera, litBy?: Scene): Promise<unknown>;
  initTexture(texture: Texture): void;
  /** Absent where there is no graphics card. */
  getContext?(): WebGLRenderingContext | WebGL2RenderingContext;
  forceContextLoss(): void;
  dispose(): void;
}

/** Throws when the browser gives no WebGL context. */
export function createRenderer(canvas: HTMLCanvasElement): StageRenderer {
  installSoftShoulder();
  const renderer = new WebGLRenderer({
    canvas,
    antialias: false,
    powerPreference: 'high-performance',
    stencil: false,
  });
  // The library would ask the driver for the logs of every new program, and wait for each answer.
  renderer.debug.checkShaderErrors = !import.meta.env.PROD;
  renderer.info.autoReset = false;
  renderer.toneMapping = ACESFilmicToneMapping;
  renderer.toneMappingExposure = 1.05;
  renderer.outputColorSpace = SRGBColorSpace;
  renderer.shadowMap.type = PCFShadowMap;
  renderer.shadowMap.autoUpdate = false;
  return renderer;
}

/** Programs depend on the target they draw into, so compiles are started with that target bound. */
export function withTarget<Result>(
  renderer: StageRenderer,
  target: WebGLRenderTarget | null,
  work: () => Result,
): Result {
  const before = renderer.getRenderTarget();
  renderer.setRenderTarget(target);
  try {
    return work();
  } finally {
    renderer.setRenderTarget(before);
  }
}

/**
 * Frees the colours of a target of which only the depths are read. A texture that is deleted leaves the framebuffer
 * that is bound, and no other.
 */
export function freeColors(renderer: StageRenderer, target: WebGLRenderTarget): void {
  if (!(renderer instanceof WebGLRenderer)) return;
  withTarget(renderer, target, () => {
    const colors: unknown = Reflect.get(renderer.properties.get(target.texture) ?? {}, '__webglTexture');
    if (colors instanceof WebGLTexture) renderer.getContext().deleteTexture(colors);
  });
}
