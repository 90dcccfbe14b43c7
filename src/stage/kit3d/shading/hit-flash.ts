// The white flash of a creature that is hit.

import { Color, MeshStandardMaterial, type Object3D } from 'three';
import { funFlags } from '../../../game/core/flags';
import { clamp01 } from '../../../game/core/numbers';
import { materialsIn } from '../models/resources';

const WHITE = new Color(0xffffff);
/** A stronger one would turn all who are hit into the same white shape, and in a crowd nobody could tell them apart. */
const SOFTENED = 0.42;
const FLASH_INTENSITY = 1.2;

const unflashed = new WeakMap<MeshStandardMaterial, { color: Color; intensity: number }>();

export function standardMaterials(root: Object3D): MeshStandardMaterial[] {
  return [...materialsIn(root)].filter((material) => material instanceof MeshStandardMaterial);
}

export function setHitFlash(materials: readonly MeshStandardMaterial[], k: number): void {
  flashMaterials(materials, k > 0 && !funFlags.on('hitFlash') ? k : clamp01(k) * SOFTENED);
}

/** A material's glow at its first flash counts as its own, and comes back at `k` 0. */
export function flashMaterials(materials: readonly MeshStandardMaterial[], k: number): void {
  for (const material of materials) {
    const base = unflashed.get(material) ?? {
      color: material.emissive.clone(),
      intensity: material.emissiveIntensity,
    };
    unflashed.set(material, base);
    material.emissive.lerpColors(base.color, WHITE, k);
    material.emissiveIntensity = base.intensity * (1 - k) + FLASH_INTENSITY * k;
  }
}
