// Outlines, noise, colours and mesh pieces that arenas, props and viewers build their scenery from.

export * from '../../../game/core/chance';
export * from './baking';
export * from './colors';
export * from './ink';
export * from './loops';
export * from './noise';
export * from './pieces';
export * from './planes';
export * from './polygons';
export * from './solids';
