// Loads the module of a style when a map needs it, and keeps each built kit for the life of the page.
import type { LookId } from '../../../../game/arenas/ids';
import { own } from '../../../../game/core/own';
import { report } from '../../../../game/core/report';
import { randomStream } from '../../../../game/core/rng';
import type { FormationStyle } from '../../looks';
import type { DressingKit, KitModule } from './types';

const KIT_MODULES: Partial<Record<FormationStyle, () => Promise<KitModule>>> = {
  strata: () => import('./stone/strata'),
  ruin: () => import('./stone/ruin'),
  granite: () => import('./stone/granite'),
  crystal: () => import('./glowing/crystal'),
  mushroom: () => import('./glowing/mushroom'),
  basalt: () => import('./branching/basalt'),
  thorn: () => import('./branching/thorn'),
};

const modules = new Map<FormationStyle, KitModule>();
const kits = new Map<string, DressingKit>();

/** Never fails: a style whose module does not load has no kit, and is tried again for the next match. */
export async function loadKitModule(style: FormationStyle): Promise<void> {
  try {
    const module = await own(KIT_MODULES, style)?.();
    if (module) modules.set(style, module);
  } catch (error) {
    report('kit.load', error, { style });
  }
}

/** Nothing while the style's module is not loaded. */
export function kitFor(style: FormationStyle, seed: number): DressingKit | undefined {
  const key = `${style}:${seed}`;
  const module = modules.get(style);
  if (module && !kits.has(key)) kits.set(key, module.buildKit(randomStream(seed)));
  return kits.get(key);
}

export function kitSeed(mapId: LookId): number {
  return 4200 + 7 * mapId.length;
}
