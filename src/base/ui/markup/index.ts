// Builders of the markup that every menu screen shares. All return text.
export * from './creature-art';
export * from './headers';
export * from './icon-images';
export * from './titles';
