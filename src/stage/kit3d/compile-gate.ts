// Keeps objects that appear during play out of sight until their shaders are compiled, so that no frame stalls on them.
import type { Material, Object3D } from 'three';
import { isRecord } from '../../game/core/records';
import { report } from '../../game/core/report';
import { isDrawn } from './models/resources';

/** No camera renders this layer. */
const HIDDEN_LAYER = 31;
const TIME_OUT_MS = 3000;

export function isCompiled(
  renderer: { properties: { get(material: Material): unknown } },
  material: Material,
): boolean {
  const known = renderer.properties.get(material);
  return isRecord(known) && known.currentProgram !== undefined;
}

export class ShaderCompileGate {
  /** Hidden objects, with the layer masks they get back. */
  readonly held = new Map<Object3D, number>();
  private busy = false;
  private since = 0;
  /** A compile releases its batch only while its generation is current. */
  private generation = 0;

  constructor(private readonly now: () => number = () => performance.now()) {}

  step(
    root: Object3D,
    isReady: (material: Material) => boolean,
    compile: (batch: Object3D[]) => Promise<unknown>,
  ): void {
    root.traverseVisible((object) => {
      if (!isDrawn(object) || this.held.has(object)) return;
      const { material } = object;
      if (Array.isArray(material) ? material.every(isReady) : isReady(material)) return;
      this.held.set(object, object.layers.mask);
      object.layers.set(HIDDEN_LAYER);
    });
    if (this.busy && this.now() - this.since > TIME_OUT_MS) {
      this.generation++;
      this.release([...this.held.keys()]);
    }
    if (!this.busy && this.held.size > 0) void this.compileHeld(compile);
  }

  release(objects: readonly Object3D[]): void {
    for (const object of objects) {
      object.layers.mask = this.held.get(object) ?? object.layers.mask;
      this.held.delete(object);
    }
    this.busy = false;
  }

  private async compileHeld(compile: (batch: Object3D[]) => Promise<unknown>): Promise<void> {
    const batch = [...this.held.keys()];
    const generation = ++this.generation;
    this.busy = true;
    this.since = this.now();
    try {
      await compile(batch);
    } catch (error) {
      report('stage.lateWarm', error);
    }
    if (generation === this.generation) this.release(batch);
  }
}
