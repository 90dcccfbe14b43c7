// The markup that every menu screen shares.
export * from './countdown';
export * from './creature-art';
export * from './dots';
export * from './empty-state';
export { backButton } from './header-parts';
export * from './headers';
export * from './icon-images';
export * from './rarity';
export * from './tiers';
export * from './titles';
export * from './trainer';
export * from './wallet';
