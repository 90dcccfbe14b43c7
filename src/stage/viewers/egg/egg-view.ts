// One egg of the page: its meshes and materials, and what it has been told last.

import {
  BackSide,
  type BufferGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshPhysicalMaterial,
  MeshStandardMaterial,
  type Texture,
  Vector2,
} from 'three';
import { setFields } from '../../../game/core/records';
import type { EggViewEgg } from '../protocol/eggs';
import { blankPen, colorTexture } from '../runtime/canvas-texture';
import { type Baby, UNIT_SQUARE } from './baby';
import { breakShell, type ShellFragment } from './fragments';
import { resolveEggPalette } from './palettes';
import { shellGeometry } from './shell';
import { ShellTextures, type TexturePair } from './shell-textures';

/** What all eggs share. */
interface EggKit {
  shell: BufferGeometry;
  fragments: readonly ShellFragment[];
  glow: Texture;
  textures: ShellTextures;
}

/**
 * Far enough back that at page time 0 a new egg shows neither rock nor twist, and is not lively.
 */
const NEVER = -9;
const LONGEST_PHASE = 6;
const GLOW_PIXELS = 128;

/**
 * One breaking of the shell yields both the meshes and the borders to paint, so that painted
 * cracks run where the fragments part.
 */
export function createEggKit(isShown: (pair: TexturePair) => boolean): EggKit {
  const shell = shellGeometry();
  const { fragments, borders } = breakShell(shell);
  return { shell, fragments, glow: glowTexture(), textures: new ShellTextures(borders, isShown) };
}

export class EggView {
  /** Device rows, from the bottom, between which the shell fades out. */
  readonly fade = { value: new Vector2() };
  /**
   * Each egg has its own, as colour and opacity differ from egg to egg. Must stand after `fade`,
   * whose object the shell's shader keeps.
   */
  readonly materials = {
    shell: shellMaterial(this.fade),
    inner: new MeshStandardMaterial({ color: '#ddd0b4', roughness: 0.85, transparent: true }),
    rim: new MeshStandardMaterial({ color: '#e9dfc6', roughness: 0.95, transparent: true }),
    core: new MeshBasicMaterial({ transparent: true, side: BackSide, toneMapped: false }),
    glow: new MeshBasicMaterial({ transparent: true, depthWrite: false }),
  };
  /**
   * Placed, scaled and rocked by poseEgg, which turns `body` separately; the glow hangs here so
   * that it does not turn away with the shell.
   */
  readonly pivot = new Group();
  readonly body = new Group();
  readonly pieces = new Group();
  readonly whole: Mesh;
  readonly core: Mesh;
  readonly glow = new Mesh(UNIT_SQUARE, this.materials.glow);
  /** Keeps neighbours from swaying in step. */
  phase = Math.random() * LONGEST_PHASE;
  /** In the page's time. */
  kickAt = NEVER;
  burstAt: number | null = null;
  /**
   * Goes from 'unasked' to 'asked' to the loaded baby, and stays at 'asked' if loading fails.
   */
  baby: Baby | 'unasked' | 'asked' = 'unasked';
  textures?: TexturePair;
  /** The crack progress when the next crack was last painted ahead. */
  preparedAt = 0;

  constructor(
    readonly kit: EggKit,
    public info: EggViewEgg,
  ) {
    const { shell, inner, rim, core, glow } = this.materials;
    this.whole = new Mesh(kit.shell, shell);
    // Drawn before the glow and the shell, so that it shows through the cracks. As its material
    // paints back sides, the eye sees the far inner wall.
    this.core = setFields(new Mesh(kit.shell, core), { renderOrder: -3 });
    // The materials stand in the order of the geometry's groups, and the meshes in that of
    // `kit.fragments`: poseCracked pairs them by index.
    this.pieces.add(...kit.fragments.map(({ geometry }) => new Mesh(geometry, [shell, inner, rim])));
    glow.map = kit.glow;
    this.glow.renderOrder = -1;
    this.glow.position.z = -0.6;
    this.glow.scale.setScalar(1.7);
    this.pivot.add(this.glow, this.body.add(this.whole, this.pieces, this.core));
  }

  /**
   * The kick is compared before `info` is replaced. The constructor already holds the first info,
   * so an egg does not arrive with a kick; a burst keeps its first time.
   */
  update(info: EggViewEgg, now: number): void {
    if (info.kick !== this.info.kick) this.kickAt = now;
    if (info.burst) this.burstAt ??= now;
    this.info = info;
    const textures = this.kit.textures.pairFor(info);
    if (textures !== this.textures) this.wear(textures);
  }

  /**
   * Geometries, glow and painted textures belong to the kit and stay. A missing parent tells
   * pending work in Clutch that the egg is gone.
   */
  dispose(): void {
    this.pivot.removeFromParent();
    for (const material of Object.values(this.materials)) material.dispose();
    if (typeof this.baby === 'object') this.baby.dispose();
  }

  /** Painted art lights itself in part, so that it keeps the colours of the picture it replaces. */
  private wear(textures: TexturePair): void {
    const { map, bumpMap, isPainted } = textures;
    const { shell, glow } = this.materials;
    const { c1 } = resolveEggPalette(this.info);
    setFields(shell, { map, bumpMap, emissiveMap: isPainted ? map : null });
    // With or without an emissive map the shader differs, so it must be built anew.
    if (isPainted !== this.textures?.isPainted) shell.needsUpdate = true;
    shell.color.set(isPainted ? '#9a9a9a' : '#ffffff');
    shell.emissive.set(isPainted ? '#ffffff' : c1);
    glow.color.set(c1);
    this.textures = textures;
  }
}

function shellMaterial(fade: { value: Vector2 }): MeshPhysicalMaterial {
  const material = new MeshPhysicalMaterial({
    roughness: 0.42,
    metalness: 0.02,
    clearcoat: 0.45,
    clearcoatRoughness: 0.28,
    bumpScale: 2.2,
    transparent: true,
  });
  material.onBeforeCompile = (shader) => {
    shader.uniforms.uFade = fade;
    // The added factor is 1 from `uFade.x` upward and 0 from `uFade.y` down. With 300 and 200, row
    // 250 gets half; equal values, as for an egg without `fade`, switch it off.
    shader.fragmentShader = `uniform vec2 uFade;\n${shader.fragmentShader}`.replace(
      '#include <dithering_fragment>',
      '$&\nif (uFade.x > uFade.y) gl_FragColor.a *= smoothstep(uFade.y, uFade.x, gl_FragCoord.y);',
    );
  };
  return material;
}

function glowTexture(): Texture {
  const pen = blankPen(GLOW_PIXELS);
  const middle = GLOW_PIXELS / 2;
  const light = pen.createRadialGradient(middle, middle, 4, middle, middle, middle);
  light.addColorStop(0, 'rgba(255,255,255,0.95)');
  light.addColorStop(0.45, 'rgba(255,255,255,0.35)');
  light.addColorStop(1, 'rgba(255,255,255,0)');
  pen.fillStyle = light;
  pen.fillRect(0, 0, GLOW_PIXELS, GLOW_PIXELS);
  return colorTexture(pen);
}
