export * from './briarblade';
export * from './briarwing';
export * from './leafmantis';
export * from './thornstag';
export * from './thornwolf';
