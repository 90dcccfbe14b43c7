export * from './aquaserpent';
export * from './frostbear';
export * from './glacieraptor';
export * from './krakling';
export * from './swampserpent';
export * from './tidewolf';
export * from './torrentdrake';
