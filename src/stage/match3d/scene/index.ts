// The 3D arena. Looks and paths that need no mesh are in `./looks`.
export { ArenaBuilder } from './arena-builder';
export { arenaTextureUrls } from './looks';
export { type ModePropsKind, modePropsKind } from './mode-props/kinds';
export type { ArenaFighter } from './site';
export { coverWallRecords, supplyCrateMeshes } from './walls/duel-covers';
export type { WallRecord } from './walls/see-through';
export { pondWallMap } from './water/pond-walls';
