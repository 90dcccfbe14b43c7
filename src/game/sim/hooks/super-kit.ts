// Where the second-generation supers join the step. They are built on the core, so the core reaches them through here.
import type { DuelState, Fighter, LinkEffect, Minion, MinionRow, Projectile, ZoneEffect } from '../types';

export interface SuperRow {
  /** Shown when it is cast. */
  name: string;
  nv?: 1;
  /** The distance from which a bot casts it. */
  reach?: number;
  /** Performs the whole super; may set `_superVfxPos` to place the cast event. */
  fn(state: DuelState, caster: Fighter): void;
}

interface SuperKit {
  SUPERS2: Readonly<Record<string, SuperRow>>;
  /** After the fighters were pushed apart, while there are minions. */
  separate(state: DuelState): void;
  /** After the shards, before the effects. */
  tick(state: DuelState, dt: number): void;
  /** The factor on a shot's time in this step. */
  projScale(state: DuelState, shot: Projectile): number;
  projVsMinions(state: DuelState, shot: Projectile, x0: number, y0: number, x1: number, y1: number): void;
  /** After a chain or link shot has hurt a fighter. */
  projPost(state: DuelState, shot: Projectile, target: Fighter, shooter: Fighter): void;
  aoeMinions(state: DuelState, attacker: Fighter, x: number, y: number, r: number, damage: number): void;
  zonePre(state: DuelState, zone: ZoneEffect, dt: number, owner: Fighter): void;
  zonePost(state: DuelState, zone: ZoneEffect, dt: number, owner: Fighter): void;
  linkTick(state: DuelState, link: LinkEffect, dt: number): void;
  snapMinion(minion: Minion): MinionRow;
}

let installed: SuperKit | null = null;

export function installSuperKit(kit: SuperKit): void {
  installed = kit;
}

/** Null in a match with the classic supers. */
export function kitOf(state: Pick<DuelState, 'sr2'>): SuperKit | null {
  return state.sr2 ? installed : null;
}
