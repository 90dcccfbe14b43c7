// The transparent stage on which emblems stand: one alone, or a grid of them.
import {
  Color,
  DirectionalLight,
  NeutralToneMapping,
  PerspectiveCamera,
  PointLight,
  Scene,
  Vector3,
  WebGLRenderer,
} from 'three';
import type { EmblemTier } from '../protocol/emblems';
import { EmblemActor } from './actor';
import { emblemMaterials } from './materials';
import { paintSprites } from './sprites';
import { BLOOM, bloomChain, studioEnvironment } from './studio';

/**
 * Owns the renderer, scene, camera and lights, and drives the actors that share its materials and
 * sprites. Actors are added first, frameGrid may then lay them out in cells, and resize turns the
 * framed area into a camera distance. Each step calls advance, which moves the actors and carries
 * their poses over to the environment, camera, light and exposure. Then it draws, through the
 * bloom chain if there is one.
 */
interface StageOptions {
  pixelRatio: number;
  hasBloom: boolean;
  zoom: number;
}

const FIELD_OF_VIEW = 26;
/**
 * After a gap of two seconds the animation goes on by 0.05 seconds instead of leaping.
 */
const LONGEST_STEP = 0.05;
const CELL = { width: 3, height: 3.35 };
const SIDE_WHEN_UNKNOWN = 300;
const WHITE = new Color('#ffffff');

export class EmblemStage {
  readonly actors: EmblemActor[] = [];
  readonly renderer: WebGLRenderer;
  readonly scene = new Scene();
  readonly camera = new PerspectiveCamera(FIELD_OF_VIEW, 1, 0.1, 100);
  private readonly wanderer = new PointLight('#ffffff', 6, 12, 1.6);
  private readonly materials = emblemMaterials();
  private readonly sprites = paintSprites();
  private readonly chain?: ReturnType<typeof bloomChain>;
  /**
   * Half of the area that has to fit into view, in world units. It suits a lone emblem until
   * frameGrid replaces it.
   */
  private half = { width: 1.3, height: 1.3 };
  private distance = 1;
  private elapsed = 0;

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly options: StageOptions,
  ) {
    // With bloom the scene is drawn into the chain's own multisampled target, so smoothing the
    // canvas as well would gain nothing.
    this.renderer = new WebGLRenderer({
      canvas,
      antialias: !options.hasBloom,
      alpha: true,
      powerPreference: 'high-performance',
    });
    this.renderer.setClearColor(0, 0);
    this.renderer.setPixelRatio(options.pixelRatio);
    this.renderer.toneMapping = NeutralToneMapping;
    const key = new DirectionalLight('#fff3df', 1.4);
    key.position.set(-2.5, 3.5, 5);
    this.scene.add(key, this.wanderer).environment = studioEnvironment(this.renderer);
    if (options.hasBloom) this.chain = bloomChain(this.renderer, this.scene, this.camera);
    this.resize();
  }

  addActor(tier: EmblemTier): EmblemActor {
    const actor = new EmblemActor(tier, this.materials, this.sprites, 1.7 * this.actors.length);
    this.actors.push(actor);
    this.scene.add(actor.slot);
    return actor;
  }

  /**
   * Places only the actors that are there already, so it has to be called after they are added.
   */
  frameGrid(columns: number, rows: number): void {
    for (const [index, { slot }] of this.actors.entries()) {
      const [column, row] = [index % columns, Math.floor(index / columns)];
      // Rows go downwards from the top. With 3 columns and 2 rows, index 4 is column 1 of row 1
      // and lands at x 0, y -1.675.
      slot.position.set((column - (columns - 1) / 2) * CELL.width, ((rows - 1) / 2 - row) * CELL.height, 0);
    }
    this.half = { width: (columns * CELL.width) / 2 + 0.2, height: (rows * CELL.height) / 2 + 0.45 };
    this.resize();
  }

  resize(): void {
    const { camera, half, renderer } = this;
    const [width, height] = this.size();
    // `false` leaves the canvas's style alone, so its layout size, which is read here, stays with
    // the page.
    renderer.setSize(width, height, false);
    this.chain?.composer.setPixelRatio(renderer.getPixelRatio());
    this.chain?.composer.setSize(width, height);
    camera.aspect = width / height;
    camera.updateProjectionMatrix();
    const slope = Math.tan((FIELD_OF_VIEW * Math.PI) / 360);
    // The tighter side decides. With both halves 1.3 and zoom 1, a square canvas gives about 5.63,
    // and one half as wide as high gives 11.26. The camera itself moves only in the next advance.
    this.distance = Math.max(half.height, half.width / camera.aspect) / slope / this.options.zoom;
  }

  /** In the canvas's layout pixels. */
  project({ slot }: EmblemActor, dy = 0): [number, number] {
    const [width, height] = this.size();
    // advance may have moved the camera since the last drawing, and the projection needs its
    // present matrices.
    this.camera.updateMatrixWorld();
    const { x, y } = new Vector3(slot.position.x, slot.position.y + dy, 0).project(this.camera);
    return [(x * 0.5 + 0.5) * width, (0.5 - y * 0.5) * height];
  }

  /** Moves everything on without drawing. */
  advance(givenSeconds: number): void {
    const seconds = Math.min(givenSeconds, LONGEST_STEP);
    this.elapsed += seconds;
    // canvas.height counts the drawing buffer's pixels, pixel ratio included, unlike the layout
    // pixels of size().
    const poses = this.actors.map((actor) => actor.step(seconds, this.elapsed, this.canvas.height * 0.62));
    // The leading 0 keeps an empty stage from yielding minus infinity.
    const flash = Math.max(0, ...poses.map((pose) => pose.flash));
    // All actors mirror one environment, so the last one's sweep turns it for everybody.
    this.scene.environmentRotation.y = poses.at(-1)?.sweep ?? 0;
    // In a grid, one actor's pull would shift the view of all the others.
    this.camera.position.z = this.distance * (1 + (poses.length === 1 ? poses[0].pull : 0));
    this.wanderer.position.set(
      1.4 * Math.sin(0.6 * this.elapsed),
      0.8 + 0.5 * Math.cos(0.45 * this.elapsed),
      3.2,
    );
    // `set` copies the colour, so the lerp leaves the shared WHITE as it is.
    this.wanderer.color.set(this.actors.at(0)?.built.glow ?? WHITE).lerp(WHITE, 0.4);
    this.renderer.toneMappingExposure = 1 + 0.05 * flash;
    if (this.chain) this.chain.bloom.strength = BLOOM.strength + BLOOM.perFlash * flash;
  }

  step(seconds: number): void {
    this.advance(seconds);
    if (this.chain) this.chain.composer.render(seconds);
    else this.renderer.render(this.scene, this.camera);
  }

  private size(): [number, number] {
    // An element without a layout reports 0, which would spoil the aspect ratio.
    return [this.canvas.clientWidth || SIDE_WHEN_UNKNOWN, this.canvas.clientHeight || SIDE_WHEN_UNKNOWN];
  }
}
