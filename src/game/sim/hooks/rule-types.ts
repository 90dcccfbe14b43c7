// What a rule plug-in is, and the helpers it is handed.
import type {
  ArenaLayout,
  ArenaObstacle,
  DamageKind,
  DuelInput,
  DuelPlayer,
  DuelSnapshot,
  DuelState,
  Fighter,
  Point,
  RuleConfig,
} from '../types';

/** Every hook gets the state, the rule's own configuration and the helpers. Hooks run unguarded inside the step. */
export interface SimRule<Config = RuleConfig> {
  /** At the end of `createDuel`, before star attacks, attack fixes and second-generation supers are switched on. */
  init?(state: DuelState, config: Config, api: RuleApi): void;
  preTick?(state: DuelState, config: Config, api: RuleApi): void;
  /** For each living bot; the first rule that answers drives it. */
  botInput?(state: DuelState, config: Config, api: RuleApi, fighter: Fighter): DuelInput | null | undefined;
  /** For everyone else; no answer keeps the input. */
  inputFilter?(
    state: DuelState,
    config: Config,
    api: RuleApi,
    fighter: Fighter,
    input: DuelInput,
  ): DuelInput | null | undefined;
  /** After the health was taken and before the test for death. */
  damageFilter?(
    state: DuelState,
    config: Config,
    api: RuleApi,
    victim: Fighter,
    amount: number,
    byIdx: number,
  ): void;
  onKill?(state: DuelState, config: Config, api: RuleApi, fighter: Fighter): void;
  postTick?(state: DuelState, config: Config, api: RuleApi): void;
  /** True: this rule decides when the match ends. */
  winCheck?(state: DuelState, config: Config, api: RuleApi): boolean;
  /** May only add fields. */
  snapshot?(state: DuelState, config: Config, api: RuleApi, snapshot: DuelSnapshot): void;
}

export interface RuleApi {
  FIXED_DT: number;
  makeFighter(state: DuelState, idx: number, player: DuelPlayer, x: number, y: number, aim: number): Fighter;
  blankInput(): DuelInput;
  /** The next number of the rule's own stream. */
  rng(config: RuleConfig): number;
  findClearSpot(state: DuelState, x: number, y: number, r: number, type: string): Point;
  isOpen(state: DuelState, x: number, y: number, r: number, type: string): boolean;
  botSteer(state: DuelState, bot: Fighter, dx: number, dy: number): Point;
  botReach(fighter: Fighter): number;
  isFoe(state: DuelState, byIdx: number, fighter: Fighter): boolean;
  shotClear(state: DuelState, x0: number, y0: number, x1: number, y1: number, pad?: number): boolean;
  resolveObstacleCollision(state: DuelState, x: number, y: number, r: number, type: string): Point;
  obstaclePenetration(state: DuelState, x: number, y: number, r: number, type: string): number;
  addSuperCharge(fighter: Fighter, damage?: number): void;
  noteDamage(state: DuelState, byIdx: number, victim: Fighter, amount: number, kind?: DamageKind): void;
  kill(state: DuelState, fighter: Fighter): void;
  knockback(fighter: Fighter, angle: number, distance: number): void;
  mapGates(obstacles: ArenaObstacle[], features: ArenaLayout['features']): { id: string; oi: number }[];
  mapScale(state: DuelState): number;
}
