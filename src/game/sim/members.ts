// What the simulation offers to the rest of the game. Import it through `index.ts`, which also loads the modes.
export { mapGates } from './arena/gates';
export { genArena } from './arena/generate';
export { DUEL_THEMES, type DuelTheme, duelTheme, TUTORIAL_ARENA, TUTORIAL_LAYOUT } from './arena/themes';
export { canSee, nearestVisibleFoe } from './attacks/aiming';
export { basicAim } from './attacks/basic-aim';
export { seedMarkerOf } from './attacks/seed-line';
export { botInput as _botInput } from './bots/input';
export { deepClone } from './clone';
export { isFoe } from './combat/foes';
export {
  CHARGE_SPEED,
  DASH_COOLDOWN,
  DASH_DUR,
  DROP_MIN_REACH,
  FIXED_DT,
  SUPER_WINDUP,
  TICK_HZ,
} from './constants';
export { createDuel } from './create';
export { blankInput, sanitizeInput } from './input';
export { navGrid } from './nav/cache';
export {
  NAV_CELL,
  NAV_R_MAX,
  type NavGrid,
  navBuild,
  navCompAt,
  navLabel,
  navNearestInComp,
} from './nav/grid';
export { navSnapToMain } from './nav/placing';
export { navRepairLayout } from './nav/repair';
export { navReport } from './nav/report';
export { blankKinematics, kinematicsOf, predictionView, predictMove } from './prediction';
export { blankShot } from './shots/blank';
export { projHit as _projHit } from './shots/hit';
export { snapshot } from './snapshot';
export { type PhaseName, step } from './step';
export { SUPERS } from './supers/classic';
export { useSuper as _useSuper } from './supers/release';
export { setServerSwitches } from './switches';
export { ATK_SHAPE_CODES, KINEMATIC_KEYS } from './types/prediction';
export { clampToArena } from './world/bounds';
export { obstaclePenetration, resolveObstacleCollision, waterBlobW } from './world/collision';
export { shotClear } from './world/line-of-fire';
export { polyPushOut } from './world/polygons';
export { spriteSafeR } from './world/solids';
