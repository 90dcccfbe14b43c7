// What creature art asks of modules that may be absent.
import { MV } from '../../game/core/registry';
import { attempt } from '../../game/core/report';
import type { SpeciesId } from '../../game/rules/creatures';

export interface TutorialPlan {
  use3d: boolean;
  /** The reason of a refusal. */
  why?: string;
  rules?: { foeSp?: SpeciesId; staticSp?: SpeciesId; moverSp?: SpeciesId };
  biome?: string;
}

export interface TutorialPlanner {
  plan(hero: { sp: SpeciesId }): TutorialPlan;
  last: TutorialPlan | null;
  whenReady?(ms: number): Promise<boolean>;
  prime?(): Promise<unknown> | undefined;
}

export function pedestalHat(key: string, species: SpeciesId): string | null {
  return attempt('pedestal.hat', () => MV.MVSeason2UI?.pedestalHat(key, species)) ?? null;
}

/** The coming match has been started in the 3D page, alone or online. */
export function matchStartsIn3d(): boolean {
  const host: { earlyOn(): boolean; netOn?(): boolean } | undefined = MV.match3d;
  return Boolean(host?.earlyOn() || host?.netOn?.());
}
