// Procedural ponds of water and lava. They lie behind a switch, so load this folder by `import()`.
// A pond is moved only by the clock (and the fighters) that its builder was given.
import { Mesh, Points, type ShaderMaterial } from 'three';
import type { Outline } from '../geometry';
import { type LiquidOptions, liquidMaterial, sparkMaterial } from './liquid-materials';
import { type LiquidKind, pondGeometry, pondShape } from './pond-geometry';
import { SPARK_COUNTS, sparkPoints } from './sparks';

export interface LiquidScene extends Omit<LiquidOptions, 'pale' | 'glow'> {
  biomeId: string;
  winter: boolean;
}

/** For one arena or view, which has one look: all its ponds of a kind share one material. */
export class LiquidBuilder {
  private readonly materials = new Map<LiquidKind | 'sparks', ShaderMaterial>();
  private readonly ponds: Mesh[] = [];

  constructor(private readonly scene: LiquidScene) {}

  material(kind: LiquidKind | 'sparks'): ShaderMaterial {
    const options = { ...this.scene, ...liquidLook(this.scene.biomeId, this.scene.winter) };
    const material =
      this.materials.get(kind) ??
      (kind === 'sparks' ? sparkMaterial(options) : liquidMaterial(kind, options));
    this.materials.set(kind, material);
    return material;
  }

  /** Throws for an outline that it cannot fill. */
  pond(kind: LiquidKind, outline: Outline, seed: number | undefined, y: number, order = 2): Mesh {
    const { tier } = this.scene;
    const shape = pondShape(outline, tier, seed);
    const mesh = new Mesh(pondGeometry(shape, tier, kind), this.material(kind));
    mesh.name = 'liquid';
    mesh.position.y = y;
    mesh.renderOrder = order;
    const sparking = kind === 'lava' && SPARK_COUNTS[tier] > 0;
    const sparks = sparking && sparkPoints(shape, SPARK_COUNTS[tier], this.material('sparks'));
    if (sparks) {
      sparks.renderOrder = order + 1;
      mesh.add(sparks);
    }
    this.ponds.push(mesh);
    return mesh;
  }

  dispose(): void {
    for (const mesh of this.ponds.splice(0)) {
      mesh.removeFromParent();
      mesh.geometry.dispose();
      for (const child of mesh.children) if (child instanceof Points) child.geometry.dispose();
    }
    for (const material of this.materials.values()) material.dispose();
    this.materials.clear();
  }
}

function liquidLook(biomeId: string, winter: boolean): { pale: number; glow: number } {
  const icy = winter || biomeId === 'mirror' || biomeId === 'santa';
  return { pale: icy ? 0.55 : 0, glow: biomeId === 'hollow' ? 0.6 : 0 };
}
