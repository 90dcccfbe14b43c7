// The player card, a trainer's public face: what there is, what a save has earned, and what others may be shown.
export * from './bot-card';
export * from './frames';
export * from './hints';
export * from './items';
export * from './own-card';
export * from './peak';
export * from './sanitize';
