// The ready-made prop models: their catalogue, loader, materials and fits. Light enough to import plainly.
export * from './catalog-table';
export * from './fitting';
export * from './flatten';
export * from './prop-models';
