// What the views read from a crate's record.
import type { ArenaObstacle } from '../../../game/sim';

/** Whole, cracked, badly cracked. */
export type CrateStage = 0 | 1 | 2;

export function crateStage(hp: number, maxHp: number): CrateStage {
  const share = hp / Math.max(1, maxHp);
  if (share < 0.34) return 2;
  return share < 0.67 ? 1 : 0;
}

export function isStandingCrate({ kind, broken, hp = 0 }: ArenaObstacle): boolean {
  return kind === 'powercrate' && !broken && hp > 0;
}

/** Dropped during the match by the pacing director. The first one's key is 0. */
export function isCache({ pobj }: ArenaObstacle): boolean {
  return typeof pobj === 'number';
}

/** Finds blows by comparing a crate's health from frame to frame, so it serves remote matches too. */
export class CrateWear {
  stage: CrateStage = 0;
  /** 1 at a blow, then fading to 0. */
  kick = 0;
  private hp: number | undefined;

  /** `cracked` is a blow that also changed the stage. The first look is never a blow. */
  follow(hp: number, maxHp: number, dt: number): 'hit' | 'cracked' | undefined {
    const hit = this.hp !== undefined && hp < this.hp - 0.01;
    const before = this.stage;
    this.hp = hp;
    this.stage = crateStage(hp, maxHp);
    this.kick = Math.max(0, (hit ? 1 : this.kick) - 5 * dt);
    if (!hit) return undefined;
    return this.stage === before ? 'hit' : 'cracked';
  }

  reset(): void {
    this.hp = undefined;
    this.kick = 0;
  }
}
