// The 3D arena. Looks and paths that need no mesh are in `./looks`.

export { arenaTextureUrls } from '../looks';
export { type ModePropsKind, modePropsKind } from '../scenery/mode-kinds';
export type { ArenaFighter } from '../scenery/site';
export { ArenaBuilder } from './arena-builder';
export { coverWallRecords, supplyCrateMeshes } from './walls/round-covers';
export type { WallRecord } from './walls/see-through';
export { pondWallMap } from './water/pond-walls';
