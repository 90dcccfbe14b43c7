// How each arena looks: tables by map id, and the switches that choose between them. Builds nothing.
export * from './ambient-motes';
export * from './arena-looks';
export * from './ground';
export * from './map-tables';
export * from './paths';
export * from './plate-arenas';
export * from './scenery-looks';
export type * from './types';
export * from './winter';
