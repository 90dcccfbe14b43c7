// The 3D arena. Looks and paths that need no mesh are in `./looks`.

export { arenaTextureUrls } from '../looks';
export { modePropsKind } from '../scenery/mode-kinds';
export type { ArenaFighter } from '../scenery/site';
export { type ArenaBuilder, arenaSteps, buildArena } from './arena-builder';
export { coverWallRecords, supplyCrateMeshes } from './walls/round-covers';
export { pondWallMap } from './water/pond-walls';
